#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/scroll_view.h"

namespace Velmora {

enum class ScrollRectDirection { horizontal, vertical };

// Moves the scroll view on its object from page to page. Each child of the content is one.
class ScrollPagingAnimator : public Component {
public:
    BoundEvent<int> onScroll;  // with the page, when a change starts
    ScrollRectDirection direction = ScrollRectDirection::horizontal;
    float duration = 0.3f;
    Ref<SceneObject> content;

    void InitialiseTweener();  // counts the pages at the end of the frame
    void ResetScroll();        // to the left edge, whatever the direction
    void GoToNext() { GoTo(currentItem + 1); }
    void GoToPrevious() { GoTo(currentItem - 1); }
    void GoToIndex(int index);

    static void Describe(Description& pages);

private:
    static Routine CountPages(Ref<ScrollPagingAnimator> pages);
    void GoTo(int page);
    void Show(float value);

    int lastItem = 0;
    int currentItem = 0;
    float currentValue = 0;
    Tween scrollTween;
};

}  // namespace Velmora
