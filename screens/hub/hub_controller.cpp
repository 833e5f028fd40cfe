/*
 * Decides where the player goes once the game has loaded: to the world map, or first through the
 * intro video if it hasn't been seen. It asks for the session and the player, and chooses only
 * when both have answered. Each way ends in OpenWorldMap, be it directly, after the video or
 * because the video failed to load.
 */
#include "screens/hub/hub_controller.h"

#include "assets/video/video_data.h"
#include "core/actions/game_action_message.h"
#include "core/constants/consts.h"
#include "core/ids/field_kinds.h"
#include "core/ids/unique_id.h"
#include "core/loading/loading_messages.h"
#include "core/save/save_messages.h"
#include "engine/assets/field_kinds.h"
#include "messages/game_session.h"
#include "messages/player.h"

namespace Velmora {

namespace {

constexpr const char* IntroId = Consts::GAME_INTRO_CINEMATIC;

}  // namespace

void HubController::Describe(Description& hub) {
    using Self = HubController;
    hub.Add<&Self::defaultCityTargeted, &Self::videoSettings>();
}

void HubController::SetupCommunicatorCallback() {
    On<GameLoadingFinishedNotice>(&HubController::OnLoadingFinished);
}

void HubController::OnLoadingFinished() {
    TaskLoadingMessage::SendStatusUpdate<HubController>(LoadingTrackingStatus::StartedLoading);
    // Drops what is left from an earlier load, so that old answers can't count towards this one.
    answers.Clear();
    answers.Ask(GetSessionGameDataRequest{}, [this](const GetSessionGameDataResponse& session) {
        // A last opened id that isn't a city gives way to the default one.
        const bool isCity = session.lastCityOpened.Is(Tags::CityName);
        cityId = isCity ? session.lastCityOpened : defaultCityTargeted;
    });
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { playerProxy = answer.playerProxy; });
    // Both cityId and playerProxy are set by now, and the steps below use them without checking.
    answers.WhenAllAnswered([this] {
        if (playerProxy->CinematicsSeen().contains(IntroId))
            OpenWorldMap();
        else
            OpenIntroVideo();
        // Reported as soon as the choice is made; the video may still be loading then.
        TaskLoadingMessage::SendStatusUpdate<HubController>(LoadingTrackingStatus::Finished);
    });
}

// A video that can't be shown doesn't count as seen, and doesn't keep the player from the map.
void HubController::OpenIntroVideo() {
    const std::optional<VideoData> intro =
        videoSettings ? videoSettings->TryGetVideoData(IntroId) : std::nullopt;
    if (!intro) return OpenWorldMap();
    GameActionMessage::Broadcast<Tags::Open>(Communicator(), {UniqueId(IntroId)});
    // Kept in a member because the asset is needed until VideoFinished releases it, long after
    // this method returns.
    videoData = std::make_shared<VideoData>(*intro);
    videoData->LoadAssetAsync([self = Ref(this)](const VideoData& video) {
        // The hub may have gone while the video was loading.
        if (!self) return;
        if (video.HasLoaded())
            self->Send(VideoViewEnter{.player = self, .videoData = self->videoData});
        else
            self->OpenWorldMap();
    });
}

void HubController::VideoFinished() {
    // Noted before the save is asked for, so that the save can include it and the intro isn't
    // played again.
    playerProxy->CinematicsSeen().insert(IntroId);
    GameActionMessage::Broadcast<Tags::Complete>(Communicator(), {UniqueId(IntroId)});
    Broadcast(MandatorySaveMessage{});
    videoData->ReleaseAsset();
    OpenWorldMap();
}

void HubController::OpenWorldMap() {
    Send(WorldMapViewEnter{.cityToPointAt = cityId});
}

}  // namespace Velmora
