/*
 * Declares the base for slots that show one card with an action button. Callers bind a card with
 * Initialize, then ask for a refresh; the slot consults IsButtonVisible and passes its choice to
 * SetActiveButtons. Clicks end in BuildOrBuyCallback or UpgradeCallback, which a subclass must
 * supply. The entity, the player and the module pointers are shared state that lasts from
 * Initialize to ForgetEntity.
 */
#pragma once

#include "core/ids/unique_id.h"
#include "engine/base/flags.h"
#include "engine/ui/control.h"
#include "messages/currency.h"
#include "messages/player_action.h"
#include "ui/locations/tutorial_highlight.h"

namespace Velmora {

class CardModule;
class GameEntity;
class IBuffController;
class IPlayerProxy;
class Image;
class LocalizedText;
class UnlockabilityModule;
class UpgradeModule;
struct BuffUISettings;

// Each value is a bit of its own, so a set fits in one variable: BuildOrBuy with Move is 1 + 4 =
// 5. This class has no button for Move.
enum class CardSlotButtons { Nothing = 0, BuildOrBuy = 1, Upgrade = 2, Move = 4 };
template <>
inline constexpr bool isFlags<CardSlotButtons> = true;

// Holds a card in a list, with the button for what can be done with it next. Its template is "BuildMenu/Slot".
class CardSlot : public Component, public ITutorialHighlight {
public:
    void Initialize(std::shared_ptr<GameEntity> card, std::shared_ptr<IPlayerProxy> player,
                    std::shared_ptr<const IBuffController> buffs);
    const std::shared_ptr<GameEntity>& Entity() const { return entity; }
    UiRect& CardParent() const { return *cardParent; }
    Button& UpgradeButton() const { return *upgradeButton; }

    virtual void RefreshButtonsVisibility();
    void UpdateUpgradeButtonIfVisible();
    void HideAllButtons() { SetActiveButtons(CardSlotButtons::Nothing); }

    // Where tutorials find the buttons.
    virtual void RegisterButtonLocation(const UniqueId& cardId);
    void UnregisterButtonLocation();

    void Highlight() override { ShowHighlight(true); }
    void RemoveHighlight() override { ShowHighlight(false); }
    void ShowHighlight(bool isShown);

    void BeforeCreated() override;
    // A slot switched off while highlighted would otherwise still be lit when it is shown again.
    void OnDisabled() override { RemoveHighlight(); }
    void AfterDestroyed() override { UnregisterButtonLocation(); }
    static void Describe(Description& slot);

protected:
    // May hand the slot to another card, so OnButtonClicked reads what it needs from the entity
    // before calling this.
    virtual void BuildOrBuyCallback() = 0;
    virtual void UpgradeCallback() = 0;
    virtual int AvailableUpgradeCount() const = 0;
    virtual bool IsButtonVisible(CardSlotButtons button) const = 0;
    // Also called with Nothing by HideAllButtons, so an override that adds buttons must hide them
    // for it.
    virtual void SetActiveButtons(CardSlotButtons buttons);

    virtual bool IsUsable() const;  // unlocked, and the player has a copy
    bool CanPayForCard() const;
    bool CanPayForUpgrade() const;
    Price UpgradePrice() const;
    void InitBuildOrBuyButton(const Currency& cost);
    void UpdateUpgradeButtonUI();
    void RegisterLocation(const UniqueId& cardId, Tag tag, Button& button);
    void ForgetEntity();

    Ref<Button> buildOrBuyButton, upgradeButton;

    std::shared_ptr<GameEntity> entity;
    std::shared_ptr<IPlayerProxy> playerProxy;
    std::shared_ptr<const IBuffController> buffController;
    // Not owned: these point into the entity's modules and are null while the slot is empty.
    UnlockabilityModule* unlockabilityModule = nullptr;
    CardModule* cardModule = nullptr;
    UpgradeModule* upgradeModule = nullptr;

private:
    bool HasRaisedPrice();
    void OnButtonClicked(void (CardSlot::*act)(), Tag tag, PlayerAction action);

    std::vector<Ref<SceneObject>> highlightsGo;
    Ref<UiRect> cardParent;
    Ref<Image> buildButtonCurrencySymbol;
    Ref<LocalizedText> buildOrBuyCostText, buildOrBuyText, upgradePossibilityCountText, upgradeCostText;
    std::shared_ptr<BuffUISettings> buffUiSettings;
    std::string buyKey = "BUILDMENU_BUY", buildKey = "BUILDMENU_BUILD", acquireKey = "BUILDMENU_ACQUIRE";

    // The upgrade price as last drawn, which can lag behind UpgradePrice when a discount ends.
    Price shownUpgradePrice;
    std::vector<std::pair<UniqueId, Ref<SceneObject>>> locations;
};

}  // namespace Velmora
