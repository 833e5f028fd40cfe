/*
 * Serves content from a cache on the device and brings it up to date through the manipulator,
 * which must be set before anything is marked. Marking starts the wait, and Update ends it when
 * the download is complete or the patience is over. After that an update can still come in: it is
 * saved, but the cache in use stays as it is.
 */
#include "services/backend/content/backend_content.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "services/backend/data/resource_manipulator.h"

namespace Velmora {

BackendVersionInfo& BackendVersionInfo::Current() {
    return Application::Current().Get<BackendVersionInfo>();
}

void BackendContent::Init() {
    // What can't be read is downloaded once more.
    Guard("reading downloaded content", [this] {
        ContentLocalSave saved = ContentLocalSave::Load(ContentLocalSave::GetCachePath(localFilename));
        // The path is taken over before the pieces are checked. If one of them throws, none of the
        // saved entries is used, but a later Save still has its path.
        cache = ContentLocalSave(saved.filePath);
        ContentLocalSave::CleanUpOldPath();
        for (const auto& [key, info] : saved.cachedInfos) check(info.localData);
        cache = std::move(saved);
    });
}

void BackendContent::SetManipulator(std::shared_ptr<ResourceManipulator> manipulator) {
    contentManipulator = std::move(manipulator);
}

void BackendContent::MarkContentForLoading(const std::string& path) {
    contentManipulator->MarkContentForLoading(path);
    BeginToLoad();
}

void BackendContent::MarkAllContentForLoading() {
    contentManipulator->MarkAllContentForLoading();
    BeginToLoad();
}

void BackendContent::BeginToLoad() {
    isInitialized = false;
    isUnderWay = true;
    patience.Begin();
    // Shows the manipulator what the device already has, so that this needn't be downloaded again.
    for (const auto& [key, info] : cache.cachedInfos) contentManipulator->TryUnmarkingContent(info);
}

void BackendContent::Update() {
    if (!isUnderWay) return;
    if (contentManipulator->ContentIsLoaded()) {
        isUnderWay = false;
        // Must run before isInitialized is set, as it reads that flag to tell an update in time
        // from a late one.
        FinalizeLoading();
        isInitialized = true;
    } else if (!isInitialized && patience.IsOver()) {
        DebugTools::LogError("The backend doesn't answer, and the device's own {0} counts", localFilename);
        isInitialized = true;
    }
}

void BackendContent::FinalizeLoading() {
    // The work is done on a copy, so one unusable piece leaves both the cache and the saved file
    // untouched. Update then still counts the content as initialized, with the former pieces.
    ContentLocalSave updated = cache;
    // An entry that the manipulator doesn't accept any more is removed. That alone is reason
    // enough to save, even when nothing new was loaded.
    const auto withdrawn = erase_if(updated.cachedInfos, [this](const auto& entry) {
        return !contentManipulator->TryUnmarkingContent(entry.second);
    });
    const std::vector<ContentInfo> loaded = contentManipulator->LoadedContent();
    for (const ContentInfo& info : loaded) {
        try {
            if (info.localData.empty()) throw ArgumentError("the backend has nothing there");
            check(info.localData);
        } catch (const std::exception& error) {
            return DebugTools::LogError("{0} can't be used, and its whole update is left out: {1}",
                                        info.ContentKey(), error.what());
        }
        updated.cachedInfos[info.AppKey()] = info;
    }
    if (withdrawn > 0 || !loaded.empty()) Guard("keeping downloaded content", [&] { updated.Save(); });
    // An answer after 75 seconds finds isInitialized set since the 60th. It is on the device by
    // now, but the running game keeps the pieces it has already handed out.
    if (!isInitialized) cache = std::move(updated);
}

Version BackendContent::RetrieveData(const std::string& path,
                                     const std::function<void(const ContentInfo&)>& action) const {
    const Version app = ResourceManipulator::AppVersion();
    // Starts from the game's own version, which is therefore the result when no piece matches.
    // Pieces for another version of the game are passed over, and an empty path lets every path
    // through.
    Version highest = app;
    for (const auto& [key, info] : cache.cachedInfos) {
        if (info.AppVersion() != app || (!path.empty() && info.localPath != path)) continue;
        highest = std::max(highest, info.ContentVersion());
        action(info);
    }
    return highest;
}

void BackendContent::DeleteLocalCache() {
    DeleteFile(cache.filePath);
}

}  // namespace Velmora
