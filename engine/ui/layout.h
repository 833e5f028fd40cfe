#pragma once

#include <vector>

#include "engine/ui/ui_element.h"

namespace Velmora {

// Brings everything whose wanted size or order has changed up to date, at once. Otherwise that happens after
// the late updates of each frame. Only what depends on a change is worked out again.
void LayoutNow();

// What an object wants, from all of its elements; -1 where none says anything.
LayoutSize LayoutSizeOf(const UiRect& rect, int axis);

// Who waits for layout. Part of the application; elements report through UiElement::Relayout.
class Layouts {
public:
    Layouts();

    // The rectangle wants another size, or has other children.
    static void Mark(UiRect& rect);
    static void Resized(UiRect& rect);

    void Run();
    std::int64_t CountOfPlacings() const { return placings; }  // groups placed so far, for tests

private:
    static bool PlacesChildren(const UiRect& rect);
    static bool SizesItself(const UiRect& rect);
    static void Measure(UiRect& rect, int axis);
    void Place(UiRect& rect, int axis);

    std::vector<Ref<UiRect>> waiting;  // the top of each layout
    bool isRunning = false;
    std::int64_t placings = 0;
};

}  // namespace Velmora
