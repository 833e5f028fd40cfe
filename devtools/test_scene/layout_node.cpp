/*
 * Finds room by searching a binary tree of rectangles depth first, childA before childB, and
 * cutting free leaves down until one fits exactly.
 */
#include "devtools/test_scene/layout_node.h"

namespace Velmora {

LayoutNode* LayoutNode::FindBuildingPlacementLocation(int buildingWidth, int buildingHeight) {
    if (isOccupied || width < buildingWidth || height < buildingHeight) return nullptr;
    if (!HasChildNode()) {
        if (width == buildingWidth && height == buildingHeight) return this;
        Split(buildingWidth, buildingHeight);
    }
    LayoutNode* const found = childA->FindBuildingPlacementLocation(buildingWidth, buildingHeight);
    return found ? found : childB->FindBuildingPlacementLocation(buildingWidth, buildingHeight);
}

// The larger leftover stays in one piece.
void LayoutNode::Split(int buildingWidth, int buildingHeight) {
    // A 4 by 5 building in a 10 by 6 leaf leaves 6 across and 1 down, so childA is 4 by 6 and
    // childB 6 by 6. The search then cuts childA into 4 by 5, which fits, and 4 by 1.
    if (height - buildingHeight < width - buildingWidth) {
        childA = std::make_unique<LayoutNode>(x, y, buildingWidth, height);
        childB = std::make_unique<LayoutNode>(x + buildingWidth, y, width - buildingWidth, height);
    } else {
        childA = std::make_unique<LayoutNode>(x, y, width, buildingHeight);
        childB = std::make_unique<LayoutNode>(x, y + buildingHeight, width, height - buildingHeight);
    }
}

}  // namespace Velmora
