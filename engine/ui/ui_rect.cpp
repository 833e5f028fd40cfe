/*
 * Works out the size and place of a rectangle from its anchors, pivot, anchored position and size
 * delta, relative to its parent. Setters that change these end in Place, which writes the
 * transform at once and goes on to the children if the size has changed. Moves of the transform
 * take the other way, through OnMoved, back into the anchored position. What changes the look is
 * reported to the nearest canvas, what may change an arrangement to Layouts.
 */
#include "engine/ui/ui_rect.h"

#include "engine/rendering/camera.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "engine/ui/ui_element.h"

namespace Velmora {

// Only the object directly above counts. If it has no rectangle, this one has no parent to be
// anchored in, and its size is the size delta alone.
UiRect* UiRect::Parent() const {
    return Object().Parent() ? Object().Parent()->GetRect() : nullptr;
}

Canvas* UiRect::GetCanvas() const {
    // Begins with the object itself and, unlike Parent, passes over objects without a rectangle.
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        if (object->GetRect() && object->GetRect()->canvas) return object->GetRect()->canvas;
    }
    return nullptr;
}

void UiRect::Redraw() const {
    if (Canvas* shown = GetCanvas()) shown->Redraw();
}

// ---------------------------------------------------------------------------------------------------------

// Where the anchors hold the pivot, seen from the parent's pivot.
Vector2 UiRect::AnchorPoint() const {
    const UiRect* parent = Parent();
    // The pivot also picks the point between the anchors: stretched from 0 to 1 with a pivot of
    // 0.25, in a parent 400 wide with its pivot at 0.5, it is (0.25 - 0.5) * 400 = -100.
    return parent ? (glm::mix(anchorMin, anchorMax, pivot) - parent->pivot) * parent->size : Vector2(0);
}

void UiRect::Place() {
    const UiRect* parent = Parent();
    const Vector2 span = parent ? (anchorMax - anchorMin) * parent->size : Vector2(0);
    // Anchors at 0.25 and 0.75 of a parent 1280 wide span 640; a size delta of -40 makes that 600.
    const Vector2 newSize = span + sizeDelta;
    const Vector2 position = AnchorPoint() + anchoredPosition;
    // Tells OnMoved that this move comes from the anchored position, which would otherwise be
    // computed back from it and pick up rounding errors.
    isPlacing = true;
    GetTransform().SetLocalPosition({position, GetTransform().LocalPosition().z});
    isPlacing = false;
    if (newSize == size) return;
    // Set before the hooks and children run, since children read their parent's size in Place.
    size = newSize;
    for (std::size_t i = 0; i < elements.size(); ++i) elements[i]->OnResized();
    for (int i = 0; i < Object().ChildCount(); ++i) {
        if (UiRect* child = Object().Child(i).GetRect()) child->Place();
    }
    Redraw();
    // Children are placed even below an inactive object, but layouts hear only of active ones.
    if (Object().IsActiveSelf()) Layouts::Resized(*this);
}

void UiRect::OnMoved() {
    // The anchors stay where they are; only the distance from them takes up the move.
    if (!isPlacing) anchoredPosition = Vector2(GetTransform().LocalPosition()) - AnchorPoint();
    // A canvas moves as a whole: only what it is part of looks different.
    if (canvas) {
        if (const UiRect* parent = Parent()) parent->Redraw();
    } else {
        Redraw();
    }
}

void UiRect::OnChildrenChanged() {
    Redraw();
    Layouts::Mark(*this);
}

void UiRect::OnEnabled() {
    // A child that comes or goes changes what the parent shows and arranges, not its size.
    if (UiRect* parent = Parent()) parent->OnChildrenChanged();
}

void UiRect::OnDisabled() {
    if (UiRect* parent = Parent()) parent->OnChildrenChanged();
}

// ---------------------------------------------------------------------------------------------------------

void UiRect::SetAnchors(const Vector2& min, const Vector2& max) {
    if (anchorMin == min && anchorMax == max) return;
    anchorMin = min;
    anchorMax = max;
    Place();
}

// The anchored position stays, so the rectangle shifts: 400 wide, with the pivot going from 0.5 to
// 0, it moves 200 to the right.
void UiRect::SetPivot(const Vector2& value) {
    if (pivot == value) return;
    pivot = value;
    // The size doesn't depend on the pivot, so Place won't reach the children by itself.
    Place();
    // Children are seen from the pivot, and so is what is drawn.
    for (int i = 0; i < Object().ChildCount(); ++i) {
        if (UiRect* child = Object().Child(i).GetRect()) child->Place();
    }
    Redraw();
}

