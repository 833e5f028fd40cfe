#pragma once

#include <memory>
#include <string>

#include "schema/core/proto_database_container.h"

namespace Velmora {

class Assets;
class DatabaseTable;

// An asset with one static table, as the content compiler writes it and the backend sends it.
class ProtocolDatabaseContainer {
public:
    // Null when the bytes hold no envelope.
    static std::shared_ptr<ProtocolDatabaseContainer> CreateInstance(std::string_view envelope);

    const ProtocolDatabaseEnvelope& GetEnvelope() const { return envelope; }
    const std::string& Source() const { return envelope.exportSource; }  // what the table was made from
    std::string ClassName() const { return envelope.innerMessage ? envelope.innerMessage->type_url : ""; }

private:
    ProtocolDatabaseEnvelope envelope;
};

struct DatabaseUnpackerHelper {
    // The table in a container, each row with its guid; null when it holds none that the game knows. Throws
    // InvalidMessageError when the table is broken.
    static std::shared_ptr<DatabaseTable> TryUnpack(const ProtocolDatabaseContainer& container);
};

// Teaches the assets to read containers (.bytes) and caches that come with the game (.protopak).
void AddDatabaseAssets(Assets& assets);

}  // namespace Velmora
