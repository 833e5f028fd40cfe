#pragma once

#include <map>
#include <optional>

#include "engine/maths/shapes.h"
#include "messages/input_blocking.h"

namespace Velmora {

class ScrollView;

// A hole in a blocker, around a target. It is worked out when a finger comes, so it is always where its target
// is.
struct InputWindow {
    static constexpr float WORLD_SIZE = 0.2f;  // of the screen's height

    Ref<SceneObject> target;
    Vector2 offset{0, 0};  // pixels; for a target in the world, as is the size
    Vector2 size{0, 0};
    Ref<ScrollView> screenScrollParent;

    // In pixels. None while the target is gone, or in the world without a camera.
    std::optional<Rect> ScreenArea() const;
    // Around all that one sees of a target in the world, which may stand beside its middle.
    std::optional<Rect> SeenArea() const;
};

// The windows of one blocker. While one is open on an element of a list, the list doesn't scroll sideways.
class InputWindows {
public:
    InputWindowId Add(Ref<SceneObject> target, const Vector2& offset, const Vector2& size);
    void Remove(InputWindowId id);
    void RemoveAll();
    void RemoveThoseWithoutTarget();

    bool Contains(const Vector2& screenPoint) const;
    bool ShowThingAt(const Vector2& screenPoint) const;
    // Whether a tap on the element is one on a target: a button's banner hangs out beyond the button's own area.
    bool ReceiveTapOn(const SceneObject& element) const;
    const std::map<InputWindowId, InputWindow>& All() const { return windows; }

private:
    std::map<InputWindowId, InputWindow> windows;
    std::map<Ref<ScrollView>, bool> heldLists;  // with whether they scrolled sideways before
    InputWindowId lastId = 0;
};

}  // namespace Velmora
