/*
 * Shows the cards that can help with one need: businesses for a home, homes for a business.
 * Opening the view sends requests, whose answers are only stored. OnUpdate waits until it has them
 * and then fills the tab once through PrepareCards. From there the player moves a standing
 * building, drags a card out or goes back, and each way announces first that the view is switching
 * out. While a card is being upgraded, a button covers the screen, and OnUpdate takes it away
 * after the ceremony.
 */
#include "features/citizens/needs/need_shortcut_view.h"

#include "core/log/debug_tools.h"
#include "engine/animation/movement.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "messages/buffs.h"
#include "messages/building_placement.h"
#include "messages/building_selection.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/dialogs.h"
#include "messages/player.h"
#include "messages/player_action.h"
#include "messages/world.h"
#include "screens/build_menu/card_drag.h"
#include "screens/build_menu/need_shortcut_card_slot.h"
#include "screens/cards/build_menu_card.h"
#include "screens/cards/card_locked_direct_notification_helper.h"
#include "services/localization/localization_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/needs/need_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/frames/view_frame.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/free_spot.h"

namespace Velmora {

void NeedShortcutScrollableMenuTab::SetWorldCity(Ref<WorldCity> city) {
    worldCity = city;
    // The comparer that orders the cards needs the city too, so both have to be told.
    GetBuildingCardComparer().SetWorldCity(city);
}

// Null if the building whose need is shown stands on no lot.
void NeedShortcutScrollableMenuTab::SetOriginalProperty(Ref<WorldProperty> property) {
    selectedBuildingProperty = property;
    GetBuildingCardComparer().SetOriginalProperty(property);
}

Ref<BuildMenuCardSlot> NeedShortcutScrollableMenuTab::AcquireBuildMenuCardSlot() {
    return NeedShortcutCardSlotPool::Acquire();
}

void NeedShortcutScrollableMenuTab::SetupNewlyAcquiredCardSlot(BuildMenuCardSlot& slot) {
    // The cast holds because AcquireBuildMenuCardSlot, above, takes slots only from the pool of
    // this type.
    auto& shortcut = static_cast<NeedShortcutCardSlot&>(slot);
    // Slots are reused, so each acquisition sets these values again. Otherwise a slot could keep
    // the city or the lot of an earlier opening.
    shortcut.SetMoveButtonCallback(onMoveButtonTriggered);
    shortcut.SetWorldCity(worldCity);
    shortcut.SetOriginalProperty(selectedBuildingProperty);
}

void NeedShortcutView::SetupCommunicatorCallback() {
    // The answers may come in any order. None of them starts anything by itself, as OnUpdate looks
    // for the complete set.
    On<CityInventoryResponse>([this](const auto& response) { inventory = response.cityInventory; });
    On<PlayerProxyResponse>([this](const auto& response) { player = response.playerProxy; });
    On<BuffControllerResponse>([this](const auto& response) { buffController = response.buffController; });
    On<WorldCityResponse>([this](const auto& response) { worldCity = response.worldCity; });
    On(&NeedShortcutView::OnUpgradeCeremonyStarted);
    On<UpgradeCardCeremonyEnd>(&NeedShortcutView::OnUpgradeCeremonyEnd);
}

void NeedShortcutView::OnCreated() {
    backButton->clicked.Add(this, &NeedShortcutView::BackButtonClicked);
    upgradeCeremonyBlockerSkipButton->clicked.Add(this, [this] {
        const auto card = CardBeingUpgraded();
        if (!card) return;
        // The tap is noted before the skip, while the slot with its upgrade button is still known.
        // TryEndUpgrade passes it on once the cover is gone.
        coveredTap.Remember(*upgradeCeremonyBlockerSkipButton,
                            tabContent->FindShownSlot(cardBeingUpgraded)->UpgradeButton());
        card->SkipUpgradeCeremony();
    });
    Object().Get<BuildMenuDragController>()->onCardPulledOut = [this](const GameEntityPtr& card) {
        PlaceThroughDrag(card);
    };
    // The tab keeps the callback and hands it to each slot it acquires later, so setting it once
    // is enough.
    tabContent->SetMoveButtonCallback([this](const GameEntityPtr& card) { OnMoveClicked(card); });
}

// After a cancelled placing the view still leads back to where it first came from.
void NeedShortcutView::SetViewData(const NeedShortcutViewData& data) {
    if (data.needShortcutEnterSource != NeedShortcutEnterSource::FromPlacement || !currentViewData.IsValid())
        currentViewData = data;
    // Read from the stored data and not from the argument, because the two differ after a
    // cancelled placing.
    needAffectedIconInstance->SetUniqueId(currentViewData.needAffected->data->NeedUniqueIdT());
}

// Asked anew each time: the player may have travelled while the view was hidden.
void NeedShortcutView::TransitionIn() {
    isOpening = true;
    // Clearing these two makes OnUpdate wait for new answers. The player and the buff controller
    // are requested again, but older ones may serve until then.
    inventory = nullptr;
    worldCity = nullptr;
    Send(ActiveCityInventoryRequest{});
    Send(PlayerProxyRequest{});
    Send(BuffControllerRequest{});
    Send(MainWorldCityRequest{});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::NeedsTappedInBuildingSelection);
}

