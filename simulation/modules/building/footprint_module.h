#pragma once

#include <vector>

#include "engine/maths/vector.h"
#include "simulation/entities/module.h"

namespace Velmora {

struct BuildingFootprint;

// The cells that a building covers. The tables draw them line by line: "O" is the anchor, "_" a hole, an empty
// text ends the line, and anything else is a cell.
class FootprintModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    // Offsets from the anchor, built at first use. Without an anchor these two throw.
    const std::vector<Vector2Int>& Footprint() const;
    Vector2Int GetFootprintSize() const;  // of the smallest box around the cells

    bool RetrieveAnchor(int& pointCount, Vector2Int& anchor) const;

private:
    TableRows<BuildingFootprint> footprints;
    mutable std::vector<Vector2Int> builtFootprint;
};

}  // namespace Velmora