void UiRect::SetAnchor(UiAnchor anchor) {
    static constexpr float Middle = 0.5f;
    struct Place {
        Vector2 min, max;
    };
    // Indexed by the value of UiAnchor, so the rows must keep its order: nine points, three
    // stretched in width, three in height, and both.
    static constexpr Place places[] = {{{0, 1}, {0, 1}},
                                       {{Middle, 1}, {Middle, 1}},
                                       {{1, 1}, {1, 1}},
                                       {{0, Middle}, {0, Middle}},
                                       {{Middle, Middle}, {Middle, Middle}},
                                       {{1, Middle}, {1, Middle}},
                                       {{0, 0}, {0, 0}},
                                       {{Middle, 0}, {Middle, 0}},
                                       {{1, 0}, {1, 0}},
                                       {{0, 1}, {1, 1}},
                                       {{0, Middle}, {1, Middle}},
                                       {{0, 0}, {1, 0}},
                                       {{0, 0}, {0, 1}},
                                       {{Middle, 0}, {Middle, 1}},
                                       {{1, 0}, {1, 1}},
                                       {{0, 0}, {1, 1}}};
    const auto& [min, max] = places[static_cast<int>(anchor)];
    // A corner gets its pivot in that corner, a stretched side in its middle. The size delta is
    // kept: a rectangle of 100 by 100 set to Fill is 100 larger than its parent each way until
    // that is changed.
    SetPivot((min + max) * 0.5f);
    SetAnchors(min, max);
}

void UiRect::SetAnchoredPosition(const Vector2& value) {
    if (anchoredPosition == value) return;
    anchoredPosition = value;
    Place();
}

void UiRect::SetSizeDelta(const Vector2& value) {
    if (sizeDelta == value) return;
    sizeDelta = value;
    Place();
}

// Moves the low sides and leaves the high ones. With a pivot of 0.5, 10 further in takes 10 off
// the size and moves the pivot by 5, so the high side stays put.
void UiRect::SetOffsetMin(const Vector2& value) {
    const Vector2 difference = value - OffsetMin();
    sizeDelta -= difference;
    anchoredPosition += difference * (1.0f - pivot);
    Place();
}

// The counterpart: the high sides move, and the pivot follows by its own share so that the low
// ones stay.
void UiRect::SetOffsetMax(const Vector2& value) {
    const Vector2 difference = value - OffsetMax();
    sizeDelta += difference;
    anchoredPosition += difference * pivot;
    Place();
}

void UiRect::SetSize(const Vector2& value) {
    // What the anchors span stays out of it: with a delta of -40 and a size of 1240, asking for
    // 1000 gives -280, and 1280 - 280 is 1000.
    SetSizeDelta(sizeDelta + value - size);
}

void UiRect::SetDrawScale(float value) {
    if (drawScale == value) return;
    drawScale = value;
    Redraw();
}

void UiRect::SetGrey(bool value) {
    if (isGrey == value) return;
    isGrey = value;
    Redraw();
}

// Measures from the left for axis 0 and from the top for axis 1, where distances run downwards and
// so turn negative. With a distance of 10, a length of 40 and a pivot in the middle, the position
// is 30 in x and -30 in y.
void UiRect::SetInset(int axis, float distance, float length) {
    const float anchor = axis == 0 ? 0.0f : 1.0f;
    const float towards = axis == 0 ? 1.0f : -1.0f;
    const float position = towards * (distance + length * (axis == 0 ? pivot.x : 1 - pivot.y));
    // Placing the same values again costs nothing and sets off no new layout.
    if (anchorMin[axis] == anchor && anchorMax[axis] == anchor && sizeDelta[axis] == length &&
        anchoredPosition[axis] == position)
        return;
    anchorMin[axis] = anchorMax[axis] = anchor;
    sizeDelta[axis] = length;
    anchoredPosition[axis] = position;
    Place();
}

// ---------------------------------------------------------------------------------------------------------

std::array<Vector3, 4> UiRect::WorldCorners() const {
    const Rect rect = LocalRect();
    const Vector2 low = rect.position, high = rect.position + rect.size;
    const Transform& transform = GetTransform();
    // Low left, high left, high right, low right: corners 0 and 2 lie across from each other.
    return {transform.PointToWorld({low, 0}), transform.PointToWorld({low.x, high.y, 0}),
            transform.PointToWorld({high, 0}), transform.PointToWorld({high.x, low.y, 0})};
}

