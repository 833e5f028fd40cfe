#pragma once

#include <memory>

#include "engine/maths/vector.h"

namespace Velmora {

// Packs rectangles into a larger one: each takes the corner of a free one, which is split in two around it.
class LayoutNode {
public:
    LayoutNode(int x, int y, int width, int height) : x(x), y(y), width(width), height(height) {}

    // A free node of exactly this size; nullptr when there is no room.
    LayoutNode* FindBuildingPlacementLocation(int buildingWidth, int buildingHeight);
    void MarkAsOccupied() { isOccupied = true; }
    Vector2 Position() const { return {x, y}; }
    bool HasChildNode() const { return childA != nullptr; }

private:
    void Split(int buildingWidth, int buildingHeight);

    const int x, y, width, height;  // in tiles
    std::unique_ptr<LayoutNode> childA, childB;
    bool isOccupied = false;
};

}  // namespace Velmora
