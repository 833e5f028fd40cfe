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
        cache = ContentLocalSave::Load(ContentLocalSave::GetCachePath(localFilename));
        ContentLocalSave::CleanUpOldPath();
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
    for (const auto& [key, info] : cache.cachedInfos) contentManipulator->TryUnmarkingContent(info);
}

void BackendContent::Update() {
    if (!isUnderWay) return;
    if (contentManipulator->ContentIsLoaded()) {
        isUnderWay = false;
        FinalizeLoading();
        isInitialized = true;
    } else if (!isInitialized && patience.IsOver()) {
        DebugTools::LogError("The backend doesn't answer, and the device's own {0} counts", localFilename);
        isInitialized = true;
    }
}

void BackendContent::FinalizeLoading() {
    ContentLocalSave updated = cache;
    erase_if(updated.cachedInfos,
             [this](const auto& entry) { return !contentManipulator->TryUnmarkingContent(entry.second); });
    const std::vector<ContentInfo> loaded = contentManipulator->LoadedContent();
    for (const ContentInfo& info : loaded) {
        if (info.localData.empty()) {
            return DebugTools::LogError("The backend lists {0} and has nothing there: its update is left out",
                                        info.ContentKey());
        }
        updated.cachedInfos[info.AppKey()] = info;
    }
    if (!loaded.empty()) Guard("keeping downloaded content", [&] { updated.Save(); });
    if (!isInitialized) cache = std::move(updated);
}

Version BackendContent::RetrieveData(const std::string& path,
                                     const std::function<void(const ContentInfo&)>& action) const {
    const Version app = ResourceManipulator::AppVersion();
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
