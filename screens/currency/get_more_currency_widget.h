#pragma once

#include <functional>

#include "core/ids/unique_id.h"
#include "core/messaging/communicator_behaviour.h"
#include "engine/animation/tween.h"
#include "messages/currency.h"
#include "messages/shop_timers.h"

namespace Velmora {

class Button;
class CanvasGroup;
class ICeremonyQueue;
class IInputBlockerProxy;
class MultiActionCooldown;

// Offers money for watching a video. The game store says when there is an offer; until then it is hidden.
class GetMoreCurrencyWidget : public CommunicatorBehaviour {
public:
    const Ref<Button>& GetButton() const { return button; }
    void InitOnClick(const std::shared_ptr<MultiActionCooldown>& cooldown);

    void SetAvailable();  // the store is unlocked
    bool TryUpdateFreeItemStatus(ShopTimedItemStatus status);
    void Fade(bool fadeIn);  // waits until the store is unlocked

    // The amount is asked for with each question; the action, which follows a yes, has to pay just that.
    void SetOffer(std::function<std::uint64_t()> amount, std::function<void()> action) {
        rewardAmount = std::move(amount);
        showAdAction = std::move(action);
    }
    void OnShopTryClaimAdResponseMessage(bool success);

    void OnCreated() override;
    static void Describe(Description& widget);

private:
    void SetupCommunicatorCallback() override;
    void OnClick();

    CurrencyType::Enum currencyType = CurrencyType::SoftCurrency;
    std::string confirmationPopupKey;
    Ref<Button> button;
    Ref<CanvasGroup> canvasGroup;
    UniqueId shopItemId;
    float tweenDuration = 0.5f;
    float tweenInterval = 0.25f;  // by which growing and fading overlap
    float hiddenLayoutHeight = 4.5f;
    float shownLayoutHeight = 80;
    Ease fadeTweenEasingType = Ease::InOutExpo;

    Ref<IInputBlockerProxy> inputBlocker;
    Ref<ICeremonyQueue> ceremonyQueue;
    bool isAvailabilitySatisfied = false;
    bool hasOffer = false;
    std::function<std::uint64_t()> rewardAmount;
    std::function<void()> showAdAction;
    Sequence fade;
};

}  // namespace Velmora
