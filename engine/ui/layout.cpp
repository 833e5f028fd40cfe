/*
 * Works out sizes and places of rectangles that depend on each other, and only where something
 * changed. Mark flags a rectangle and the groups above it and puts the topmost on a waiting list,
 * which Run empties. For each top, Measure gathers wishes from the children upwards and Place
 * hands out sizes from the parent downwards, first for the width, then for the height. Both follow
 * only flagged rectangles, so the flags must reach from the top down to the change.
 */
#include "engine/ui/layout.h"

#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/ui/canvases.h"

namespace Velmora {

void LayoutNow() {
    Application::Current().Get<Layouts>().Run();
}

LayoutSize LayoutSizeOf(const UiRect& rect, int axis) {
    LayoutSize result;
    int minFrom = INT_MIN, preferredFrom = INT_MIN, flexibleFrom = INT_MIN;
    // Each of the three values is decided on its own: the highest priority that offers 0 or more
    // wins, and the larger value among equals. With 80 offered at priority 0 and 40 at priority 1
    // the result is 40; with -1 at priority 1 it stays 80.
    const auto take = [](float& value, int& from, float offered, int priority) {
        if (offered < 0 || priority < from) return;
        value = priority > from ? offered : std::max(value, offered);
        from = priority;
    };
    for (const UiElement* element : rect.Elements()) {
        const LayoutSize wanted = element->GetLayoutSize(axis);
        const int priority = element->LayoutPriority();
        take(result.min, minFrom, wanted.min, priority);
        take(result.preferred, preferredFrom, wanted.preferred, priority);
        take(result.flexible, flexibleFrom, wanted.flexible, priority);
    }
    return result;
}

Layouts::Layouts() {
    Application& application = Application::Current();
    application.Get<Canvases>();  // canvases take their size first
    application.At(FrameStep::Layout).Add([this] { Run(); });
}

bool Layouts::PlacesChildren(const UiRect& rect) {
    return std::ranges::any_of(rect.elements, &UiElement::PlacesChildren);
}

bool Layouts::SizesItself(const UiRect& rect) {
    return std::ranges::any_of(rect.elements, &UiElement::SizesItself);
}

void Layouts::Mark(UiRect& rect) {
    UiRect* top = &rect;
    top->needsLayout = true;
    for (UiRect* above = top->Parent(); above && PlacesChildren(*above); above = above->Parent()) {
        above->needsLayout = true;
        top = above;
    }
    // This can only be the rectangle itself, since each one reached on the way up places children.
    // There is nothing to lay out, so the flag is taken back.
    if (!PlacesChildren(*top) && !SizesItself(*top)) {
        top->needsLayout = false;
        return;
    }
    if (std::exchange(top->isWaiting, true)) return;
    Application::Current().Get<Layouts>().waiting.push_back(top);
}

void Layouts::Resized(UiRect& rect) {
    const UiRect* parent = rect.Parent();
    const bool isPlaced = parent && PlacesChildren(*parent);
    if (!isPlaced && !PlacesChildren(rect) && !SizesItself(rect)) return;
    // A layout under way comes to its own rectangles itself.
    const bool isUnderWay = Application::Current().Get<Layouts>().isRunning &&
                            (rect.needsLayout || (isPlaced && parent->needsLayout));
    if (isUnderWay)
        rect.needsLayout = true;
    else
        Mark(rect);
}

void Layouts::Run() {
    // A call from inside a layout returns at once; what was marked meanwhile is taken by a later
    // round of the outer call.
    if (isRunning) return;
    isRunning = true;
    AtScopeEnd end([this] { isRunning = false; });
    const auto depth = [](const Ref<UiRect>& rect) {
        int result = 0;
        for (const SceneObject* object = &rect->Object(); object; object = object->Parent()) ++result;
        return result;
    };
    std::vector<Ref<UiRect>> now;
    // Sizes that are set on the way can ask for further layouts, but not forever.
    for (int round = 0; !waiting.empty(); ++round) {
        if (round == 100) {
            WriteLog(LogSeverity::Error, "The layout of " +
                                             (waiting[0] ? waiting[0]->Object().Path() : "something gone") +
                                             " never comes to rest");
            waiting.clear();
            return;
        }
        now.clear();
        std::swap(now, waiting);
        std::erase_if(now, [](const Ref<UiRect>& rect) { return !rect; });
        // Cleared before any work, so that a change made during this round can enter the list
        // again.
        for (const Ref<UiRect>& rect : now) rect->isWaiting = false;
        // Outer rectangles come first, since their layout can resize the inner ones or finish them
        // along the way.
        if (now.size() > 1) std::ranges::stable_sort(now, {}, depth);
        for (const Ref<UiRect>& rect : now) {
            if (!rect || !rect->needsLayout) continue;
            // The width is settled before heights are asked for: a grid, for one, counts its rows
            // from its width.
            for (const int axis : {0, 1}) {
                Measure(*rect, axis);
                Place(*rect, axis);
            }
        }
    }
    if (now.capacity() <= waiting.capacity()) return;
    now.clear();
    waiting = std::move(now);  // the next frame's have its memory
}

namespace {

template <class Call>
void ForEachChild(const UiRect& rect, Call call) {
    const SceneObject& object = rect.Object();
    for (int i = 0; i < object.ChildCount(); ++i) {
        const SceneObject& child = object.Child(i);
        if (child.IsActiveSelf() && child.GetRect()) call(*child.GetRect());
    }
}

}  // namespace

void Layouts::Measure(UiRect& rect, int axis) {
    if (!rect.needsLayout) return;
    // Children come first because a group adds up what they want. An unflagged child returns at
    // once, and the group reads what it said last time.
    if (PlacesChildren(rect)) ForEachChild(rect, [&](UiRect& child) { Measure(child, axis); });
    for (std::size_t i = 0; i < rect.elements.size(); ++i) {
        UiElement& element = *rect.elements[i];
        if (axis == 0)
            element.CalculateLayoutInputHorizontal();
        else
            element.CalculateLayoutInputVertical();
    }
}

void Layouts::Place(UiRect& rect, int axis) {
    if (!rect.needsLayout) return;
    const auto set = [&](UiElement& element) {
        if (axis == 0)
            element.SetLayoutHorizontal();
        else
            element.SetLayoutVertical();
    };
    // Its own size before those of its children.
    for (std::size_t i = 0; i < rect.elements.size(); ++i) {
        if (rect.elements[i]->SizesItself()) set(*rect.elements[i]);
    }
    bool placesChildren = false;
    for (std::size_t i = 0; i < rect.elements.size(); ++i) {
        if (!rect.elements[i]->PlacesChildren()) continue;
        placesChildren = true;
        ++placings;
        set(*rect.elements[i]);
    }
    if (placesChildren) ForEachChild(rect, [&](UiRect& child) { Place(child, axis); });
    // Cleared only after the second axis and after the children, because Resized reads this flag
    // to tell that a layout is still under way here.
    if (axis == 1) rect.needsLayout = false;
}

}  // namespace Velmora
