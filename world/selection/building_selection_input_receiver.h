#pragma once

#include "core/time/action_cooldown.h"
#include "messages/building_selection.h"
#include "world/gameplay/building_input_layer.h"
#include "world/gameplay/exit_input_receiver.h"

namespace Velmora {

class WorldCity;

class BuildingSelectionExitInputReceiver : public GameplayerProviderExitInputReceiver<BuildingSelectionExit> {
public:
    static constexpr double COOLDOWN_DURATION = 0.4;

    void ReactivateCooldown() { actionCooldown.ReactivateCooldown(); }

private:
    void Exit() override;

    Cooldown actionCooldown{COOLDOWN_DURATION};
};

// A tap on a building selects it; a finger that rests on it picks it up.
class BuildingSelectionInputReceiver : public InputReceiver<BuildingInputLayer> {
public:
    static constexpr float PROGRESSION_GAUGE_FILLED = 1;

    void ProcessInput(const InputReport& report) override;

    void SetInteractions(bool allow);
    // After a drag that went to the camera it waits to be switched on again.
    bool IsReactivationExpected() const { return isReactivationExpected && !active; }
    // A tutorial's building: any tap on a building selects this one.
    void SetEnableInputId(const UniqueId& id);
    void RestoreStatus();

    void SetExitReceiverEnabled(bool enable);
    void SuspendExitReceiver();
    void RestoreExitReceiver();

    Ref<WorldCity> worldCity;
    bool canEnterBuildingPlacement = true;

private:
    void OnEnable() override { exitReceiver.SetEnabled(cachedExitReceiverEnabled); }
    void OnDisable() override;

    void Hold(const InputReport& report);
    void Tap(const InputReport& report);
    void Select(WorldBuildingInstance& building);
    void PickUp(WorldBuildingInstance& building);
    void LeaveSelection();

    BuildingSelectionExitInputReceiver exitReceiver;
    bool cachedExitReceiverEnabled = false;
    bool isExitReceiverStatusTemporaryChanged = false;
    bool canInteractWithBuildings = true;
    bool isReactivationExpected = false;
    UniqueId enableInputId;
    float holdSelectionTimer = 0;
    bool hasPickedUp = false;  // until it is disabled, when placement hears of it
};

}  // namespace Velmora
