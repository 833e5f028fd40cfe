#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "core/time/action_cooldown.h"
#include "messages/currency.h"
#include "messages/navigation.h"
#include "ui/widgets/tweening_numbers.h"

namespace Velmora {

class Button;
class CanvasGroup;
class GetMoreCurrencyWidget;
class ICeremonyQueue;
class IInputBlockerProxy;
class IPlayerProxy;
class LocalizedText;
class UiRect;
struct PlayerProxyResponse;

// The counters of coins and gems, which follow the wallet: the template Currency/Wallet. Things fly to them, and
// their buttons lead to the store. Its owner gives it the ceremony queue.
class CurrencyHudWidget : public CommunicatorBehaviour {
public:
    static constexpr const char* BUTTON_CLICK_TRIGGER = "OnClick";
    static constexpr const char* SHOP_CONNECTION_ERROR = "ERROR_CANNOTCONNECTTOSHOP";
    static constexpr double CURRENCY_UPDATE_SOUND_COOLDOWN = 0.1;

    void IncrementDisplayedCurrencies() { TweenCurrencies(); }
    void TweenCurrency(CurrencyType::Enum type, std::uint64_t extraAmount = 0);  // to the wallet's, plus that
    const TweeningULong& SoftCurrency() const { return soft.counter; }
    const TweeningULong& HardCurrency() const { return hard.counter; }
    const Ref<UiRect>& SoftCurrencyAnchor() const { return soft.anchor; }
    const Ref<UiRect>& HardCurrencyAnchor() const { return hard.anchor; }

    void SetCeremonyQueue(Ref<ICeremonyQueue> queue);

    // For the game store, without which all four buttons stay hidden.
    void OnGetFeatureUnlockability(bool isUnlocked);
    void SetGetMoreCurrencyButtonsAvailable();
    bool TryInitializeGetMoreCurrencyWidgets();
    void ShowGetMoreAndShopButtons();
    void HideGetMoreAndShopButtons() { SetButtonsActive(false); }
    const Ref<GetMoreCurrencyWidget>& GetMoreSoftCurrencyWidget() const { return soft.getMore; }
    const Ref<GetMoreCurrencyWidget>& GetMoreHardCurrencyWidget() const { return hard.getMore; }

    void OnCreated() override;
    void OnEnabled() override { TweenCurrencies(); }
    void OnStart() override;
    void OnDestroyed() override;
    static void Describe(Description& widget);

    // All that is shown of one kind of money.
    struct Purse {
        static void Describe(Description& purse);

        Ref<LocalizedText> text;
        Ref<Button> button;  // the plus
        Ref<CanvasGroup> buttonCanvas;
        Ref<GetMoreCurrencyWidget> getMore;
        Ref<UiRect> anchor;  // where flights land
        std::string plusSound = "Evt_Open";
        std::string loopSound = "Evt_Count";

        TweeningULong counter;
        std::string previousTextValue;  // when it last made a sound
        Cooldown soundCooldown{CURRENCY_UPDATE_SOUND_COOLDOWN};
    };

protected:
    void SetupCommunicatorCallback() override;
    // What is shown as spent while it is still in the wallet.
    virtual std::uint64_t Committed(CurrencyType::Enum type) const { return 0; }

    std::shared_ptr<IPlayerProxy> playerProxy;

private:
    void Connect(Purse& purse, GameStoreTabTypeEnum tab);
    void OnPlayerProxy(const PlayerProxyResponse& response);
    void TweenCurrencies();
    void PlayCountingSound(Purse& purse);
    void OpenStore(const Purse& purse, GameStoreTabTypeEnum tab);
    void SetButtonsActive(bool active);

    Purse soft, hard;
    ShopOrigin shopOrigin = ShopOrigin::Hud;
    std::string shopFrom = "TopHud";
    bool ignoreCityLoaded = false;  // counting is heard while no city is loaded, too

    Ref<ICeremonyQueue> ceremonyQueue;
    Ref<IInputBlockerProxy> inputBlocker;
    std::shared_ptr<MultiActionCooldown> multiActionCooldown = std::make_shared<MultiActionCooldown>();
    bool isCityLoaded = false;
    bool isShopConnected = false;
    bool getMoreInitialized = false;
};

}  // namespace Velmora
