/*
 * Carries one building at a time between the city and the player's hand, driven by gameplay
 * messages. The state that everything shares is edited, the building in the hand, and origin, the
 * place it was lifted from; without an origin the building is new. OnEnter and OnSwitchBuildings
 * fill the hand through Lift and TakeInHand, and PutDown, Discard or Clean empty it through
 * EmptyHand. Since EmptyHand clears both fields, whatever depends on them has to be read before.
 * New buildings are charged when they are put down, and a refused payment takes them out of the
 * city again.
 */
#include "world/placement/building_placement_service_provider.h"

#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/rendering/camera.h"
#include "engine/scene/field_kinds.h"
#include "messages/city.h"
#include "messages/dialogs.h"
#include "messages/world.h"
#include "services/audio/audio_service.h"
#include "services/profiler/performance_profiler.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/info/info_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/arrow_gizmo_controller.h"
#include "world/placement/building_drag_camera_margins_handler.h"
#include "world/placement/clear_view.h"
#include "world/placement/free_spot.h"
#include "world/placement/placement_reports.h"

namespace Velmora {

namespace {

// By PlacementTestResult.
constexpr const char* PLACEMENT_ERROR_LOCALIZATION_KEYS[] = {"SUCCESS",
                                                             "ERROR_BUILDING_NOT_READY",
                                                             "ERROR_BUILDING_OUTSIDE_PROPERTY_FULL",
                                                             "ERROR_BUILDING_OUTSIDE_PROPERTY_PARTIAL",
                                                             "ERROR_UNOWNEDPROPERTY",
                                                             "ERROR_BUILDING_PLACINGOVERBUILDING"};

void ShowRefusal(PlacementTestResult result) {
    // The table has to follow the order of PlacementTestResult and hold a key for each value that
    // gets here: 4 shows ERROR_UNOWNEDPROPERTY.
    DirectNotification::SendDefault(PLACEMENT_ERROR_LOCALIZATION_KEYS[static_cast<int>(result)]);
}

const UniqueId& ExtendedIdOf(const std::shared_ptr<GameEntity>& entity) {
    return entity->Require<CardModule>().GetExtendedId();
}

}  // namespace

void BuildingPlacementServiceProvider::Describe(Description& provider) {
    using Self = BuildingPlacementServiceProvider;
    provider.Add<&Self::buildingPlacementLift, &Self::buildingBlueprintReference, &Self::arrowGizmo,
                 &Self::dragCameraHandler, &Self::clearView>();
}

void BuildingPlacementServiceProvider::OnCreated() {
    gizmoInstance = arrowGizmo->Instantiate(&Object()).Get<ArrowGizmoController>();
    drag.SetMargins(dragCameraHandler, clearView);
    purchase.onRefused = [this](const GameEntity& card) { OnPaymentRefused(card); };
}

void BuildingPlacementServiceProvider::OnUpdate() {
    purchase.Update();
    // The cooldown that blocks a second rotation also tells the drag that the building is still
    // turning.
    drag.Update(!rotationActionCooldown.IsActionAllowed());
}

void BuildingPlacementServiceProvider::OnWorldCityResponse(const WorldCityResponse& response) {
    worldCity = response.worldCity;
}

void BuildingPlacementServiceProvider::ShowPlacementArrows(bool show) {
    gizmoInstance->ShowArrows(show);
}

// The city is about to go. Its saves have had a building that was picked up at its old place all along.
void BuildingPlacementServiceProvider::Clean() {
    // Neither PutDown nor Discard runs here, so nothing is registered and no removal is reported.
    if (edited) EmptyHand();
}

// --- messages ---

bool BuildingPlacementServiceProvider::ReceiveGameplayMessage(const GameplayMessage& message) {
    if (message.As<EnableBuildingSwitch>()) {
        drag.Receiver().canSwitchBuildings = true;
    } else if (message.As<DisableBuildingSwitch>()) {
        drag.Receiver().canSwitchBuildings = false;
    } else if (const auto* restriction = message.As<RestrictBuildingMovement>()) {
        OnRestrict(restriction->propertyId);
    } else if (message.As<DisableBuildingMovementRestriction>()) {
        drag.RestrictTo(nullptr);
    } else if (const auto* enter = message.As<BuildingPlacementEnter>(); enter && worldCity) {
        // The screen of the one in the hand may have been pushed aside.
        if (edited) Cancel();
        OnEnter(*enter);
    } else if (edited) {
        // Exit, place, rotate and switch make sense only with a building in the hand. With an
        // empty hand they are left unhandled, and the caller gets false.
        return ReceiveWhilePlacing(message);
    } else {
        return false;
    }
    return true;
}

bool BuildingPlacementServiceProvider::ReceiveWhilePlacing(const GameplayMessage& message) {
    if (const auto* exit = message.As<BuildingPlacementExit>()) {
        OnExit(*exit);
    } else if (const auto* attempt = message.As<BuildingPlacementPlaceAttempt>()) {
        OnPlaceAttempt(*attempt);
    } else if (message.As<BuildingPlacementRotate>()) {
        OnRotate();
    } else if (const auto* change = message.As<BuildingPlacementSwitchBuildings>()) {
        OnSwitchBuildings(*change);
    } else {
        return false;
    }
    return true;
}

void BuildingPlacementServiceProvider::OnEnter(const BuildingPlacementEnter& enter) {
    // While a building that isn't paid for is in the hand, a tap on another one brings a
    // notification instead of a switch.
    drag.Receiver().canSwitchBuildings = enter.buildingEntity->Require<CardModule>().WasPaidFor();

    // The city knows best: a card stands at most once, also when its button was pressed twice.
    if (const Ref<WorldBuildingInstance> standing = worldCity->TryGetBuilding(*enter.buildingEntity)) {
        // Lift sets origin, which the choice of the first position below relies on. A newly
        // created building leaves it empty.
        Lift(*standing);
        TakeInHand(*standing);
    } else {
        TakeInHand(CreateBuilding(enter.buildingEntity));
    }

    if (enter.placeThroughDrag)
        drag.FollowFingerFromMenu();
    else if (!origin || enter.moveBuildingAtCenter)
        drag.MoveWhereItFits(enter.lot);
    else
        drag.ShowTaken();
    if (!origin) edited->JumpToPosition();
    enter.OnProcessFinished();
}

void BuildingPlacementServiceProvider::OnExit(const BuildingPlacementExit& exit) {
    // The report of a building that was put down may come back when the next one is in the hand.
    if (exit.exitPlacementSource == ExitPlacementSource::Place) return;
    if (exit.exitPlacementSource == ExitPlacementSource::Remove) {
        // Three outcomes: a new building is discarded without a word, one from an owned plot is
        // discarded with a notification, and one from a plot that isn't owned gets a refusal and
        // falls through to Cancel, which puts it back.
        if (!origin) return Discard();
        if (origin->property->IsPropertyOwned()) {
            DirectNotification::SendDefault("PLACING_PUT_AWAY");
            return Discard();
        }
        // Its card comes with the plot, and only while it stands there: put away now, it would be lost.
        ShowRefusal(PlacementTestResult::PropertyIsLocked);
    }
    // Has to come before Cancel, which clears origin and would make a moved building look like a
    // new one.
    if (!origin && exit.returnToMenu) Bus().Broadcast(BuildingPlacementExitToMenu{});
    Cancel();
}

void BuildingPlacementServiceProvider::OnPlaceAttempt(const BuildingPlacementPlaceAttempt& attempt) {
    edited->RefreshFootprint();
    if (const PlacementTestResult result = edited->PlacementValidity();
        result != PlacementTestResult::Success) {
        Bus().Broadcast(BuildingPlacementBuildingFailed{});
        // Null means that lack of room isn't the explanation to show, and the general text for the
        // result is used.
        if (const char* const text = TextForLackOfRoom(*worldCity, *edited, edited->PlacementWorldProperty()))
            return DirectNotification::SendDefault(text);
        return ShowRefusal(result);
    }
    // Keeps hold of the card, because PutDown empties the hand and the exit message below still
    // needs it.
    const std::shared_ptr<GameEntity> card = edited->Entity();
    // Moving a building that already stood costs nothing. The test has to precede PutDown, after
    // which origin is gone.
    if (!origin) purchase.Charge(card, true);
    PutDown();
    if (attempt.attemptSucceeded) attempt.attemptSucceeded();
    Bus().Broadcast(
        BuildingPlacementExit{.exitPlacementSource = ExitPlacementSource::Place, .buildingAffected = card});
}

void BuildingPlacementServiceProvider::OnSwitchBuildings(const BuildingPlacementSwitchBuildings& message) {
    const Ref<WorldBuildingInstance> next = message.buildingInstance;
    if (!next || next == edited) return;

    edited->RefreshFootprint();
    // A building that fits stays where it is, as if it had been placed. Otherwise Cancel returns
    // it to its origin, or destroys it if it is new. Either way the hand is empty before Lift
    // writes the next origin.
    if (edited->PlacementValidity() == PlacementTestResult::Success) {
        if (!origin) purchase.Charge(edited->Entity(), false);
        PutDown();
    } else {
        Cancel();
    }
    Lift(*next);
    TakeInHand(*next);
    drag.ShowTaken();
}

void BuildingPlacementServiceProvider::OnRotate() {
    // A request during the cooldown is dropped, not queued, so quick presses don't add up to
    // several turns.
    if (!rotationActionCooldown.IsActionAllowed()) return;
    rotationActionCooldown.ReactivateCooldown();
    drag.Turn();
}

void BuildingPlacementServiceProvider::OnRestrict(const UniqueId& propertyId) {
    const Ref<WorldProperty> below = edited ? edited->PlacementWorldProperty() : nullptr;
    // An empty id means the plot below the building in the hand. Without a building or a plot
    // below it, an earlier restriction stays in force.
    if (propertyId.IsEmpty()) {
        if (below) drag.RestrictTo(below);
        return;
    }
    const Ref<WorldProperty> plot = worldCity ? worldCity->FindProperty(propertyId) : nullptr;
    if (!plot)
        return DebugTools::LogError("Buildings can't be held to {0}: there is no such plot", propertyId);
    drag.RestrictTo(plot);
    // The restriction is set first, also for an empty hand, and a building that is already over
    // the plot isn't moved.
    if (edited && below != plot) drag.MoveIntoRestrictedZone();
}

// It goes back to being a card, unless the player has put it away in the meantime.
void BuildingPlacementServiceProvider::OnPaymentRefused(const GameEntity& card) {
    DebugTools::LogRefusal("The player can't pay for {0}", card.ContentId());
    // Compares addresses, so this is the very entity in the hand. The removal goes through the
    // same exit message as the player's own, and OnExit decides what becomes of the building.
    if (edited && edited->Entity().get() == &card)
        Bus().Broadcast(BuildingPlacementExit{.exitPlacementSource = ExitPlacementSource::Remove});
    if (const Ref<WorldBuildingInstance> building = worldCity->TryGetBuilding(card)) {
        // Reporting and unregistering both read the building's plot, so they come before it is
        // destroyed.
        ReportRemoval(card, *building->Property());
        Unregister(*building);
        building->Object().Destroy();
    }
}

// --- into the hand ---

WorldBuildingInstance& BuildingPlacementServiceProvider::CreateBuilding(
    const std::shared_ptr<GameEntity>& entity) const {
    WorldBuildingInstance& building = *buildingBlueprintReference->Instantiate().Get<WorldBuildingInstance>();
    building.SetupFor(entity);
    // The cast drops the fraction: an angle of 90.7 is passed on as 90. Without a main camera the
    // building keeps the rotation it was created with.
    if (const Ref<Camera> camera = Camera::Main())
        building.PlacementHandle().SetRotationState(static_cast<int>(camera->GetTransform().Angles().y));
    return building;
}

void BuildingPlacementServiceProvider::Lift(WorldBuildingInstance& building) {
    const BuildingPlacementHandle& handle = building.PlacementHandle();
    // Recorded before the drag can change any of it. Cancel restores the building from these four
    // values, and ReportMove compares the plot and the cell with them.
    origin = {building.Property(), handle.GridObject(), building.CellPos(), handle.RotationState()};
    // The city learns the old place before the building leaves its register, so at no point is it
    // missing from both.
    worldCity->SetLifted({{building.GetUniqueId(), origin->property->GetUniqueId(), origin->cellPosition,
                           origin->rotationState}});
    Unregister(building);
}

void BuildingPlacementServiceProvider::Unregister(WorldBuildingInstance& building) {
    // Plot, cell and rotation are read from the building, so this has to run while they still
    // describe the place it is registered at.
    worldCity->UnregisterBuilding(building.Property()->GetUniqueId(), building, building.CellPos(),
                                  building.PlacementHandle().RotationState());
    building.BroadcastUnregistered();
}

// Expects an empty hand, and a building that stood in the city has to go through Lift first. The
// benchmark started here runs until EmptyHand stops it.
void BuildingPlacementServiceProvider::TakeInHand(WorldBuildingInstance& building) {
    AudioService::Post(buildingPlacementLift, &building.Object());
    PerformanceProfiler::StartBenchMark(std::make_shared<VelmoraBenchMark>(BenchMarkId::BuildingPlacement));
    edited = &building;
    Bus().Broadcast(BuildingPlacementEdited{.instanceEdited = edited});
    building.EnterBuildingPlacement();
    // The input receiver grabs only what it hits on this layer. PutDown switches back to
    // LAYER_BUILDING, where a tap can find the building again.
    building.Object().SetLayer(LayerUtils::LAYER_BUILDING_GHOST);
    gizmoInstance->SetTarget(&building.Object(), building.FootprintBounds());
    drag.Begin(building, worldCity);
}

// --- out of the hand ---

void BuildingPlacementServiceProvider::PutDown() {
    // Expects the building to be over a plot, either because its placement was tested or because
    // Cancel has restored it. The reference stays usable to the end, though EmptyHand sets edited
    // to null.
    WorldBuildingInstance& building = *edited;
    const UniqueId plotId = building.PlacementWorldProperty()->GetUniqueId();
    worldCity->RegisterBuilding(plotId, building, building.CellPos(),
                                building.PlacementHandle().RotationState());
    building.BroadcastRegistered();
    // Needs origin, so it can't wait until after EmptyHand.
    if (origin) ReportMove();
    Bus().Broadcast(BuildingPlacementBuildingPlaced{});
    const GameEntity& card = *building.Entity();
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsBuildingPlaced>(card.ContentId().RawValue(), ToString(card.Type()),
                                                  card.Require<InfoModule>().Tier(), plotId.RawValue()));

