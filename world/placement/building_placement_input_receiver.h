#pragma once

#include <functional>

#include "services/input/input_receiver.h"
#include "world/gameplay/building_input_layer.h"

namespace Velmora {

enum class PlacementInput { Nothing = 0, MainPositionIsValid = 1, CanSetPivot = 2, ReleaseBuilding = 4 };
template <>
inline constexpr bool isFlags<PlacementInput> = true;

// A second finger has nothing to do with the building, but the cursor is then halfway between the two.
const RaycastInfo& HitsOfFirstFinger(const InputReport& report);

// Reads the finger on the building in the player's hand. BuildingDrag moves the building by what it finds.
class BuildingPlacementInputReceiver : public InputReceiver<BuildingInputLayer> {
public:
    static constexpr float DRAG_THRESHOLD = 5;  // pixels

    void ProcessInput(const InputReport& report) override;

    const Ref<WorldBuildingInstance>& TargetBuilding() const { return targetBuilding; }
    bool Has(PlacementInput flag) const { return HasEither(inputStatus, flag); }
    void BuildingReleased() { Remove(inputStatus, PlacementInput::ReleaseBuilding); }
    // On the ground below the point at which the finger holds the building.
    const Vector3& MainGroundPosition() const { return mainGroundPosition; }
    float GrabHeight() const { return grabHeight - mainGroundPosition.y; }

    bool canSwitchBuildings = true;  // by a tap on another one
    bool canDragBuilding = false;    // the finger has moved, so the edges of the screen may pan
    std::function<void()> onTouchStart;

private:
    void OnEnable() override;
    void OnDisable() override;

    void Grab(const RaycastHit& hit);
    void FindGround(const RaycastInfo& hits);
    void StartTouch(const InputReport& report);
    void ContinueTouch(const InputReport& report);
    void EndTouch(const InputReport& report);
    void LetGo();

    Ref<WorldBuildingInstance> targetBuilding;
    PlacementInput inputStatus = PlacementInput::Nothing;
    float grabHeight = 0;
    Vector3 mainGroundPosition{0, 0, 0};
    Vector2 dragStartPosition{0, 0};
    bool isStartingTouch = false;  // the finger may be down already, from picking the building up
};

// Hears taps and drags beside the building in the player's hand, and beside those that stand.
class PlacementTapReceiver : public InputReceiver<CameraInputLayer> {
public:
    void ProcessInput(const InputReport& report) override {
        if (report.status == TouchStatus::End && report.hold.IsHolding()) onTap(report.Hits());
        if (report.status == TouchStatus::Active && !report.hold.IsHolding()) onDrag();
    }

    std::function<void(const RaycastInfo&)> onTap;
    std::function<void()> onDrag;
};

}  // namespace Velmora
