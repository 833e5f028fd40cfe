/*
 * Answers requests for level texts by laying the backend's content over the texts shipped as
 * assets. The provider also reports the progress of a download: SetManipulator starts one, and
 * OnUpdate notices when the content is ready.
 */
#include "features/minigames/host/minigame_data_service.h"

#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"

namespace Velmora {

void MinigameDataService::SetupCommunicatorCallback() {
    On<GetMinigameLevelDataRequest>([this](const GetMinigameLevelDataRequest& request) {
        // Without a valid provider no reply is sent.
        if (const auto* provider = GetFirstValidProvider())
            Reply(request, {.minigameLevelData = provider->MinigameData()});
    });
}

std::map<std::string, std::string> MinigameDataServiceProvider::MinigameData() const {
    std::map<std::string, std::string> texts;
    Assets& assets = Application::Current().Get<Assets>();
    for (const std::string& key : assets.Keys<TextAsset>(MINIGAME_FOLDER_LOCATION))
        texts[key.substr(key.rfind('/') + 1)] = assets.Get<TextAsset>(key)->text;
    if (!backendContent.IsInitialized()) return texts;
    backendContent.RetrieveData("", [&](const ContentInfo& info) {
        if (info.localPath.starts_with(MINIGAME_PREFIX) && !info.localData.empty())
            texts[info.localPath.substr(MINIGAME_PREFIX.size())] = info.localData;
    });
    return texts;
}

void MinigameDataServiceProvider::SetManipulator(std::shared_ptr<MinigameDataManipulator> manipulator) {
    backendContent.SetManipulator(std::move(manipulator));
    backendContent.MarkAllContentForLoading();
    isDownloading = true;
    Report(LoadingTrackingStatus::StartedLoading);
}

void MinigameDataServiceProvider::OnUpdate() {
    backendContent.Update();
    // The exchange runs only once the content is initialized, so an unfinished download keeps its
    // flag and a finished one is reported once.
    if (backendContent.IsInitialized() && std::exchange(isDownloading, false))
        Report(LoadingTrackingStatus::Finished);
}

void MinigameDataServiceProvider::Report(LoadingTrackingStatus status) {
    TaskLoadingMessage::SendStatusUpdate<MinigameDataService, MinigameDataServiceProvider>(status);
}

}  // namespace Velmora
