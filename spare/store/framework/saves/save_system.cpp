/*
 * Loads the framework's saves from resources, disk or service and writes changed ones back.
 * Components register here and set dirty flags, which only request a save; Update does the work
 * when the period of the disk or of the upload has passed. Both ways share PrepareText, and each
 * has its own flag, request and clock. All state lives in one SaveSystemState held by the
 * Application.
 */
#include "spare/store/framework/saves/save_system.h"

#include "engine/files/folders.h"
#include "spare/store/framework/database/database_loader.h"
#include "spare/store/framework/saves/save_component.h"
#include "spare/store/framework/saves/save_services.h"
#include "store/database/database_component.h"

namespace Velmora::SaveSystem {

namespace {

using FrameworkDebugTools::LogError;

struct SaveSystemState {
    std::vector<Ref<BaseSaveComponent>> saveComponents;  // those with a file, in the order of saving
    std::shared_ptr<ISaveService> saveService;
    Path savePath;
    bool saveRequested = false;
    bool uploadRequested = false;
    bool immediateSaveRequested = false;
    bool disableSave = false;
    bool isFirstGame = true;
    double diskElapsedTime = 0;
    double uploadElapsedTime = 0;
};

SaveSystemState& Saves() {
    return Application::Current().Get<SaveSystemState>();
}

// Throws without a service, so callers that can do without one test saveService first.
ISaveService& Service() {
    if (!Saves().saveService) throw StateError("No save service is registered");
    return *Saves().saveService;
}

// Components may come and go meanwhile.
void ForEachComponent(const std::function<void(BaseSaveComponent&)>& visit) {
    for (const auto& component : std::vector(Saves().saveComponents)) {
        if (component) visit(*component);
    }
}

// Marked dirty so that the fresh data reaches the disk and the backend even if nothing changes it.
void StartAnew(BaseSaveComponent& component) {
    component.CreateNewSaveObject();
    component.SetIsDirty(true);
}

bool LoadFile(BaseSaveComponent& component) {
    const std::string& name = component.SaveFileName();
    try {
        // Not forced: a readable file that is older than the loaded data also returns true, and
        // the loaded data stays.
        if (component.LoadFromJSON(FileUtils::LoadStringFromFile(SavePath(), name, true), false)) return true;
    } catch (const Error& error) {
        FrameworkDebugTools::LogWarning("{0} {1} can't be read: {2}", LOG_CHANNEL, name, error.what());
        // Data loaded earlier, such as the defaults, outlives a broken file.
        if (!component.IsLoaded()) component.CreateNewSaveObject();
    }
    // The next save would overwrite it, and support may still get something out of it.
    Guard("setting a save aside", [&] {
        // Makes room for the move, so only the latest broken file of each name is kept.
        DeleteFile(SavePath() / (name + ".broken"));
        Move(SavePath() / name, SavePath() / (name + ".broken"));
    });
    return false;
}

// Stamped and packed; empty when there is nothing to save.
std::string PrepareText(BaseSaveComponent& component) {
    // Stamps anew on each call, so an uploaded copy can bear a later time than the one on disk.
    component.UpdateSaveData();
    const std::string json = component.ObjectToJSON();
    if (json.empty()) {
        LogError("{0} Trying to save null data for {1}, ABORT", LOG_CHANNEL, TypeNameOf(component));
        return {};
    }
    try {
        return FileUtils::CompressString(json);
    } catch (const Error&) {
        LogError("{0} Failed to compress save file for {1}, ABORT", LOG_CHANNEL, TypeNameOf(component));
        // Passed on so that the caller doesn't reach the line that clears its dirty flag.
        throw;
    }
}

void WriteToDevice(BaseSaveComponent& component) {
    const std::string text = PrepareText(component);
    if (text.empty()) return;
    // The flag falls only after a successful write; otherwise the component stays dirty for the
    // next requested save.
    if (FileUtils::SaveBinaryToStorage(SavePath(), component.SaveFileName(), text))
        return component.SetIsDirty(false);
    LogError("{0} Failed to save local file for {1}, ABORT", LOG_CHANNEL, TypeNameOf(component));
}

void SendToService(BaseSaveComponent& component) {
    const std::string text = PrepareText(component);
    if (text.empty() || !Saves().saveService) return;
    try {
        Service().SendUserData(component.SaveFileName(), text);
        component.SetIsBackendDirty(false);
    } catch (const Error&) {
        LogError("{0} Failed to save file on service for {1}, ABORT", LOG_CHANNEL, TypeNameOf(component));
    }
}

// One pass for both targets: the first argument picks the flag to test, the second where the text
// goes.
void SaveDirty(bool (BaseSaveComponent::*isDirty)() const, void (*save)(BaseSaveComponent&)) {
    try {
        ForEachComponent([&](BaseSaveComponent& component) {
            if ((component.*isDirty)()) save(component);
        });
    } catch (const Error&) {
        LogError("{0} Failed to save dirty components.", LOG_CHANNEL);
        throw;
    }
}

}  // namespace

void RegisterService(std::shared_ptr<ISaveService> aSaveService) {
    Saves().saveService = std::move(aSaveService);
    Saves().savePath = BaseSavePath();
    // Hands over components that registered before there was a service; later ones are passed on
    // by RegisterSaveComponent.
    ForEachComponent([](BaseSaveComponent& component) { Service().RegisterSaveComponent(component); });
}

void Initialize() {
    Service().InitSaveFolderName();
    // Until this runs, savePath is the base folder that RegisterService set, so loading must come
    // after it.
    Saves().savePath = BaseSavePath() / Service().SaveFolderName();
    Saves().disableSave = false;
}

Path BaseSavePath() {
    return Application::Current().Get<Folders>().persistentData / "SaveFolder";
}

const Path& SavePath() {
    return Saves().savePath;
}

void RegisterSaveComponent(BaseSaveComponent& saveComponent) {
    if (saveComponent.GetLoadType() == LoadType::Service)
        return Service().RegisterSaveComponent(saveComponent);
    // Checked before anything is added, so a refused component leaves no trace in the lists.
    ForEachComponent([&](const BaseSaveComponent& other) {
        if (other.SaveFileName() == saveComponent.SaveFileName() ||
            other.SaveType() == saveComponent.SaveType())
            throw KeyError("The name or the save type of " + saveComponent.SaveFileName() + " is taken");
    });
    Saves().saveComponents.emplace_back(&saveComponent);
    if (Saves().saveService) Service().RegisterSaveComponent(saveComponent);
}

void UnregisterSaveComponent(BaseSaveComponent& saveComponent) {
    std::erase(Saves().saveComponents, Ref(&saveComponent));
    if (Saves().saveService) Service().UnregisterSaveComponent(saveComponent);
}

bool IsFirstGame() {
    return Saves().isFirstGame;
}

void SetIsFirstGame(bool value) {
    Saves().isFirstGame = value;
}

void LoadNewGames() {
    bool success = true;
    ForEachComponent([&](BaseSaveComponent& component) {
        const std::string text = LoadResourceFile(DEFAULT_SAVES_PATH, component.SaveFileName());
        // Forced, so the default replaces data whatever its time. A default that is missing or
        // unusable gives way to new data.
        if (text.empty() || !component.LoadFromJSON(text, true)) StartAnew(component);
        success &= component.IsLoaded();
    });
    MessageRelay::Dispatch(SaveEvent::NewGamesLoadComplete, {success});
}

void TryLoadLocal() {
    bool success = true;
    ForEachComponent([&](BaseSaveComponent& component) {
        if (!FileExists(SavePath() / component.SaveFileName())) {
            // No file is no failure: data from LoadNewGames is kept, and only a component without
            // data starts anew.
            if (!component.IsLoaded()) StartAnew(component);
        } else if (LoadFile(component)) {
            SetIsFirstGame(false);
        } else {
            success = false;
        }
    });
    MessageRelay::Dispatch(SaveEvent::LocalLoadComplete, {success});
}

void TryLoadFromService() {
    if (!Saves().saveService) {
        LogError("{0} saveService was null when trying to get user data.", LOG_CHANNEL);
        // Listeners wait for this event, so it is sent even when there is nothing to load.
        return MessageRelay::Dispatch(SaveEvent::ServiceLoadComplete);
    }
    Service().GetUserData([] {
        ForEachComponent([](BaseSaveComponent& component) {
            const auto found = Service().SaveDataMap().find(component.SaveFileName());
            if (found == Service().SaveDataMap().end()) return;
            // Not forced, so the newer record wins: a local save of 10:00 yields to a remote one
            // of 10:05 but not to one of 9:55.
            component.LoadFromJSON(FileUtils::DecompressString(found->second), false);
            SetIsFirstGame(false);
        });
        MessageRelay::Dispatch(SaveEvent::ServiceLoadComplete);
    });
}

void ClearLoadedSaveData() {
    ForEachComponent(&BaseSaveComponent::ClearLoadedSaveData);
    if (Saves().saveService) Service().ClearLoadedSaveData();
}

std::string GetStarterSaveData(std::string_view fileName) {
    return LoadResourceFile(std::string(STARTER_DATA_FOLDER) + "/", fileName);
}

void Upgrade(std::uint32_t savedVersion, std::uint32_t targetVersion) {
    // Goes up one version at a time, with all components at one step before the next: from 2 to 5
    // they get 3, 4, then 5. Nothing happens when the saved version is equal or higher.
    for (std::uint32_t version = savedVersion; version < targetVersion; ++version)
        ForEachComponent([&](BaseSaveComponent& component) { component.Upgrade(version + 1); });
}

bool IsLoggedIn() {
    return Saves().saveService && Service().IsLoggedIn();
}

bool CanSave() {
    // The folder's name is empty before Initialize and while the service is paused.
    return IsLoggedIn() && !Service().SaveFolderName().empty();
}

std::string SaveErrorMessage() {
    return Format("{0} Couldn't save {1} loggedIn : {2}", LOG_CHANNEL,
                  Saves().saveService ? TypeNameOf(Service()) : std::string(), IsLoggedIn());
}

void RequestSave() {
    // A request made while saving is disabled is dropped, but the dirty flags stay and are served
    // by the first request after Initialize.
    if (!Saves().disableSave) Saves().saveRequested = Saves().uploadRequested = true;
}

void RequestImmediateSave() {
    // Skips the disk's period only: the write comes with the next Update, and the upload still
    // waits for its own.
    Saves().immediateSaveRequested = true;
    RequestSave();
}

void DisableSave() {
    Saves().disableSave = true;
    Saves().saveRequested = Saves().uploadRequested = false;
}

void Save(std::string_view saveType) {
    if (!CanSave()) return;
    ForEachComponent([&](BaseSaveComponent& component) {
        if (component.SaveType() == saveType) component.SetIsDirty(true);
    });
}

void SaveAll() {
    if (CanSave()) ForEachComponent([](BaseSaveComponent& component) { component.SetIsDirty(true); });
}

void Update() {
    SaveSystemState& saves = Saves();
    const double deltaTime = Application::Current().GetClock().DeltaTime();
    // The clocks run without a request too. After ten quiet seconds a change is written in the
    // next Update; another one 0.5 seconds later waits about 1 second more.
    saves.diskElapsedTime += deltaTime;
    saves.uploadElapsedTime += deltaTime;
    if (saves.saveRequested &&
        (saves.immediateSaveRequested || saves.diskElapsedTime >= PERIOD_BETWEEN_SAVES)) {
        // Cleared before the writing, so a request made meanwhile stands for the next round.
        saves.saveRequested = saves.immediateSaveRequested = false;
        saves.diskElapsedTime = 0;
        SaveDirty(&BaseSaveComponent::IsDirty, WriteToDevice);
    }
    if (saves.uploadRequested && saves.uploadElapsedTime >= PERIOD_BETWEEN_UPLOADS) {
        saves.uploadRequested = false;
        saves.uploadElapsedTime = 0;
        SaveDirty(&BaseSaveComponent::IsBackendDirty, SendToService);
    }
}

void ResetSaveFile(std::string_view filename) {
    if (FileExists(SavePath() / filename)) return DeleteFile(SavePath() / filename);
    FrameworkDebugTools::LogWarning("{0} Tried to delete a save file that does not exist", LOG_CHANNEL);
}

void ResetAllSaves() {
    // Both folders, as files saved before Initialize lie in the base one. Loaded data and dirty
    // flags are untouched, so a later save can create the files again.
    for (const Path& folder : {BaseSavePath(), SavePath()}) {
        if (!FolderExists(folder)) continue;
        for (const Path& file : ListFiles(folder)) DeleteFile(file);
    }
    if (Saves().saveService) Service().DeleteAllUserData();
}

}  // namespace Velmora::SaveSystem
