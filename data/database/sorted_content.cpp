/*
 * Indexes finished contents by id and by filter, and carries the filter results over to the next
 * run. LoadFilterCache comes before Publish, since it lays out the filters that published contents
 * are sorted into. Later a new filter is matched against all contents once and its list is kept.
 * Each such change restarts a countdown that SaveFilterCache runs down before writing.
 */
#include "data/database/sorted_content.h"

#include <unordered_set>

#include "data/database/filter_cache.h"
#include "engine/base/guard.h"

namespace Velmora {

namespace {
constexpr int CacheSaveTimeout = 10;
}

void SortedContent::Clear() {
    perUniqueIds.clear();
    perFilters.clear();
    filtersOfHash.clear();
}

ContentPointer SortedContent::Find(const UniqueId& id) const {
    const auto found = perUniqueIds.find(id);
    return found == perUniqueIds.end() ? nullptr : found->second;
}

const std::vector<ContentPointer>& SortedContent::Find(const UniqueId& filter, TagMatchResult requirement) {
    const auto [entry, isNew] = perFilters.try_emplace(filter);
    // An empty result is kept too, so the matching runs once for each filter.
    if (isNew) {
        for (const auto& [id, content] : perUniqueIds) {
            if (filter.Match(id) <= requirement) entry->second.push_back(content);
        }
        framesUntilSave = CacheSaveTimeout;
    }
    return entry->second;
}

void SortedContent::Publish(ContentPointer content) {
    const UniqueId& id = content->GetUniqueId();
    if (const auto known = filtersOfHash.find(id.GetHashCode()); known != filtersOfHash.end()) {
        // LoadFilterCache entered each of these filters in perFilters, so at() finds them.
        for (const UniqueId& filter : known->second) perFilters.at(filter).push_back(content);
    } else if (id.GetTagContainer().Tags().Count() > 0) {
        for (auto& [filter, contents] : perFilters) {
            if (id.Is(filter)) contents.push_back(content);
        }
        framesUntilSave = CacheSaveTimeout;
    }
    perUniqueIds.insert_or_assign(id, std::move(content));
}

void SortedContent::LoadFilterCache() {
    const FilterCache cache = FilterCache::Load();
    for (const auto& [filter, hashes] : cache.filters) {
        perFilters.try_emplace(filter);
        for (const std::int32_t hash : hashes) {
            std::vector<UniqueId>& known = filtersOfHash[hash];
            // A hash can occur twice in one filter's list; looking at the last entry is enough, as
            // each filter's hashes are handled in one go.
            if (known.empty() || known.back() != filter) known.push_back(filter);
        }
    }
    // An empty entry tells Publish that the content is known and belongs to no filter.
    for (const std::int32_t hash : cache.unfiltered) filtersOfHash.try_emplace(hash);
}

void SortedContent::SaveFilterCache() {
    // From 10, ten calls only count down; the eleventh finds 0, leaves -1 and saves.
    if (framesUntilSave < 0 || framesUntilSave-- > 0) return;
    FilterCache cache;
    std::unordered_set<UniqueId> filtered;
    for (const auto& [filter, contents] : perFilters) {
        std::vector<std::int32_t>& hashes = cache.filters[filter];
        for (const ContentPointer& content : contents) {
            hashes.push_back(content->GetUniqueId().GetHashCode());
            filtered.insert(content->GetUniqueId());
        }
    }
    for (const auto& [id, content] : perUniqueIds) {
        if (!filtered.contains(id) && id.GetTagContainer().Tags().Count() > 0) {
            cache.unfiltered.push_back(id.GetHashCode());
        }
    }
    Guard("saving the filter cache", [&] { cache.Save(); });
}

}  // namespace Velmora
