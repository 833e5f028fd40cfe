/*
 * Turns a sequence of calls into a tree of rows, columns, areas and scroll views and works out
 * their rectangles. While it collects, the calls build the tree below screen, with open as the
 * stack of groups that haven't ended yet. The end of an area then measures it from the leaves up
 * and arranges it from the top down. Later passes walk the same tree by position, so they need the
 * same calls in the same order to get the right places back.
 */
#include "engine/gui/gui_layout.h"

#include <algorithm>

#include "engine/base/error.h"

namespace Velmora {

Vector2 GuiViewSize(const Vector2& whole, const Vector2& content, float barWidth, bool alwaysShowsBars) {
    // Each bar takes room from the other direction, so the height is tested twice. With a whole of
    // 100 by 100, a content of 105 by 95 and bars of 10, the width calls for a bar, that leaves 90
    // of height for 95, and the view ends up 90 by 90.
    bool isHigh = alwaysShowsBars || content.y > whole.y;
    const bool isWide = alwaysShowsBars || content.x > whole.x - (isHigh ? barWidth : 0);
    isHigh = isHigh || content.y > whole.y - (isWide ? barWidth : 0);
    return glm::max(whole - Vector2(isHigh ? barWidth : 0, isWide ? barWidth : 0), Vector2(0));
}

void GuiLayout::Begin(bool collects) {
    isCollecting = collects;
    if (collects) screen.parts.clear();
    screen.next = 0;
    open.assign(1, &screen);
}

GuiLayout::Part& GuiLayout::Next(Kind kind) {
    Part& around = *open.back();
    // What wasn't there when room was given out has none.
    if (isCollecting || around.next >= around.parts.size())
        around.parts.push_back(std::make_unique<Part>(Part{kind, {}, {}}));
    Part& part = *around.parts[isCollecting ? around.parts.size() - 1 : around.next++];
    part.next = 0;
    return part;
}

GuiLayout::Part& GuiLayout::Open(Kind kind) {
    Part& part = Next(kind);
    open.push_back(&part);
    return part;
}

void GuiLayout::BeginArea(const Vector2& size) {
    Part& part = Open(Kind::Area);
    if (isCollecting) part.rect = {{0, 0}, size};
}

GuiLayout::Scroll GuiLayout::BeginScroll(float barWidth) {
    Part& part = Open(Kind::Scroll);
    part.barWidth = barWidth;
    return {part.rect, part.content};
}

void GuiLayout::End() {
    // The screen itself stays at the bottom of the stack, so a single entry means that nothing is
    // open.
    if (open.size() < 2) throw StateError("The developers' interface ends something that didn't begin");
    Part& part = *open.back();
    open.pop_back();
    if (!isCollecting || part.kind != Kind::Area) return;
    Measure(part);
    Arrange(part, part.rect);
}

Rect GuiLayout::Add(const GuiSpace& space) {
    Part& part = Next(Kind::Control);
    if (isCollecting) part.space = space;
    return part.rect;
}

void GuiLayout::Measure(Part& part) {
    if (part.kind == Kind::Control) {
        part.space.size.x = std::min(part.space.size.x, part.space.mostWidth);
        return;
    }
    if (part.kind == Kind::Area && part.parts.empty()) return;
    const int along = part.kind == Kind::Row ? 0 : 1, across = 1 - along;
    Vector2 size(0);
    for (const auto& child : part.parts) {
        if (child->kind == Kind::Area) continue;  // has a place of its own
        Measure(*child);
        size[along] += child->space.size[along];
        size[across] = std::max(size[across], child->space.size[across]);
        part.space.growsHigh = part.space.growsHigh || child->space.growsHigh;
    }
    // A scroll view asks for no room of its own: what its children want becomes the content, and
    // it grows into what is free.
    if (part.kind == Kind::Scroll) {
        part.content = size;
        part.space.growsHigh = true;
    } else {
        part.space.size = size;
    }
}

void GuiLayout::Arrange(Part& part, const Rect& rect) {
    part.rect = rect;
    Rect inside = rect;
    if (part.kind == Kind::Scroll) {
        part.content = glm::max(part.content, GuiViewSize(rect.size, part.content, part.barWidth, false));
        inside = {{0, 0}, part.content};
    }
    const int along = part.kind == Kind::Row ? 0 : 1, across = 1 - along;
    const auto grows = [](const Part& child, int axis) {
        return axis == 0 ? child.space.growsWide : child.space.growsHigh;
    };
    float free = inside.size[along];
    int growing = 0;
    for (const auto& child : part.parts) {
        if (child->kind == Kind::Area) continue;
        free -= child->space.size[along];
        growing += grows(*child, along);
    }
    Vector2 position = inside.position;
    for (const auto& child : part.parts) {
        if (child->kind == Kind::Area) continue;
        Vector2 size = child->space.size;
        if (along == 0 || grows(*child, across)) size[across] = inside.size[across];
        if (grows(*child, along)) {
            const float before = size[along];
            // Dividing by those still to come lets the last one take the rounding: 101 free pixels
            // for two become 50 and 51. What a narrow mostWidth leaves over goes to those after
            // it.
            size[along] += std::max(0.0f, std::floor(free / static_cast<float>(growing--)));
            if (along == 0) size.x = std::min(size.x, std::max(before, child->space.mostWidth));
            free -= size[along] - before;
        }
        size.x = std::min(size.x, child->space.mostWidth);
        if (child->kind == Kind::Control)
            child->rect = {position, size};
        else
            Arrange(*child, {position, size});
        position[along] += size[along];
    }
}

}  // namespace Velmora
