#pragma once

#include "engine/maths/vector.h"
#include "world/placement/building_placement_input_receiver.h"
#include "world/placement/placement_camera.h"

namespace Velmora {

class BuildingDragCameraMarginsHandler;
class WorldCity;
class WorldProperty;
struct FreeSpot;

// Moves the building in the player's hand: after the finger, inside the plot that a tutorial holds it to, and
// with the camera when it nears an edge of the screen.
class BuildingDrag {
public:
    static constexpr int MOVE_RESTRICTION_PASS = 2;  // steps in a frame
    static constexpr float MAX_MOVE_DISTANCE = 1.5f;

    BuildingDrag();

    void SetMargins(Ref<BuildingDragCameraMarginsHandler> handler, Ref<ClearView> view) {
        margins = handler;
        camera.SetClearView(view);
    }
    void AskForCamera() { camera.AskForCamera(); }
    BuildingPlacementInputReceiver& Receiver() { return receiver; }

    void Begin(WorldBuildingInstance& inHand, Ref<WorldCity> inCity);
    void End();
    // Puts the building on the free spot nearest to the middle of the screen, in the middle itself if there is
    // none, or under a finger that comes from the build menu. Once that lifts, the building moves to where it fits.
    // One that is meant for a lot begins there, also where room has to be made first.
    void MoveWhereItFits(const Ref<WorldProperty>& lot);
    void FollowFingerFromMenu();
    // One that was taken where it stands, by a tap, comes out from under the bars.
    void ShowTaken();
    void Update(bool isTurning);

    // None lifts the restriction.
    void RestrictTo(Ref<WorldProperty> plot) { restriction = plot; }
    void MoveIntoRestrictedZone();

    void Turn();

private:
    void PushIntoRestrictedZone();
    void MoveTo(const Vector3& ground);
    bool MoveTo(const RaycastInfo& hits);
    void MoveTo(const FreeSpot& spot);
    bool MoveToFreeSpot(const Vector3& near, const Ref<WorldProperty>& onlyOn, bool isFirst = false);
    void TellIfFull(const Ref<WorldProperty>& plot) const;
    void MoveToTap(const RaycastInfo& hits);
    void DragFromMenu();
    void Settle();
    void Grip();
    void Follow();
    void Release();
    void SlideIntoPlace();
    void ReportPlaceable() const;
    void ShowEffectsAgain(const Vector3& movedFrom) const;
    void DragCamera(const Vector3& buildingPosition);
    bool IsOutsideRestriction() const;

    BuildingPlacementInputReceiver receiver;
    PlacementTapReceiver tapReceiver;
    PlacementCamera camera;
    Ref<WorldBuildingInstance> building;
    Ref<WorldCity> city;
    bool placedThroughDrag = false;
    Vector3 grippedAt{0, 0, 0};
    Ref<WorldProperty> restriction;
    Ref<BuildingDragCameraMarginsHandler> margins;
};

}  // namespace Velmora
