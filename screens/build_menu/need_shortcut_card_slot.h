#pragma once

#include "core/time/action_cooldown.h"
#include "screens/build_menu/build_menu_card_slot.h"

namespace Velmora {

class WorldCity;
class WorldProperty;

// The slot of a card that would serve a need of one building: it offers to build it, to move it over from
// another property, or to upgrade it where it stands.
class NeedShortcutCardSlot : public BuildMenuCardSlot {
public:
    void SetMoveButtonCallback(CardAction callback) { onMoveButtonClicked = std::move(callback); }
    void SetWorldCity(Ref<WorldCity> city) { worldCity = city; }
    void SetOriginalProperty(Ref<WorldProperty> property) { selectedBuildingProperty = property; }

    void RefreshButtonsVisibility() override;
    void RegisterButtonLocation(const UniqueId& cardId) override;

    void OnCreated() override;
    static void Describe(Description& slot);

private:
    bool IsButtonVisible(CardSlotButtons button) const override;
    void SetActiveButtons(CardSlotButtons buttons) override;
    void TryBroadcastBuildingPlacementEnterMessage() override;
    void TryBroadcastUpgradeRequestMessage() override;
    void SendInsufficientFundsMessage(const Currency& price) override;
    void MoveButtonClicked();
    CardSlotButtons PrepareButton();
    bool AcceptPress();

    Ref<Button> moveButton;
    Ref<LocalizedText> moveButtonLabel;

    CardAction onMoveButtonClicked;
    Ref<WorldCity> worldCity;
    Ref<WorldProperty> selectedBuildingProperty;
    Cooldown buttonClickedCooldown{1};
};

class NeedShortcutCardSlotPool
    : public SingletonBlueprintPool<NeedShortcutCardSlot, NeedShortcutCardSlotPool> {};

}  // namespace Velmora
