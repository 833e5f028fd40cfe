#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "messages/navigation.h"
#include "ui/views/pending_answers.h"

namespace Velmora {

class IPlayerProxy;
class VideoSettings;

// For a scene in which the player begins before a city is chosen. After loading it shows the intro
// video, unless that was seen, and then the world map.
class HubController : public CommunicatorBehaviour, public IVideoViewPlayer {
public:
    void VideoFinished() override;
    static void Describe(Description& hub);

private:
    void SetupCommunicatorCallback() override;
    void OnLoadingFinished();
    void OpenIntroVideo();
    void OpenWorldMap();

    UniqueId defaultCityTargeted;
    std::shared_ptr<const VideoSettings> videoSettings;

    PendingAnswers answers{*this};
    UniqueId cityId;  // that the globe points at
    std::shared_ptr<IPlayerProxy> playerProxy;
    std::shared_ptr<VideoData> videoData;
};

}  // namespace Velmora
