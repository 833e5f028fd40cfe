#pragma once

#include <vector>

#include "simulation/entities/game_entity.h"

namespace Velmora {

class StillyardSlotSetupModule;

// The cards of one day, and the order in which they will be won.
struct StillyardCardSet {
    std::vector<GameEntityPtr> cards;  // a card may be there several times
    std::vector<UniqueId> slotIds;     // where each came from
    std::vector<int> winOrder;         // indices of cards
};

// Locked cards can't be won, nor those that have all the copies that they will ever need.
bool CanCardBeSelected(const GameEntity& card);

// A place whose category holds no card at all stays empty.
StillyardCardSet GenerateCardSet(const StillyardSlotSetupModule& setup,
                                 const std::vector<GameEntityPtr>& pool);

}  // namespace Velmora
