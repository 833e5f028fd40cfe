#include "services/backend/content/backend_content.h"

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
    isInitialized = false;
    contentManipulator->MarkContentForLoading(path);
    DropWhatIsNoLongerListed();
}

void BackendContent::MarkAllContentForLoading() {
    isInitialized = false;
    contentManipulator->MarkAllContentForLoading();
    DropWhatIsNoLongerListed();
}

void BackendContent::DropWhatIsNoLongerListed() {
    erase_if(cache.cachedInfos,
             [this](const auto& entry) { return !contentManipulator->TryUnmarkingContent(entry.second); });
}

void BackendContent::Update() {
    if (isInitialized || !contentManipulator || !contentManipulator->ContentIsLoaded()) return;
    isInitialized = true;
    FinalizeLoading();
}

void BackendContent::FinalizeLoading() {
    const std::vector<ContentInfo> loaded = contentManipulator->LoadedContent();
    if (loaded.empty()) return;
    for (const ContentInfo& info : loaded) cache.cachedInfos[info.AppKey()] = info;
    Guard("keeping downloaded content", [this] { cache.Save(); });
}

Version BackendContent::RetrieveData(const std::string& path,
                                     const std::function<void(const ContentInfo&)>& action) const {
    const Version app = ResourceManipulator::AppVersion();
    Version highest{app.major, app.minor, 0};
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
