#pragma once

#include "engine/device/backend_client.h"
#include "engine/files/files.h"

namespace Velmora {

// The store's questions to the backend. Each ends with exactly one of its callbacks, which may be empty: silence
// counts as a failure after a while. Failures are logged, and nothing is tried again.
inline constexpr double StoreBackendTimeoutSeconds = 8;

using OnBackendTexts = std::function<void(const BackendTexts&)>;

namespace BackendConfigLoader {

// With the tag, "Key" is asked for and answered as "Key-1.2.3". What the backend lacks is absent from the answer.
void LoadConfigFromCloud(std::vector<std::string> keys, bool persist, bool tagWithAppVersion,
                         OnBackendTexts success, std::function<void()> failure = {});
void PersistData(const BackendTexts& entries);  // in the folder CloudConfigs

}  // namespace BackendConfigLoader

// The player's entries at the backend, and their copies on the device: one file KEY.json each.
class BackendPlayerDataAccess {
public:
    BackendPlayerDataAccess();  // with the folder PlayerCloudData
    void SetPlayerDataFolder(Path folder) { playerDataPath = std::move(folder); }

    static void LoadPlayerDatasFromCloud(const std::vector<std::string>& keys, OnBackendTexts success,
                                         std::function<void()> failure);
    static void SavePlayerDatasToCloud(const BackendTexts& entries, std::function<void()> success = {},
                                       std::function<void()> failure = {});

    BackendTexts LoadDataSavedLocally(const std::vector<std::string>& keys) const;  // those that can be read
    void PersistDataLocally(const BackendTexts& entries) const;

private:
    Path playerDataPath;
};

}  // namespace Velmora