Ref<Camera> UiRect::EventCamera() const {
    const Canvas* shown = GetCanvas();
    return shown ? shown->EventCamera() : nullptr;
}

bool UiRect::ScreenToLocal(const Vector2& screenPoint, const Ref<Camera>& camera, Vector2& local) const {
    // Without a camera, world units are pixels, and the ray starts far in front of the canvas.
    const Ray ray = camera ? camera->ScreenRay(screenPoint) : Ray{{screenPoint, -1e4f}, Forward};
    const Matrix4 toLocal = GetTransform().WorldToLocal();
    // In local coordinates the rectangle lies at z = 0. The 1 and 0 let the origin follow the
    // transform's position but not the direction.
    const Vector3 origin(toLocal * Vector4(ray.origin, 1)), direction(toLocal * Vector4(ray.direction, 0));
    // No hit if the ray runs along the plane or leads away from it; local is then left as it was.
    // From z = -5 with a direction of 0.5 the quotient is -10, so the hit lies 10 directions
    // ahead.
    if (std::abs(direction.z) < 1e-9f || origin.z / direction.z > 0) return false;
    local = Vector2(origin - direction * (origin.z / direction.z));
    return true;
}

Vector2 UiRect::LocalToScreen(const Vector2& local, const Ref<Camera>& camera) const {
    const Vector3 world = GetTransform().PointToWorld({local, 0});
    return camera ? Vector2(camera->WorldToScreen(world)) : Vector2(world);
}

bool UiRect::Contains(const Vector2& screenPoint, const Ref<Camera>& camera) const {
    Vector2 local;
    return ScreenToLocal(screenPoint, camera, local) && LocalRect().Contains(local);
}

Rect UiRect::ScreenArea(const Rect& part, const Ref<Camera>& camera) const {
    // Two opposite corners fix the area only if the rectangle is seen upright.
    const Vector2 corner = LocalToScreen(part.position, camera);
    return {corner, LocalToScreen(part.position + part.size, camera) - corner};
}

// ---------------------------------------------------------------------------------------------------------

namespace {

// An entry that only saves writing: it sets other fields, which clones copy.
template <class Value>
class ShortForm : public Field {
public:
    using Apply = void (*)(UiRect&, const Value&);
    ShortForm(std::string_view name, Apply apply) : Field(name), apply(apply) {}
    const Type& ValueType() const override { return TypeOf<Value>(); }
    void Read(void* owner, const TextNode& text, FieldContext& context) const override {
        Value value{};
        FieldKind<Value>::Read(value, text, context);
        apply(Detail::OwnerAs<UiRect>(owner), value);
    }
    // Nothing to write: the fields it has set are described under their own names.
    std::string Write(const void*) const override { return {}; }
    void Copy(const void*, void*) const override {}
    void Remap(void*, const CloneMap&) const override {}

private:
    Apply apply;
};

void SetMargin(UiRect& rect, const Vector4& margin) {
    // Margins count inwards, so the high ones are negated: [1, 2, 3, 4] in a filled 1280 by 720
    // ends at 1277 and 716.
    rect.SetOffsetMin({margin.x, margin.y});
    rect.SetOffsetMax({-margin.z, -margin.w});
}

}  // namespace

void UiRect::Describe(Description& rect) {
    // Has to be applied before the entries below, as it overwrites anchors, pivot and size.
    rect.Add(std::make_unique<ShortForm<UiAnchor>>("at", [](UiRect& r, const UiAnchor& anchor) {
        r.SetAnchor(anchor);
        // What stretches fills its parent unless the text says otherwise.
        r.SetSizeDelta({r.anchorMin.x == r.anchorMax.x ? r.sizeDelta.x : 0,
                        r.anchorMin.y == r.anchorMax.y ? r.sizeDelta.y : 0});
    }));
    rect.Add("anchorMin", &UiRect::AnchorMin, &UiRect::SetAnchorMin);
    rect.Add("anchorMax", &UiRect::AnchorMax, &UiRect::SetAnchorMax);
    rect.Add("pivot", &UiRect::Pivot, &UiRect::SetPivot);
    rect.Add("position", &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition);
    // This is the size delta, so for stretched anchors it is added to what they span.
    rect.Add("size", &UiRect::SizeDelta, &UiRect::SetSizeDelta);
    // Sets both position and size delta, and so replaces values applied earlier.
    rect.Add(std::make_unique<ShortForm<Vector4>>("margin", &SetMargin));
    rect.Add("grey", &UiRect::IsGrey, &UiRect::SetGrey);
}

}  // namespace Velmora