void NeedShortcutView::OnUpdate() {
    // Comes before the early return, since upgrades end long after the opening is done.
    TryEndUpgrade();
    if (!isOpening || !inventory || !player || !buffController || !worldCity) return;
    // Cleared before the cards are prepared, so an opening fills the tab once, even if
    // PrepareCards gives up.
    isOpening = false;
    PrepareCards();
}

void NeedShortcutView::PrepareCards() {
    const GameEntityTypes type = currentViewData.buildingEntity->Type();
    const bool isHome = type == GameEntityTypes::Residential;
    // A decoration has no need that a card could provide, so the view closes again.
    if (!isHome && type != GameEntityTypes::Business) {
        DebugTools::LogError("Need shortcut is only about businesses and residences");
        return BackButtonClicked();
    }
    const NeedDependency& need = *currentViewData.needAffected;
    titleLabel->LocalizeKeyWithParameters(isHome ? needProviderTitleKey : needConsumerTitleKey,
                                          {LocalizationService::GetDynamicValue(need.info->name)});
    // A copy, because the filter below must not remove cards from the inventory itself.
    auto cards =
        inventory->CardPerTypes().at(isHome ? GameEntityTypes::Business : GameEntityTypes::Residential);
    // What stays are the cards that have the need in question, whether they supply it or want it.
    std::erase_if(cards,
                  [&](const GameEntityPtr& card) { return !FindNeed(*card, need.data->NeedUniqueIdT()); });
    emptyNotice->SetActive(cards.empty());

    // Null if the building isn't in this city. The lot is then null as well, and OnMoveClicked
    // doesn't check for room.
    const Ref<WorldBuildingInstance> building = worldCity->TryGetBuilding(*currentViewData.buildingEntity);
    const auto explain = [this](const GameEntityPtr& card) {
        Object().Get<CardLockedDirectNotificationHelper>()->TryShowCardLockedReasonDirectNotification(*card);
    };
    // Old slots go first. The city and the lot must be set before the new ones are acquired, as
    // SetupNewlyAcquiredCardSlot copies them into each slot.
    tabContent->ClearContent();
    tabContent->SetWorldCity(worldCity);
    tabContent->SetOriginalProperty(building ? building->Property() : nullptr);
    tabContent->Initialize({.cardEntities = std::move(cards),
                            .cardSize = buildCardTemplate->Root().GetRect()->SizeDelta(),
                            .inventory = inventory,
                            .slots = {.playerProxy = player,
                                      .buffController = buffController,
                                      .buildMenuDragController = Object().Get<BuildMenuDragController>(),
                                      .onClickEvent = explain}});
    // The state is about residential cards, which are listed only when the view was opened for a
    // business.
    tabContent->SetDisplayState(isHome ? ResidentialDisplayState::None : ResidentialDisplayState::Needs);
    tabContent->Show();
    Object().Get<ViewFrame>()->PlayIn();
}

void NeedShortcutView::TransitionOut(ViewActionComplete onOutComplete) {
    // Answers that arrive after this no longer fill a view that is closing.
    isOpening = false;
    EndUpgrade();
    // A noted tap must not click a button when the view is opened the next time.
    coveredTap.Forget();
    Object().Get<BuildMenuDragController>()->ResetControllerChanges();
    // The cards stay until the view has moved out, so it doesn't empty before the player's eyes.
    // The tab may be gone by then, hence the check.
    BaseView::TransitionOut([tab = tabContent, onOutComplete = std::move(onOutComplete)] {
        if (tab) tab->ClearContent();
        onOutComplete();
    });
}

void NeedShortcutView::OnMoveClicked(const GameEntityPtr& card) {
    const Ref<WorldProperty>& lot = tabContent->OriginalProperty();
    // Without a lot there is nothing to check. With a full one, the player is sent back to the
    // building and told to make room.
    if (lot && !HasRoomFor(*lot, *card)) {
        ReturnToBuilding();
        return Send(DirectNotification{
            .requestMessage = LocalizationService::GetDynamicValue("BUILDMENU_MAKE_ROOM"),
            .requestSubtext = LocalizationService::GetDynamicValue("NEEDSHORTCUT_MAKE_ROOM")});
    }
    const Ref<WorldBuildingInstance> building = worldCity ? worldCity->TryGetBuilding(*card) : nullptr;
    // The card's building may not stand in this city, and then there is nothing to move.
    if (!building) return;
    Broadcast(NeedShortcutViewSwitchOut{});
    Broadcast(BuildingPlacementEnter{.buildingEntity = card,
                                     .buildingSceneObject = &building->Object(),
                                     .enterBuildingPlacementSource = BuildUxViewSource::Shortcut,
                                     .moveBuildingAtCenter = true,
                                     .lot = lot});
}

