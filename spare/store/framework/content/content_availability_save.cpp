/*
 * Keeps a list of unlocked content and answers queries from it. An entry is found by the content's
 * class name together with its id, so contents of different classes may share an id. UnlockContent
 * updates or adds an entry and marks the component as dirty.
 */
#include "spare/store/framework/content/content_availability_save.h"

namespace Velmora {

namespace {

// The type and id are copied into the predicate, so each is fetched once per search and not for
// every entry.
auto IsEntryOf(const ILockableContent& content) {
    return [type = TypeNameOf(content),
            id = content.Id()](const ContentAvailabilitySaveData::SaveDataStruct& entry) {
        return entry.type == type && entry.id == id;
    };
}

}  // namespace

void ContentAvailabilitySaveData::SaveDataStruct::Describe(Description& entry) {
    using Self = SaveDataStruct;
    entry.Add<&Self::type>();
    entry.Add("ID", &SaveDataStruct::id);
    entry.Add<&Self::isUnlocked>();
}

void ContentAvailabilitySaveData::Describe(Description& data) {
    data.Add("ContentUnlockedStatusList", &ContentAvailabilitySaveData::contentUnlockedStatusList);
    BaseSaveData::Describe(data);
}

bool ContentAvailabilitySaveComponent::IsContentUnlocked(const ILockableContent& content) const {
    // Without save data everything counts as not unlocked.
    if (!saveData) return false;
    const auto entry = std::ranges::find_if(saveData->contentUnlockedStatusList, IsEntryOf(content));
    return entry != saveData->contentUnlockedStatusList.end() && entry->isUnlocked;
}

void ContentAvailabilitySaveComponent::UnlockContent(const ILockableContent& content) {
    auto& entries = SaveData().contentUnlockedStatusList;
    // An existing entry is reused, so unlocking the same content twice doesn't add a second one.
    if (const auto entry = std::ranges::find_if(entries, IsEntryOf(content)); entry != entries.end())
        entry->isUnlocked = true;
    else
        entries.push_back({TypeNameOf(content), content.Id(), true});
    SetIsDirty(true);
}

void ContentAvailabilitySaveComponent::LoadFromService(std::function<void()>) {
    // The callback is never called.
    throw StateError("The unlocked content is loaded from its file only");
}

}  // namespace Velmora
