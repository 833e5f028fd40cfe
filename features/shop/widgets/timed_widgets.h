#pragma once

#include "core/time/action_cooldown.h"
#include "engine/scene/component.h"
#include "messages/shop.h"

namespace Velmora {

class Button;
class IInputBlockerProxy;
class Image;
class LocalizedText;
class SpriteLibraryInstance;
class Template;
class UiRect;

// A label and a countdown, shown while that runs.
class ShopOfferTimerBanner : public Component {
public:
    std::function<void()> onTimerElapsed;  // called once

    void Init(const std::string& offerBannerTextKey);
    void UpdateTimer(std::shared_ptr<const CountdownTimer> newTimer);  // one that has ended is passed over

    void OnUpdate() override;
    static void Describe(Description& banner);

private:
    Ref<SceneObject> face;
    Ref<LocalizedText> offerTimerLabelText, offerTimerTimeText;
    std::shared_ptr<const CountdownTimer> timer;
};

// The button of a free item. It only shows and sends: the shop decides what a tap does.
class ShopTimedButton : public Component {
public:
    void Init(std::shared_ptr<ShopFreeTimedItemModule> module) {
        shopFreeTimedItemModule = std::move(module);
    }
    void UpdateTimer(std::shared_ptr<const CountdownTimer> newTimer, ShopTimedItemStatus newStatus);

    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& timed);

protected:
    virtual void OnButtonClicked() = 0;
    ShopFreeItemClaim Claim() const;
    bool IsOnCooldown() const { return status == ShopTimedItemStatus::OnCooldown; }

private:
    Ref<Button> button;
    Ref<LocalizedText> buttonText;
    std::string claimKey, watchAdKey, unavailablePopupTitleKey;
    std::string buttonPress, unavailableButtonPress;  // sounds

    std::shared_ptr<ShopFreeTimedItemModule> shopFreeTimedItemModule;
    std::shared_ptr<const CountdownTimer> timer;
    ShopTimedItemStatus status = ShopTimedItemStatus::Available;
};

class ShopTimedFreeButton : public ShopTimedButton {
    static constexpr double ON_CLICK_COOLDOWN = 1;

    void OnButtonClicked() override;
    Cooldown actionCooldown{ON_CLICK_COOLDOWN};
};

// Blocks all touches; the owner of the communicator hears how the ad ended, and unblocks them.
class ShopTimedAdButton : public ShopTimedButton {
public:
    Ref<MessageCommunicator> communicator;
    Ref<IInputBlockerProxy> inputBlocker;

private:
    void OnButtonClicked() override;
};

// What the shop's screen tells a free item's status to.
class ShopFreeItemWidget : public Component {
public:
    virtual void UpdateTimer(std::shared_ptr<const CountdownTimer> timer, ShopTimedItemStatus status) = 0;
    void OnUpdate() override;  // asks for the status when the countdown ends

protected:
    void Watch(std::shared_ptr<const CountdownTimer> timer, ShopTimedItemStatus status);

    std::shared_ptr<ShopFreeTimedItemModule> shopFreeTimedItemModule;

private:
    std::shared_ptr<const CountdownTimer> watchedTimer;
};

class ShopOneByOneFreePack : public ShopFreeItemWidget {
public:
    void Initialize(std::shared_ptr<ShopFreeTimedItemModule> module, const SpriteLibraryInstance& itemLibrary,
                    const std::string& offerBannerFreePackKey);
    void UpdateTimer(std::shared_ptr<const CountdownTimer> timer, ShopTimedItemStatus status) override;
    static void Describe(Description& pack);

private:
    void InitTitle(ShopTimedItemStatus status);

    Ref<ShopOfferTimerBanner> offerTimerBanner;
    Ref<LocalizedText> titleText;
    Ref<Image> mrFendrakeImage;
    Ref<ShopTimedFreeButton> timedFreeButton;
};

// Gems or coins for a video.
class ShopPageHeaderAdBanner : public ShopFreeItemWidget {
public:
    void Initialize(MessageCommunicator& communicator, std::shared_ptr<ShopFreeTimedItemModule> module,
                    std::uint64_t softCurrency, std::uint64_t hardCurrency,
                    Ref<IInputBlockerProxy> inputBlocker, Ref<UiRect> target);
    void UpdateTimer(std::shared_ptr<const CountdownTimer> timer, ShopTimedItemStatus status) override;
    void StartRewardTween();
    static void Describe(Description& banner);

private:
    Ref<SceneObject> unclaimedLook, claimedLook;
    Ref<LocalizedText> rewardValueText;
    Ref<Image> rewardImage;
    Ref<ShopTimedAdButton> shopTimedAdButton;
    std::shared_ptr<Template> rewardProp;
    Ref<UiRect> rewardTarget;
};

}  // namespace Velmora
