#pragma once

#include <future>

#include "core/services/service_singleton.h"
#include "data/save/save_service_provider.h"
#include "engine/files/files.h"

namespace Velmora {

// The saves on this device, see save_storage.h. One provider reads the last save and writes new ones, the
// other reads the one before.
class LocalSaveServiceProvider : public SaveServiceProvider {
public:
    static constexpr char SAVE_FOLDER_PATH[] = "SavedDatas";
    enum class LocalFolders { AUTOSAVE0, AUTOSAVE1 };

    // The folder of the player who plays now; the saves lie below it.
    static Path GameSavePath();
    static std::string PlayerId() { return GameSavePath().filename().string(); }

    int Priority() const override { return loadMode == LocalFolders::AUTOSAVE0 ? 10 : 11; }
    void OnCreated() override;
    void SetPlayerSaveDirectory(const std::string& player) override;
    void LoadHasFailed() override;
    std::vector<PakSave> Salvage() const override;
#if VELMORA_DEVELOPER
    void ResetAllDatas(bool makeSave) override;
#endif

    LocalFolders loadMode = LocalFolders::AUTOSAVE0;  // set before it comes to life

private:
    void OnSoftRestart() override;
    bool ProcessSave(const Packs& packs) override;
    bool ProcessLoad(std::vector<PakSave>& packs) override;
    Path Folder() const;

    Path gameSavePath;
    std::future<void> writing;
    std::future<std::vector<PakSave>> reading;
};

// Stands in the services scene and brings both local providers along.
class LocalSaveManagerServiceProvider : public AbstractSingleton<LocalSaveManagerServiceProvider> {
public:
    // For a new login: the providers begin again without a player.
    void ClearAndRestart();

private:
    bool SurvivesSceneLoads() const override { return false; }
    void OnAwake() override { CreateLocalSaveServiceProviders(); }
    void CreateLocalSaveServiceProviders();
};

}  // namespace Velmora
