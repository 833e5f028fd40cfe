#pragma once

#include "core/log/debug_tools.h"
#include "core/util/safe_invoke.h"
#include "engine/device/backend_client.h"
#include "engine/files/files.h"
#include "store/database/json.h"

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

    // One entry as a described type. Reading fails when it is missing or unreadable.
    template <class T>
    using OnRecord = std::function<void(std::shared_ptr<T>)>;

    template <class T>
    static void LoadAndDeserializePlayerDataFromCloud(const std::string& key, OnRecord<T> success,
                                                      std::function<void()> failure = {}) {
        LoadPlayerDatasFromCloud(
            {key}, [=](const BackendTexts& entries) { Deliver(entries, key, success, failure); }, failure);
    }
    template <class T>
    void LoadAndDeserializePlayerDataFromLocal(const std::string& key, OnRecord<T> success,
                                               std::function<void()> failure = {}) const {
        Deliver(LoadDataSavedLocally({key}), key, success, failure);
    }
    template <class T>
    static void SerializeAndSavePlayerDataToCloud(const std::string& key, const T& value,
                                                  std::function<void()> success = {},
                                                  std::function<void()> failure = {}) {
        SavePlayerDatasToCloud({{key, WriteJson(value)}}, std::move(success), std::move(failure));
    }
    template <class T>
    void SerializeAndSavePlayerDataToLocal(const std::string& key, const T& value) const {
        PersistDataLocally({{key, WriteJson(value)}});
    }

    template <class T>
    static std::shared_ptr<T> Deserialize(const BackendTexts& entries, const std::string& key) {
        if (!entries.contains(key)) {
            DEV_LOG_WARNING("LoadAndDeserializePlayerDataFromCloud - Player Data " + key + " not found.");
            return nullptr;
        }
        try {
            const auto record = std::make_shared<T>();
            ReadJson(entries.at(key), *record);
            return record;
        } catch (const Error& error) {
            DebugTools::LogRefusal("A copy of {0} can't be read: {1}", key, error.what());
            return nullptr;
        }
    }

private:
    template <class T>
    static void Deliver(const BackendTexts& entries, const std::string& key, const OnRecord<T>& success,
                        const std::function<void()>& failure) {
        if (const auto record = Deserialize<T>(entries, key)) return SafeInvoke(success, record);
        SafeInvoke(failure);
    }

    Path playerDataPath;
};

}  // namespace Velmora
