#pragma once

#include "engine/maths/vector.h"
#include "engine/scene/component.h"

namespace Velmora {

class Camera;

// Keeps its object over a point of the world. The parent is the canvas of the views or fills it. Give what moves
// with the camera a Canvas of its own.
class StickWorldPositionOnUI : public Component {
public:
    void Initialize(const Vector3& point);
    const Vector3& WorldPosition() const { return worldPosition; }

    void OnLateUpdate() override;

private:
    Vector3 worldPosition{0, 0, 0};
    Ref<Camera> worldCamera;
    bool isInitialized = false;
};

}  // namespace Velmora
