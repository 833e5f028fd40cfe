/*
 * Fills and drives the panel of the selected building. The view data is set first; TransitionIn
 * then asks for the buff controller, the player proxy and the ceremony queue, shows the figures
 * and subscribes to changes of the selection, which go through Reload. Clicks pass AddAction,
 * which checks the state and a cooldown, and those that must not disturb a running celebration
 * wait in nextAction until OnUpdate finds the queue free. When an upgrade starts, the old figures
 * stay on the panel under the control of upgradeManager, and UpdateVisuals brings everything up to
 * date when the ceremony ends. EndUpgrade cuts all this short when the view closes or changes its
 * building.
 */
#include "screens/selection/building_selection_view.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "engine/animation/movement.h"
#include "engine/rendering/camera.h"
#include "engine/ui/control.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "messages/buffs.h"
#include "messages/building_selection.h"
#include "messages/input_blocking.h"
#include "messages/navigation.h"
#include "messages/need_shortcut.h"
#include "messages/player.h"
#include "messages/player_action.h"
#include "screens/cards/widgets/star_group.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "screens/selection/figure_texts.h"
#include "services/audio/audio_service.h"
#include "simulation/city/simulation_building.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/cards/upgrade_module.h"
#include "simulation/modules/info/info_module.h"
#include "ui/back_button/ui_message_utils.h"
#include "ui/libraries/color_library.h"
#include "ui/libraries/sprite_library.h"
#include "ui/views/view_manager.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/world_building_instance.h"
#include "world/gameplay/building_input_layer.h"

namespace Velmora {

void ExpandableBuildingSelectionView::Describe(Description& view) {
    using Self = ExpandableBuildingSelectionView;
    // The code of this class assigns none of these fields, except that tweenDuration has a
    // default. Members that the methods set themselves, such as viewData, nextAction and
    // fadeTween, are left out.
    view.Add<&Self::buildingIconImage, &Self::levelBanner, &Self::framesToTint, &Self::levelBannerColor,
             &Self::levelUpgradeColor, &Self::cardNameText, &Self::levelText, &Self::starGroup,
             &Self::closeButton, &Self::levelBannerButton, &Self::moveButton, &Self::expandToggleButton,
             &Self::collapseButtonImage, &Self::expandButtonImage, &Self::expandableContainer,
             &Self::collapsedPanel, &Self::expandedPanel, &Self::upgradeBubblePanel, &Self::upgradeManager,
             &Self::tag, &Self::canvasGroup, &Self::tweenDuration>();
}

void ExpandableBuildingSelectionView::SetupCommunicatorCallback() {
    On<UpgradeCardCeremonyStarted>(&ExpandableBuildingSelectionView::OnUpgradeStarted);
    // The level, the price and the needs are read again only here, so the celebration can first
    // run its course over the old ones.
    On<UpgradeCardCeremonyEnd>(&ExpandableBuildingSelectionView::UpdateVisuals);
}

void ExpandableBuildingSelectionView::OnCreated() {
    // Closing goes round the cooldown and the data check of AddAction, so it still works when the
    // building's data is no longer valid.
    closeButton->clicked.Add(this, [this] {
        if (IsOpen()) Broadcast(BuildingSelectionExit{});
    });
    AddAction(*moveButton, [this] { OnMoveClicked(); });
    AddAction(*expandToggleButton, [this] { OnExpandToggleClicked(); });
    AddAction(*levelBannerButton, [this] {
        Send(BigCardViewEnter{.gameEntity = viewData->buildingEntity,
                              .bigCardEnterSource = BigCardEnterSource::FromSelection});
    });
    AddAction(upgradeBubblePanel->GetButton(),
              [this] { AfterCeremony([this] { upgradeBubblePanel->TryQueueCardUpgradeCeremony(); }); });
    // The index is captured by value and is also the index of the need in the building's list,
    // which OnNeedClicked relies on.
    for (std::size_t index = 0; index < collapsedPanel->needIconItems.size(); ++index)
        AddAction(*collapsedPanel->needIconItems[index]->button,
                  [this, index] { AfterCeremony([this, index] { OnNeedClicked(index); }); });

    expandableContainer->onContainerExpanded.Add(this, [this] { ShowToggleImages(); });
    expandableContainer->onContainerCollapsed.Add(this, [this] { ShowToggleImages(); });

    auto& icons = Object().Add<SpriteLibraryInstance>();
    // The callback is set before the id, so that it is in place should the library be assigned
    // during SetUniqueId.
    icons.onAssetAssigned = [this] { ShowKind(); };
    icons.SetUniqueId(UniqueId(SpriteLibraryConsts::BuildingType));
    auto& colors = Object().Add<ColorLibraryInstance>();
    colors.onAssetAssigned = [this] { ShowKind(); };
    colors.SetUniqueId(UniqueId(ColorLibraryConsts::BuildingSelection));
}

void ExpandableBuildingSelectionView::AddAction(Button& button, std::function<void()> action) {
    multiActionCooldown.AddAction(button.Object(), std::move(action));
    // The state is tested at the click and not when the action is added, since OnCreated does not
    // look at any data. Actions can therefore use viewData without a test of their own. The button
    // is captured by reference and has to live as long as its click handler.
    button.clicked.Add(this, [this, &button] {
        if (IsShowing()) multiActionCooldown.ExecuteIfAllowed(button.Object());
    });
}

void ExpandableBuildingSelectionView::TransitionIn() {
    answers.Ask(BuffControllerRequest{},
                [this](const auto& answer) { buffController = answer.buffController; });
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { playerProxy = answer.playerProxy; });
    answers.Ask(GetCeremonyQueueRequest{},
                [this](const auto& answer) { ceremonyQueue = answer.ceremonyQueue; });
    // The upgrade bubble needs two of the answers, so the visuals are filled a second time when
    // all are there. The call below does not wait for them and shows the rest at once.
    answers.WhenAllAnswered([this] { UpdateVisuals(); });

