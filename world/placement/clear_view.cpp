#include "world/placement/clear_view.h"

#include "engine/app/application.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

Rect OnScreen(const UiRect& bar) {
    const Vector2 corner = bar.LocalToScreen(bar.LocalRect().Min(), nullptr);
    return {corner, bar.LocalToScreen(bar.LocalRect().Max(), nullptr) - corner};
}

bool Overlap(const Rect& a, const Rect& b) {
    return glm::all(glm::lessThan(a.Min(), b.Max())) && glm::all(glm::lessThan(b.Min(), a.Max()));
}

}  // namespace

void ClearView::Describe(Description& view) {
    view.Add<&ClearView::bars>();
}

Vector2 ClearView::WayInto(const Rect& area, float coveredShare) const {
    const Vector2 screen = Application::Current().Get<Display>().Size();
    const Vector2 highest = Vector2(screen.x, screen.y * (1 - coveredShare)) - area.size;
    Rect shown{glm::max(glm::min(area.position, highest), Vector2(0)), area.size};
    for (const Ref<UiRect>& bar : bars) {
        const Rect covered = OnScreen(*bar);
        if (!Overlap(shown, covered)) continue;
        const bool isAbove = covered.Center().y > screen.y / 2;
        shown.position.y = isAbove ? covered.Min().y - area.size.y : covered.Max().y;
    }
    return shown.position - area.position;
}

}  // namespace Velmora
