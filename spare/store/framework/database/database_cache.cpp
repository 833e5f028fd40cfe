/*
 * Keeps the tables and their versions as JSON files in one folder, and decides when the built-in
 * set replaces them. Verify has to finish before the first read, since it creates the folder and
 * copies the set. ReadText and ReadVersions then serve the loader, and Save adds what was fetched.
 * Both ways of writing leave DatabaseVersion for the end, because that file vouches for the
 * others.
 */
#include "spare/store/framework/database/database_cache.h"

#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"
#include "engine/files/folders.h"
#include "spare/store/framework/database/database_loader.h"
#include "spare/store/framework/files/file_utils.h"
#include "store/database/database_component.h"

namespace Velmora::DatabaseCache {

using namespace DatabaseLoader;

namespace {

std::string FileOf(std::string_view name) {
    return std::string(name) + ".json";
}

// Cuts the resource path off each key. The rest is the bare name, which CopyBuiltInSet prefixes
// again to get the asset and FileOf turns into a file name.
std::vector<std::string> BuiltInNames() {
    std::vector<std::string> names =
        Application::Current().Get<Assets>().Keys<TextAsset>(RESOURCES_DEFAULT_DATABASE_PATH);
    for (std::string& name : names) name.erase(0, RESOURCES_DEFAULT_DATABASE_PATH.size());
    // A copy that is cut short must not look current.
    std::ranges::stable_partition(names, [](const std::string& name) { return name != DATABASE_VERSION; });
    return names;
}

Routine CopyBuiltInSet() {
    co_await NextFrame();
    for (const std::string& name : BuiltInNames()) {
        const std::string key = std::string(RESOURCES_DEFAULT_DATABASE_PATH) + name;
        const std::string bytes = Application::Current().Get<Assets>().Get<TextAsset>(key)->text;
        FileUtils::SaveByteArrayToStorage(Folder(), FileOf(name), bytes);
        co_await NextFrame();
    }
    PreferenceStoreX::SetBool(DATABASE_SOURCE_KEY, true);
}

FrameworkVersion VersionIn(std::string_view json) {
    return FrameworkVersion(FileUtils::LoadFromJSON<std::string>(json));
}

bool IsOutdated() {
    const auto isMissing = [](const std::string& name) { return !FileExists(Folder() / FileOf(name)); };
    // A single missing file brings back the whole set, versions included, so that tables and
    // versions still belong together.
    if (std::ranges::any_of(BuiltInNames(), isMissing)) return true;
    const FrameworkVersion builtIn =
        VersionIn(LoadResourceFile(RESOURCES_DEFAULT_DATABASE_PATH, DATABASE_VERSION));
    try {
        return builtIn > VersionIn(ReadText(DATABASE_VERSION));
    } catch (const Error&) {
        return false;  // the load fails over the same file, and everything is fetched anew
    }
}

}  // namespace

Path Folder() {
    return Application::Current().Get<Folders>().persistentData / "Database";
}

Routine Verify() {
    DirectoryUtils::CreateIfNeeded(Folder());
    if (IsOutdated()) co_await CopyBuiltInSet();
}

std::string ReadText(std::string_view filename) {
    try {
        return FileUtils::LoadStringFromFile(Folder(), FileOf(filename), true);
    } catch (const Error&) {
        return {};
    }
}

std::optional<DatabaseVersionInfo> ReadVersions() {
    try {
        return DatabaseVersionInfo{VersionIn(ReadText(DATABASE_VERSION)),
                                   VersionIn(ReadText(PLATFORM_MIN_VERSION)),
                                   FileUtils::LoadFromJSON<FileVersionInfo>(ReadText(VERSION_INFO)),
                                   VersionIn(ReadText(SAVE_VERSION))};
    } catch (const Error&) {
        return std::nullopt;
    }
}

void Save(const DatabaseTexts& files, const std::optional<DatabaseVersionInfo>& versions) {
    for (const auto& [name, text] : files) {
        if (!FileUtils::SaveBinaryToStorage(Folder(), FileOf(name), text)) return;
    }
    // Without versions the new tables are stored under the old version files, so a later check
    // still sees them as due.
    if (!versions) return;
    const auto write = [](std::string_view name, const auto& value) {
        return FileUtils::WriteJsonAsBinaryToStorage(Folder(), FileOf(name), value);
    };
    if (write(PLATFORM_MIN_VERSION, versions->platformMinVersion.ToString()) &&
        write(VERSION_INFO, versions->fileVersions) && write(SAVE_VERSION, versions->saveVersion.ToString()))
        write(DATABASE_VERSION, versions->databaseVersion.ToString());
}

}  // namespace Velmora::DatabaseCache
