#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/base/ordered_set.h"
#include "schema/database/card_random_selection/weigthed_selection_entry.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

// For features that draw cards by weighted filters. A filter may ask for a rarity, which no id tells.
namespace WeightedSelectionHelpers {

using FilteredEntities = OrderedMap<UniqueId, std::vector<GameEntityPtr>>;

// "Unfiltered": the key of the whole pool in FilteredEntities.
const UniqueId& DefaultId();

// Gives each entry to the first owner that accepts it, and collects the filters of those entries.
template <class Owners, class Accepts, class EntriesByOwner>
void SortSelectionEntries(const Owners& owners, const TableRows<WeigthedSelectionEntry>& entries,
                          Accepts accepts, EntriesByOwner& entriesByOwner,
                          OrderedSet<UniqueId>* filters = nullptr) {
    for (const auto& entry : entries) {
        const auto owner =
            std::ranges::find_if(owners, [&](const auto& each) { return accepts(each, *entry); });
        if (owner == std::ranges::end(owners)) continue;
        entriesByOwner[*owner].push_back(entry);
        if (filters) filters->insert(entry->EntryUniqueIdT());
    }
}

// Fills the list of each filter anew from the pool. Throws without a pool, or when it is among the filters.
void FilterEntries(std::span<const UniqueId> filters, FilteredEntities& entities);

bool ValidateFilterForEntity(UniqueId filter, const GameEntity& entity);

}  // namespace WeightedSelectionHelpers

}  // namespace Velmora
