/*
 * Computes a cell for each rectangle from its index and writes the local position directly.
 * PlaceChildren() gathers the children that have a rectangle and hands them to PlaceTransforms(),
 * which also adopts rectangles from elsewhere.
 */
#include "ui/layout/custom_grid_layout.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void CustomGridLayout::PlaceChildren() {
    std::vector<Ref<UiRect>> rects;
    for (const Ref<SceneObject>& child : Object().Children()) {
        if (child->GetRect()) rects.emplace_back(child->GetRect());
    }
    PlaceTransforms(rects);
}

void CustomGridLayout::PlaceTransforms(std::span<const Ref<UiRect>> rects) {
    const UiRect& own = *Object().GetRect();
    // No more columns than rectangles, so two of them are centred as a pair even if five columns
    // are allowed.
    const int count = static_cast<int>(rects.size()), columns = std::clamp(constraintCount, 0, count);
    const Vector2 step = cellSize + spacing;
    const float width = own.SizeDelta().x, share = static_cast<float>(childAlignment) / 2;
    // For a width of 500 and three cells of 100 with a spacing of 10, the grid takes 320 and
    // leaves 180. Centred, it starts 90 from the left edge; a pivot at 0.5 then makes that 90 -
    // 250 = -160.
    const float left = std::abs(width - (step.x * static_cast<float>(columns) - spacing.x)) * share +
                       padding.left - padding.right - width * own.Pivot().x;
    for (int i = 0; i < count; ++i) {
        UiRect& rect = *rects[i];
        if (rect.Object().Parent() != &Object()) rect.Object().SetParent(&Object(), false);
        rect.GetTransform().SetLocalScale(Vector3(1));
        if (activeWidthCellResizing) rect.SetWidth(cellSize.x);
        if (activeHeightCellResizing) rect.SetHeight(cellSize.y);
        // Five rectangles in three columns leave one cell missing in the second row, so centring
        // moves that row by half a step. Zero columns put everything in row 0 without a division.
        const int row = columns > 0 ? i / columns : 0, missing = std::max(columns * (row + 1) - count, 0);
        const float column = static_cast<float>(i - row * columns) + static_cast<float>(missing) * share;
        rect.GetTransform().SetLocalPosition(
            {left + step.x * column, padding.bottom - padding.top - step.y * static_cast<float>(row), 0});
    }
}

void CustomGridLayout::Describe(Description& grid) {
    using Self = CustomGridLayout;
    grid.Add<&Self::cellSize, &Self::spacing, &Self::activeWidthCellResizing, &Self::activeHeightCellResizing,
             &Self::constraintCount, &Self::childAlignment, &Self::padding>();
    grid.AddOperation<&Self::PlaceChildren>();
}

}  // namespace Velmora
