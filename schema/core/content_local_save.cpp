/*
 * Reads and writes the file that lists downloaded contents. Both loaders hand their bytes to
 * LoadFromBytes, and whichever way a save comes about there, it carries its filePath, which Save
 * needs later.
 */
#include "schema/core/content_local_save.h"

#include "core/constants/consts.h"
#include "core/util/path_helper.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/files/folders.h"

namespace Velmora {

ContentLocalSave ContentLocalSave::Load(const Path& filePath) {
    if (!FileExists(filePath)) return ContentLocalSave(filePath);
    return LoadFromBytes(ReadFile(filePath), filePath);
}

ContentLocalSave ContentLocalSave::LoadFromResources(const Path& filePath) {
    Assets& assets = Application::Current().Get<Assets>();
    // A missing asset is treated like a missing file: the save is empty but knows its path.
    if (!assets.Has<DatabaseCacheContainer>(filePath.string())) return ContentLocalSave(filePath);
    return LoadFromBytes(assets.Get<DatabaseCacheContainer>(filePath.string())->data, filePath);
}

ContentLocalSave ContentLocalSave::LoadFromBytes(std::string_view bytes, const Path& filePath) {
    try {
        auto save = Parse<ContentLocalSave>(bytes);
        save.filePath = filePath;
        // The keys and versions aren't among the stored fields, so they are built anew here. This
        // stays inside the try because Init throws on a version that it can't read.
        for (auto& [key, info] : save.cachedInfos) info.Init();
        return save;
    } catch (const Error&) {
        return ContentLocalSave(filePath);
    }
}

void ContentLocalSave::Save() const {
    // The folder comes first, as the file can't be written without it.
    CreateFolder(filePath.parent_path());
    WriteFile(filePath, Serialize());
}

Path ContentLocalSave::GetCachePath(std::string_view fileName) {
    const Path folder =
        Application::Current().Get<Folders>().persistentData / ConstsCache::LOCAL_RESOURCE_PATH;
    CreateFolder(folder);
    return folder / fileName;
}

void ContentLocalSave::CleanUpOldPath() {
    PathHelper::DeleteOldFolders(Application::Current().Get<Folders>().persistentData.string(),
                                 ConstsCache::LOCAL_RESOURCE_PATH_OLD);
}

}  // namespace Velmora
