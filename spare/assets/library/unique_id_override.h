#pragma once

#include <memory>
#include <vector>

#include "core/ids/unique_id.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

struct UniqueIdPair {
    UniqueId assetName;
    int variantCount = 0;
    UniqueId databaseName;
};

// For tools that write a pair once for several tags, such as for each city.
struct TagAutoComplete {
    Tag parent;
    std::vector<Tag> replacements;

    UniqueId Replace(Tag replacement, const UniqueId& id) const {
        return UniqueId::Replace(parent, replacement, id);
    }
};

// Where assets go by other ids than the content that they show: both ways from one to the other. Ids that it
// doesn't know give the empty id.
class UniqueIdOverrideStorage {
public:
    void Add(const UniqueId& asset, const UniqueId& database);
    UniqueId GetOverridenId(const UniqueId& asset) const;
    UniqueId GetAssetName(const UniqueId& database) const;
    const std::vector<UniqueIdPair>& Pairs() const { return assetToDatabaseUniqueIds; }

private:
    std::vector<UniqueIdPair> assetToDatabaseUniqueIds;
    OrderedMap<UniqueId, UniqueId> correspondanceTable;  // asset to content
    OrderedMap<UniqueId, UniqueId> inverseTable;
};

// The game's way to ask for them. Until a table is installed every asset has the id of its content.
namespace UniqueIdOverrideLibraryProxy {
void Install(std::shared_ptr<const UniqueIdOverrideStorage> storage);
UniqueId GetDatabaseId(const UniqueId& asset);
UniqueId GetAssetName(const UniqueId& database);
}  // namespace UniqueIdOverrideLibraryProxy

}  // namespace Velmora
