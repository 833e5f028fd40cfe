#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "core/services/service_provider.h"
#include "data/save/pak_save.h"

namespace Velmora {

class SaveService;

// Keeps the player's save in one place, such as a folder or the backend. After each save every provider gets
// all packs; a load asks all of them and takes the newest save that is whole.
class SaveServiceProvider : public ProviderFor<SaveService, SaveServiceProvider> {
public:
    using Packs = std::shared_ptr<const std::vector<PakSave>>;

    // What LoadedTimestamp may say in place of a time.
    static constexpr std::int64_t TIMESTAMP_SAYS_NO_DATA = std::numeric_limits<std::int64_t>::min();
    static constexpr std::int64_t TIMESTAMP_SAYS_INVALID_DATA = TIMESTAMP_SAYS_NO_DATA + 10;
    static constexpr std::int64_t TIMESTAMP_SAYS_SOLE_DATA_TO_LOAD = std::numeric_limits<std::int64_t>::max();

    // --- the save service's side ---

    void StartSaving(Packs packs);
    void StartLoading();
    void Advance();  // once a frame, until it isn't working any more
    bool IsWorking() const { return pendingOperation != OperationType::None; }
    bool HasSaved() const { return hasSaved; }

    // When the save that it loaded was made.
    std::int64_t LoadedTimestamp() const { return loadedTimestamp; }
    bool HasInvalidData() const { return loadedTimestamp == TIMESTAMP_SAYS_INVALID_DATA; }
    std::vector<PakSave> RetrieveLoadedDatas() { return std::exchange(loadsToProcess, {}); }

    // Somebody found the loaded save to be unreadable.
    virtual void LoadHasFailed() { loadedTimestamp = TIMESTAMP_SAYS_INVALID_DATA; }
    // What can be read of a save that isn't whole, for when there is no better one.
    virtual std::vector<PakSave> Salvage() const { return {}; }

    // When nothing at all could be read: whether it knows of an older save, and has begun to load that.
    virtual bool BeginLoadingOlder() { return false; }

    // Each player has a save of his own.
    virtual void SetPlayerSaveDirectory(const std::string& player) {}
    // A save that can't be read there may still be of use to another device.
    virtual bool IsBackendCopy() const { return false; }
    // But there may also be nothing left of it that a new game could replace.
    virtual bool IsSaveGone() const { return false; }

#if VELMORA_DEVELOPER
    virtual void ResetAllDatas(bool makeSave) {}
    virtual bool IsResetting() const { return false; }  // the game mustn't stop yet
    bool backupSnapshotRequested = false;  // the next save is to be kept once more, under its date
#endif

protected:
    void OnSoftRestart() override;  // a provider with work under way forgets it; what it began is finished

    // One step of the work, called once a frame until it answers true. An error ends the operation: the save
    // counts as not stored, or the stored one as invalid.
    virtual bool ProcessSave(const Packs& packs) = 0;
    virtual bool ProcessLoad(std::vector<PakSave>& packs) = 0;
    virtual std::int64_t TimestampOf(const PakSave& master) const { return master.timestamp; }

private:
    void FinishLoading();

    OperationType pendingOperation = OperationType::None;
    Packs savesToProcess;
    std::vector<PakSave> loadsToProcess;
    std::int64_t loadedTimestamp = TIMESTAMP_SAYS_NO_DATA;
    bool hasSaved = false;
};

}  // namespace Velmora
