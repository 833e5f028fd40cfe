#pragma once

#include <memory>
#include <string>
#include <unordered_set>
#include <vector>

#include "core/save/save_container.h"
#include "data/save/app_save.h"
#include "data/save/pak_save.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ordered_set.h"

namespace Velmora {

// The save as a whole: the packs as last stored, and under each file name the newest record object that was
// handed over. A save writes these records and carries along what is stored of all others, such as cities
// that weren't opened in this run. A load fills every one of these records, also those that nobody asked for.
class OperationContent {
public:
    // One operation at a time. Asking again for the one that is locked succeeds.
    bool TryLockingOperation(OperationType type);
    void ReleaseOperation();
    OperationType LockedOperation() const { return lockedOperation; }

    void AddSavesToOperation(std::shared_ptr<ISaveContainer> container);
    const std::vector<std::shared_ptr<ISaveContainer>>& Requests() const { return requests; }

    // The packs as they are or ought to be stored: the game packs, then the master.
    const std::vector<PakSave>& PackedSaves() const { return *packedSaves; }
    std::shared_ptr<const std::vector<PakSave>> SharePackedSaves() const { return packedSaves; }
    void SetPackedSaves(std::vector<PakSave> packs);

    // Saves made from now on count as newer than this one, even if the clock was put back.
    void StayNewerThan(std::int64_t timestamp) { newestTimestamp = std::max(newestTimestamp, timestamp); }

    // Builds new packs from the records.
    void Save(std::int64_t timestamp);

    // Fills the records from the packs, and the requests with the records. It throws when the packs don't
    // belong together or a record can't be read; a salvage leaves such a record clean and takes the rest.
    void Load(bool isSalvage = false);

    // For the next load: forget the packs and take them anew from where they are stored. A reset ("nuke")
    // then ignores all that is stored until the next save, which replaces it.
    void CleanDataOnNextLoad(bool nuke);
    void ProcessCleanDemand();
    void ProcessNukeDemand();

private:
    void Register(const std::shared_ptr<AppSave>& save);
    std::string CurrentName(const std::string& storedName) const;
    std::vector<RawSave> GatherRawSaves();
    void ReadMaster(bool isSalvage);
    void FillRecords(bool isSalvage);

    OperationType lockedOperation = OperationType::None;
    std::vector<std::shared_ptr<ISaveContainer>> requests;

    OrderedMap<std::string, std::shared_ptr<AppSave>> appSaves;
    OrderedMap<std::string, std::string> appSaveAlias;  // former name to present one
    std::unordered_set<std::string> removedSaves;       // their stored data goes with the next save

    std::shared_ptr<const std::vector<PakSave>> packedSaves = std::make_shared<std::vector<PakSave>>();
    OrderedSet<UniqueId> uniqueIdGlossary;
    std::int64_t newestTimestamp = 0;
    bool isMasterRead = false;

    struct {
        bool clean = false;
        bool nuke = false;
    } onNextLoad;
    bool nukeDataUntilNextSave = false;
};

// When the game that this save belongs to was saved for the first time: no other game of the player has the same. Empty
// for those that are older than this record.
std::string FirstSaveOf(const std::vector<PakSave>& packs);

// Puts records into packs of about SAVE_MAX_BYTE_SIZE, small ones first.
std::vector<PakSave> BakePacks(std::vector<RawSave> saves, std::int64_t timestamp);

}  // namespace Velmora
