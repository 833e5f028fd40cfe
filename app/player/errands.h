#pragma once

#include <span>
#include <string_view>

namespace Velmora {

class PlayerHands;

// Something besides building that a player looks after when coming back to the city. An errand begins in the city
// and may end on any screen. None spends gems.
struct CityErrand {
    std::string_view name;
    // Returns whether it is worth trying again in the same sitting.
    bool (*run)(PlayerHands& hands);
};
// The most urgent first.
std::span<const CityErrand> CityErrands();

// The errands that have files of their own.
bool CollectAllRent(PlayerHands& hands);
bool SolveCityProblem(PlayerHands& hands);
bool BidAtAuction(PlayerHands& hands);

// From the city; it ends when the other one begins to load.
void TravelTo(PlayerHands& hands, std::string_view city);

}  // namespace Velmora
