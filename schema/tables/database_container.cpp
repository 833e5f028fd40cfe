/*
 * Turns stored bytes into static tables in two stages: CreateInstance reads the envelope, and
 * TryUnpack later builds the typed table from the message inside it. Broken envelope bytes give
 * null, which the asset loader turns into an exception that names the path.
 */
#include "schema/tables/database_container.h"

#include "core/constants/consts.h"
#include "engine/assets/assets.h"
#include "engine/files/files.h"
#include "schema/core/content_local_save.h"
#include "schema/message/descriptor.h"
#include "schema/tables/database_table.h"

namespace Velmora {

std::shared_ptr<ProtocolDatabaseContainer> ProtocolDatabaseContainer::CreateInstance(
    std::string_view envelope) {
    const auto container = std::make_shared<ProtocolDatabaseContainer>();
    try {
        container->envelope.MergeFrom(envelope);
    } catch (const InvalidMessageError&) {
        return nullptr;
    }
    return container;
}

std::shared_ptr<DatabaseTable> DatabaseUnpackerHelper::TryUnpack(const ProtocolDatabaseContainer& container) {
    const ProtocolDatabaseEnvelope& envelope = container.GetEnvelope();
    if (!envelope.innerMessage) return nullptr;
    const MessageDescriptor* type = envelope.innerMessage->Type();
    // Only a type with a row descriptor is a table, so this check must come before the cast below.
    if (!type || !type->row) return nullptr;

    const std::shared_ptr<DatabaseTable> table(static_cast<DatabaseTable*>(type->create()));
    table->MergeFrom(envelope.innerMessage->value);
    DatabaseTable::Entries rows;
    table->GetEntries(rows);
    // Guids belong to rows by position. With 3 rows and 2 guids the third row gets none, and
    // surplus guids are ignored. The rows are shared with the table, so it sees the numbers too.
    for (std::size_t i = 0; i < std::min(rows.size(), envelope.entryGuids.size()); ++i) {
        rows[i]->SetGuid(envelope.entryGuids[i]);
    }
    return table;
}

void AddDatabaseAssets(Assets& assets) {
    assets.AddKind<ProtocolDatabaseContainer>({".bytes"}, [](const std::string& path) {
        auto container = ProtocolDatabaseContainer::CreateInstance(ReadFile(path));
        if (!container) throw InvalidMessageError(path + " holds no table");
        return container;
    });
    assets.AddKind<DatabaseCacheContainer>(
        {std::string(ConstsCache::CACHE_EXTENSION)},
        [](const std::string& path) { return std::make_shared<DatabaseCacheContainer>(ReadFile(path)); });
}

}  // namespace Velmora
