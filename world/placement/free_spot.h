#pragma once

#include <optional>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class GameEntity;
class WorldBuildingInstance;
class WorldCity;
class WorldProperty;

// A place on an owned plot where a building fits as it is.
struct FreeSpot {
    Ref<WorldProperty> plot;
    Vector3Int cell;  // of its anchor
    int rotation;     // in degrees, on the plot's grid
    Vector3 center;   // of its footprint, in the world
};

// The one nearest to a point, on one plot or on all. A building is turned only if that spares it a way. Where the
// player hasn't pointed at a place yet, the building leaves as much room for the next as it can. One behind others is
// among the last then, as is a lot where a shop or a park has no homes to serve or a home lacks shops.
std::optional<FreeSpot> FindFreeSpot(const WorldCity& city, const WorldBuildingInstance& building,
                                     const Vector3& near, const Ref<WorldProperty>& onlyOn = nullptr,
                                     bool isFirst = false);

// Whether a card's building would find a place on a plot as that is.
bool HasRoomFor(const WorldProperty& plot, const GameEntity& card);

// Whether a building has no place on a plot only because the others stand in the way.
bool NeedsRoomMade(const WorldCity& city, const WorldBuildingInstance& building,
                   const Ref<WorldProperty>& plot);

// The key of what a player is told whose lots all lack room for a building; none while one has some.
const char* TextForLackOfRoom(const WorldCity& city, const WorldBuildingInstance& building);

}  // namespace Velmora
