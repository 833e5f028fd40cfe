#pragma once

#include <limits>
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

struct SpotSearch {
    Ref<WorldProperty> onlyOn;  // none for all plots
    bool isFirst = false;       // the player hasn't pointed at a place yet
    bool mayTurn = true;        // if that spares the building a way
    float within = std::numeric_limits<float>::infinity();
};

// The one nearest to a point. Where the player hasn't pointed at any, the building goes to the lot where it brings most,
// leaves as much room for the next as it can, and hides as little as it can of its neighbours. One behind others is among
// the last then.
std::optional<FreeSpot> FindFreeSpot(const WorldCity& city, const WorldBuildingInstance& building,
                                     const Vector3& near, const SpotSearch& search = {});

// The player's plot at a place. A building's own word comes only once its object has arrived there.
Ref<WorldProperty> OwnPlotAt(const WorldCity& city, const Vector3& place);

// Whether a card's building would find a place on a plot as that is.
bool HasRoomFor(const WorldProperty& plot, const GameEntity& card);

// The key of what a player is told whose plot has no place for a building: what to do if that holds for all of them.
// None while the plot has one, or isn't the player's.
const char* TextForLackOfRoom(const WorldCity& city, const WorldBuildingInstance& building,
                              const Ref<WorldProperty>& plot);

}  // namespace Velmora
