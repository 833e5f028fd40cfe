/*
 * Fades a sign out while it is above a set height or overlaps what the HUD shows, and in again
 * when it is free. The test is made in screen coordinates in each late update, also while the sign
 * is hidden, so it can return.
 */
#include "screens/hud/fades_behind_hud.h"

#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"
#include "screens/hud/city_hud_view.h"
#include "screens/hud/top_bar_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

constexpr float FadeTime = 0.2f;

// Edges that only touch do not count: spans from 0 to 10 and from 10 to 20 do not meet.
bool Meet(const Rect& a, const Rect& b) {
    return glm::all(glm::lessThan(a.Min(), b.Max())) && glm::all(glm::lessThan(b.Min(), a.Max()));
}

}  // namespace

// Both corners are converted, so the size on the screen includes the scale of the rectangle.
Rect FadesBehindHud::AreaOnScreen(const UiRect& rect, const Ref<Camera>& camera) {
    const Rect local = rect.LocalRect();
    const Vector2 corner = rect.LocalToScreen(local.position, camera);
    return {corner, rect.LocalToScreen(local.position + local.size, camera) - corner};
}

bool FadesBehindHud::IsCovered() const {
    // A sign that stands in the city has no rectangle around it.
    const UiRect* const around = Object().GetRect();
    const Rect area =
        AreaOnScreen(*sign->Object().GetRect(), around ? around->EventCamera() : Camera::Main());
    // On a display 1000 high, a value of 0.9 for highest hides a sign whose upper edge is above
    // 900.
    if (area.Max().y > highest * Application::Current().Get<Display>().Size().y) return true;
    const auto covers = [&](const Rect& part) { return Meet(area, part); };
    const ViewManager& views = ViewManager::Instance();
    const auto topBar = views.GetView(View::TopBarView).As<TopBarView>();
    if (topBar && topBar->IsActiveAndEnabled() && std::ranges::any_of(topBar->Counters(), covers))
        return true;
    const auto hud = views.GetView(View::CityHudView).As<CityHudView>();
    return hud && hud->IsActiveAndEnabled() && std::ranges::any_of(hud->SideTiles(), covers);
}

void FadesBehindHud::OnLateUpdate() {
    if (!Camera::Main()) return;
    const float step = static_cast<float>(Application::Current().GetClock().DeltaTime()) / FadeTime;
    // A frame of 0.02 seconds changes the opacity by 0.1, and the clamp stops it at both ends.
    sign->SetOpacity(std::clamp(sign->Opacity() + (IsCovered() ? -step : step), 0.0f, 1.0f));
    sign->Object().SetActive(sign->Opacity() > 0);
}

void FadesBehindHud::Describe(Description& fade) {
    fade.Add<&FadesBehindHud::sign, &FadesBehindHud::highest>();
}

}  // namespace Velmora
