/*
 * Keeps the windows of a blocker and works out on demand which points of the screen they cover.
 * Areas are computed anew at each question from the target's present place, so nothing need be
 * updated when it moves. Add and Remove also hold and release the sideways scrolling of lists, so
 * windows must leave the map through Remove.
 */
#include "ui/blocking/input_windows.h"

#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/ui/control.h"
#include "engine/ui/screen_area.h"
#include "engine/ui/scroll_view.h"

namespace Velmora {

std::optional<Rect> InputWindow::ScreenArea() const {
    if (!target) return std::nullopt;
    if (const UiRect* rect = target->GetRect()) return rect->ScreenArea();
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return std::nullopt;
    const Vector2 middle = Vector2(camera->WorldToScreen(target->GetTransform().Position())) + offset;
    // On a screen 1000 pixels high with a size of (50, 0), the area is 250 by 200, centred on the
    // middle.
    const Vector2 extent = Application::Current().Get<Display>().Size().y * WORLD_SIZE + size;
    return Rect{middle - extent / 2.0f, extent};
}

std::optional<Rect> InputWindow::SeenArea() const {
    return target && !target->GetRect() ? ScreenAreaOf(*target) : std::nullopt;
}

InputWindowId InputWindows::Add(Ref<SceneObject> target, const Vector2& offset, const Vector2& size) {
    const Ref<ScrollView> list = target && target->GetRect() ? target->GetAbove<ScrollView>() : nullptr;
    if (list) {
        // try_emplace keeps the first value: for a second window on the same list, horizontal is
        // already false, and storing that would leave the list fixed for good.
        heldLists.try_emplace(list, list->horizontal);
        list->horizontal = false;
    }
    windows[++lastId] = {.target = target, .offset = offset, .size = size, .screenScrollParent = list};
    return lastId;
}

void InputWindows::Remove(InputWindowId id) {
    windows.erase(id);
    // A list is let go once no window is left on it, so the removed window has to be erased first.
    std::erase_if(heldLists, [&](const auto& held) {
        const auto& [list, scrolledSideways] = held;
        for (const auto& [other, window] : windows) {
            if (window.screenScrollParent == list) return false;
        }
        if (list) list->horizontal = scrolledSideways;
        return true;
    });
}

void InputWindows::RemoveAll() {
    while (!windows.empty()) Remove(windows.begin()->first);
}

void InputWindows::RemoveThoseWithoutTarget() {
    for (auto window = windows.begin(); window != windows.end();) {
        // Steps on before Remove erases the entry, which would leave the iterator invalid.
        const auto& [id, checked] = *window++;
        if (!checked.target) Remove(id);
    }
}

bool InputWindows::ShowThingAt(const Vector2& screenPoint) const {
    return std::ranges::any_of(windows, [&](const auto& entry) {
        const std::optional<Rect> area = entry.second.SeenArea();
        return area && area->Contains(screenPoint);
    });
}

bool InputWindows::ReceiveTapOn(const SceneObject& element) const {
    // The target must be the button's own object: a window on something else inside the button
    // doesn't match here.
    const Ref<Button> button = element.GetAbove<Button>();
    return button && std::ranges::any_of(windows, [&](const auto& entry) {
               return entry.second.target.TryGet() == &button->Object();
           });
}

bool InputWindows::Contains(const Vector2& screenPoint) const {
    return std::ranges::any_of(windows, [&](const auto& entry) {
        const std::optional<Rect> area = entry.second.ScreenArea();
        return area && area->Contains(screenPoint);
    });
}

}  // namespace Velmora
