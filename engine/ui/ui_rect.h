#pragma once

#include <array>
#include <vector>

#include "engine/maths/shapes.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class Camera;
class Canvas;
class CanvasGroup;
class UiElement;

// Where a rectangle holds on to its parent: at a point; "Wide" ones to both sides, "Tall" ones to top and
// bottom.
enum class UiAnchor {
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
    WideTop,
    WideCenter,
    WideBottom,
    TallLeft,
    TallCenter,
    TallRight,
    Fill,
};

// The rectangle of an interface object. It is held by anchors, shares of the parent's size; where the two
// anchors lie apart it stretches with the parent. The transform follows: its position is that of the pivot,
// seen from the parent's pivot. Writing to the transform works as well and moves the rectangle. Every change
// counts at once, also for all that lies below.
//
//   UiRect: { at: TopRight, position: [-16, -16], size: [200, 58] }
//   UiRect: { at: Fill, margin: 16 }      # or left, bottom, right, top
class UiRect final : public Component {
public:
    const Vector2& AnchorMin() const { return anchorMin; }
    const Vector2& AnchorMax() const { return anchorMax; }
    const Vector2& Pivot() const { return pivot; }
    void SetAnchorMin(const Vector2& value) { SetAnchors(value, anchorMax); }
    void SetAnchorMax(const Vector2& value) { SetAnchors(anchorMin, value); }
    void SetAnchors(const Vector2& min, const Vector2& max);  // keeps position and size difference
    void SetPivot(const Vector2& value);
    void SetAnchor(UiAnchor anchor);  // anchors, and the pivot at the same place

    // From the anchors' point to the pivot.
    const Vector2& AnchoredPosition() const { return anchoredPosition; }
    void SetAnchoredPosition(const Vector2& value);
    // The size, less what the anchors span.
    const Vector2& SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(const Vector2& value);
    // From the lower anchor to the lower left corner, and from the upper one to the upper right corner.
    Vector2 OffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
    Vector2 OffsetMax() const { return anchoredPosition + sizeDelta * (1.0f - pivot); }
    void SetOffsetMin(const Vector2& value);
    void SetOffsetMax(const Vector2& value);

    const Vector2& Size() const { return size; }
    float Width() const { return size.x; }
    float Height() const { return size.y; }
    void SetSize(const Vector2& value);  // whatever the anchors
    void SetWidth(float value) { SetSize({value, size.y}); }
    void SetHeight(float value) { SetSize({size.x, value}); }
    // Along one axis (0 or 1): distance of the near edge from the parent's left or top, and the size.
    void SetInset(int axis, float distance, float length);

    Rect LocalRect() const { return {-pivot * size, size}; }
    std::array<Vector3, 4> WorldCorners() const;  // bottom left, top left, top right, bottom right

    // Screen points are pixels from the bottom left. The camera is the one that shows the canvas, none for a
    // canvas that lies on the screen itself.
    Ref<Camera> EventCamera() const;
    bool ScreenToLocal(const Vector2& screenPoint, const Ref<Camera>& camera, Vector2& local) const;
    Vector2 LocalToScreen(const Vector2& local, const Ref<Camera>& camera) const;
    bool Contains(const Vector2& screenPoint, const Ref<Camera>& camera) const;
    // Where it lies on the screen, or a part of it. The size is negative behind the camera.
    Rect ScreenArea() const { return ScreenArea(LocalRect(), EventCamera()); }
    Rect ScreenArea(const Rect& part, const Ref<Camera>& camera) const;

    UiRect* Parent() const;
    Canvas* GetCanvas() const;  // the nearest one at or above this object; nullptr without one
    Canvas* OwnCanvas() const { return canvas; }
    CanvasGroup* OwnGroup() const { return group; }
    const std::vector<UiElement*>& Elements() const { return elements; }  // those enabled on this object

    // How it is drawn, with all that lies below; place, size and touches stay as they are.
    float DrawScale() const { return drawScale; }
    void SetDrawScale(float value);
    bool IsGrey() const { return isGrey; }
    void SetGrey(bool value);

    // What is drawn here has changed.
    void Redraw() const;

    void OnLoaded() override { Place(); }
    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& rect);

private:
    friend class Canvas;
    friend class CanvasGroup;
    friend class Layouts;
    friend class SceneObject;
    friend class UiElement;

    void OnMoved();
    void OnParentChanged() { Place(); }
    void OnChildrenChanged();
    void Place();  // works size and transform out anew
    Vector2 AnchorPoint() const;

    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vector2 anchoredPosition{0, 0}, sizeDelta{100, 100};
    Vector2 size{100, 100};
    std::vector<UiElement*> elements;
    Canvas* canvas = nullptr;
    CanvasGroup* group = nullptr;
    float drawScale = 1;
    bool isGrey = false;
    bool isPlacing = false;
    bool needsLayout = false;  // this object, or one below it that it lays out
    bool isWaiting = false;    // for the next run of Layouts
};

}  // namespace Velmora
