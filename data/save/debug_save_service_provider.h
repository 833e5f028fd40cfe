#pragma once

#if VELMORA_DEVELOPER

#include "data/save/save_service_provider.h"
#include "engine/files/files.h"

namespace Velmora {

// Lets developers play on from any save. They put saves into the folder SaveDebug beside the game's own:
// packs in a folder for each save, or a text with what the backend keeps (see LoadBackend). A file there with
// the name DEBUG_SAVE_STATUS_IS-ON.txt switches this on: the first load of a run then waits until a save is
// selected, and takes no other.
class DebugSaveServiceProvider : public SaveServiceProvider {
public:
    static constexpr char DEBUG_SAVE_FILE[] = "DEBUG_SAVE_STATUS_IS-";
    static constexpr char DEBUG_PATH[] = "SaveDebug";

    int Priority() const override { return -10; }
    void OnCreated() override;

    void RefreshDebugSaveStatus();     // looks into the folder again
    void CheckDebugStatus(bool isOn);  // switches it on or off, for later runs too
    bool DebugSaveIsActive() const { return isActive; }
    bool DebugSaveIsAvailable() const;
    const std::vector<Path>& FoundBackendSaves() const { return foundBackendSaves; }
    const std::vector<Path>& FoundLocalSaves() const { return foundLocalSaves; }
    void SelectSave(const Path& save) { selectedSave = save; }
    const Path& SelectedSave() const { return selectedSave; }

private:
    bool ProcessSave(const Packs&) override { return true; }
    bool ProcessLoad(std::vector<PakSave>& packs) override;
    std::int64_t TimestampOf(const PakSave&) const override { return TIMESTAMP_SAYS_SOLE_DATA_TO_LOAD; }

    bool isActive = false;
    std::vector<Path> foundBackendSaves;  // files
    std::vector<Path> foundLocalSaves;    // folders
    Path selectedSave;
};

}  // namespace Velmora

#endif
