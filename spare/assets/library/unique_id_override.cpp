/*
 * Translates between the ids of assets and those of their content. Tools fill a
 * UniqueIdOverrideStorage, which Install puts in place for the current application, and the
 * proxy's lookups then go through it.
 */
#include "spare/assets/library/unique_id_override.h"

#include "engine/app/application.h"

namespace Velmora {

namespace {

UniqueId Find(const OrderedMap<UniqueId, UniqueId>& table, const UniqueId& id) {
    const auto found = table.find(id);
    return found == table.end() ? UniqueId() : found->second;
}

// Kept by the application, not in a global, so a new application starts without a table.
struct InstalledOverrides {
    std::shared_ptr<const UniqueIdOverrideStorage> storage;
};
std::shared_ptr<const UniqueIdOverrideStorage>& Installed() {
    return Application::Current().Get<InstalledOverrides>().storage;
}

}  // namespace

// When an id is added again the lookups give the latest partner, while the list of pairs keeps
// both entries.
void UniqueIdOverrideStorage::Add(const UniqueId& asset, const UniqueId& database) {
    assetToDatabaseUniqueIds.push_back({.assetName = asset, .databaseName = database});
    correspondanceTable.insert_or_assign(asset, database);
    inverseTable.insert_or_assign(database, asset);
}

UniqueId UniqueIdOverrideStorage::GetOverridenId(const UniqueId& asset) const {
    return Find(correspondanceTable, asset);
}

UniqueId UniqueIdOverrideStorage::GetAssetName(const UniqueId& database) const {
    return Find(inverseTable, database);
}

void UniqueIdOverrideLibraryProxy::Install(std::shared_ptr<const UniqueIdOverrideStorage> storage) {
    Installed() = std::move(storage);
}

// Once a table is installed, an asset that it doesn't list gives the empty id, not its own.
UniqueId UniqueIdOverrideLibraryProxy::GetDatabaseId(const UniqueId& asset) {
    return Installed() ? Installed()->GetOverridenId(asset) : asset;
}

UniqueId UniqueIdOverrideLibraryProxy::GetAssetName(const UniqueId& database) {
    return Installed() ? Installed()->GetAssetName(database) : database;
}

}  // namespace Velmora
