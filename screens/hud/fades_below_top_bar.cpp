/*
 * Fades a sign of the city by how high its upper edge stands on the screen, measured anew in each
 * late update.
 */
#include "screens/hud/fades_below_top_bar.h"

#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"

namespace Velmora {

namespace {

constexpr float UpperEdge = 0.87f;  // of what is free, in heights of the screen
constexpr float FadeTime = 0.2f;

}  // namespace

void FadesBelowTopBar::OnLateUpdate() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    // Going along the camera's up direction finds the upper edge even when the camera is tilted.
    const Vector3 edge = sign->GetTransform().Position() + camera->GetTransform().GetUp() * height;
    // An edge at 880 on a display 1000 high gives 0.88, which is above UpperEdge, so the sign
    // fades.
    const float place = camera->WorldToScreen(edge).y / Application::Current().Get<Display>().Size().y;
    const float step = static_cast<float>(Application::Current().GetClock().DeltaTime()) / FadeTime;
    sign->SetOpacity(std::clamp(sign->Opacity() + (place > UpperEdge ? -step : step), 0.0f, 1.0f));
    sign->Object().SetActive(sign->Opacity() > 0);
}

void FadesBelowTopBar::Describe(Description& fade) {
    using Self = FadesBelowTopBar;
    fade.Add<&Self::sign, &Self::height>();
}

}  // namespace Velmora
