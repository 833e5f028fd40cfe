/*
 * Moves the building in the player's hand: by a finger on it, by a tap, by a drag out of the menu,
 * or to a free spot found by search. Begin and End bracket the work, and in between Update takes
 * one of three ways: it goes on with the drag from the menu, follows the finger on the building,
 * or deals with its release. Moves that follow a finger also steer the camera, and when the finger
 * lifts the building looks for a spot where it fits. A restriction, if set, is the one plot on
 * which it may stand.
 */
#include "world/placement/building_drag.h"

#include "core/actions/game_action_message.h"
#include "core/messaging/message_service.h"
#include "engine/space/collider.h"
#include "messages/building_placement.h"
#include "messages/dialogs.h"
#include "messages/world.h"
#include "services/input/input_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/building_drag_camera_margins_handler.h"
#include "world/placement/free_spot.h"

namespace Velmora {

namespace {

constexpr float CloseEnough = 0.01f;
constexpr int MostPushes = 11;
// Measured straight, a neighbouring cell is 1 away and a diagonal one about 1.41, so both are in
// reach, while two cells are too far.
constexpr float FurthestSlide = 1.5f;  // cells

Vector3 StepTowards(const Vector3& from, const Vector3& to) {
    const float distance = glm::distance(from, to);
    // Within one step the target itself is returned, so the last step doesn't overshoot and a
    // distance of zero isn't divided by. At four times the limit the result lies a quarter of the
    // way along.
    if (distance <= BuildingDrag::MAX_MOVE_DISTANCE) return to;
    return from + (to - from) * (BuildingDrag::MAX_MOVE_DISTANCE / distance);
}

bool GroundBelow(const RaycastInfo& ray, Vector3& ground) {
    return RaycastHelper::GetGroundPosition(ray, LayerUtils::LAYER_GRID, LayerUtils::LAYER_GRID_FAILSAFE,
                                            ground);
}

}  // namespace

// The callbacks hold this object's address, so it has to stay where it was built for as long as
// they can be called.
BuildingDrag::BuildingDrag() {
    receiver.onTouchStart = [this] { margins->SetTouchStartPosition(receiver.MainGroundPosition()); };
    tapReceiver.onTap = [this](const RaycastInfo& hits) { MoveToTap(hits); };
    tapReceiver.onDrag = [this] { camera.GiveBack(); };
    camera.onEdgeOfMap = [this](const Vector3& ground) { MoveTo(ground); };
}

void BuildingDrag::Begin(WorldBuildingInstance& inHand, Ref<WorldCity> inCity) {
    building = &inHand;
    city = inCity;
    placedThroughDrag = false;
    camera.Begin(inHand, inCity);
    receiver.SetEnabled(true);
    tapReceiver.SetEnabled(true);
}

void BuildingDrag::End() {
    // Without a building Update does nothing until the next Begin, which is why the camera's drag
    // vector is zeroed here as well.
    building = nullptr;
    placedThroughDrag = false;
    receiver.SetEnabled(false);
    tapReceiver.SetEnabled(false);
    camera.SetCameraDragVector(Vector3(0));
}

void BuildingDrag::Update(bool isTurning) {
    if (!building) return;
    if (placedThroughDrag) return DragFromMenu();
    if (!receiver.canDragBuilding) camera.SetCameraDragVector(Vector3(0));
    if (receiver.TargetBuilding() && receiver.Has(PlacementInput::CanSetPivot)) Grip();
    // Following and releasing wait until the turn is over, but the grip above doesn't.
    if (isTurning) return;

    if (!receiver.TargetBuilding()) {
        if (receiver.Has(PlacementInput::ReleaseBuilding)) Release();
        camera.SetCameraDragVector(Vector3(0));
        camera.ComeOutFromUnderLesson();
    } else if (receiver.Has(PlacementInput::MainPositionIsValid)) {
        Follow();
    }
}

// --- without a finger on the building ---

void BuildingDrag::MoveTo(const Vector3& ground) {
    // An earlier grip may have left the pivot off centre and raised. Both are reset before the
    // move, so that the middle of the building comes to the ground point.
    building->SetPivot(BuildingPivot::Center);
    building->SetPivotHeight(0);
    building->MoveBuildingToPosition(ground);
    DragCamera(ground);
}

bool BuildingDrag::MoveTo(const RaycastInfo& hits) {
    Vector3 ground;
    if (!GroundBelow(hits, ground)) return false;
    MoveTo(ground);
    return true;
}

// Tries a free spot near the middle of the view first, on the restriction if there is one and
// otherwise on the given lot. If that fails, an unrestricted call with a lot puts the building in
// the middle of that lot and asks the player to make room. Otherwise it goes to the middle of the
// view, and from there into the restriction if it is outside.
void BuildingDrag::MoveWhereItFits(const Ref<WorldProperty>& lot) {
    if (MoveToFreeSpot(camera.Middle(), restriction ? restriction : lot, true)) return camera.BringIntoView();
    if (lot && !restriction) {
        MoveTo(lot->BoundsCenter());
        DirectNotification::SendDefault("PLACING_MAKE_ROOM");
        return camera.BringIntoView();
    }
    MoveTo(camera.Middle());
    if (IsOutsideRestriction()) return MoveIntoRestrictedZone();
    TellIfFull(nullptr);
}

void BuildingDrag::TellIfFull(const Ref<WorldProperty>& plot) const {
    if (const char* const text = TextForLackOfRoom(*city, *building, plot))
        DirectNotification::SendDefault(text);
}

void BuildingDrag::ShowTaken() {
    // While a touch is going on the camera is left alone.
    if (InputService::Instance()->Report().status == TouchStatus::None) camera.KeepInView();
}

// When no spot is found the building stays where it is, and the caller decides what comes next.
bool BuildingDrag::MoveToFreeSpot(const Vector3& near, const Ref<WorldProperty>& onlyOn, bool isFirst) {
    const std::optional<FreeSpot> spot =
        FindFreeSpot(*city, *building, near, {.onlyOn = onlyOn, .isFirst = isFirst});
    if (spot) MoveTo(*spot);
    return spot.has_value();
}

void BuildingDrag::MoveTo(const FreeSpot& spot) {
    BuildingPlacementHandle& handle = building->PlacementHandle();
    const Quaternion gridRotation = spot.plot->GetTransform().Rotation();
    handle.SetRestingRotation(gridRotation);
    // The spot's rotation counts from the plot: on a plot turned by 30 degrees, 90 means 120 in
    // the world. The handle wants it relative to its own grid, hence the conversion.
    handle.SetRotationState(WorldBuildingInstance::GetRotationInNewReferential(
        gridRotation * FromEuler({0, spot.rotation, 0}), handle.GridRotation()));
    building->SetPivot(BuildingPivot::Center);
    building->SetPivotHeight(0);
    building->MoveBuildingToPosition(spot.center);
}

// A tap on a lot of the player's own calls the building there, as near as it fits.
void BuildingDrag::MoveToTap(const RaycastInfo& hits) {
    const RaycastHit& ground = hits[LayerUtils::LAYER_GRID];
    const Ref<IProperty> lot = ground ? ground.collider->Object().GetAbove<IProperty>() : nullptr;
    const Ref<WorldProperty> plot = lot ? lot->GetProperty<WorldProperty>() : nullptr;
    // A tap beside the lots does nothing, and neither does one on another lot than the
    // restriction.
    if (!plot || (restriction && plot != restriction)) return;
    if (!plot->IsPropertyOwned()) return DirectNotification::SendDefault("ERROR_UNOWNEDPROPERTY");
    // Noted before the move, because ShowEffectsAgain needs the place the building came from.
    const Vector3 before = building->Position();
    if (!MoveToFreeSpot(ground.point, plot)) return TellIfFull(plot);
    camera.KeepInView();
    ReportPlaceable();
    ShowEffectsAgain(before);
}

void BuildingDrag::FollowFingerFromMenu() {
    // False if the ray meets no ground. The drop is then finished right here instead of by
    // DragFromMenu in later updates.
    placedThroughDrag = MoveTo(InputService::RaycastHits()[InputRaycast::MainCursor]);
    if (!placedThroughDrag) {  // the finger has left already
        // Casts a ray at the cursor's last position. If that finds no ground either, the building
        // goes to the middle of the view, and Settle searches from there.
        InputRaycastHits hits;
        RaycastInfo& last = hits[InputRaycast::MainCursor];
        InputService::RefreshRaycast(last, InputSettings::Current().ConvertReferenceScreenToLocal(
                                               InputService::Instance()->Report().Cursor().current));
        Vector3 dropped;
        MoveTo(GroundBelow(last, dropped) ? dropped : camera.Middle());
        Settle();
        camera.KeepInView(true);
    }
    if (IsOutsideRestriction()) MoveIntoRestrictedZone();
}

// The interface has that gesture. Its ray is cast all the same, until the finger lifts.
void BuildingDrag::DragFromMenu() {
    // The exchange gives the old value, so the interface is hidden on the first pass and not again
    // on the following ones.
    if (!std::exchange(receiver.canDragBuilding, true)) Bus().Broadcast(HideBuildingPlacementUI{});
    const InputReport& gesture = InputService::Instance()->Report();
    // The move comes first in the condition, so the building still gets the finger's last place in
    // the update in which the touch ends. A ray that meets no ground ends the drag too.
    if (MoveTo(HitsOfFirstFinger(gesture)) && gesture.status != TouchStatus::None) return;
    placedThroughDrag = receiver.canDragBuilding = false;
    Settle();
    camera.KeepInView(true);
    Bus().Broadcast(ShowBuildingPlacementUI{});
}

// On the lot where it was dropped. If that has no room the building stays there, red, so that eye and hand agree; but
// who is in a lesson shouldn't get stuck. Off the player's lots it can't stand, and goes to the nearest spot.
void BuildingDrag::Settle() {
    const Vector3 place = building->FootprintCenterWorld();
    const Ref<WorldProperty> plot = restriction ? restriction : OwnPlotAt(*city, place);
    if (MoveToFreeSpot(place, plot)) return;
    TellIfFull(plot);
    // The second search isn't bound to the lot under the building any more, but still to the
    // restriction.
    if (camera.IsCovered()) MoveToFreeSpot(place, restriction);
}

// Beside an edge or a neighbour it makes way for its own turn.
void BuildingDrag::Turn() {
    // Read before the turn, since the turn can carry the building over the edge, and the search
    // below has to stay on the plot where it stood.
    const Ref<WorldProperty> plot = building->PlacementWorldProperty();
    building->RotateBuilding();
    PushIntoRestrictedZone();
    if (!plot || receiver.TargetBuilding() || building->PlacementValidity() == PlacementTestResult::Success)
        return;
    // The search may not turn the building, or it could undo the turn just made.
    const std::optional<FreeSpot> spot =
        FindFreeSpot(*city, *building, building->FootprintCenterWorld(), {.onlyOn = plot, .mayTurn = false});
    if (spot) MoveTo(*spot);
}

// --- with one ---

// Also while the building turns: after that it would jump to have its middle under the finger.
void BuildingDrag::Grip() {
    // Kept for Release, which compares it with the place where the building ends up.
    grippedAt = building->Position();
    // The pivot is worked out from the ground under the finger, and the same point then serves as
    // the position, so the building keeps its place in the grip.
    building->SetPivot(BuildingPivot::Calculate, receiver.MainGroundPosition());
    building->UpdatePosition(receiver.MainGroundPosition());
}

// In short steps, each with its test, so that the building can't jump out of a restriction.
void BuildingDrag::Follow() {
    if (receiver.canDragBuilding) camera.GiveBack();
    const Vector3 target = receiver.MainGroundPosition();
    Vector3 position = building->RawPosition();
    building->SetPivotHeight(receiver.GrabHeight());

    // The number of passes limits how far one update can go, so a finger that is far ahead is
    // caught up with over several updates.
    for (int pass = 0; pass < MOVE_RESTRICTION_PASS; ++pass) {
        const Vector3 next = StepTowards(position, target);
        building->MoveBuildingToPosition(next);
        if (IsOutsideRestriction()) {
            // Here position is still the place before the failed step. The building returns to it,
            // and the camera is steered by it instead of by the finger.
            building->MoveBuildingToPosition(position);
            break;
        }
        position = next;
        if (glm::distance(position, target) < CloseEnough) break;
    }
    DragCamera(position);
}

void BuildingDrag::Release() {
    receiver.BuildingReleased();
    building->OnBuildingReleased();
    // Comes before the camera and the reports, so that they deal with the final place.
    SlideIntoPlace();
    camera.KeepInView();
    ReportPlaceable();
    ShowEffectsAgain(grippedAt);
}

// Whoever has missed a place by a cell meant it.
void BuildingDrag::SlideIntoPlace() {
    // Only a blocked footprint or one partly off the property is put right. A building that lies
    // wholly off it stays where it was let go.
    const PlacementTestResult result = building->PlacementValidity();
    if (result != PlacementTestResult::FootprintInvalid &&
        result != PlacementTestResult::PartiallyNotOnProperty)
        return;
    const std::optional<FreeSpot> spot = FindFreeSpot(*city, *building, building->FootprintCenterWorld(),
                                                      {.onlyOn = restriction, .within = FurthestSlide});
    spot ? MoveTo(*spot) : TellIfFull(building->PlacementWorldProperty());
}

void BuildingDrag::ReportPlaceable() const {
    if (building->PlacementValidity() != PlacementTestResult::Success) return;
    GameActionMessage::Broadcast<Tags::IsPlaceable>(
        Bus(), {building->Entity()->Require<CardModule>().GetExtendedId()});
}

// The icons of needs come when the building comes over a plot, and fade. Here they come again, so that the plot's spots
// can be compared.
void BuildingDrag::ShowEffectsAgain(const Vector3& movedFrom) const {
    const BuildingPlacementHandle& handle = building->PlacementHandle();
    const Ref<WorldProperty> plot = building->PlacementWorldProperty();
    if (!plot || !BuildingPlacementHandle::IsOnProperty(handle.PlacementValidity())) return;
    const Vector3Int cell = plot->WorldToCell(movedFrom);
    // A move from cell (1, 0, 1) to (2, 0, 1) of one plot sends the message. A move that ends in
    // the same cell or began off the plot doesn't.
    if (plot->FindCell(cell) && cell != building->CellPos())
        Bus().Broadcast(BuildingOverGrid{.gridSceneObject = handle.GridObject()});
}

// --- restriction ---

bool BuildingDrag::IsOutsideRestriction() const {
    // Without a restriction or a building nothing counts as outside. A footprint that is merely
    // blocked doesn't either, while one partly off the property does.
    if (!restriction || !building) return false;
    const PlacementTestResult result = building->PlacementValidity();
    return result == PlacementTestResult::PartiallyNotOnProperty ||
           result == PlacementTestResult::FullyNotOnProperty;
}

void BuildingDrag::MoveIntoRestrictedZone() {
    // Needs a restriction. The callers ask IsOutsideRestriction first, which is false without one.
    const Vector3 center = restriction->BoundsCenter();
    building->SetPivot(BuildingPivot::Center);
    building->MoveBuildingToPosition(center);
    camera.FlyTo(center);
}

void BuildingDrag::PushIntoRestrictedZone() {
    // Each push goes one step towards the middle of the plot, and the count keeps the loop from
    // running on if the building doesn't get in. Without a restriction the condition is false at
    // once, so the body can rely on having one.
    for (int i = 0; i < MostPushes && IsOutsideRestriction(); ++i)
        building->MoveBuildingToPosition(StepTowards(building->RawPosition(), restriction->BoundsCenter()));
}

// --- camera ---

void BuildingDrag::DragCamera(const Vector3& buildingPosition) {
    const Vector3 drag = margins->GetDragSpeedFromWorldPosition(buildingPosition);
    // Moves made without a drag, such as those in MoveWhereItFits, pass zero and so end an earlier
    // drift of the camera.
    camera.SetCameraDragVector(receiver.canDragBuilding ? drag : Vector3(0));
}

}  // namespace Velmora