    building.Object().SetLayer(LayerUtils::LAYER_BUILDING);
    building.PlaceBuilding();
    building.ExitBuildingPlacement();
    EmptyHand();
}

void BuildingPlacementServiceProvider::ReportMove() const {
    const Ref<WorldProperty> plot = edited->Property();
    const UniqueId& card = ExtendedIdOf(edited->Entity());
    // From cell (2, 3) to (4, 3) on the same plot sends only the first message. A change of plot
    // sends both, even if the cell has the same coordinates, and a mere rotation sends neither.
    if (plot != origin->property || edited->CellPos() != origin->cellPosition)
        GameActionMessage::Broadcast<Tags::Move>(Bus(), {card, plot->GetUniqueId()});
    if (plot != origin->property)
        MoveToActionMessage::Broadcast(Bus(), card, ExtendedIdOf(origin->property->Entity()),
                                       ExtendedIdOf(plot->Entity()));
}

void BuildingPlacementServiceProvider::ReportRemoval(const GameEntity& card, const WorldProperty& plot) {
    const CardModule& module = card.Require<CardModule>();
    RemoveBuildingActionMessage::Broadcast(Bus(), module.GetExtendedId(), module.Level(), plot.GetUniqueId());
}

// Putting back can't fail: nothing else was placed since, so it needs no test.
void BuildingPlacementServiceProvider::Cancel() {
    // A new building has no place to go back to, so cancelling it means destroying it.
    if (!origin) return Discard();
    edited->SetPivot(BuildingPivot::Exact);
    edited->RevertBuildingToPlacement(origin->property->CellToWorld(origin->cellPosition),
                                      origin->gridObject);
    // PutDown takes plot, cell and rotation from the building itself, so all of them have to be
    // back at their old values before it registers the building.
    edited->SetProperty(origin->property);
    edited->SetPosition(origin->cellPosition, origin->rotationState);
    edited->SetBuildingRotation(origin->rotationState);
    PutDown();
}

void BuildingPlacementServiceProvider::Discard() {
    // Only a lifted building was part of the city, so only then is there a lifted entry to clear
    // and a removal to report. A new one disappears without either.
    if (origin) {
        worldCity->SetLifted(std::nullopt);
        ReportRemoval(*edited->Entity(), *origin->property);
    }
    edited->Object().Destroy();
    EmptyHand();
}

void BuildingPlacementServiceProvider::EmptyHand() {
    PerformanceProfiler::StopBenchMark(BenchMarkId::BuildingPlacement);
    edited = nullptr;
    origin.reset();
    drag.End();
    gizmoInstance->SetTarget(nullptr);
}

}  // namespace Velmora
