#pragma once

#include "engine/base/ordered_map.h"
#include "spare/store/framework/callbacks.h"
#include "spare/store/framework/message_relay.h"

namespace Velmora {

class BaseSaveComponent;

// Names the player's save folder and keeps the remote copy of the saves. Registered with the relay, it forgets
// the folder's name from SaveEvent::Pause until SaveEvent::Resume.
class ISaveService : public IMessageObserver {
public:
    const std::string& SaveFolderName() const { return saveFolderName; }
    void InitSaveFolderName();
    void RegisterSaveComponent(BaseSaveComponent& component);
    void UnregisterSaveComponent(const BaseSaveComponent& component);
    void ClearLoadedSaveData();  // of the components that load themselves
    const OrderedMap<std::string, std::string>& SaveDataMap() const { return saveDataMap; }

    virtual bool IsLoggedIn() const = 0;
    virtual void GetUserData(std::function<void()> callback) = 0;  // fills the map
    virtual void SendUserData(const std::string& key, const std::string& saveData) = 0;
    virtual void DeleteAllUserData() = 0;

    void HandleMessage(RelayMessage message, const RelayData& data) override;

protected:
    std::vector<std::string> saveFileKeyList;
    std::vector<Ref<BaseSaveComponent>> serviceComponents;
    OrderedMap<std::string, std::string> saveDataMap;

private:
    std::string saveFolderName;
};

// Keeps nothing remote.
class OfflineSaveService : public ISaveService {
public:
    bool IsLoggedIn() const override { return true; }
    void GetUserData(std::function<void()> callback) override { callback(); }
    void SendUserData(const std::string&, const std::string&) override {}
    void DeleteAllUserData() override {}
};

// Keeps the files as the player's data at the backend.
class BackendSaveService : public ISaveService, public Tracked {
public:
    bool IsLoggedIn() const override;
    // After a failed request the callback waits for a later one that succeeds.
    void GetUserData(std::function<void()> callback) override;
    void SendUserData(const std::string& key, const std::string& saveData) override;
    void DeleteAllUserData() override;

private:
    void CheckWhetherComplete();

    bool didGetSavefiles = false;
    PendingCallbacks<> getUserDataComplete;
};

}  // namespace Velmora
