#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class CameraTarget;
class ClearView;
class WorldBuildingInstance;
class WorldCity;
struct QueryCamera;

// The city's camera while the player has a building in the hand: brings that into view, and the numbers over its lot.
class PlacementCamera {
public:
    void SetClearView(Ref<ClearView> view) { clearView = view; }
    void AskForCamera();
    void Begin(WorldBuildingInstance& inHand, Ref<WorldCity> inCity);

    // On the ground, in the middle of the screen as it will be when the build menu has gone, which lifts the picture.
    Vector3 Middle() const;
    bool IsCovered() const;  // in its upper part, while a lesson speaks

    // For a building at whose spot nobody has pointed: it comes to where the player looks. There nothing hides it.
    void BringIntoView();
    void KeepInView(bool isNew = false);
    // When one begins to speak, the whole lot below it is shown, with what rises over its buildings.
    void ComeOutFromUnderLesson();
    void FlyTo(const Vector3& place);
    // Whoever drags something needn't wait until a flight ends.
    void GiveBack();
    void SetCameraDragVector(const Vector3& drag);

    // There, where there are no lots, the building has to come to the camera.
    std::function<void(const Vector3& ground)> onEdgeOfMap;

private:
    Ref<CameraTarget> Rig() const;
    void Show(const std::vector<Vector3>& around, bool isNew = false);
    std::vector<Vector3> NumbersOnLot() const;

    Ref<WorldBuildingInstance> building;
    Ref<WorldCity> city;
    float shownLesson = 0;  // its share of the screen
    Ref<ClearView> clearView;
    std::shared_ptr<QueryCamera> cameraQuery;
};

}  // namespace Velmora
