#pragma once

#include "engine/scene/scene_object.h"

namespace Velmora {

// Keeps the camera on its own object behind a rig: who moves, turns or tilts the rig moves the view, and the
// offset's depth is the zoom. The camera has its place before anybody else's late update. Impulses shake it.
class VirtualCamera : public Component {
public:
    static constexpr UpdateOrder Order = UpdateOrder::Cameras;

    Ref<SceneObject> follow;
    Vector3 followOffset{0, 0, -10};  // in the rig's own directions
    float fieldOfView = 60;

    void OnLateUpdate() override;

    static void Describe(Description& camera);

private:
    Vector3 push{0, 0, 0};  // of the impulses, within its place
};

}  // namespace Velmora
