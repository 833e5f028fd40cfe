/*
 * Computes what groups of children want and gives each child its place. The horizontal input step
 * collects the children, and every later step of the same layout works on that list, so it has to
 * run first. Lines and grids store their wanted size with padding and gaps included, and their
 * Place steps divide the room that the rectangle really got. A fitter goes the other way and sets
 * its own rectangle to what the elements on it want.
 */
#include "engine/ui/layout_groups.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void LayoutGroup::CalculateLayoutInputHorizontal() {
    children.clear();
    for (int i = 0; i < Object().ChildCount(); ++i) {
        const SceneObject& child = Object().Child(i);
        if (!child.IsActiveSelf() || !child.GetRect()) continue;
        const auto ignores = [](const UiElement* element) { return element->IgnoresLayout(); };
        if (!std::ranges::any_of(child.GetRect()->Elements(), ignores)) children.push_back(child.GetRect());
    }
}

LayoutSize LayoutGroup::WantedBy(const UiRect& child, int axis) {
    LayoutSize size = LayoutSizeOf(child, axis);
    // A child that gives neither a least nor a preferred size keeps its present one: at 80 wide it
    // counts as 80 and 80. The lines below then ensure 0 <= min <= preferred, so a child that only
    // says min 50 also prefers 50.
    if (size.preferred < 0 && size.min < 0) size.min = size.preferred = child.Size()[axis];
    size.min = std::max(size.min, 0.0f);
    size.preferred = std::max(size.preferred, size.min);
    size.flexible = std::max(size.flexible, 0.0f);
    return size;
}

float LayoutGroup::PaddingOf(int axis) const {
    return axis == 0 ? padding.left + padding.right : padding.top + padding.bottom;
}

float LayoutGroup::PaddingBefore(int axis) const {
    return axis == 0 ? padding.left : padding.top;
}

void LayoutGroup::Describe(Description& group) {
    group.Add("padding", &LayoutGroup::Padding, &LayoutGroup::SetPadding);
    group.Add("alignment", &LayoutGroup::ChildAlignment, &LayoutGroup::SetChildAlignment);
}

// ---------------------------------------------------------------------------------------------------------

LayoutSize LineLayout::SizeOf(const UiRect& child, int axis) const {
    if (!fills[axis]) return WantedBy(child, axis);
    // Its present size is one that this group gave it, and says nothing.
    LayoutSize size = LayoutSizeOf(child, axis);
    size.min = std::max(size.min, 0.0f);
    size.preferred = std::max(size.preferred, size.min);
    // At least 1 gives every child a share, even one that says nothing; a larger value of its own
    // still counts for more.
    size.flexible = std::max(size.flexible, 1.0f);
    return size;
}

void LineLayout::CalculateLayoutInputHorizontal() {
    LayoutGroup::CalculateLayoutInputHorizontal();
    Measure(0);
}

void LineLayout::Measure(int axis) {
    const bool isAlong = axis == direction;
    LayoutSize sum{0, 0, 0};
    for (const UiRect* child : Children()) {
        const LayoutSize size = SizeOf(*child, axis);
        // Sizes add up along the line, while across it the largest child decides. A row with
        // spacing 10, padding 5 on both sides and children that prefer 100 and 50 wants 100 + 50 +
        // 10 + 10 = 170.
        sum.min = isAlong ? sum.min + size.min : std::max(sum.min, size.min);
        sum.preferred = isAlong ? sum.preferred + size.preferred : std::max(sum.preferred, size.preferred);
        sum.flexible = isAlong ? sum.flexible + size.flexible : std::max(sum.flexible, size.flexible);
    }
    const float gaps =
        isAlong && !Children().empty() ? spacing * static_cast<float>(Children().size() - 1) : 0;
    sum.min += gaps + PaddingOf(axis);
    sum.preferred += gaps + PaddingOf(axis);
    SetWanted(axis, sum);
}

void LineLayout::Place(int axis) {
    const float room = GetRect().Size()[axis] - PaddingOf(axis);
    if (axis == direction)
        PlaceAlong(axis, room);
    else
        PlaceAcross(axis, room);
}

void LineLayout::PlaceAlong(int axis, float room) {
    const LayoutSize sum = GetLayoutSize(axis);
    const float gaps = Children().empty() ? 0 : spacing * static_cast<float>(Children().size() - 1);
    // Padding and gaps are in the stored sums and have to come off again to compare the children
    // alone with the room.
    const float least = sum.min - PaddingOf(axis) - gaps, wanted = sum.preferred - PaddingOf(axis) - gaps;
    room -= gaps;
    // How far children grow from least to preferred. With 120 of room, children of 20 to 100 and
    // 40 to 60 give (120 - 60) / (160 - 60) = 0.6, so they become 68 and 52. Below the least sum
    // it is 0, and the children run over the edge.
    const float growth = wanted > least ? std::clamp((room - least) / (wanted - least), 0.0f, 1.0f) : 1;
    const float rest = std::max(room - wanted, 0.0f);
    // A rest of 100 with shares 1 and 3 is split into 25 and 75. Shares that sum to less than 1
    // leave some of it empty: a single 0.25 takes 25.
    const float forEach = sum.flexible > 0 ? rest / std::max(sum.flexible, 1.0f) : 0;

    float place = PaddingBefore(axis);
    if (sum.flexible <= 0) place += rest * AlignmentShare(ChildAlignment())[axis];
    for (UiRect* child : Children()) {
        const LayoutSize size = SizeOf(*child, axis);
        const float length = glm::mix(size.min, size.preferred, growth) + size.flexible * forEach;
        PlaceChild(*child, axis, place, length);
        place += length + spacing;
    }
}

