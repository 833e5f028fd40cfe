/*
 * Frames a cutscene with an enter and an exit message, each followed by a game action that names
 * the cutscene and its city. The benchmark runs from construction to clean-up, so it also counts
 * the time before the start. When the ceremony completes, the city's camera is enabled again.
 */
#include "screens/ceremonies/cutscene_ceremony.h"

#include "core/actions/game_action_message.h"
#include "messages/camera.h"
#include "services/profiler/bench_mark.h"

namespace Velmora {

CutsceneCeremony::CutsceneCeremony(const UniqueId& cutsceneId, std::shared_ptr<Template> blueprint,
                                   bool showSkipButton, BenchMarkId benchMarkId,
                                   std::shared_ptr<GameEntity> gameEntity)
    : BaseCeremony(CeremonyType::Cutscene),
      cutsceneId(cutsceneId),
      blueprint(std::move(blueprint)),
      showSkipButton(showSkipButton),
      gameEntity(std::move(gameEntity)) {
    benchMark.Start(std::make_shared<CutSceneBenchMark>(benchMarkId, cutsceneId));
}

UniqueId CutsceneCeremony::City() const {
    return UniqueId::Filter(Tags::CityName, cutsceneId);
}

void CutsceneCeremony::OnStartCeremony() {
    Broadcast(CutsceneViewEnter{});
    GameActionMessage::Broadcast<Tags::OpenCutscene>(Communicator(), {cutsceneId, City()});
}

// Synchronous, so that no frame is drawn between the cutscene's camera and the city's.
void CutsceneCeremony::OnStatusChange(CeremonyStatus) {
    // The status is asked for because the parameter holds the old one; a change to another status
    // leaves the camera alone.
    if (GetCeremonyStatus() == CeremonyStatus::Complete)
        Send(Synchronous(EnableCamera{.cameraId = UniqueId::Create<Tags::CityGameCamera>()}));
}

void CutsceneCeremony::OnCleanCeremony() {
    benchMark.Stop();
    Broadcast(CutsceneViewExit{});
    GameActionMessage::Broadcast<Tags::CloseCutscene>(Communicator(), {cutsceneId, City()});
}

}  // namespace Velmora
