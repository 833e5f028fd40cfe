/*
 * Collects rent lot by lot, the nearest first, and returns true if the player was taken out of the
 * city before all lots had their turn.
 */
#include "app/player/errands.h"
#include "app/player/hands.h"
#include "app/player/observe.h"
#include "simulation/city/simulation_property.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

bool CollectAllRent(PlayerHands& hands) {
    std::vector<Ref<WorldProperty>> lots;
    for (const auto& [id, lot] : Observe::City().GetPropertiesDictionary()) {
        if (lot->IsPropertyOwned() && lot->LayerBelow()->IsRentCollectable()) lots.push_back(lot);
    }
    while (!lots.empty()) {
        // Rent may complete a mission, or start a lesson.
        if (!Observe::Is("in city")) return true;
        // Distances are measured anew each time, since panning to the last lot has changed them.
        const auto nearest = std::ranges::min_element(
            lots, {}, [](const auto& lot) { return glm::length(PlayerHands::WayTo(lot->BoundsCenter())); });
        const Ref<WorldProperty> lot = *nearest;
        // The handle was copied above because erasing invalidates the iterator. Each lot leaves
        // the list before its tap, so a failed tap can't keep the loop going.
        lots.erase(nearest);
        hands.PanTo(lot->BoundsCenter());
        if (lot) hands.TapId(lot->GetUniqueId().AddTag(Tags::WorldDoober));
    }
    return false;
}

}  // namespace Velmora
