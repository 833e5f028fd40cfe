#pragma once

#include <vector>

#include "engine/maths/vector.h"

namespace Velmora {

struct FreeSpot;
class WorldBuildingInstance;
class WorldProperty;

// What speaks against the spots of one plot for a new building, as long as the player hasn't pointed at any. All costs are
// in cells: a spot that costs 4 is as good as one without costs that lies 4 cells further away.
class FirstSpotCosts {
public:
    // The use is what the building brings there, as a share of what it would on the best plot.
    FirstSpotCosts(const WorldBuildingInstance& building, const WorldProperty& plot, float use);

    float OfPlace(const Vector3& center) const;

    // What a building there takes from its neighbours, and they from it. Stops looking once that has reached a limit.
    float OfNeighbours(const FreeSpot& spot, float limit) const;

private:
    using Cells = std::vector<Vector3Int>;

    // Free cells on which a further building may come.
    struct Room {
        bool Meets(const Cells& footprint) const;

        Vector3Int corner;
        int width, depth;
    };

    // A cell of a building that stands there already.
    struct SeenCell {
        float share;    // of its building
        Cells inFront;  // where a new building would hide it from the camera
    };

    void FindRoom();
    void FindSeenCells();

    float CostsOfRoom(const Cells& footprint) const;
    float ShareOfOthersHidden(const Cells& footprint) const;
    float ShareHiddenByOthers(const Cells& footprint) const;

    const WorldBuildingInstance& building;
    const WorldProperty& plot;
    const float use;
    std::vector<Room> squares, oblongs;
    std::vector<SeenCell> seenCells;
};

}  // namespace Velmora
