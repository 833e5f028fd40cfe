/*
 * Turns condition sets into save entries and back, keyed by the hash of the content id. A
 * satisfied content is kept as a bare hash, any other with the progress of its conditions. Writing
 * works on the lists in data, while LoadTo reads two caches filled from those lists; once the
 * caches hold something, later additions to the lists don't reach them.
 */
#include "simulation/access/content_access_app_save.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "simulation/conditions/condition_save.h"
#include "simulation/conditions/condition_set.h"

namespace Velmora {

void ContentAccessAppSave::AddToSave(const UniqueId& content, const ConditionSet& set) {
    const std::int32_t hash = SaveUniqueId(content);
    if (set.result.Satisfied()) {
        if (std::ranges::find(data.satisfiedContentIds, hash) == data.satisfiedContentIds.end())
            data.satisfiedContentIds.push_back(hash);
        return;
    }
    // Replaces an entry carried over from the loaded record, which would otherwise stand beside
    // the new one and be reported as a duplicate by FillCaches.
    std::erase_if(data.contentSaves, [&](const ContentAccessSave& entry) { return entry.uniqueId == hash; });
    ContentAccessSave& entry = data.contentSaves.emplace_back();
    entry.uniqueId = hash;
    entry.conditionsSave = ConditionSaveExtensions::Save<ConditionSetSave>(set);
}

void ContentAccessAppSave::AddToSave(const ContentAccessAppSave& loaded) {
    const auto append = [](auto& list, const auto& more) {
        list.insert(list.end(), more.begin(), more.end());
    };
    append(data.satisfiedContentIds, loaded.data.satisfiedContentIds);
    append(data.contentSaves, loaded.data.contentSaves);
}

void ContentAccessAppSave::FillCaches() {
    satisfiedIds.insert(data.satisfiedContentIds.begin(), data.satisfiedContentIds.end());
    for (const ContentAccessSave& entry : data.contentSaves) {
        // emplace keeps the first of two entries with the same hash.
        if (!contentAccessSaves.emplace(entry.uniqueId, entry).second)
            DebugTools::LogError("Feature uniqueId for {0} is duplicated", RetrieveUniqueId(entry.uniqueId));
    }
}

void ContentAccessAppSave::LoadTo(const UniqueId& content, ConditionSet& set) {
    if (satisfiedIds.empty() && contentAccessSaves.empty()) FillCaches();
    // Asked first, because AddToSave leaves an older progress entry in the list when its content
    // becomes satisfied.
    if (satisfiedIds.contains(content.GetHashCode())) return set.MakeSatisfied();

    // What is open stays open: it may have been announced since the record was written.
    const auto entry = contentAccessSaves.find(content.GetHashCode());
    if (entry != contentAccessSaves.end() && !set.result.Satisfied())
        ConditionSaveExtensions::LoadFrom(set, entry->second.conditionsSave, content);
}

}  // namespace Velmora