    UpdateVisuals();
    KeepClearOfBuilding();
    AudioService::Post("Evt_Open");
    if (viewData) viewData->onSelectionUpdated.Add(this, &ExpandableBuildingSelectionView::Reload);
}

void ExpandableBuildingSelectionView::TransitionOut(ViewActionComplete onOutComplete) {
    EndUpgrade();
    // A jump to the placement of the building is no real closing for the player, so it stays
    // silent.
    if (!jumpToBuildingPlacement) AudioService::Post("Evt_Close");
    GameActionMessage::Broadcast<Tags::Close, Tags::BuildingSelectionMenu>(Communicator());
    BaseView::TransitionOut(std::move(onOutComplete));
}

void ExpandableBuildingSelectionView::OnAndroidBackButtonPressed(bool isTutorialRunning) {
    if (isTutorialRunning) return UIMessageUtils::SendCloseAppRequest();
    // Takes the same path as a tap on the button, including its test for an open view.
    closeButton->Click();
}

bool ExpandableBuildingSelectionView::IsQueueOccupied() const {
    // Until the queue is known it counts as occupied, so an early tap waits instead of running
    // beside a ceremony.
    return !ceremonyQueue || ceremonyQueue->IsOccupied();
}

// What is tapped during the celebration of an upgrade follows it.
void ExpandableBuildingSelectionView::AfterCeremony(std::function<void()> action) {
    nextAction = std::move(action);
    // With a free queue the action runs right here, within the tap. Otherwise a later OnUpdate
    // picks it up.
    OnUpdate();
}

void ExpandableBuildingSelectionView::OnUpdate() {
    // The action is taken out before it runs. It thus runs once, and one that stores a new action
    // does not have it wiped afterwards.
    if (nextAction && !IsQueueOccupied()) std::exchange(nextAction, nullptr)();
}

void ExpandableBuildingSelectionView::EndUpgrade() {
    // Dropped first, because a waiting tap was meant for the building shown so far and must not
    // run once the ceremony is completed below.
    nextAction = nullptr;
    if (const auto& ceremony = upgradeBubblePanel->UpgradeCeremony()) ceremony->CompleteCeremony();
    upgradeManager->EndCeremony();
}

void ExpandableBuildingSelectionView::Reload() {
    if (!IsOpen()) return;
    EndUpgrade();
    AudioService::Post("Evt_Open");
    const auto fadeTo = [this](float opacity) {
        return GetTweens().To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, opacity,
                              tweenDuration);
    };
    canvasGroup->blocksTouches = false;  // its buttons still show the former building
    // Selecting quickly can start a reload during the fade of the one before. The old sequence is
    // stopped so that two do not work on the same opacity, and the callback of the new one allows
    // touches again.
    fadeTween.Kill();
    fadeTween = GetTweens().NewSequence(this).Append(fadeTo(0)).AppendCallback([this] {
        canvasGroup->blocksTouches = true;
        UpdateVisuals();
        KeepClearOfBuilding();
    });
    // The content changes at opacity 0, between the two fades. With the default duration of 0.12
    // the whole change takes 0.24.
    fadeTween.Append(fadeTo(1));
}

// The camera stays where it is, so the tag moves to the left edge when it would hide its own building.
void ExpandableBuildingSelectionView::KeepClearOfBuilding() {
    constexpr float TagMiddle = 214, Reach = 440;  // from the right edge
    if (!viewData || !viewData->IsValid() || !Camera::Main()) return;
    const ViewManager& views = ViewManager::Instance();
    const float width = views.MainUICanvasRectTransform().Width();
    const Vector3 building = viewData->buildingSceneObject->GetTransform().Position();
    // The comparison counts x from the middle of the canvas, so the right edge is at width / 2.
    // With a width of 1920 the limit is 960 - 440 = 520: a building at 600 is covered, one at 500
    // is not.
    const bool isCovered = views.GetUiPositionFromWorldPos(Camera::Main(), building).x > width / 2 - Reach;
    const float edge = isCovered ? 0 : 1, shift = isCovered ? 2 * TagMiddle : 0;
    tag->SetAnchors({edge, tag->AnchorMin().y}, {edge, tag->AnchorMax().y});
    // Only the difference to the shift already applied is added, so repeated calls do not add up.
    // Going left adds 428 - 0, staying there adds 428 - 428 = 0, and going back adds 0 - 428.
    tag->SetAnchoredPosition(tag->AnchoredPosition() + Vector2(shift - std::exchange(tagShift, shift), 0));
}

