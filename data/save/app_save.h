#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/ids/unique_id.h"
#include "data/save/raw_save.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

enum class SaveDataStatusType { None, CleanState, Saved, Loaded, Failed, NeedRemoval };

// A record in which a feature keeps its progress. To save, the feature makes a new one with NewSave,
// copies its state in and sends it to the save service; to load, it sends an empty one in a request and gets
// it back filled, or in its clean state if nothing was stored.
//
// Most records are protobuf messages: derive from ProtocolAppSave.
class AppSave {
public:
    virtual ~AppSave() = default;

    virtual std::string Filename() const = 0;                                // its name in the save
    virtual std::vector<std::string> FormerFilenames() const { return {}; }  // still found under these

    virtual std::uint32_t FormatVersion() const = 0;  // what the game writes today
    virtual std::int32_t LoadedHashId() const = 0;
    virtual std::uint32_t LoadedVersion() const = 0;

    virtual void CreateCleanData() {}
    virtual bool TrySave(RawSave& save) const = 0;  // in the format that the raw save asks for
    virtual bool TryLoad(const RawSave& save) = 0;  // throws when the data can't be read

    // Turns data of one version into the next one's and stores that version.
    virtual void Upgrade(std::uint32_t previous, std::uint32_t next) {}

    void CreateEmpty();
    void CleanRawData();
    void MarkAsNeedingRemoval() { status = SaveDataStatusType::NeedRemoval; }
    SaveDataStatusType SaveRawData();
    SaveDataStatusType LoadRawData();
    void TryUpgrading();

    // Records store ids as hashes. Every id must pass here, or the next run can't tell what a hash stands
    // for.
    std::int32_t SaveUniqueId(const UniqueId& id);
    static UniqueId RetrieveUniqueId(std::int32_t hash);

    SaveDataStatusType Status() const { return status; }
    const OrderedMap<std::int32_t, UniqueId>& SaveGlossary() const { return saveGlossary; }
    std::size_t Size() const { return rawSave.Size(); }

    RawSave rawSave;

private:
    OrderedMap<std::int32_t, UniqueId> saveGlossary;
    SaveDataStatusType status = SaveDataStatusType::None;
};

// A clean record of today's format, to be filled and saved.
template <std::derived_from<AppSave> T, class... Arguments>
std::shared_ptr<T> NewSave(Arguments&&... arguments) {
    auto save = std::make_shared<T>(std::forward<Arguments>(arguments)...);
    save->CreateEmpty();
    return save;
}

}  // namespace Velmora
