/*
 * Finds how far an area of the screen has to move to be seen, first below the covered upper part
 * and then past each bar in turn, where a later bar can undo what an earlier one asked for.
 */
#include "world/placement/clear_view.h"

#include "engine/app/application.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

void ClearView::Describe(Description& view) {
    view.Add<&ClearView::bars>();
}

Vector2 ClearView::WayInto(const Rect& area, float coveredShare) const {
    const Vector2 screen = Application::Current().Get<Display>().Size();
    // On a screen 1000 high with a share of 0.3, an area 200 high may start at 500 at most.
    const Vector2 highest = Vector2(screen.x, screen.y * (1 - coveredShare)) - area.size;
    Rect shown{glm::max(glm::min(area.position, highest), Vector2(0)), area.size};
    for (const Ref<UiRect>& bar : bars) {
        const Rect covered = bar->ScreenArea();
        if (!shown.Overlaps(covered)) continue;
        const bool isAbove = covered.Center().y > screen.y / 2;
        shown.position.y = isAbove ? covered.Min().y - area.size.y : covered.Max().y;
    }
    return shown.position - area.position;
}

}  // namespace Velmora