// Unlike a move, this names no building in the world and no lot, because the finger decides where
// the card goes. The player is known here, as cards appear only after OnUpdate has waited for him.
void NeedShortcutView::PlaceThroughDrag(const GameEntityPtr& card) {
    if (!Object().Get<BuildMenuDragController>()->CanCardBeDraggedOut(*card, *player, "NeedShortcutMenu"))
        return;
    Broadcast(NeedShortcutViewSwitchOut{});
    Broadcast(BuildingPlacementEnter{.buildingEntity = card,
                                     .placeThroughDrag = true,
                                     .enterBuildingPlacementSource = BuildUxViewSource::Shortcut});
}

void NeedShortcutView::BackButtonClicked() {
    // Guards against a second click while the view is already closing.
    if (!IsOpen()) return;
    // From the peep thoughts the view simply exits. From elsewhere the player returns to the
    // selected building.
    if (currentViewData.needShortcutEnterSource != NeedShortcutEnterSource::FromPeepThoughtsView)
        return ReturnToBuilding();
    Broadcast(NeedShortcutViewSwitchOut{.ignoreGridActivationCount = true});
    Broadcast(NeedShortcutViewExit{});
}

void NeedShortcutView::ReturnToBuilding() {
    Broadcast(NeedShortcutViewSwitchOut{.ignoreGridActivationCount = true});
    // The source tells listeners that this is a return. The need icons, for one, aren't played
    // again for it.
    Broadcast(BuildingSelectionEnter{.buildingEntity = currentViewData.buildingEntity,
                                     .buildingSceneObject = currentViewData.buildingSceneObject,
                                     .enterBuildingPlacementSource = BuildUxViewSource::Shortcut});
}

// During an upgrade the back key acts as the skip button, which then covers the screen and with it
// the back button. In a tutorial it asks to close the app instead.
void NeedShortcutView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    (cardBeingUpgraded.IsEmpty() ? backButton : upgradeCeremonyBlockerSkipButton)->Click();
}

// --- an upgrade plays on its card. Meanwhile the skip button covers the screen. ---

Ref<BuildMenuCard> NeedShortcutView::CardBeingUpgraded() const {
    // Null if the card has no slot on the screen at the moment, so callers must check.
    const auto slot = tabContent->FindShownSlot(cardBeingUpgraded);
    return slot ? slot->GetBuildMenuCard() : nullptr;
}

// Also heard for upgrades that were bought while the view was hidden.
void NeedShortcutView::OnUpgradeCeremonyStarted(const UpgradeCardCeremonyStarted& started) {
    const auto slot = tabContent->FindShownSlot(started.cardId);
    // An upgrade without a visible card must not raise the cover, as there would be nothing to
    // play or to skip.
    if (!slot || !slot->GetBuildMenuCard()) return;
    cardBeingUpgraded = started.cardId;
    coveredTap.BeginCelebration();
    slot->RefreshButtonsVisibility();
    slot->GetBuildMenuCard()->UpgradeCardInitializeComponent();
    upgradeCeremonyBlockerSkipButton->Object().SetActive(true);
}

void NeedShortcutView::OnUpgradeCeremonyEnd() {
    // Only notes the time, and ignores the end of a ceremony that this view didn't show. The cards
    // are refreshed later, in TryEndUpgrade.
    if (!cardBeingUpgraded.IsEmpty()) celebrationEnd = Application::Current().GetClock().Time();
}

// Whoever has tapped a button below the cover waits for it no longer than he must. A finger that is still down on the
// cover would lose its tap.
void NeedShortcutView::TryEndUpgrade() {
    if (!celebrationEnd || CoveredTap::IsPressed(*upgradeCeremonyBlockerSkipButton)) return;
    const double seconds = Application::Current().GetClock().Time() - *celebrationEnd;
    // A noted tap ends the wait early. Otherwise the cover stays until REBUILDING_CARDS_DELAY has
    // passed since the end of the ceremony.
    if (seconds < REBUILDING_CARDS_DELAY && !coveredTap.HasButton()) return;
    // The order matters: the cover goes first, then the cards are refreshed, and the noted tap
    // comes last, so that it meets the card in its new state.
    EndUpgrade();
    tabContent->RefreshCurrentActiveCards();
    coveredTap.Click();
}

// Also called when the view closes, with or without an upgrade. Resetting the time keeps
// TryEndUpgrade idle until the next ceremony ends.
void NeedShortcutView::EndUpgrade() {
    celebrationEnd.reset();
    cardBeingUpgraded = {};
    upgradeCeremonyBlockerSkipButton->Object().SetActive(false);
}

void NeedShortcutView::Describe(Description& view) {
    using Self = NeedShortcutView;
    view.Add<&Self::tabContent, &Self::needAffectedIconInstance, &Self::titleLabel, &Self::emptyNotice,
             &Self::backButton, &Self::upgradeCeremonyBlockerSkipButton, &Self::buildCardTemplate,
             &Self::needProviderTitleKey, &Self::needConsumerTitleKey>();
}

}  // namespace Velmora
