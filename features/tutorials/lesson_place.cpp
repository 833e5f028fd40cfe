/*
 * Decides whether a lesson can be shown now: one of its views must be active, if it names any, and
 * nothing may cover it. MoveTo replaces the views, and the ViewManager is asked afresh on each
 * check.
 */
#include "features/tutorials/lesson_place.h"

#include <algorithm>
#include <ranges>

#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// Counters, blockers and notices lie over a screen without taking its place.
bool IsScreen(ViewId view, int layer) {
    switch (layer) {
        case Layer::Doobers:
        case Layer::Hud:
        case Layer::GameplayBlocker:
        case Layer::CeremonyBlocker:
        case Layer::Tutorial:
            return false;
        default:
            return view != View::NotificationDialogView && view != View::BackendLoadingView;
    }
}

}  // namespace

void LessonPlace::MoveTo(std::string_view viewNames) {
    views.clear();
    for (const auto name : std::views::split(viewNames, '|'))
        views.push_back(ViewIdOf(std::string_view(name.begin(), name.end())));
}

bool LessonPlace::IsOpen() const {
    const auto isActive = [](ViewId id) { return ViewManager::Instance().IsViewActive(id); };
    return (views.empty() || std::ranges::any_of(views, isActive)) && !IsCovered();
}

bool LessonPlace::IsCovered() const {
    const ViewManager& manager = ViewManager::Instance();
    return std::ranges::any_of(manager.ActiveViews(), [&](ViewId id) {
        const int layer = manager.GetViewLayerId(id);
        const bool isDialog = layer < 0;
        // A negative layer marks a dialog, which covers any lesson that doesn't name it. Another
        // screen, say on layer 3, covers only a lesson that names views, as one without them isn't
        // tied to a screen.
        return std::ranges::count(views, id) == 0 && IsScreen(id, layer) && (isDialog || !views.empty());
    });
}

}  // namespace Velmora
