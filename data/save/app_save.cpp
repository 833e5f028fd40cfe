/*
 * Moves a record between its clean, stored and loaded states, while the derived class supplies the
 * format through TrySave and TryLoad. Saving and loading return their outcome and leave the status
 * field alone; CreateEmpty sets it.
 */
#include "data/save/app_save.h"

namespace Velmora {

void AppSave::CreateEmpty() {
    status = SaveDataStatusType::CleanState;
    CleanRawData();
    CreateCleanData();
}

void AppSave::CleanRawData() {
    rawSave.byteData.reset();
    rawSave.stringData.reset();
}

SaveDataStatusType AppSave::SaveRawData() {
    if (!TrySave(rawSave)) return SaveDataStatusType::Failed;
    // The name is set only once the data is there, so a failed save doesn't rename the raw save.
    rawSave.name = Filename();
    return SaveDataStatusType::Saved;
}

SaveDataStatusType AppSave::LoadRawData() {
    if (!rawSave.IsValid()) {
        // With nothing valid to read, the record still ends up usable, though the result is
        // Failed.
        CreateCleanData();
        return SaveDataStatusType::Failed;
    }
    if (!TryLoad(rawSave)) return SaveDataStatusType::Failed;
    TryUpgrading();
    return SaveDataStatusType::Loaded;
}

void AppSave::TryUpgrading() {
    const auto current = FormatVersion();
    // Goes one version at a time: from 1 to 3 it calls Upgrade(1, 2), then Upgrade(2, 3). Data of
    // today's version or a newer one is left as it is.
    for (auto version = LoadedVersion(); version < current; ++version) Upgrade(version, version + 1);
}

std::int32_t AppSave::SaveUniqueId(const UniqueId& id) {
    // An id that is saved twice keeps its first entry.
    saveGlossary.try_emplace(id.GetHashCode(), id);
    return id.GetHashCode();
}

UniqueId AppSave::RetrieveUniqueId(std::int32_t hash) {
    // Hash 0 stands for the empty id.
    return hash == 0 ? UniqueId() : UniqueId(hash);
}

}  // namespace Velmora
