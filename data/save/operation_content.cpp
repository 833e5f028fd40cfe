/*
 * Joins record objects with the stored packs, in both directions. AddSavesToOperation registers
 * records by file name. Save turns them into raw data, adds what the former packs hold under other
 * names, and builds new packs with a master; Load checks the master once per set of packs, fills
 * the registered records and passes them to the waiting requests. Locking for a save and releasing
 * a lock both drop the requests, so containers are added in between, whereas records, aliases and
 * packs outlast the operation.
 */
#include "data/save/operation_content.h"

#include "data/save/master_pak_save.h"
#include "data/save/save_settings.h"
#include "engine/base/format.h"
#include "engine/base/guard.h"

namespace Velmora {
namespace {

constexpr auto RecordFormat = RawSave::FormatType::Byte;
constexpr char FIRST_SAVE[] = "FirstSave";

// 499 bytes still give 0 and 500 give 1; only a record above SAVE_MAX_BYTE_SIZE gives 2 and so
// comes last.
int GetSizeOrder(const RawSave& save) {
    return save.Size() > SaveSettings::SAVE_MAX_BYTE_SIZE ? 2 : save.Size() > 499 ? 1 : 0;
}

// With isSalvage an error is logged and the next step follows.
template <class Step>
void Attempt(bool isSalvage, std::string_view whom, Step&& step) {
    if (isSalvage) {
        Guard("salvaging a save", step, whom);
    } else {
        step();
    }
}

}  // namespace

std::string FirstSaveOf(const std::vector<PakSave>& packs) {
    for (const PakSave& pack : packs) {
        const auto record = std::ranges::find(pack.rawDatas, FIRST_SAVE, &RawSave::name);
        if (record != pack.rawDatas.end()) return record->byteData.value();
    }
    return {};
}

std::vector<PakSave> BakePacks(std::vector<RawSave> saves, std::int64_t timestamp) {
    std::erase_if(saves, [](const RawSave& save) { return save.Size() == 0; });
    std::ranges::stable_sort(saves, [](const RawSave& a, const RawSave& b) {
        const int order = GetSizeOrder(a) - GetSizeOrder(b);
        return order != 0 ? order < 0 : CompareNames(a.name, b.name) < 0;
    });

    std::vector<PakSave> packs;
    const auto startPack = [&] {
        // The number in the file name is the count before this pack is added, so it begins at 0.
        packs.push_back(
            {.filename = Format(SaveSettings::GAME_PACK_NAME_FORMAT, packs.size()), .timestamp = timestamp});
    };
    // Started before the loop, so that back() is valid there and a save without records still
    // yields one pack.
    startPack();
    std::size_t packSize = 0;
    for (auto& save : saves) {
        // The limit is checked before a record is added, so a pack may exceed it. With a limit of
        // 1000, records of 600 and 700 share a pack of 1300, and one of 1500 then gets a pack of
        // its own.
        if (packSize >= SaveSettings::SAVE_MAX_BYTE_SIZE ||
            (packSize > 0 && save.Size() > SaveSettings::SAVE_MAX_BYTE_SIZE)) {
            startPack();
            packSize = 0;
        }
        packSize += save.Size();
        packs.back().rawDatas.push_back(std::move(save));
    }
    return packs;
}

bool OperationContent::TryLockingOperation(OperationType type) {
    if (lockedOperation != OperationType::None) return lockedOperation == type;
    lockedOperation = type;
    if (type == OperationType::Saving) {
        // The save ends a reset, so ProcessNukeDemand no longer empties the packs. This happens
        // only when the lock is taken; asking again for the same lock keeps the requests added
        // since.
        nukeDataUntilNextSave = false;
        requests.clear();
    }
    return true;
}

void OperationContent::ReleaseOperation() {
    // Releasing without a lock leaves the requests alone, so those still waiting for their
    // operation aren't lost.
    if (lockedOperation != OperationType::None) requests.clear();
    lockedOperation = OperationType::None;
}

void OperationContent::AddSavesToOperation(std::shared_ptr<ISaveContainer> container) {
    for (const auto& save : container->AppSaves()) {
        if (save) Register(save);
    }
    requests.push_back(std::move(container));
}

void OperationContent::Register(const std::shared_ptr<AppSave>& save) {
    const auto name = save->Filename();
    if (save->Status() == SaveDataStatusType::NeedRemoval) {
        appSaves.erase(name);
        for (const auto& former : save->FormerFilenames()) appSaveAlias.erase(former);
        // GatherRawSaves skips stored data under this name. A live record registered later under
        // the same name takes the mark away again.
        removedSaves.insert(name);
        return;
    }
    appSaves[name] = save;
    for (const auto& former : save->FormerFilenames()) appSaveAlias[former] = name;
    removedSaves.erase(name);
}

// Follows one step only. A record that went from A to B to C has to list both A and B as former
// names, or data stored as A isn't found.
std::string OperationContent::CurrentName(const std::string& storedName) const {
    const auto alias = appSaveAlias.find(storedName);
    return alias == appSaveAlias.end() ? storedName : alias->second;
}

void OperationContent::SetPackedSaves(std::vector<PakSave> packs) {
    packedSaves = std::make_shared<std::vector<PakSave>>(std::move(packs));
    // Makes the next Load check the new packs against their master.
    isMasterRead = false;
    for (const auto& pack : *packedSaves) StayNewerThan(pack.timestamp);
}

void OperationContent::Save(std::int64_t timestamp) {
    // With the clock at 500 and a newest known save of 800 the result is 801, so the new save
    // still wins. The clamp keeps it within what a DateTime can hold.
    timestamp =
        std::clamp<std::int64_t>(std::max(timestamp, newestTimestamp + 1), 0, DateTime::Max().Ticks());
    StayNewerThan(timestamp);

    for (const auto& [name, save] : appSaves) {
        // One that fails keeps what it had.
        save->rawSave.format = RecordFormat;
        Guard("saving a record", [&] { save->SaveRawData(); }, name);
        for (const auto& [hash, id] : save->SaveGlossary()) uniqueIdGlossary.insert(id);
    }

    // Has to come before packedSaves is replaced and removedSaves is cleared, as it reads both.
    auto records = GatherRawSaves();
    // No packs means a new game or one after a reset. Later saves carry this record along from the
    // old packs, which keeps the first time.
    if (packedSaves->empty())
        records.push_back({.format = RecordFormat, .name = FIRST_SAVE, .byteData = ToText(timestamp)});
    auto packs = BakePacks(std::move(records), timestamp);
    MasterPakSave master;
    for (auto& pack : packs) {
        master.AddFile(pack.filename, pack.timestamp);
        const bool wasThere =
            std::ranges::find(*packedSaves, pack.filename, &PakSave::filename) != packedSaves->end();
        pack.status = PakSaveStatus::IsDirty | (wasThere ? PakSaveStatus::IsValid : PakSaveStatus::Nothing);
    }
    for (const auto& id : uniqueIdGlossary) master.AddUniqueId(id);
    packs.push_back(master.Pack(timestamp));
    packs.back().status = PakSaveStatus::IsDirty;

    // A new vector takes the place of the old one, so whoever holds it through SharePackedSaves
    // can go on reading it unchanged.
    packedSaves = std::make_shared<std::vector<PakSave>>(std::move(packs));
    removedSaves.clear();
    isMasterRead = true;
}

// Large players have much data: what a record has just written is moved on, not copied.
std::vector<RawSave> OperationContent::GatherRawSaves() {
    std::vector<RawSave> saves;
    saves.reserve(appSaves.size());
    std::unordered_set<std::string> names(2 * appSaves.size());
    for (const auto& [name, save] : appSaves) {
        // Its name stays out of names, so the version from the old packs is carried along below.
        if (!save->rawSave.IsValid()) continue;
        saves.push_back(std::exchange(save->rawSave, {}));
        saves.back().name = name;  // where it is looked for, whatever the record calls itself by now
        names.insert(name);
    }
    for (const auto& pack : *packedSaves) {
        if (pack.IsMaster()) continue;
        for (const auto& save : pack.rawDatas) {
            const auto name = CurrentName(save.name);
            // Fresh records entered their names first and win: data stored as A is dropped when
            // its record, now called B, has just been written. What is carried along keeps its
            // stored name, and the alias is looked up again next time.
            if (!removedSaves.contains(name) && names.insert(name).second) saves.push_back(save);
        }
    }
    return saves;
}

void OperationContent::Load(bool isSalvage) {
    // Without packs there is no master to miss; the records are then loaded from empty raw data.
    if (!packedSaves->empty() && !isMasterRead) ReadMaster(isSalvage);
    FillRecords(isSalvage);

    for (const auto& request : requests) {
        const auto load = std::dynamic_pointer_cast<ILoadContainer>(request);
        if (!load) continue;
        for (std::size_t i = 0; i < load->AppSaves().size(); ++i) {
            const auto save = appSaves.find(load->AppSaves()[i]->Filename());
            // The request may hold another object of the same name than the one that was
            // registered last and has just been filled.
            if (save != appSaves.end()) load->RefreshSave(i, save->second);
        }
    }
}

void OperationContent::ReadMaster(bool isSalvage) {
    Attempt(isSalvage, "master", [&] {
        const auto pack = std::ranges::find_if(*packedSaves, &PakSave::IsMaster);
        if (pack == packedSaves->end()) throw InvalidPackError("THIS LOAD OPERATION HAS FAILED !");
        const MasterPakSave master(*pack);
        // The ids are taken over before the validation, so a salvage has them even if the packs
        // don't belong together.
        for (const auto& id : master.IdGlossary()) uniqueIdGlossary.insert(id);
        if (!master.ValidateSavesAgainstMasterTimestamps(*packedSaves)) {
            throw InvalidPackError("THIS LOAD OPERATION HAS FAILED !");
        }
    });
    // Not reached when an error gets through, so the next Load checks again. A salvage does get
    // here and accepts the packs as they are.
    isMasterRead = true;
}

void OperationContent::FillRecords(bool isSalvage) {
    // Otherwise a record that the packs don't contain would load its leftover raw data.
    for (const auto& [name, save] : appSaves) save->CleanRawData();
    for (const auto& pack : *packedSaves) {
        if (pack.IsMaster()) continue;
        for (const auto& stored : pack.rawDatas) {
            const auto save = appSaves.find(CurrentName(stored.name));
            if (save != appSaves.end()) save->second->rawSave = stored;
        }
    }
    for (const auto& [name, save] : appSaves) {
        save->rawSave.format = RecordFormat;
        Attempt(isSalvage, name, [&] {
            try {
                save->LoadRawData();
            } catch (...) {
                // Puts the record into a clean state before the error goes on to Attempt, which
                // logs it in a salvage and otherwise lets it end the load, with the records after
                // this one unread.
                save->CleanRawData();
                save->CreateCleanData();
                throw;
            }
        });
    }
}

void OperationContent::CleanDataOnNextLoad(bool nuke) {
    onNextLoad.clean = true;
    // A later call that only asks for a clean load doesn't take back a reset.
    onNextLoad.nuke |= nuke;
}

// The demand counts once, but a reset lives on in nukeDataUntilNextSave, so each further call
// empties the packs again. newestTimestamp stays, so the next save is still newer than the data
// that was dropped.
void OperationContent::ProcessCleanDemand() {
    if (!onNextLoad.clean && !nukeDataUntilNextSave) return;
    nukeDataUntilNextSave |= onNextLoad.nuke;
    uniqueIdGlossary.clear();
    SetPackedSaves({});
    onNextLoad = {};
}

// Throws away packs that were set since ProcessCleanDemand, as long as no save has been locked
// after the reset.
void OperationContent::ProcessNukeDemand() {
    if (nukeDataUntilNextSave) SetPackedSaves({});
}

}  // namespace Velmora
