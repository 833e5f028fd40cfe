/*
 * Turns touches on buildings into selection, placement or leaving. ProcessInput sends a resting
 * finger to Hold, which fills a gauge and may pick the building up, and a lifted one to Tap, which
 * selects, picks up or shows that it is locked. The outcome is broadcast on the bus. A second
 * receiver handles exits: it is on while something is selected, can be suspended for a time, and
 * remembers the state it should return to.
 */
#include "world/selection/building_selection_input_receiver.h"

#include "core/actions/game_action_message.h"
#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "engine/scene/scene_object.h"
#include "messages/building_placement.h"
#include "messages/input_blocking.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

void BuildingSelectionExitInputReceiver::Exit() {
    if (!actionCooldown.IsActionAllowed()) return;
    // Restarted before the pause is checked, so an exit refused because of the pause also begins a
    // new cooldown.
    actionCooldown.ReactivateCooldown();
    if (ScheduleUiInputPause::IsPauseOccurring()) return;
    ScheduleUiInputPause::Schedule();
    GameplayerProviderExitInputReceiver::Exit();
}

// --- fingers ---

void BuildingSelectionInputReceiver::ProcessInput(const InputReport& report) {
    // After a pick-up all reports are ignored until OnDisable clears the flag.
    if (!canInteractWithBuildings || hasPickedUp) return;
    if (report.status == TouchStatus::End) {
        active = true;
        holdSelectionTimer = 0;
        if (report.hold.IsHolding()) Tap(report);
    } else if (report.hold.IsHolding()) {
        Hold(report);
    } else {
        active = false;
        isReactivationExpected = true;
        // A hold that breaks off starts from zero next time.
        holdSelectionTimer = 0;
    }
}

void BuildingSelectionInputReceiver::Hold(const InputReport& report) {
    const RaycastHit& hit = report.Hits()[LayerUtils::LAYER_BUILDING];
    // A ghost under the finger takes precedence over the building behind it.
    if (!hit || report.Hits()[LayerUtils::LAYER_BUILDING_GHOST]) return;
    const Ref<WorldBuildingInstance> building = BuildingAt(hit);
    if (!building) {
        return DebugTools::LogErrorWithAnalytics(ErrorCode::InputRaycastFailed,
                                                 "[BuildingSelectionInputReceiver] targetBuilding couldn't "
                                                 "get WorldBuildingInstance from hit target: " +
                                                     hit.collider->Name());
    }

    const InputSettings& settings = InputSettings::Current();
    // Taken before the timer grows, to tell the frame in which the gauge fills. If full is 1 and
    // the duration 0.5, going from 0.48 to 0.51 moves the ratio from 0.96 to 1.02. The selection
    // is then left once and not in each further frame.
    const bool wasFilled = holdSelectionTimer / settings.holdSelectionDuration >= PROGRESSION_GAUGE_FILLED;
    // Time counts only while the touch is active; in other states the gauge keeps its level.
    if (report.status == TouchStatus::Active)
        holdSelectionTimer += static_cast<float>(InputHoldReport::CountedFrameTime());
    const float ratio = holdSelectionTimer / settings.holdSelectionDuration;
    if (holdSelectionTimer > settings.holdDisplayDelay)
        Bus().Broadcast(BuildingTouchHoldVisual{.fillRatio = ratio, .position = report.Cursor().current});

    if (ratio < PROGRESSION_GAUGE_FILLED || !canEnterBuildingPlacement) return;
    if (building->IsUnlocked() && building->Property()->IsPropertyOwned())
        PickUp(*building);
    else if (!wasFilled)
        LeaveSelection();  // the lifted finger says why
}

