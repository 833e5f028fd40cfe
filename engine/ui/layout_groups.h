#pragma once

#include "engine/ui/alignment.h"
#include "engine/ui/layout.h"

namespace Velmora {

// Base of what puts its children in order. Each child gets the size that it says it wants (texts, groups,
// layout elements); others keep their own. Switched off, a group leaves its children where they are.
//
// For a group of one's own override the four steps of UiElement and begin the first with this one's.
class LayoutGroup : public UiElement {
public:
    const Edges& Padding() const { return padding; }
    void SetPadding(const Edges& value) { Change(padding, value); }
    Alignment ChildAlignment() const { return childAlignment; }
    void SetChildAlignment(Alignment value) { Change(childAlignment, value); }

    bool PlacesChildren() const override { return true; }
    void CalculateLayoutInputHorizontal() override;  // collects the children
    LayoutSize GetLayoutSize(int axis) const override { return wanted[axis]; }

    static void Describe(Description& group);

protected:
    const std::vector<UiRect*>& Children() const { return children; }  // valid during the layout
    static LayoutSize WantedBy(const UiRect& child, int axis);
    float PaddingOf(int axis) const;      // both sides
    float PaddingBefore(int axis) const;  // left or top
    void SetWanted(int axis, const LayoutSize& size) { wanted[axis] = size; }
    // The distance is that from the left or the top.
    void PlaceChild(UiRect& child, int axis, float distance, float size) const {
        child.SetInset(axis, distance, size);
    }

    template <class T>
    void Change(T& value, std::type_identity_t<T> newValue) {
        if (value == newValue) return;
        value = newValue;
        Relayout();
    }

private:
    Edges padding;
    Alignment childAlignment = Alignment::UpperLeft;
    std::vector<UiRect*> children;
    LayoutSize wanted[2];
};

// One after the other. What is left over goes to flexible children; where there is too little room, children
// shrink towards their least sizes.
class LineLayout : public LayoutGroup {
public:
    float Spacing() const { return spacing; }
    void SetSpacing(float value) { Change(spacing, value); }
    // Whether children share all of the width or height instead of keeping what they want.
    bool FillsWidth() const { return fills[0]; }
    void SetFillsWidth(bool value) { Change(fills[0], value); }
    bool FillsHeight() const { return fills[1]; }
    void SetFillsHeight(bool value) { Change(fills[1], value); }

    void CalculateLayoutInputHorizontal() override;
    void CalculateLayoutInputVertical() override { Measure(1); }
    void SetLayoutHorizontal() override { Place(0); }
    void SetLayoutVertical() override { Place(1); }

    static void Describe(Description& group);

protected:
    explicit LineLayout(int direction) : direction(direction) {}

private:
    LayoutSize SizeOf(const UiRect& child, int axis) const;
    void Measure(int axis);
    void Place(int axis);
    void PlaceAlong(int axis, float room);
    void PlaceAcross(int axis, float room);

    int direction;
    float spacing = 0;
    bool fills[2] = {false, false};
};

class RowLayout : public LineLayout {
public:
    RowLayout() : LineLayout(0) {}
};

class ColumnLayout : public LineLayout {
public:
    ColumnLayout() : LineLayout(1) {}
};

// Cells of one size in rows, from the top left.
class GridLayout : public LayoutGroup {
public:
    const Vector2& CellSize() const { return cellSize; }
    void SetCellSize(const Vector2& value) { Change(cellSize, value); }
    const Vector2& Spacing() const { return spacing; }
    void SetSpacing(const Vector2& value) { Change(spacing, value); }
    int Columns() const { return columns; }  // 0: as many as there is room for
    void SetColumns(int value) { Change(columns, std::max(value, 0)); }

    void CalculateLayoutInputHorizontal() override;
    void CalculateLayoutInputVertical() override;
    void SetLayoutHorizontal() override { Place(0); }
    void SetLayoutVertical() override { Place(1); }

    static void Describe(Description& group);

private:
    int ColumnsFor(float width) const;
    float Extent(int axis, int cells) const;
    void Place(int axis);

    Vector2 cellSize{100, 100}, spacing{0, 0};
    int columns = 0;
};

// Makes its own rectangle as large as what is in it wants to be: a text, or a group.
class SizeFitter : public UiElement {
public:
    bool FitsWidth() const { return fits[0]; }
    void SetFitsWidth(bool value);
    bool FitsHeight() const { return fits[1]; }
    void SetFitsHeight(bool value);

    bool SizesItself() const override { return true; }
    void SetLayoutHorizontal() override { Fit(0); }
    void SetLayoutVertical() override { Fit(1); }

    static void Describe(Description& fitter);

private:
    void Fit(int axis) const;
    bool fits[2] = {false, false};
};

// Says what size its object wants in a layout, whatever else is on it. Values below 0 say nothing.
class LayoutElement : public UiElement {
public:
    const Vector2& MinSize() const { return minSize; }
    void SetMinSize(const Vector2& value) { Change(minSize, value); }
    const Vector2& PreferredSize() const { return preferredSize; }
    void SetPreferredSize(const Vector2& value) { Change(preferredSize, value); }
    const Vector2& FlexibleSize() const { return flexibleSize; }  // its share of what is left over
    void SetFlexibleSize(const Vector2& value) { Change(flexibleSize, value); }
    bool IgnoresLayout() const override { return ignoresLayout; }  // the group above leaves it alone
    void SetIgnoresLayout(bool value) { Change(ignoresLayout, value); }

    LayoutSize GetLayoutSize(int axis) const override {
        return {minSize[axis], preferredSize[axis], flexibleSize[axis]};
    }
    int LayoutPriority() const override { return 1; }

    static void Describe(Description& element);

private:
    template <class T>
    void Change(T& value, const T& newValue) {
        if (value == newValue) return;
        value = newValue;
        Relayout();
    }

    Vector2 minSize{-1, -1}, preferredSize{-1, -1}, flexibleSize{-1, -1};
    bool ignoresLayout = false;
};

}  // namespace Velmora
