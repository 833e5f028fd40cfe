/*
 * Centres an entry by moving the scroll view's content along one axis; if both are enabled, the
 * horizontal one wins.
 */
#include "ui/layout/scroller_snapper.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

void ScrollerSnapper::SnapTo(const UiRect& target) {
    // Brings the layout up to date first, as the positions below are measured from it.
    LayoutNow();
    const ScrollView& view = *Object().Get<ScrollView>();
    // In a view 400 wide, a target 600 to the right of the content's origin gives -600 + 200 =
    // -400.
    const Vector3 offset = GetTransform().PointToLocal(view.content->GetTransform().Position()) -
                           GetTransform().PointToLocal(target.GetTransform().Position());
    const Vector2 half = Object().GetRect()->Size() / 2.0f;
    Vector2 position = view.content->AnchoredPosition();
    if (view.horizontal)
        position.x = offset.x + half.x;
    else if (view.vertical)
        position.y = offset.y - half.y;  // the middle lies below the upper edge
    view.content->SetAnchoredPosition(position);
}

void ScrollerSnapper::ResetPosition() {
    Object().Get<ScrollView>()->content->SetAnchoredPosition({0, 0});
}

}  // namespace Velmora
