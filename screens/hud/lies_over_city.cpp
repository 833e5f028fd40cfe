/*
 * Keeps one sorted list of the active things over the city and records where each is on the
 * screen. Enabling inserts a thing, disabling removes it, and the queries return the front part of
 * that list.
 */
#include "screens/hud/lies_over_city.h"

#include <algorithm>
#include <vector>

#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

std::vector<const LiesOverCity*> all;  // that are active, from the most important one on

}  // namespace

void LiesOverCity::OnEnabled() {
    place = {};
    // Goes behind its equals: a new Hint in Lesson, Hint, Wish becomes the third.
    all.insert(std::ranges::upper_bound(all, kind, std::greater(), &LiesOverCity::kind), this);
}

void LiesOverCity::OnDisabled() {
    std::erase(all, this);
}

void LiesOverCity::OnLateUpdate() {
    place = CanvasGroup::OpacityAt(Object()) > 0 ? Object().GetRect()->ScreenArea() : Rect();
}

std::span<const LiesOverCity* const> LiesOverCity::AllInFront() const {
    // A view into the list itself, so it holds only until a thing comes or goes.
    return {all.begin(), std::ranges::find(all, this)};
}

std::span<const LiesOverCity* const> LiesOverCity::Lessons() {
    return {all.begin(),
            std::ranges::find_if(all, [](const auto* thing) { return thing->kind != OverCity::Lesson; })};
}

void LiesOverCity::Describe(Description& thing) {
    thing.Add<&LiesOverCity::kind>();
}

}  // namespace Velmora
