/*
 * Turns touch reports into flags and a ground position for the building in the player's hand.
 * ProcessInput first grabs what the finger hits on the ghost layer, then finds the ground for it,
 * and only then handles the start, course or end of the touch, which build on both. The flags are
 * rebuilt with each report, while the held building is kept from one report to the next.
 */
#include "world/placement/building_placement_input_receiver.h"

#include "core/messaging/message_service.h"
#include "messages/building_placement.h"
#include "messages/dialogs.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

using namespace LayerUtils;

const RaycastInfo& HitsOfFirstFinger(const InputReport& report) {
    return report.currentTouchType == TouchType::MultiTouch
               ? (*report.inputRaycastHits)[InputRaycast::MultiTouchPrimaryCursor]
               : report.Hits();
}

void BuildingPlacementInputReceiver::OnEnable() {
    isStartingTouch = active = true;
}

void BuildingPlacementInputReceiver::OnDisable() {
    LetGo();
    inputStatus = PlacementInput::Nothing;
    canDragBuilding = false;
}

void BuildingPlacementInputReceiver::ProcessInput(const InputReport& report) {
    inputStatus = PlacementInput::Nothing;
    // An active touch without a building tries again with each report, so a finger that was down
    // already or slides onto the building can still take hold of it.
    if (report.status == TouchStatus::Begin || (report.status == TouchStatus::Active && !targetBuilding))
        Grab(HitsOfFirstFinger(report)[LAYER_BUILDING_GHOST]);
    if (targetBuilding) FindGround(HitsOfFirstFinger(report));

    if (report.status == TouchStatus::Begin) StartTouch(report);
    if (report.status == TouchStatus::Active) ContinueTouch(report);
    if (report.status == TouchStatus::End) EndTouch(report);
}

void BuildingPlacementInputReceiver::Grab(const RaycastHit& hit) {
    targetBuilding = BuildingAt(hit);
    if (!targetBuilding) return;
    grabHeight = hit.point.y;
    isStartingTouch = true;
}

void BuildingPlacementInputReceiver::LetGo() {
    targetBuilding = nullptr;
    grabHeight = 0;
}

// A building that is held by its roof keeps the roof under the finger.
void BuildingPlacementInputReceiver::FindGround(const RaycastInfo& hits) {
    Vector3 ground, held;
    if (!RaycastHelper::GetGroundPosition(hits, LAYER_GRID, LAYER_GRID_FAILSAFE, ground)) return;
    RaycastHelper::GetGroundPosition(grabHeight, hits, LAYER_GRID, LAYER_GRID_FAILSAFE, held);
    // x and z are taken at the height of the grab, y from the ground: with held at (4, 3, 6) and
    // ground at (5, 0, 7) this gives (4, 0, 6).
    mainGroundPosition = {held.x, ground.y, held.z};
    Add(inputStatus, PlacementInput::MainPositionIsValid);
}

void BuildingPlacementInputReceiver::StartTouch(const InputReport& report) {
    // Without valid ground isStartingTouch stays as it is, so ContinueTouch can make up for the
    // start in a later report.
    if (!Has(PlacementInput::MainPositionIsValid)) return;
    isStartingTouch = canDragBuilding = false;
    dragStartPosition = report.Cursor().current;
    if (onTouchStart) onTouchStart();
    Bus().Broadcast(HideBuildingPlacementUI{});
    Add(inputStatus, PlacementInput::CanSetPivot);
}

void BuildingPlacementInputReceiver::ContinueTouch(const InputReport& report) {
    if (isStartingTouch) StartTouch(report);
    // A finger that drags something else is the camera's.
    if (!targetBuilding && (!report.Hits()[LAYER_BUILDING] || !report.hold.IsHolding())) active = false;
    // Going back to within the threshold doesn't clear this again. A distance of exactly 5 is not
    // a drag yet.
    if (glm::distance(report.Cursor().current, dragStartPosition) > DRAG_THRESHOLD) canDragBuilding = true;
}

void BuildingPlacementInputReceiver::EndTouch(const InputReport& report) {
    canDragBuilding = false;
    active = true;
    dragStartPosition = report.Cursor().current;
    MessageCommunicator& bus = Bus();
    bus.Broadcast(ShowBuildingPlacementUI{});

    // Copied before LetGo clears it, as the release flag and the comparison with the tapped
    // building need it.
    const Ref<WorldBuildingInstance> held = targetBuilding;
    LetGo();
    if (held) Add(inputStatus, PlacementInput::ReleaseBuilding);
    if (!report.hold.HasShortTapped()) return;

    // What stands behind the building in the hand wasn't meant.
    const RaycastHit& standing = report.Hits()[LAYER_BUILDING];
    const RaycastHit& ghost = report.Hits()[LAYER_BUILDING_GHOST];
    const Ref<WorldBuildingInstance> tapped = BuildingAt(standing);
    // A ghost hit at distance 8 rules out a building hit at 10, but not one at 6.
    if (!tapped || tapped == held || (ghost && ghost.distance < standing.distance)) return;
    if (!canSwitchBuildings) return DirectNotification::SendDefault("PLACING_ONE_AT_A_TIME");
    if (!tapped->IsUnlocked()) return ShowLockedBuilding(*tapped);
    if (MayBeMoved(*tapped)) bus.Broadcast(BuildingPlacementSwitchBuildings{.buildingInstance = tapped});
}

}  // namespace Velmora
