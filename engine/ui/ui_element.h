#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

class CanvasBatch;

// How much room something wants along one axis. Below 0: it doesn't say.
struct LayoutSize {
    float min = -1;
    float preferred = -1;
    float flexible = -1;  // its share of what is left over
};

// A component that gives its rectangle a look, a size or an order: base of images, texts, layout groups and
// masks. Override the hooks you need. Classes that override OnEnabled or OnDisabled call the base's as well.
class UiElement : public Component {
public:
    UiRect& GetRect() const;  // brings its object one if it has none

    void OnEnabled() override;
    void OnDisabled() override;

    // The rectangle has another size than before.
    virtual void OnResized() {}

    // Drawn in the coordinates of the rectangle, children above it. EndDraw comes after the children.
    virtual void Draw(CanvasBatch& batch) {}
    virtual void EndDraw(CanvasBatch& batch) {}
    // Children are neither seen nor touched beyond the sides of the rectangle.
    virtual bool ClipsChildren() const { return false; }
    // Draw begins a mask of the batch that lasts until EndDraw.
    virtual bool MasksChildren() const { return false; }
    virtual bool CatchesTouch(const Vector2& screenPoint, const Ref<Camera>& camera) const { return false; }

    // Layout runs in four steps, for all elements of a layout each: measure in x, place in x, measure in y,
    // place in y. Measuring goes from the children up, placing from the parent down. So a height may follow
    // from a width.
    virtual void CalculateLayoutInputHorizontal() {}
    virtual void CalculateLayoutInputVertical() {}
    virtual LayoutSize GetLayoutSize(int axis) const { return {}; }
    virtual int LayoutPriority() const { return 0; }  // of several on one object the highest that says counts
    // For those that place children, or size their own rectangle.
    virtual bool PlacesChildren() const { return false; }
    virtual bool SizesItself() const { return false; }
    virtual bool IgnoresLayout() const { return false; }  // a group above leaves this object alone
    virtual void SetLayoutHorizontal() {}
    virtual void SetLayoutVertical() {}

protected:
    void Redraw() const;    // the look has changed
    void Relayout() const;  // the wanted size, or the order of the children
};

}  // namespace Velmora
