#pragma once

#include <compare>
#include <vector>

#include "engine/maths/vector.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

class MissionObjective;
class WorldProperty;

// How good a city is for the automatic player: the mission comes before the rent.
struct TownScore {
    double mission = 0;  // 1 for each objective about buildings that is met, and a share of that for a part
    double rent = 0;     // of an hour
    auto operator<=>(const TownScore&) const = default;
};

// A sketch of the owned lots, on which the player tries a change before making it.
class TownPlan {
public:
    struct Site {
        Ref<WorldProperty> lot;
        Vector3Int cell;
        int rotation;
        TownScore score;  // with the building there
    };

    TownPlan();  // the city as it stands

    TownScore Score() const;
    TownPlan Without(const GameEntityPtr& card) const;
    TownPlan WithUpgraded(const GameEntityPtr& card) const;
    // The snuggest free place of each lot, the best lot first. The building is turned only where it has to be.
    std::vector<Site> SitesFor(const GameEntityPtr& card) const;
    // The same for all lots, as if each had room; the cells mean nothing.
    std::vector<Site> WishfulSitesFor(const GameEntityPtr& card) const;

private:
    struct Building {
        GameEntityPtr card;
        int level;
    };
    struct Lot {
        Ref<WorldProperty> plot;
        std::vector<Building> buildings;
    };

    static int SupplyOf(const Lot& lot, const UniqueId& need);
    static double RentOf(const Lot& lot);
    double ProgressOf(const MissionObjective& objective) const;

    std::vector<Lot> lots;
    std::vector<const MissionObjective*> objectives;
};

}  // namespace Velmora
