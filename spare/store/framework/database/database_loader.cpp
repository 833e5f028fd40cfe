/*
 * Moves database texts from a source into the registered components and reports the outcome on the
 * message relay. A local load reads all texts before it hands out the first. A fetch starts from
 * the service's version map, compares it with the cached versions unless everything is wanted, and
 * gives the files to their components before the cache gets them. The functions share one
 * LoaderState, so the components, and for the backend a service, have to be registered before a
 * load begins.
 */
#include "spare/store/framework/database/database_loader.h"

#include "spare/store/framework/backend/connection_monitor.h"
#include "spare/store/framework/build_info.h"
#include "spare/store/framework/database/database_cache.h"
#include "spare/store/framework/database/registered_component.h"
#include "spare/store/framework/files/file_utils.h"
#include "spare/store/framework/framework_routine_runner.h"
#include "spare/store/framework/text/localization.h"

namespace Velmora::DatabaseLoader {

namespace {

struct LoaderState {
    // Read from the device by TryLoadCachedDatabase and CheckForUpdate, and replaced by
    // TakeFetchedFiles after a complete fetch. Empty means that there is no cache to compare with.
    std::optional<DatabaseVersionInfo> cachedDatabaseVersion;
    std::shared_ptr<IDatabaseService> databaseService;
    OrderedMap<std::string, Ref<BaseDatabaseComponent>> databaseComponentMap;
    std::vector<Ref<ServiceDatabaseComponent>> serviceComponents;
};

LoaderState& Loader() {
    return Application::Current().Get<LoaderState>();
}

IDatabaseService& Service() {
    if (!Loader().databaseService) throw StateError("No database service is registered");
    return *Loader().databaseService;
}

Ref<BaseDatabaseComponent> ComponentOf(std::string_view filename) {
    const auto found = Loader().databaseComponentMap.find(filename);
    return found != Loader().databaseComponentMap.end() ? found->second : nullptr;
}

std::vector<std::string> ComponentFilenames() {
    std::vector<std::string> names;
    for (const auto& component : JsonComponents()) names.push_back(component->Filename());
    return names;
}

// One component a frame. Takes the texts that were refused out of the map.
Routine InitializeDatabaseComponents(DatabaseTexts& databaseMap, bool& success) {
    // Goes through a copy, because refused texts are erased from the caller's map on the way.
    for (const auto& [name, text] : DatabaseTexts(databaseMap)) {
        const Ref<BaseDatabaseComponent> component = ComponentOf(name);
        // A text that no component claims stays in the map and doesn't count as a failure.
        if (!component) continue;
        bool isLoaded = false;
        Guard(
            "loading a table", [&] { isLoaded = component->LoadFromJSON(FileUtils::DecompressString(text)); },
            name);
        if (!isLoaded) {
            success = false;
            databaseMap.erase(name);
        }
        co_await NextFrame();
    }
    co_await NextFrame();
    // success can come in as false, when a fetch lacked files. Localization then isn't started
    // here, even if every table that did arrive was loaded.
    if (success) Localization::InstantiateAndInitialize();
}

Routine LoadLocalFiles(std::string (*read)(std::string_view filename)) {
    bool success = true;
    DatabaseTexts databaseMap;
    for (const std::string& name : ComponentFilenames()) {
        databaseMap[name] = read(name);
        if (databaseMap[name].empty()) {
            success = false;
            FrameworkDebugTools::LogWarning("Failed to load local DB file `{0}`", name);
        }
        co_await NextFrame();
    }
    co_await NextFrame();
    // All or nothing: if nine of ten texts were read, no component is touched and the message says
    // false.
    if (success) co_await InitializeDatabaseComponents(databaseMap, success);
    MessageRelay::Dispatch(DatabaseEvent::LocalLoadComplete, {success});
}

std::optional<DatabaseVersionInfo> ServiceVersions() {
    const auto text = [](std::string_view key) {
        return FileUtils::DecompressString(Service().DatabaseVersionMap().at(key));
    };
    try {
        return DatabaseVersionInfo{FrameworkVersion(text(DATABASE_VERSION)),
                                   FrameworkVersion(text(PLATFORM_MIN_VERSION)),
                                   FileUtils::LoadFromJSON<FileVersionInfo>(text(VERSION_INFO)),
                                   FrameworkVersion(text(SAVE_VERSION))};
    } catch (const Error& error) {
        FrameworkDebugTools::LogWarning("The backend's database versions can't be read: {0}", error.what());
        // One unreadable entry voids all four versions, so callers don't have to deal with a
        // partial set.
        return std::nullopt;
    }
}

// A file gets into the cache only after its component has taken it, and the versions only with all their files:
// what was broken or missing is asked for again at the next start.
Routine TakeFetchedFiles(DatabaseTexts files, bool success, std::optional<DatabaseVersionInfo> versions) {
    // The parameters are copies held by the routine, since FetchFiles returns long before it ends.
    // The call may shrink files and turn success to false, and the lines below depend on both.
    co_await InitializeDatabaseComponents(files, success);
    if (!success) versions.reset();
    DatabaseCache::Save(files, versions);
    if (versions) Loader().cachedDatabaseVersion = versions;
    // Set as soon as one fetched table is in use, even when others failed. A fetch that only
    // brought new versions leaves the preference alone.
    if (!files.empty()) PreferenceStoreX::SetBool(DATABASE_SOURCE_KEY, false);
    MessageRelay::Dispatch(DatabaseEvent::JsonServiceLoadComplete, {success});
}

void FetchFiles(const std::vector<std::string>& names, const std::optional<DatabaseVersionInfo>& versions,
                std::function<void()> onFailure) {
    // Captures by value, because the answer may come after the caller's names and versions are
    // gone.
    const auto onFiles = [=](bool success) {
        if (!success) return onFailure();
        // Names become paths, so those of the answer don't count.
        DatabaseTexts files;
        for (const std::string& name : names) {
            if (Service().DatabaseMap().contains(name)) files[name] = Service().DatabaseMap().at(name);
        }
        // Fewer files than names means an incomplete answer: with three asked for and two
        // received, the two are still loaded and stored, but success is false and the versions are
        // dropped.
        FrameworkRoutineRunner::RunRoutine(TakeFetchedFiles(files, files.size() == names.size(), versions));
    };
    // Without names the service would answer with all that it has.
    names.empty() ? onFiles(true) : Service().GetDatabaseFiles(names, onFiles);
}

void CheckForUpdate() {
    const std::optional<DatabaseVersionInfo> remote = ServiceVersions();
    // Leaves without a message of its own; the caller still sends ServiceVersionLoadComplete.
    if (!remote) return;
    const auto build = FrameworkBuildInfo::LoadedData();
    // Checked before any file is fetched, so an application that is too old keeps the tables it
    // has.
    if (build && FrameworkVersion(build->androidVersion) < remote->platformMinVersion)
        return MessageRelay::Dispatch(DatabaseEvent::ForceUpdate);
    const std::optional<DatabaseVersionInfo> cached = Loader().cachedDatabaseVersion =
        DatabaseCache::ReadVersions();
    // With no cached versions there is nothing to compare; fetching everything is left to
    // TryLoadCompleteDatabaseFromService.
    if (!cached) return;
    if (remote->databaseVersion <= cached->databaseVersion)
        return MessageRelay::Dispatch(DatabaseEvent::JsonServiceLoadComplete, {true});

    std::vector<std::string> newer = ComponentFilenames();
    std::erase_if(newer, [&](const std::string& name) {
        // With remote 7 and cached 5 a file stays in the list, with 5 and 5 it goes. A file
        // unknown to the cache counts as the lowest int and is fetched; one unknown to the backend
        // does so on the other side and is not.
        return remote->fileVersions.VersionOf(name) <= cached->fileVersions.VersionOf(name);
    });
    // The list can be empty when only the database version went up. FetchFiles then skips the
    // request, and the new versions are still stored.
    FetchFiles(newer, remote, [] { MessageRelay::Dispatch(ConnectionEvent::BackendDetectedDisconnect); });
}

}  // namespace

void RegisterService(std::shared_ptr<IDatabaseService> aDatabaseService) {
    Loader().databaseService = std::move(aDatabaseService);
}

void RegisterDatabaseComponent(BaseDatabaseComponent& databaseComponent) {
    Loader().databaseComponentMap[databaseComponent.Filename()] = &databaseComponent;
}

void RegisterDatabaseComponent(ServiceDatabaseComponent& serviceComponent) {
    Loader().serviceComponents.emplace_back(&serviceComponent);
}

std::vector<Ref<BaseDatabaseComponent>> JsonComponents() {
    std::vector<Ref<BaseDatabaseComponent>> components;
    for (const auto& [name, component] : Loader().databaseComponentMap) {
        if (component) components.push_back(component);
    }
    return components;
}

Routine LoadResourcesDatabase() {
    co_await NextFrame();
    co_await LoadLocalFiles([](std::string_view filename) {
        return LoadResourceFile(RESOURCES_DEFAULT_DATABASE_PATH, filename);
    });
}

Routine TryLoadCachedDatabase() {
    bool isVerified = true;
    try {
        co_await DatabaseCache::Verify();
    } catch (const Error& error) {
        FrameworkDebugTools::LogError("The database cache can't be prepared: {0}", error.what());
        isVerified = false;
    }
    // After a failed check the files on the device are not consulted, and the empty value leads to
    // the failure message below.
    Loader().cachedDatabaseVersion = isVerified ? DatabaseCache::ReadVersions() : std::nullopt;
    co_await NextFrame();
    if (CachedDatabaseVersion()) {
        co_await LoadLocalFiles(DatabaseCache::ReadText);
    } else {
        co_await NextFrame();
        MessageRelay::Dispatch(DatabaseEvent::LocalLoadComplete, {false});
    }
}

void StartTryLoadCachedDatabase() {
    FrameworkRoutineRunner::RunRoutine(TryLoadCachedDatabase());
}

const std::optional<DatabaseVersionInfo>& CachedDatabaseVersion() {
    return Loader().cachedDatabaseVersion;
}

void TryLoadDatabaseVersionFromService() {
    Service().GetDatabaseVersion([](bool success) {
        if (success) {
            // Runs before the message at the end, so ForceUpdate, or the word that the cache is
            // current, reaches listeners ahead of ServiceVersionLoadComplete.
            CheckForUpdate();
            const DatabaseTexts& versions = Service().DatabaseVersionMap();
            const Ref<BaseDatabaseComponent> scripts = ComponentOf(CLOUDSCRIPT_MAP);
            // The script map travels with the versions and is applied at every successful check,
            // whether or not any table is newer.
            if (scripts && versions.contains(CLOUDSCRIPT_MAP))
                scripts->LoadFromJSON(FileUtils::DecompressString(versions.at(CLOUDSCRIPT_MAP)));
        }
        MessageRelay::Dispatch(DatabaseEvent::ServiceVersionLoadComplete, {success});
    });
}

void TryLoadCompleteDatabaseFromService() {
    Service().GetDatabaseVersion([](bool success) {
        if (!success) return MessageRelay::Dispatch(DatabaseEvent::ServiceVersionLoadComplete, {false});
        // Asks for every component's file without comparing versions. If the versions can't be
        // read, the tables are used and stored all the same, only without version files.
        FetchFiles(ComponentFilenames(), ServiceVersions(),
                   [] { MessageRelay::Dispatch(DatabaseEvent::JsonServiceLoadComplete, {false}); });
    });
}

void InitializeServiceComponents() {
    std::erase_if(Loader().serviceComponents, [](const auto& component) { return !component; });
    const auto components = Loader().serviceComponents;
    const auto check = [components] {
        // Runs after each component's answer, also after a failed one, and sends the message only
        // once none is left waiting. A component destroyed in the meantime counts as done.
        if (std::ranges::all_of(components, [](const auto& each) { return !each || each->IsLoaded(); }))
            MessageRelay::Dispatch(DatabaseEvent::SystemServiceLoadComplete);
    };
    // With no components no answer would ever come, so the check is made at once; it holds for an
    // empty list.
    if (components.empty()) check();
    for (const auto& component : components) {
        if (component) component->LoadFromService(check);
    }
}

}  // namespace Velmora::DatabaseLoader
