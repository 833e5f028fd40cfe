#pragma once

#include <cstdint>
#include <optional>

#include "engine/maths/vector.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

// What the robot wants to do next in the city. It reads the model, where a player would read the screen.
struct Wish {
    enum class Kind { BuyLot, Build, Upgrade, CollectRent };

    Kind kind;
    GameEntityPtr card;  // none for rent
    std::uint64_t price = 0;
};

// What the running mission asks for, or else the cheapest way to more wealth; none at a dead end.
std::optional<Wish> NextWish();

struct BuildingSite {
    UniqueId lot;
    Vector2Int cell;
};
// Free places on owned lots for the unturned building, the best first.
std::vector<BuildingSite> SitesFor(const GameEntity& card);

std::vector<UniqueId> LotsWithBuildings();

}  // namespace Velmora
