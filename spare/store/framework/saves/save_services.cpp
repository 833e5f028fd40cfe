/*
 * Names the player's save folder and moves save texts to and from the backend. Components with a
 * file are known by name and get a place in saveDataMap, while those of LoadType::Service load
 * themselves. GetUserData joins both kinds of loading, and CheckWhetherComplete calls back once
 * the last has ended.
 */
#include "spare/store/framework/saves/save_services.h"

#include "core/util/lists.h"
#include "spare/store/framework/backend/backend_manager.h"
#include "spare/store/framework/backend/error_report.h"
#include "spare/store/framework/saves/save_component.h"

namespace Velmora {

void ISaveService::InitSaveFolderName() {
    const BackendManager& backend = BackendManager::Instance();
    saveFolderName = Format("{0}\\{1}", backend.TitleId(), backend.BackendId());
    // Otherwise a slash would add a folder level: title "T" and id "a/b" give "T\a_b".
    std::ranges::replace(saveFolderName, '/', '_');  // the id comes from outside
}

void ISaveService::RegisterSaveComponent(BaseSaveComponent& component) {
    if (component.GetLoadType() == LoadType::Service) return AddUnique(serviceComponents, Ref(&component));
    AddUnique(saveFileKeyList, component.SaveFileName());
    // Leaves a text already held under this name alone; a new name starts empty.
    saveDataMap.try_emplace(component.SaveFileName());
}

void ISaveService::UnregisterSaveComponent(const BaseSaveComponent& component) {
    std::erase_if(serviceComponents,
                  [&](const auto& each) { return each.InstanceId() == component.InstanceId(); });
    std::erase(saveFileKeyList, component.SaveFileName());
    saveDataMap.erase(component.SaveFileName());
}

void ISaveService::ClearLoadedSaveData() {
    for (const auto& component : serviceComponents) {
        if (component) component->ClearLoadedSaveData();
    }
}

void ISaveService::HandleMessage(RelayMessage message, const RelayData&) {
    // Without a name SaveSystem::CanSave is false, so Save and SaveAll mark nothing during the
    // pause.
    if (message == SaveEvent::Pause) saveFolderName.clear();
    if (message == SaveEvent::Resume) InitSaveFolderName();
}

bool BackendSaveService::IsLoggedIn() const {
    return BackendManager::Instance().IsLoggedIn();
}

void BackendSaveService::GetUserData(std::function<void()> callback) {
    // Reset so that files from an earlier request can't complete this one.
    didGetSavefiles = false;
    getUserDataComplete.Add(std::move(callback));
    const Ref self(this);
    const auto onFiles = [self](const BackendTexts& files) {
        // The answer may come after the service is gone.
        if (!self) return;
        self->saveDataMap = files;
        self->didGetSavefiles = true;
        self->CheckWhetherComplete();
    };
    BackendManager::Instance().GetSaveFiles(saveFileKeyList, onFiles, nullptr);
    // Goes through a copy, since loading may register or remove components.
    for (const auto& component : std::vector(serviceComponents)) {
        if (!component) continue;
        component->LoadFromService([self] {
            if (self) self->CheckWhetherComplete();
        });
    }
}

// Runs after each answer, in whatever order they come. With two service components and the files
// there, the first to load changes nothing and the second releases the callbacks. A component that
// has died counts as loaded, or the wait would never end.
void BackendSaveService::CheckWhetherComplete() {
    const auto isLoaded = [](const auto& component) { return !component || component->IsLoaded(); };
    if (didGetSavefiles && std::ranges::all_of(serviceComponents, isLoaded))
        getUserDataComplete.CallAndClear();
}

void BackendSaveService::SendUserData(const std::string& key, const std::string& saveData) {
    BackendManager::Instance().UploadSavefile(key, saveData);
}

void BackendSaveService::DeleteAllUserData() {
    const auto onFailure = [](const BackendError& error) {
        FrameworkDebugTools::LogError("The save files could not be deleted from the backend: {0}",
                                      GenerateErrorReport(error));
    };
    const auto onFiles = [onFailure](const BackendTexts& files) {
        std::vector<std::string> names;
        for (const auto& [name, text] : files) names.push_back(name);
        if (!names.empty()) BackendManager::Instance().DeleteSaveFiles(names, nullptr, onFailure);
    };
    // Asks first which files exist, as deletion needs their names; an empty answer sends no
    // deletion.
    BackendManager::Instance().GetSaveFiles({}, onFiles, onFailure);
}

}  // namespace Velmora
