#pragma once

#include <span>

#include "engine/ui/alignment.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

// Puts rectangles on a grid, only when it is told to. It places their pivots; the first row is at its own.
class CustomGridLayout : public Component {
public:
    enum class Alignment { Left, Center, Right };  // of the grid, and of a short last row in it

    Vector2 cellSize{100, 100}, spacing{0, 0};
    bool activeWidthCellResizing = false, activeHeightCellResizing = false;
    int constraintCount = 1;  // columns
    Alignment childAlignment = Alignment::Left;
    Edges padding;

    void PlaceChildren();
    void PlaceTransforms(std::span<const Ref<UiRect>> rects);  // they become its children

    static void Describe(Description& grid);
};

}  // namespace Velmora
