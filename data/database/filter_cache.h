#pragma once

#include <vector>

#include "core/ids/unique_id.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

// The file that remembers which contents answer which filters, by the hashes of their ids. It only saves
// time: a missing or damaged one reads as empty, and so does one of a game with another vocabulary of tags.
struct FilterCache {
    OrderedMap<UniqueId, std::vector<std::int32_t>> filters;
    std::vector<std::int32_t> unfiltered;  // contents that none of the filters holds

    static FilterCache Load();
    void Save() const;  // throws FileError
};

}  // namespace Velmora