void BuildingSelectionInputReceiver::Tap(const InputReport& report) {
    // While an id is set, a short tap anywhere selects that building, whatever lies under the
    // finger. If the city doesn't find it, nothing happens. Long taps go on below as usual.
    if (!enableInputId.IsEmpty() && report.hold.HasShortTapped()) {
        const auto wanted =
            worldCity->TryGetBuildingById(UniqueId::Remove(Tags::WorldLocation, enableInputId));
        if (wanted) Select(*wanted);
        return;
    }
    const RaycastHit& hit = report.Hits()[LayerUtils::LAYER_BUILDING];
    if (!hit) {
        // Tapping beside the buildings ends the selection, but a tap on a ghost doesn't.
        if (!report.Hits()[LayerUtils::LAYER_BUILDING_GHOST]) LeaveSelection();
        return;
    }

    const Ref<WorldBuildingInstance> building = BuildingAt(hit);
    if (!building) {
        DebugTools::LogErrorWithAnalytics(
            ErrorCode::InputRaycastFailed,
            "[BuildingSelectionInputReceiver] - error with the targetBuilding being Null");
    } else if (!building->IsUnlocked()) {
        ShowLockedBuilding(*building);
    } else if (report.hold.HasLongTapped() && canEnterBuildingPlacement) {
        // Reached when the finger lifts without Hold having picked the building up. When placement
        // isn't allowed, a long tap selects like a short one.
        if (MayBeMoved(*building)) PickUp(*building);
    } else {
        Select(*building);
    }
}

void BuildingSelectionInputReceiver::Select(WorldBuildingInstance& building) {
    // Exit refuses while the cooldown runs, so the touch that selects can't close the selection
    // straight away.
    exitReceiver.ReactivateCooldown();
    ScheduleUiInputPause::Schedule();
    Bus().Broadcast(BuildingSelectionEnter{.buildingEntity = building.Entity(),
                                           .buildingSceneObject = &building.Object()});
    SetExitReceiverEnabled(true);
    GameActionMessage::Broadcast<Tags::Tap>(Bus(), {building.GetUniqueId().AddTag(Tags::WorldLocation)});
}

// The finger stays down: placement takes it over. One that lifts before that mustn't select the building as well.
void BuildingSelectionInputReceiver::PickUp(WorldBuildingInstance& building) {
    hasPickedUp = true;
    holdSelectionTimer = 0;
    // Comes before the placement message, so listeners hear the end of the selection first. The
    // exit is broadcast even if nothing was selected.
    LeaveSelection();
    ScheduleUiInputPause::Schedule();
    Bus().Broadcast(BuildingPlacementEnter{.buildingEntity = building.Entity(),
                                           .buildingSceneObject = &building.Object()});
}

void BuildingSelectionInputReceiver::LeaveSelection() {
    Bus().Broadcast(BuildingSelectionExit{});
    SetExitReceiverEnabled(false);
}

// --- switches ---

void BuildingSelectionInputReceiver::OnDisable() {
    hasPickedUp = false;
    holdSelectionTimer = 0;
    // Clears the remembered state too, so a later restore doesn't switch the exit receiver back
    // on.
    SetExitReceiverEnabled(false);
}

void BuildingSelectionInputReceiver::SetInteractions(bool allow) {
    canInteractWithBuildings = active = allow;
    isReactivationExpected = false;
    enableInputId = {};
}

void BuildingSelectionInputReceiver::SetEnableInputId(const UniqueId& id) {
    // An id that isn't a building's becomes empty, which brings back normal tapping.
    enableInputId = id.Is(Tags::Building) ? id : UniqueId();
}

void BuildingSelectionInputReceiver::RestoreStatus() {
    enableInputId = {};
    // Without a suspension the exit receiver is left as it is.
    if (isExitReceiverStatusTemporaryChanged) RestoreExitReceiver();
}

void BuildingSelectionInputReceiver::SetExitReceiverEnabled(bool enable) {
    // Remembers the wanted state for RestoreExitReceiver. If the selection is left during a
    // suspension, false is stored and the receiver stays off afterwards.
    cachedExitReceiverEnabled = enable;
    exitReceiver.SetEnabled(enable);
}

void BuildingSelectionInputReceiver::SuspendExitReceiver() {
    // Bypasses SetExitReceiverEnabled on purpose: that would overwrite the state to be restored.
    exitReceiver.SetEnabled(false);
    isExitReceiverStatusTemporaryChanged = true;
}

void BuildingSelectionInputReceiver::RestoreExitReceiver() {
    exitReceiver.SetEnabled(cachedExitReceiverEnabled);
    enableInputId = {};
    isExitReceiverStatusTemporaryChanged = false;
}

}  // namespace Velmora
