/*
 * Base of the lists that take turns in one place. Showing and hiding switch the canvas group,
 * while Clear and Refresh do nothing unless a derived list overrides them. The references must be
 * filled before use.
 */
#pragma once

#include "engine/ui/canvas_group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

// One of several lists that share a place.
class ScrollableMenuTab : public Component {
public:
    UiRect& Content() const { return *content; }
    ScrollView& ScrollRect() const { return *scrollRect; }

    virtual void Show() { SetShown(true); }
    virtual void Hide() { SetShown(false); }
    virtual void Clear() {}
    virtual void Refresh() {}

    static void Describe(Description& tab);

protected:
    Ref<UiRect> viewport, content;
    Ref<CanvasGroup> canvasGroup;
    Ref<ScrollView> scrollRect;

private:
    void SetShown(bool isShown);
};

}  // namespace Velmora
