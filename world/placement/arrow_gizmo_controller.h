#pragma once

#include <array>
#include <memory>

#include "engine/maths/shapes.h"
#include "engine/scene/component.h"

namespace Velmora {

class Template;

// Four arrows around the building in the player's hand. They grow out of it, and fly off when it is put down.
class ArrowGizmoController : public Component {
public:
    static constexpr int ARROW_COUNT = 4;

    enum class GizmoState { None, Inactive, Startup, Alive, Shutdown };

    // The bounds are those of the footprint, seen from the target. Without a target the arrows leave.
    void SetTarget(Ref<SceneObject> object, const Bounds& bounds = {});
    void ShowArrows(bool show);
    GizmoState State() const { return currentState; }

    void OnCreated() override;
    void OnLateUpdate() override;

    static void Describe(Description& gizmo);

    std::shared_ptr<Template> arrowBlueprint;  // points forward, from the edge of the footprint
    float startupDuration = 0.4f;
    float shutdownPositionMultiplier = 2;

private:
    void Enter(GizmoState state);
    void PlaceArrows(float distanceShare, float scale);

    std::array<Ref<SceneObject>, ARROW_COUNT> arrows;
    Ref<SceneObject> target;
    Bounds targetBounds;
    GizmoState currentState = GizmoState::None;
    float timeInState = 0;
};

}  // namespace Velmora
