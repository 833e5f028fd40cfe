/*
 * Finds out which record raw save bytes hold and parses them into it. The first call maps the
 * hashed names of all record types to their descriptors; each call reads the hash from the bytes,
 * creates that type and merges the same bytes into it. Unknown hashes and broken bytes give null.
 */
#include "schema/records/save_unpacker.h"

#include "engine/base/string_hash.h"
#include "schema/message/descriptor.h"
#include "schema/save/player_session_data.h"

namespace Velmora {

static bool IsRecord(const MessageDescriptor& type) {
    return type.fields.size() >= 2 && type.fields[0].name == "hashId" && type.fields[1].name == "version";
}

std::unique_ptr<IVersionedData> SaveUnpackerHelper::TryUnpack(std::string_view bytes) {
    static const auto byHash = [] {
        std::unordered_map<std::int32_t, const MessageDescriptor*> records;
        for (const MessageDescriptor* type : AllMessages()) {
            if (IsRecord(*type)) records.emplace(StableStringHash(type->Name()), type);
        }
        return records;
    }();
    try {
        // All records begin alike, so any of them can read the hash.
        const auto found = byHash.find(Parse<PlayerSessionData>(bytes).hashId);
        if (found == byHash.end()) return nullptr;
        // The cast relies on IsRecord: a message type that begins with these two fields must
        // derive from IVersionedData.
        std::unique_ptr<IVersionedData> record(static_cast<IVersionedData*>(found->second->create()));
        record->MergeFrom(bytes);
        return record;
    } catch (const InvalidMessageError&) {
        return nullptr;
    }
}

}  // namespace Velmora
