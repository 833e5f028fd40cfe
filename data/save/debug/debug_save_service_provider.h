#pragma once

#include "data/save/save_service_provider.h"
#include "engine/files/files.h"

namespace Velmora {

// Lets the game load a save that somebody has put into a folder, once a run. The folder is SaveDebug, beside
// the player's own saves; in it a file named DEBUG_SAVE_STATUS_IS-ON.txt makes loading wait until a save was
// chosen in the developer menu. Such a save is
//   a folder of packs, or
//   a text file with the packs as the backend keeps them: the key of the table of content, the packs' names,
//   an empty line, then for each pack its name, its text and an empty line.
class DebugSaveServiceProvider : public SaveServiceProvider {
public:
    static constexpr std::string_view DEBUG_SAVE_FILE = "DEBUG_SAVE_STATUS_IS-";
    static constexpr char DEBUG_PATH[] = "SaveDebug";

    int Priority() const override { return -10; }
    void OnCreated() override;

    void RefreshDebugSaveStatus();     // looks into the folder again
    void CheckDebugStatus(bool isOn);  // for the next loading, in this run or another
    bool DebugSaveIsActive() const { return isActive; }
    bool DebugSaveIsAvailable() const { return isActive && !isConsumed; }

    const std::vector<Path>& FoundSaves() const { return foundSaves; }
    void SelectSave(const Path& save) { selectedSave = save; }
    const Path& SelectedSave() const { return selectedSave; }

    static bool IsValidDistantSave(const Path& file);

private:
    bool ProcessSave(const Packs&) override { return true; }  // the folder is for reading
    bool ProcessLoad(std::vector<PakSave>& packs) override;
    std::int64_t TimestampOf(const PakSave&) const override { return TIMESTAMP_SAYS_SOLE_DATA_TO_LOAD; }

    Path lookupFolder;
    bool isActive = false;
    bool isConsumed = false;
    std::vector<Path> foundSaves;
    Path selectedSave;
};

}  // namespace Velmora
