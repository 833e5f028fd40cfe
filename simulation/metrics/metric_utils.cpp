#include "simulation/metrics/metric_utils.h"

#include "core/ids/consts_filter.h"
#include "messages/cards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/access/unlockability_module.h"
#include "simulation/modules/cards/card_module.h"

namespace Velmora {

CardStats MetricUtils::CalculateCardStats(const IInventory& inventory) {
    CardStats stats;
    for (const auto& [id, card] : inventory.AllCards()) {
        const auto* unlockability = card->GetModule<UnlockabilityModule>();
        const bool isOwned =
            card->Require<CardModule>().Purchased() && unlockability && unlockability->Satisfied();
        const auto count = [&](int& owned, int& total) {
            owned += isOwned;
            ++total;
        };
        if (card->Type() != GameEntityTypes::Property) {
            count(stats.ownedBuildingCount, stats.totalBuildingCount);
        } else if (ConstsFilter::Utility.Match(id).MatchFully()) {
            count(stats.ownedUtilityCount, stats.totalUtilityCount);
        } else if (ConstsFilter::Railroad.Match(id).MatchFully()) {
            count(stats.ownedRailroadCount, stats.totalRailroadCount);
        } else {
            count(stats.ownedPropertyCount, stats.totalPropertyCount);
        }
    }
    return stats;
}

}  // namespace Velmora
