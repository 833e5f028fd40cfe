#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "simulation/entities/game_entity.h"

namespace Velmora {

class CardModule;

// What the automatic player means to do next with one of its cards.
struct CityProject {
    enum class Kind { BuyLot, UpgradeLot, Build, Upgrade, Move };

    Kind kind;
    GameEntityPtr card;
    std::uint64_t price = 0;
    bool servesMission = false;
    double worth = 0;        // the wealth that it brings, and some hours of its rent
    bool makesRoom = false;  // a move to any other lot
};

std::uint64_t PurchasePrice(const CardModule& card);  // 0 once it was paid for
// By the running mission.
bool IsAskedFor(std::string_view verb, const CardModule& card);
// A new building of four or five stars: nobody buys one that brings nothing yet.
bool IsDear(const GameEntity& card);
// The prices of all new buildings and upgrades in the present city that the player has the cards for.
struct PricesInCity {
    std::uint64_t sum = 0, highest = 0;
};
PricesInCity PricesOfAllThatIsOpen();

// What the running mission asks for, even if it has to be saved up for; otherwise the best that the coins buy, or
// else the cheapest that they don't. None when the player's cards allow nothing.
std::optional<CityProject> NextCityProject(const std::vector<GameEntityPtr>& notToMove);

}  // namespace Velmora
