/*
 * Decides which entities a filter accepts and sorts a pool of them into one list per filter. The
 * pool lies in the same map as the lists, under DefaultId, and must be put there before
 * FilterEntries runs. Each pair of filter and entity is then judged by ValidateFilterForEntity.
 */
#include "simulation/entities/weighted_selection_helpers.h"

#include "core/ids/consts_filter.h"
#include "engine/base/error.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace WeightedSelectionHelpers {

const UniqueId& DefaultId() {
    static const UniqueId id("Unfiltered");
    return id;
}

void FilterEntries(std::span<const UniqueId> filters, FilteredEntities& entities) {
    if (!entities.contains(DefaultId()) || std::ranges::find(filters, DefaultId()) != filters.end()) {
        throw ArgumentError("Entities are filtered from a pool, which can't be a filter itself");
    }
    // A copy, because entities[filter] below may insert new keys into the map that holds the pool.
    const std::vector<GameEntityPtr> pool = entities.at(DefaultId());
    for (auto& [filter, list] : entities) {
        // Lists of earlier filters are emptied but keep their keys. A new filter that accepts
        // nothing gets no key at all, so look it up with care.
        if (filter != DefaultId()) list.clear();
    }
    for (const UniqueId& filter : filters) {
        for (const GameEntityPtr& entity : pool) {
            if (ValidateFilterForEntity(filter, *entity)) entities[filter].push_back(entity);
        }
    }
}

bool ValidateFilterForEntity(UniqueId filter, const GameEntity& entity) {
    if (const UniqueId kinds = ConstsFilter::Building.Filter(filter); !kinds.IsEmpty()) {
        if (!entity.ContentId().Is(kinds)) return false;
        // Each part that has been checked is taken out, so that the last line tests only what
        // remains. The rarity has to go because ids don't carry it.
        filter = UniqueId::Remove(Tags::Building, filter);
    }
    if (const UniqueId rarity = ConstsFilter::Rarity.Filter(filter); !rarity.IsEmpty()) {
        const InfoModule* info = entity.GetModule<InfoModule>();
        // An entity without InfoModule has no rarity to compare and fails any filter that asks for
        // one.
        if (!info || !info->MatchRarity(rarity)) return false;
        filter = UniqueId::Remove(Tags::Rarity, filter);
    }
    return filter.Type() == UniqueIdType::None || entity.ContentId().Is(filter);
}

}  // namespace WeightedSelectionHelpers

}  // namespace Velmora
