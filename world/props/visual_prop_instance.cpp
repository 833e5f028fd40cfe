#include "world/props/visual_prop_instance.h"

#include "engine/animation/animator.h"
#include "engine/app/application.h"
#include "engine/assets/template.h"
#include "engine/graphics/frustum.h"
#include "engine/rendering/display.h"
#include "engine/rendering/mesh_renderer.h"
#include "world/props/prop_batchable_controller.h"

namespace Velmora {

namespace {

// Steps the animator on its object only while that is in sight: never in a run without pictures.
class AnimatorCulling : public Component {
public:
    void OnCreated() override {
        animator = Object().Get<Animator>();
        animator->SetEnabled(false);
        const Vector3 position = GetTransform().Position();
        for (const Ref<MeshRenderer>& renderer : Object().GetAllBelow<MeshRenderer>()) {
            const Bounds bounds = renderer->WorldBounds();
            reach = std::max(reach,
                             glm::distance(bounds.center, position) + glm::length(bounds.extents) + Leeway);
        }
        Application::Current().Get<Display>().choosingDetail.Add(this, &AnimatorCulling::Choose);
    }

private:
    static constexpr float Leeway = 1.5f;  // for where the clip moves it

    void Choose(const CameraView& view) {
        if (animator) animator->SetEnabled(Frustum(view).Meets({GetTransform().Position(), Vector3(reach)}));
    }

    Ref<Animator> animator;
    float reach = 0;
};

}  // namespace

void VisualPropInstance::OnCreated() {
    IdentifiableBehaviour::OnCreated();
    defaultSnapshot.TakeSnapshot(GetTransform());
}

void VisualPropInstance::OnStart() {
    parentController = Object().GetAbove<PropBatchableController>();
    if (parentController) parentController->Register(*this);
}

void VisualPropInstance::OnDestroyed() {
    if (parentController) parentController->Unregister(*this);
}

void VisualPropInstance::Assign(const SceneObject& blueprint) {
    propVisual = &Instantiate(blueprint, &Object());
    Reset(propVisual->GetTransform());
    for (const Ref<Animator>& animator : propVisual->GetAllBelow<Animator>())
        animator->Object().Add<AnimatorCulling>();
    RefreshState();
}

void VisualPropInstance::ClearVisual() {
    if (propVisual) propVisual->Destroy();
    propVisual = nullptr;
}

bool VisualPropInstance::Active() const {
    return activeState && (!parentController || parentController->Active());
}

void VisualPropInstance::SetActive(bool active) {
    activeState = active;
    RefreshState();
}

void VisualPropInstance::RefreshState() const {
    if (propVisual) propVisual->SetActive(Active());
}

bool VisualPropInstance::ApplyPropertyBlock(const MaterialValues& block) const {
    if (!propVisual) return false;
    for (const Ref<MeshRenderer>& renderer : propVisual->GetAllBelow<MeshRenderer>(Include::Inactive))
        renderer->values = block;
    return true;
}

}  // namespace Velmora