void LineLayout::PlaceAcross(int axis, float room) {
    for (UiRect* child : Children()) {
        const LayoutSize size = SizeOf(*child, axis);
        // A flexible child takes all the room; another stays between its two sizes. One of 20 to
        // 80 becomes 50 in a room of 50, and 80 in a room of 200, where alignment divides the
        // other 120.
        const float length =
            size.flexible > 0 ? std::max(room, size.min) : std::clamp(room, size.min, size.preferred);
        const float before = (room - length) * AlignmentShare(ChildAlignment())[axis];
        PlaceChild(*child, axis, PaddingBefore(axis) + before, length);
    }
}

void LineLayout::Describe(Description& group) {
    LayoutGroup::Describe(group);
    group.Add("spacing", &LineLayout::Spacing, &LineLayout::SetSpacing);
    group.Add("fillsWidth", &LineLayout::FillsWidth, &LineLayout::SetFillsWidth);
    group.Add("fillsHeight", &LineLayout::FillsHeight, &LineLayout::SetFillsHeight);
}

// ---------------------------------------------------------------------------------------------------------

int GridLayout::ColumnsFor(float width) const {
    const int count = static_cast<int>(Children().size());
    if (columns > 0) return columns;
    const float step = std::max(cellSize.x + spacing.x, 1e-3f);
    // One spacing is added because the last cell has none behind it: cells of 100 with spacing 10
    // in 320 give 330 / 110 = 3. The small extra keeps rounding from losing a column that just
    // fits.
    const float fitting = std::floor((width - PaddingOf(0) + spacing.x + 1e-3f) / step);
    // Never below 1, as callers divide by it.
    return std::max(1, static_cast<int>(std::min(fitting, static_cast<float>(count))));
}

float GridLayout::Extent(int axis, int cells) const {
    const auto count = static_cast<float>(cells);
    return PaddingOf(axis) + (cells > 0 ? count * cellSize[axis] + (count - 1) * spacing[axis] : 0);
}

void GridLayout::CalculateLayoutInputHorizontal() {
    LayoutGroup::CalculateLayoutInputHorizontal();
    const int count = static_cast<int>(Children().size());
    // The width isn't known yet, so without fixed columns the grid asks for a near square: 10
    // children want 4 columns.
    const int wanted = columns > 0 ? columns : static_cast<int>(std::ceil(std::sqrt(count)));
    SetWanted(0, {Extent(0, columns > 0 ? columns : std::min(count, 1)), Extent(0, wanted), 0});
}

void GridLayout::CalculateLayoutInputVertical() {
    const int inRow = ColumnsFor(GetRect().Width());
    // The width is already placed here. Rows are rounded up: 7 children with 3 in a row need 3.
    const float height = Extent(1, (static_cast<int>(Children().size()) + inRow - 1) / inRow);
    SetWanted(1, {height, height, 0});
}

void GridLayout::Place(int axis) {
    const int count = static_cast<int>(Children().size());
    const int inRow = ColumnsFor(GetRect().Width());
    // A row that isn't full counts only the cells it has, so that alignment moves the block that
    // is really there.
    const int cells = axis == 0 ? std::min(inRow, count) : (count + inRow - 1) / inRow;
    const float rest = GetRect().Size()[axis] - Extent(axis, cells);
    const float start = PaddingBefore(axis) + rest * AlignmentShare(ChildAlignment())[axis];
    for (int i = 0; i < count; ++i) {
        const auto cell = static_cast<float>(axis == 0 ? i % inRow : i / inRow);
        PlaceChild(*Children()[i], axis, start + cell * (cellSize[axis] + spacing[axis]), cellSize[axis]);
    }
}

void GridLayout::Describe(Description& group) {
    LayoutGroup::Describe(group);
    group.Add("cellSize", &GridLayout::CellSize, &GridLayout::SetCellSize);
    group.Add("spacing", &GridLayout::Spacing, &GridLayout::SetSpacing);
    group.Add("columns", &GridLayout::Columns, &GridLayout::SetColumns);
}

// ---------------------------------------------------------------------------------------------------------

void SizeFitter::SetFitsWidth(bool value) {
    if (std::exchange(fits[0], value) != value) Relayout();
}

void SizeFitter::SetFitsHeight(bool value) {
    if (std::exchange(fits[1], value) != value) Relayout();
}

void SizeFitter::Fit(int axis) const {
    UiRect& rect = GetRect();
    // Stays below 0 when nothing on the rectangle gives a size, and then the present one is kept.
    const float wanted = std::max(LayoutSizeOf(rect, axis).preferred, LayoutSizeOf(rect, axis).min);
    if (!fits[axis] || wanted < 0) return;
    if (axis == 0)
        rect.SetWidth(wanted);
    else
        rect.SetHeight(wanted);
}

void SizeFitter::Describe(Description& fitter) {
    fitter.Add("width", &SizeFitter::FitsWidth, &SizeFitter::SetFitsWidth);
    fitter.Add("height", &SizeFitter::FitsHeight, &SizeFitter::SetFitsHeight);
}

void LayoutElement::Describe(Description& element) {
    element.Add("minSize", &LayoutElement::MinSize, &LayoutElement::SetMinSize);
    element.Add("size", &LayoutElement::PreferredSize, &LayoutElement::SetPreferredSize);
    element.Add("flexible", &LayoutElement::FlexibleSize, &LayoutElement::SetFlexibleSize);
    element.Add("ignoresLayout", &LayoutElement::IgnoresLayout, &LayoutElement::SetIgnoresLayout);
}

}  // namespace Velmora
