/*
 * Decides what plays once a city has loaded, and then removes itself. OnCreated asks for the
 * session and the player; when loading has finished and both have answered, Begin records
 * everything as seen, opens the film or goes straight to the flight. The film's end and a failed
 * load both lead on to StartMapIntro, which queues the flight as a ceremony.
 */
#include "screens/cutscenes/intro_cutscene_bootstrapper.h"

#include "assets/video/video_data.h"
#include "core/actions/game_action_message.h"
#include "core/constants/consts.h"
#include "core/loading/loading_messages.h"
#include "core/messaging/message_service.h"
#include "core/save/save_messages.h"
#include "core/space/camera_utilities.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/scene/world.h"
#include "messages/game_session.h"
#include "messages/player.h"
#include "messages/world_map_intro.h"
#include "screens/ceremonies/cutscene_ceremony.h"
#include "screens/hub/hub_controller.h"
#include "services/profiler/bench_mark.h"

namespace Velmora {

namespace {

constexpr const char* FilmId = Consts::GAME_INTRO_CINEMATIC;

}  // namespace

void IntroCutsceneBootstrapper::Describe(Description& bootstrapper) {
    using Self = IntroCutsceneBootstrapper;
    bootstrapper.Add<&Self::videoSettings, &Self::longIntroBlueprint, &Self::shortIntroBlueprint>();
}

void IntroCutsceneBootstrapper::SetupCommunicatorCallback() {
    On<GameLoadingUnloadMinigameFinishedNotice>([this] { isReturningFromMinigame = true; });
    On<GameLoadingFinishedNotice>([this] {
        // Coming back from a mini-game also finishes a loading, but mustn't play the intro again.
        if (isReturningFromMinigame) return Object().Destroy();
        // Begin uses the player and the flight's id without checking them, so it can't run before
        // both answers are in.
        if (answers.IsWaiting()) return answers.WhenAllAnswered([this] { Begin(); });
        Begin();
    });
}

void IntroCutsceneBootstrapper::OnCreated() {
    answers.Ask(GetSessionGameDataRequest{}, [this](const GetSessionGameDataResponse& session) {
        // The session's id becomes part of the flight's id, so a flight seen in one session
        // doesn't count for another, while the film's id is the same for all.
        introCutsceneUniqueId = UniqueId::Create<Tags::MapIntro>().AddTags(session.sessionId);
    });
    answers.Ask(PlayerProxyRequest{}, [this](const auto& answer) { player = answer.playerProxy; });
}

void IntroCutsceneBootstrapper::Begin() {
    const Ref<HubController> hub = Application::Current().GetWorld().FindFirst<HubController>();
    if (hub || Application::Current().Get<IntroOptions>().areSkipped) {
        if (!hub) player->CinematicsSeen().insert(FilmId);  // the hub shows it itself
        player->CinematicsSeen().insert(introCutsceneUniqueId.RawValue());
        Bus().Broadcast(MapIntroFinished{});
        return Object().Destroy();
    }
    if (!videoSettings || player->CinematicsSeen().contains(FilmId)) return StartMapIntro();
    const std::optional<VideoData> film = videoSettings->TryGetVideoData(FilmId);
    if (!film) return StartMapIntro();
    introVideoData = std::make_shared<VideoData>(*film);
    OpenVideo();
}

void IntroCutsceneBootstrapper::OpenVideo() {
    GameActionMessage::Broadcast<Tags::Open>(Bus(), {UniqueId(FilmId)});
    CameraUtilities::DisableMainCamera();
    // Needs a matching ResumeCeremonyProcess on each way out of the film, here after a failed load
    // and in VideoFinished, because the flight that follows is a ceremony too.
    Bus().Send(PauseCeremonyProcess{});
    filmBenchMark.Start(std::make_shared<VelmoraBenchMark>(BenchMarkId::FirstCutscene));
    // Loading may finish after this object has gone, so the callback holds a Ref and checks it
    // before touching anything.
    introVideoData->LoadAssetAsync([self = Ref(this)](const VideoData& video) {
        if (!self) return;
        if (video.HasLoaded())
            return Bus().Send(VideoViewEnter{.player = self, .videoData = self->introVideoData});
        // A film that can't be shown doesn't count as seen.
        self->filmBenchMark.Stop();
        Bus().Send(ResumeCeremonyProcess{});
        self->StartMapIntro();
    });
}

void IntroCutsceneBootstrapper::VideoFinished() {
    filmBenchMark.Stop();
    Bus().Send(ResumeCeremonyProcess{});
    // Recorded before the save is requested below, so that the save can include it and the film
    // isn't shown again.
    player->CinematicsSeen().insert(FilmId);
    GameActionMessage::Broadcast<Tags::Complete>(Bus(), {UniqueId(FilmId)});
    Bus().Broadcast(MandatorySaveMessage{});
    introVideoData->ReleaseAsset();
    Bus().Send(VideoViewExit{});
    StartMapIntro();
}

void IntroCutsceneBootstrapper::StartMapIntro() {
    // Compares ids rather than texts: a stored text that differs from RawValue still counts if it
    // yields the same id.
    const bool isSeen = std::ranges::any_of(player->CinematicsSeen(), [this](const std::string& seen) {
        return UniqueId(seen) == introCutsceneUniqueId;
    });
    // Has to follow the search above. Inserted earlier, the id would always be found, and even the
    // first flight would be the short one.
    player->CinematicsSeen().insert(introCutsceneUniqueId.RawValue());
    const auto& blueprint = isSeen ? shortIntroBlueprint : longIntroBlueprint;
    Bus().Send(
        EnqueueCeremony{.ceremony = std::make_shared<CutsceneCeremony>(
                            introCutsceneUniqueId, blueprint, true,
                            isSeen ? BenchMarkId::CameraTravelling : BenchMarkId::FirstCameraTravelling)});
    Object().Destroy();
}

}  // namespace Velmora
