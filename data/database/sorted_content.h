#pragma once

#include <unordered_map>

#include "core/ids/tag_match_result.h"
#include "data/database/composite_content.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

using ContentPointer = std::shared_ptr<const CompositeContent>;

// The finished contents, by id and by each filter that was ever asked for. Filters are remembered from one
// run to the next, with the contents that answered them.
class SortedContent {
public:
    void Clear();

    ContentPointer Find(const UniqueId& id) const;
    // What a filter stands for. Whoever asks first decides how well contents must match.
    const std::vector<ContentPointer>& Find(const UniqueId& filter, TagMatchResult requirement);
    std::size_t Count() const { return perUniqueIds.size(); }

    // Between these two calls contents that the last run knew find their filters without matching.
    void LoadFilterCache();
    void EndPublishing() { filtersOfHash.clear(); }
    void Publish(ContentPointer content);

    // To be called each frame once all is published: writes the cache some frames after the last change.
    void SaveFilterCache();

private:
    OrderedMap<UniqueId, ContentPointer> perUniqueIds;
    OrderedMap<UniqueId, std::vector<ContentPointer>> perFilters;
    std::unordered_map<std::int32_t, std::vector<UniqueId>> filtersOfHash;  // of a content's id
    int framesUntilSave = -1;  // negative when nothing has changed
};

}  // namespace Velmora
