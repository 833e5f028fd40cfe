/*
 * Sets up a building's card, lets it grow in and links it to the building in the city.
 * OnInitialize clears the last building and asks for the new one; the answer fills
 * buildingInstance and gives the locator its click. That click sends the camera to the building
 * and passes along a callback that selects it. Cards are pooled and used again, so each setup has
 * to undo what the last one left.
 */
#include "screens/cards/build_menu_card.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/animation/object_tweens.h"
#include "engine/ui/field_kinds.h"
#include "messages/building_selection.h"
#include "messages/camera.h"
#include "messages/navigation.h"
#include "messages/player_action.h"
#include "messages/world.h"
#include "screens/cards/card_ui.h"
#include "screens/states/ux_state_manager.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/building/building_module.h"
#include "ui/views/view_manager.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

void BuildMenuCard::OnInitialize() {
    GameMenuCard::OnInitialize();
    Appear();
    buildingInstance = nullptr;
    figureOfHome = CardFigure::Kind::Wealth;
    // OnInitialize runs again when the card is reused, and a second subscription would handle each
    // answer twice. It comes before the request, so that an immediate answer isn't missed.
    if (!std::exchange(isSubscribed, true)) On(&BuildMenuCard::OnBuildingFound);
    // Without a building in the city nothing is asked, and buildingInstance stays empty.
    if (cardEntity->Require<BuildingModule>().BuildingInstanceCount() > 0)
        Send(GetWorldBuildingInstanceRequest{.buildingEntity = cardEntity});
}

void BuildMenuCard::OnBuildingFound(const GetWorldBuildingInstanceResponse& response) {
    // The answer may be for what the card showed before.
    const auto& building = response.buildingInstance;
    if (!cardEntity || !building || building->GetUniqueId() != cardEntity->ContentId()) return;
    buildingInstance = building;
    cardUI->SetLocatorOnClick([this] { OnLocatorClicked(); });
}

void BuildMenuCard::Appear() {
    if (!scaler) return;
    // Has to come before the flat start below, because the old tween's OnKill sets the full scale.
    scalingTween.Kill();
    scaler->Object().SetActive(true);
    // Only in the inventory does the card grow from zero height to full size, in 0.5 seconds.
    if (GetCardContext() != CardContext::Inventory) return;
    scaler->GetTransform().SetLocalScale({1, 0, 1});
    scalingTween = ScaleTo(scaler->Object(), {1, 1, 1}, SCALE_UP_DURATION)
                       .SetEase(Ease::OutBack)
                       .OnKill([scaler = scaler] {
                           // A tween that is cut off would otherwise leave the card squashed for
                           // its next use. The scaler may be gone by then, hence the check.
                           if (scaler) scaler->GetTransform().SetLocalScale({1, 1, 1});
                       });
}

void BuildMenuCard::OnDisabled() {
    RemoveHighlight();
    scalingTween.Kill();
}

void BuildMenuCard::ShowHighlight(bool isShown) {
    if (highlightGo) highlightGo->SetActive(isShown);
}

CardLook BuildMenuCard::ChooseLook() const {
    // figureOfHome is one input beside the entity and the context, so ShowOfHome comes through
    // here again after changing it.
    return LookOf(*cardEntity, GetCardContext(), figureOfHome);
}

void BuildMenuCard::EvaluateStats() {
    cardUI->ShowFigure(ChooseLook().figure);
}

void BuildMenuCard::ShowOfHome(CardFigure::Kind figure) {
    figureOfHome = figure;
    EvaluateStats();
}

void BuildMenuCard::OnCardClicked() {
    GameActionMessage::Broadcast<Tags::Tap>(Bus(), {locationId});
}

void BuildMenuCard::OnLocatorClicked() {
    if (!buildingInstance) return;
    const ViewManager& views = ViewManager::Instance();
    // Read before the messages below, which may change the active view. The build menu wins if
    // both views are active.
    const BuildUxViewSource source = views.IsViewActive(View::BuildMenuView) ? BuildUxViewSource::BuildMenu
                                     : views.IsViewActive(View::NeedShortcutView)
                                         ? BuildUxViewSource::Shortcut
                                         : BuildUxViewSource::Map;
    // The card is back in its pool long before the camera arrives.
    const auto select = [building = buildingInstance, source] {
        UxStateManager::TrySelectBuilding(building, source);
    };
    MessageCommunicator& communicator = Bus();
    communicator.Send(FocusCameraOnTarget{.target = &buildingInstance->Object(),
                                          .zoomValue = CameraFocusZoom::MAX,
                                          .callback = select,
                                          .options = FocusOnTargetSetupOptions::UseOverridenSpeed |
                                                     FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    communicator.Send(MainHudViewEnter{});
    // Or a flight that is cut short would leave the city without a HUD.
    if (source != BuildUxViewSource::BuildMenu) communicator.Broadcast(BuildingSelectionExit{});
    AnalyticsFirstInteraction::SendEventIfFirstOccurence(PlayerAction::BuildingLocatorUsed);
}

void BuildMenuCard::LandBuildingAnew() const {
    // Nothing lands until OnBuildingFound has stored the building.
    if (buildingInstance) buildingInstance->Object().Get<VisualBuildingInstance>()->LandAnew();
}

void BuildMenuCard::Describe(Description& card) {
    using Self = BuildMenuCard;
    card.AddOptional<&Self::highlightGo, &Self::scaler>();
}

}  // namespace Velmora
