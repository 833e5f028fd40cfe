/*
 * Counts the cards of an inventory, owned and total, in four separate groups. Each card falls into
 * exactly one group, so the four totals add up to the number of cards.
 */
#include "simulation/metrics/metric_utils.h"

#include "core/ids/unique_id.h"
#include "messages/cards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

CardStats MetricUtils::CalculateCardStats(const IInventory& inventory) {
    CardStats stats;
    for (const auto& [id, card] : inventory.AllCards()) {
        const auto* unlockability = card->GetModule<UnlockabilityModule>();
        // A card without an UnlockabilityModule is never owned, even when purchased, but still
        // adds to its total.
        const bool isOwned =
            card->Require<CardModule>().Purchased() && unlockability && unlockability->Satisfied();
        const auto count = [&](int& owned, int& total) {
            owned += isOwned;
            ++total;
        };
        // The type comes first: the utility and railroad tags are looked at for property cards
        // only.
        if (card->Type() != GameEntityTypes::Property) {
            count(stats.ownedBuildingCount, stats.totalBuildingCount);
        } else if (id.Is(Tags::Utility)) {
            count(stats.ownedUtilityCount, stats.totalUtilityCount);
        } else if (id.Is(Tags::Railroad)) {
            count(stats.ownedRailroadCount, stats.totalRailroadCount);
        } else {
            count(stats.ownedPropertyCount, stats.totalPropertyCount);
        }
    }
    return stats;
}

}  // namespace Velmora