void ExpandableBuildingSelectionView::UpdateVisuals() {
    if (!viewData || !viewData->IsValid()) return;
    const GameEntity& entity = *viewData->buildingEntity;
    const SimulationBuilding& building = *viewData->simulationBuilding;
    const CardModule& card = entity.Require<CardModule>();
    const InfoModule& info = entity.Require<InfoModule>();

    cardNameText->LocalizeKey(info.Name());
    ShowFigure(*levelText, card.Level());
    const bool hasCopies = entity.Require<UpgradeModule>().HasEnoughCardsToUpgrade(card);
    levelBanner->SetColor(hasCopies ? levelUpgradeColor : levelBannerColor);
    starGroup->ShowTier(info.Tier());
    ShowKind();

    collapsedPanel->ConfigurePanel(building);
    // Only a building with a profit module has a rent to explain. The others get no toggle, and
    // their expanded panel keeps whatever it held, unseen behind the collapsed container.
    const bool isResidence = building.ProfitModule() != nullptr;
    if (isResidence) expandedPanel->ConfigurePanel(building);
    expandToggleButton->Object().SetActive(isResidence);
    expandableContainer->QuickCollapse();
    moveButton->SetInteractable(entity.Require<UnlockabilityModule>().Satisfied());
    // On the first pass the answers may still be missing; the bubble is then left for the pass
    // that follows them.
    if (buffController && playerProxy) upgradeBubblePanel->Initialize(*viewData, buffController, playerProxy);
}

void ExpandableBuildingSelectionView::ShowKind() {
    if (!viewData || !viewData->buildingEntity) return;
    const UniqueId kind = ConstsFilter::ExtractBuildingSpriteId(
        viewData->buildingEntity->Require<CardModule>().GetExtendedId());
    if (const auto icons = Object().Get<SpriteLibraryInstance>(); icons->IsLibraryAvailable())
        buildingIconImage->SetSprite(icons->GetLibraryElement(kind));
    // The colour component is added after the icon library has been given its id. If that library
    // reports at once, this method runs before the colours exist, hence the extra test for null.
    // Each library calls again when it arrives, so the order does not matter.
    if (const auto colors = Object().Get<ColorLibraryInstance>(); colors && colors->IsLibraryAvailable()) {
        for (const auto& frame : framesToTint) frame->SetColor(colors->GetLibraryElement(kind));
    }
}

void ExpandableBuildingSelectionView::ShowToggleImages() {
    collapseButtonImage->SetActive(expandableContainer->IsExpanded());
    expandButtonImage->SetActive(!expandableContainer->IsExpanded());
}

void ExpandableBuildingSelectionView::OnMoveClicked() {
    if (!MayBeMoved(*viewData->buildingSceneObject->Get<WorldBuildingInstance>())) return;
    // Set before the broadcast, because the exit can lead to TransitionOut, which reads it.
    jumpToBuildingPlacement = true;
    Broadcast(BuildingSelectionExit{.jumpingToBuildingPlacement = true});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::BuildingMoveButtonPressed);
}

void ExpandableBuildingSelectionView::OnExpandToggleClicked() {
    expandableContainer->Toggle();
    AudioService::Post("Evt_Whoosh");
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::BuildingPanelExpandPressed);
}

void ExpandableBuildingSelectionView::OnNeedClicked(std::size_t index) {
    const auto& needs = viewData->simulationBuilding->Needs();
    // There can be more icons than needs, and a tap on a surplus one does nothing.
    if (index >= needs.size()) return;
    ScheduleUiInputPause::Schedule();
    NeedShortcutViewEnter enter;
    // The message gets its own copy of the need, so it does not depend on the building's list
    // staying as it is.
    enter.Set({.buildingEntity = viewData->buildingEntity,
               .buildingSceneObject = viewData->buildingSceneObject,
               .needAffected = std::make_shared<NeedDependency>(needs[index].NeedData())});
    Broadcast(std::move(enter));
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::NeedsTappedInBuildingSelection);
    collapsedPanel->needIconItems[index]->OnNeedIconClicked();
}

void ExpandableBuildingSelectionView::OnUpgradeStarted() {
    // The message is also ignored when the bubble of this view has no ceremony of its own.
    if (!IsShowing() || !upgradeBubblePanel->UpgradeCeremony()) return;
    expandableContainer->QuickCollapse();
    // The next level has its own price.
    upgradeBubblePanel->Initialize(*viewData, buffController, playerProxy);
    // The manager gets the building before it starts to listen, so that it knows whose figures to
    // change when the timeline asks. UpdateVisuals is not called here, as it would show the new
    // figures too early.
    upgradeManager->SetBuilding(*viewData);
    upgradeManager->InitializeCommunicationComponent();
    if (const auto building = viewData->buildingSceneObject->Get<VisualBuildingInstance>())
        building->LandAnew();
}

}  // namespace Velmora
