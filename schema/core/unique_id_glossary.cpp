/*
 * Stores ids as tag hashes plus a name and rebuilds them from that form.
 */
#include "schema/core/unique_id_glossary.h"

#include "core/log/debug_tools.h"

namespace Velmora {

std::int32_t UniqueIdGlossary::Encode(const UniqueId& id) {
    // The set lets an id into encodedIds only the first time; the hash is returned either way.
    if (uniqueIds.insert(id).second) {
        EncodedUniqueId& encoded = encodedIds.emplace_back();
        for (const Tag tag : id.GetTagContainer().Tags()) encoded.tags.push_back(tag.Hash());
        encoded.name = id.Name();
    }
    return id.GetHashCode();
}

void UniqueIdGlossary::DecodeAll() const {
    for (const EncodedUniqueId& encoded : encodedIds) {
        UniqueId id;
        bool isComplete = true;
        for (const std::int32_t tag : encoded.tags) {
            // Checked before adding, so a full list is never added to. The tag is then left out,
            // the rest of the id is still read, and the loss is logged.
            const bool hasRoom = id.GetTagContainer().Tags().Count() < StaticList10<Tag>::MaxSize();
            isComplete &= hasRoom && id.AddTagWithHash(tag, true);
        }
        id.SetName(encoded.name);
        if (id.Is(Tags::IReplaceWithParentTag)) id.FixTags();
        if (!isComplete) DebugTools::LogError("UniqueId loading failed: Could only load: '{0}'", id);
    }
}

}  // namespace Velmora
