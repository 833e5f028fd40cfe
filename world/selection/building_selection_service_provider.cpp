/*
 * Keeps one building selected and turns gameplay messages into changes of that state. While there
 * is no city, messages are queued; OnWorldCityResponse replays them in order.
 * ReceiveGameplayMessage answers true for the messages it handles itself and false for those it
 * passes to Observe, but both paths end in EnterSelection and LeaveSelection. These two keep the
 * exit receiver, the building's selected look and the stored references in step. The hold ring
 * runs apart from this: a message stores its fill and place, and OnLateUpdate draws and drops
 * them.
 */
#include "world/selection/building_selection_service_provider.h"

#include "core/city/selectable.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"
#include "messages/building_placement.h"
#include "messages/ceremonies.h"
#include "messages/need_shortcut.h"
#include "messages/world.h"

namespace Velmora {

void BuildingSelectionServiceProvider::Describe(Description& provider) {
    using Self = BuildingSelectionServiceProvider;
    provider.Add<&Self::outerCircle, &Self::innerCircle>();
}

// The city must be set before the replay, or ReceiveGameplayMessage would queue each message
// again. The exit receiver is switched off first too, so that a replayed BuildingSelectionEnter
// can switch it on.
void BuildingSelectionServiceProvider::OnWorldCityResponse(const WorldCityResponse& response) {
    receiver.worldCity = response.worldCity;
    receiver.SetExitReceiverEnabled(false);
    receiver.SetEnabled(true);
    for (const auto& message : std::exchange(gameplayMessages, {})) ReceiveGameplayMessage(*message);
}

void BuildingSelectionServiceProvider::OnSoftRestart() {
    LeaveSelection();
    gameplayMessages.clear();
    // From here on messages are queued again, until the next city answers.
    receiver.worldCity = nullptr;
}

bool BuildingSelectionServiceProvider::ReceiveGameplayMessage(const GameplayMessage& message) {
    if (!receiver.worldCity) {
        gameplayMessages.push_back(Keep(message));
        return false;
    }
    if (const auto* enter = message.As<BuildingSelectionEnter>()) {
        EnterSelection(enter->buildingEntity, enter->buildingSceneObject);
    } else if (const auto* exit = message.As<BuildingSelectionExit>()) {
        // This has to come before LeaveSelection, which nulls both fields that the message is
        // filled from.
        if (exit->jumpingToBuildingPlacement && buildingEntity) {
            Bus().Broadcast(
                BuildingPlacementEnter{.buildingEntity = buildingEntity,
                                       .buildingSceneObject = buildingSceneObject,
                                       .enterBuildingPlacementSource = BuildUxViewSource::BuildingSelection});
        }
        LeaveSelection();
    } else if (const auto* only = message.As<EnableInputMessage>()) {
        receiver.SetEnableInputId(only->uniqueId);
    } else {
        Observe(message);
        return false;
    }
    return true;
}

// Reacts to messages without claiming them: the caller returns false for whatever comes through
// here.
void BuildingSelectionServiceProvider::Observe(const GameplayMessage& message) {
    if (const auto* hold = message.As<BuildingTouchHoldVisual>()) {
        DisplayTouchHoldVisual(hold->fillRatio, hold->position);
    } else if (const auto* shortcut = message.As<NeedShortcutViewEnter>()) {
        EnterSelection(shortcut->buildingEntity, shortcut->buildingSceneObject);
    } else if (message.As<NeedShortcutViewExit>() || message.As<OpenCityLevelUpView>()) {
        LeaveSelection();
    } else if (message.As<BuildingPlacementEnter>()) {
        LeaveSelection();
        // Placement has the gestures to itself until BuildingPlacementExit.
        receiver.SetEnabled(false);
    } else if (message.As<BuildingPlacementExit>()) {
        receiver.SetEnabled(true);
    } else if (message.As<EnableBuildingInteractions>()) {
        receiver.SetInteractions(true);
    } else if (message.As<DisableBuildingInteractions>()) {
        receiver.SetInteractions(false);
    } else if (message.As<EnableEnterBuildingPlacement>()) {
        receiver.canEnterBuildingPlacement = true;
    } else if (message.As<DisableEnterBuildingPlacement>()) {
        receiver.canEnterBuildingPlacement = false;
    } else if (message.As<TutorialSkipped>()) {
        receiver.RestoreStatus();
    } else if (message.As<RestoreBuildingSelectionExit>()) {
        receiver.RestoreExitReceiver();
    } else if (message.As<DisableTemporaryBuildingSelectionExit>()) {
        receiver.SuspendExitReceiver();
    }
}

void BuildingSelectionServiceProvider::EnterSelection(std::shared_ptr<GameEntity> entity,
                                                      Ref<SceneObject> object) {
    receiver.SetExitReceiverEnabled(true);
    // The old building is deselected while buildingSceneObject still points to it. With nothing
    // selected this does nothing.
    SelectBuilding(false);
    buildingEntity = std::move(entity);
    buildingSceneObject = object;
    SelectBuilding(true);
}

void BuildingSelectionServiceProvider::LeaveSelection() {
    receiver.SetExitReceiverEnabled(false);
    SelectBuilding(false);
    buildingEntity = nullptr;
    buildingSceneObject = nullptr;
}

void BuildingSelectionServiceProvider::SelectBuilding(bool isSelecting) const {
    if (!buildingSceneObject) return;
    if (const Ref<ISelectable> building = buildingSceneObject->Get<ISelectable>())
        building->Select(isSelecting);
}

// Counts frames only while the receiver waits to be switched on; otherwise the counter is
// refilled, so a broken wait starts anew. From 5 it falls to 4, 3, 2, 1, and on the fifth frame 0
// is below 1 and interactions return.
void BuildingSelectionServiceProvider::OnUpdate() {
    if (!receiver.IsReactivationExpected()) {
        countdownFrame = REACTIVATION_COUNTDOWN;
    } else if (--countdownFrame < 1) {
        receiver.SetInteractions(true);
    }
}

void BuildingSelectionServiceProvider::DisplayTouchHoldVisual(float fill, const Vector2& screenPoint) {
    // A fill of 1.2 is stored as 1, so the inner circle doesn't grow past its full scale.
    gauge = {std::min(fill, 1.0f), screenPoint};
}

void BuildingSelectionServiceProvider::OnLateUpdate() {
    outerCircle->Object().SetActive(gauge.has_value());
    if (!gauge) return;
    Vector2 local;
    // The position is set relative to the parent, so the screen point is converted into the
    // parent's space.
    outerCircle->Parent()->ScreenToLocal(gauge->position, nullptr, local);
    outerCircle->GetTransform().SetLocalPosition({local, 0});
    innerCircle->GetTransform().SetLocalScale({gauge->fill, gauge->fill, 1});
    // Without a new report before the next late update, the ring is hidden then.
    gauge.reset();
}

}  // namespace Velmora
