/*
 * Turns the drawn lines of a footprint into cell offsets from the anchor. The anchor can stand in
 * any line, so one pass over the lines looks for it before a second one builds the offsets. The
 * result is kept for later calls, and the size is measured from it.
 */
#include "simulation/modules/building/footprint_module.h"

#include <algorithm>

#include "engine/base/error.h"
#include "schema/database/building_footprint.h"

namespace Velmora {

void FootprintModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(footprints);
}

bool FootprintModule::RetrieveAnchor(int& pointCount, Vector2Int& anchor) const {
    pointCount = 0;
    anchor = {};
    bool isFound = false;
    for (const auto& line : footprints) {
        for (int x = 0; x < std::ssize(line->footprintBlockList); ++x) {
            const std::string& block = line->footprintBlockList[x];
            pointCount += block != "_";
            // std::exchange returns the old value while setting the flag, so only the first "O" in
            // table order becomes the anchor.
            if (block == "O" && !std::exchange(isFound, true)) anchor = {x, line->positionY};
        }
    }
    return isFound;
}

const std::vector<Vector2Int>& FootprintModule::Footprint() const {
    if (!builtFootprint.empty()) return builtFootprint;
    int pointCount = 0;
    Vector2Int anchor;
    if (!RetrieveAnchor(pointCount, anchor)) throw ArgumentError("Footprint extracted without anchor");
    builtFootprint.reserve(pointCount);
    for (const auto& line : footprints) {
        const auto& blocks = line->footprintBlockList;
        for (int x = 0; x < std::ssize(blocks) && !blocks[x].empty(); ++x) {
            // With the anchor at x 1, a line of "X", "O", "_", "X" on the anchor's own row gives
            // (-1, 0), (0, 0) and (2, 0).
            if (blocks[x] != "_") builtFootprint.push_back({x - anchor.x, line->positionY - anchor.y});
        }
    }
    return builtFootprint;
}

Vector2Int FootprintModule::GetFootprintSize() const {
    Vector2Int min{};  // the anchor is a cell
    Vector2Int max{};
    for (const Vector2Int& cell : Footprint()) {
        min = {std::min(min.x, cell.x), std::min(min.y, cell.y)};
        max = {std::max(max.x, cell.x), std::max(max.y, cell.y)};
    }
    // Both ends are cells, hence the 1: offsets from -1 to 2 are 4 cells wide.
    return {max.x - min.x + 1, max.y - min.y + 1};
}

}  // namespace Velmora
