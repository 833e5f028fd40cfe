#pragma once

#include <unordered_map>
#include <unordered_set>

#include "data/save/protocol_app_save.h"
#include "schema/save/content_availability/content_access_group_save.h"

namespace Velmora {

class ConditionSet;

// What is unlocked, or available, in one context, and how far the rest has come.
class ContentAccessAppSave : public OwnedAppSave<ContentAccessGroupSave> {
public:
    // The owner's id is made of the context and the kind of access: London_ContentUnlockable.
    using OwnedAppSave::OwnedAppSave;

    void AddToSave(const UniqueId& content, const ConditionSet& set);
    // Carries over the entries of contents that nobody has asked for in this run.
    void AddToSave(const ContentAccessAppSave& loaded);
    void LoadTo(const UniqueId& content, ConditionSet& set);

private:
    void FillCaches();

    // By the hashes of the contents' ids.
    std::unordered_set<std::int32_t> satisfiedIds;
    std::unordered_map<std::int32_t, ContentAccessSave> contentAccessSaves;
};

}  // namespace Velmora
