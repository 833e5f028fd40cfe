#include "screens/hud/fades_below_top_bar.h"

#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"

namespace Velmora {

namespace {

// Shares of the screen's height, from its lower edge.
constexpr float Gone = 0.88f, Whole = 0.85f;

}  // namespace

void FadesBelowTopBar::OnLateUpdate() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Vector3 edge = sign->GetTransform().Position() + camera->GetTransform().GetUp() * height;
    const float place = camera->WorldToScreen(edge).y / Application::Current().Get<Display>().Size().y;
    const float opacity = glm::clamp((Gone - place) / (Gone - Whole), 0.0f, 1.0f);
    sign->SetOpacity(opacity);
    sign->Object().SetActive(opacity > 0);
}

void FadesBelowTopBar::Describe(Description& fade) {
    using Self = FadesBelowTopBar;
    fade.Add<&Self::sign, &Self::height>();
}

}  // namespace Velmora
