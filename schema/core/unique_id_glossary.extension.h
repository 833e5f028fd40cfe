#pragma once

#include <unordered_set>

#include "core/ids/unique_id.h"

namespace Velmora {

// Full ids, so that whoever meets only their hashes can tell what they stand for.
struct UniqueIdGlossary : UniqueIdGlossaryFields {
    std::int32_t Encode(const UniqueId& id);  // adds it once and answers its hash
    void DecodeAll() const;                   // makes all ids known to the whole game

private:
    std::unordered_set<UniqueId> uniqueIds;  // added to this object
};

}  // namespace Velmora
