/*
 * Wraps children into rows and places them one axis at a time. The rows are not kept: MakeRows()
 * builds them anew for the height and for each placement, from the children's wishes and the
 * current width. The width must therefore be settled before the height is calculated, or the rows
 * would break at the wrong places.
 */
#include "ui/layout/flow_layout_group.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void TrabentFlowLayoutGroup::CalculateLayoutInputHorizontal() {
    LayoutGroup::CalculateLayoutInputHorizontal();
    float widest = 0;
    // Since rows can wrap down to one child each, the widest minimum is enough for the whole
    // group.
    for (const UiRect* child : Children()) widest = std::max(widest, WantedBy(*child, 0).min);
    SetWanted(0, {.min = widest + PaddingOf(0)});
}

void TrabentFlowLayoutGroup::CalculateLayoutInputVertical() {
    const float height = HeightOf(MakeRows());
    SetWanted(1, {.min = height, .preferred = height});
}

std::vector<TrabentFlowLayoutGroup::Row> TrabentFlowLayoutGroup::MakeRows() const {
    const bool stacksUp = ChildAlignment() >= Alignment::LowerLeft;
    std::vector<UiRect*> inOrder = Children();
    // Stacking up fills rows from the last child backwards, then restores the reading order. Five
    // equal children, three to a row, become 1 2 above 3 4 5.
    if (stacksUp) std::ranges::reverse(inOrder);
    std::vector<Row> rows;
    for (UiRect* child : inOrder) {
        // A child wider than the group is cut to its width and so gets a row of its own.
        const float width = std::min(WantedBy(*child, 0).preferred, WorkWidth());
        // An exact fit stays in the row. At a width of 300 with a spacing of 10, two children of
        // 100 take 210, and a third would need 320, so it wraps.
        if (rows.empty() || rows.back().size.x + spacing + width > WorkWidth())
            rows.emplace_back();
        else
            rows.back().size.x += spacing;
        Row& row = rows.back();
        row.children.insert(stacksUp ? row.children.begin() : row.children.end(), child);
        row.size = {row.size.x + width, std::max(row.size.y, WantedBy(*child, 1).preferred)};
    }
    if (stacksUp) std::ranges::reverse(rows);
    return rows;
}

float TrabentFlowLayoutGroup::HeightOf(const std::vector<Row>& rows) const {
    // The loop adds a spacing after every row, one too many, which is taken off here. Three rows
    // of 50 with a spacing of 10 give 170 plus the padding.
    float height = PaddingOf(1) - (rows.empty() ? 0 : spacing);
    for (const Row& row : rows) height += row.size.y + spacing;
    return height;
}

void TrabentFlowLayoutGroup::Place(int axis) {
    const std::vector<Row> rows = MakeRows();
    if (axis == 0) {
        for (const Row& row : rows) PlaceAcross(row);
        return;
    }
    const float share = AlignmentShare(ChildAlignment()).y;
    // The same share divides the free height above the rows and, below, the free height around a
    // child within its row.
    float top = Padding().top + (GetRect().Height() - HeightOf(rows)) * share;
    for (const Row& row : rows) {
        for (UiRect* child : row.children) {
            const float height = childForceExpandHeight ? row.size.y : WantedBy(*child, 1).preferred;
            PlaceChild(*child, 1, top + (row.size.y - height) * share, height);
        }
        top += row.size.y + spacing;
    }
}

void TrabentFlowLayoutGroup::PlaceAcross(const Row& row) {
    const auto isFlexible = [](const UiRect* child) { return WantedBy(*child, 0).flexible > 0; };
    const float rest = WorkWidth() - row.size.x;
    const auto sharing = childForceExpandWidth ? std::ranges::count_if(row.children, isFlexible) : 0;
    // With forced expansion the row starts at the left padding, even if no child is flexible and
    // the rest stays empty.
    float left = Padding().left + (childForceExpandWidth ? 0 : rest * AlignmentShare(ChildAlignment()).x);
    for (UiRect* child : row.children) {
        // Two flexible children in a row with 90 left over get 45 each on top of their preferred
        // width.
        const float extra = sharing > 0 && isFlexible(child) ? rest / static_cast<float>(sharing) : 0;
        const float width = std::min(WantedBy(*child, 0).preferred + extra, WorkWidth());
        PlaceChild(*child, 0, left, width);
        left += width + spacing;
    }
}

void TrabentFlowLayoutGroup::Describe(Description& group) {
    using Self = TrabentFlowLayoutGroup;
    LayoutGroup::Describe(group);
    group.Add("spacing", &TrabentFlowLayoutGroup::Spacing, &TrabentFlowLayoutGroup::SetSpacing);
    group.Add<&Self::childForceExpandWidth, &Self::childForceExpandHeight>();
}

}  // namespace Velmora
