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
class Image;
class LocalizedText;
class UiRect;
struct PlayerProxyResponse;

// All that a wallet shows of one kind of money: the template Currency/Purse. What the store doesn't sell has no
// buttons, and uses Currency/Counter.
class CurrencyPurse : public Component {
public:
    static constexpr double CURRENCY_UPDATE_SOUND_COOLDOWN = 0.1;

    static void Describe(Description& purse);

    CurrencyType::Enum currency = CurrencyType::SoftCurrency;
    Ref<LocalizedText> text;
    Ref<Image> icon;     // where flights land
    Ref<Button> button;  // the plus
    Ref<CanvasGroup> buttonCanvas;
    Ref<GetMoreCurrencyWidget> getMore;
    std::string plusSound = "Evt_Open";
    std::string loopSound = "Evt_Count";

    TweeningULong counter;
    std::string previousTextValue;  // when it last made a sound
    Cooldown soundCooldown{CURRENCY_UPDATE_SOUND_COOLDOWN};
};

// Counters that follow the wallet: the template Currency/Wallet. Things fly to them, and their buttons lead to the
// store. Its owner gives it the ceremony queue.
class CurrencyHudWidget : public CommunicatorBehaviour {
public:
    static constexpr const char* BUTTON_CLICK_TRIGGER = "OnClick";
    static constexpr const char* SHOP_CONNECTION_ERROR = "ERROR_CANNOTCONNECTTOSHOP";

    void IncrementDisplayedCurrencies() { TweenCurrencies(); }
    void TweenCurrency(CurrencyType::Enum type, std::uint64_t extraAmount = 0);  // to the wallet's, plus that
    const TweeningULong& SoftCurrency() const { return Of(CurrencyType::SoftCurrency).counter; }
    const TweeningULong& HardCurrency() const { return Of(CurrencyType::HardCurrency).counter; }
    UiRect* SoftCurrencyAnchor() const { return AnchorOf(CurrencyType::SoftCurrency); }
    UiRect* HardCurrencyAnchor() const { return AnchorOf(CurrencyType::HardCurrency); }
    UiRect* AnchorOf(CurrencyType::Enum type) const;
    bool Shows(CurrencyType::Enum type) const;

    void SetCeremonyQueue(Ref<ICeremonyQueue> queue);

    // For the game store, without which all four buttons stay hidden.
    void OnGetFeatureUnlockability(bool isUnlocked);
    void SetGetMoreCurrencyButtonsAvailable();
    bool TryInitializeGetMoreCurrencyWidgets();
    void ShowGetMoreAndShopButtons();
    void HideGetMoreAndShopButtons() { SetButtonsActive(false); }
    const Ref<GetMoreCurrencyWidget>& GetMoreSoftCurrencyWidget() const {
        return Of(CurrencyType::SoftCurrency).getMore;
    }
    const Ref<GetMoreCurrencyWidget>& GetMoreHardCurrencyWidget() const {
        return Of(CurrencyType::HardCurrency).getMore;
    }

    void OnCreated() override;
    void OnEnabled() override { TweenCurrencies(); }
    void OnStart() override;
    void OnDestroyed() override;
    static void Describe(Description& widget);

protected:
    void SetupCommunicatorCallback() override;
    // What is shown as spent while it is still in the wallet.
    virtual std::uint64_t Committed(CurrencyType::Enum type) const { return 0; }

    std::shared_ptr<IPlayerProxy> playerProxy;

private:
    CurrencyPurse& Of(CurrencyType::Enum type) const;  // throws when there is no such counter
    void Connect(CurrencyPurse& purse);
    void OnPlayerProxy(const PlayerProxyResponse& response);
    void TweenCurrencies();
    void PlayCountingSound(CurrencyPurse& purse);
    void OpenStore(const CurrencyPurse& purse);
    void SetButtonsActive(bool active);

    std::vector<Ref<CurrencyPurse>> purses;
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
