/*
 * Takes a cutscene from its start to a single end. A skip moves the timeline to its end instead of
 * ending anything itself, so that it leaves through the director's stopped signal like a full run,
 * and EndCutscene then cleans up and tells whoever started it.
 */
#include "screens/cutscenes/cutscene.h"

#include "core/loading/loading_messages.h"
#include "engine/animation/director.h"
#include "engine/scene/field_kinds.h"
#include "messages/camera.h"
#include "messages/world_map_intro.h"
#include "world/camera/camera_service.h"

namespace Velmora {

void Cutscene::StartCutscene(std::shared_ptr<CutsceneCeremony> played, std::function<void()> onComplete,
                             Ref<SceneObject> anchor) {
    ceremony = std::move(played);
    onCutsceneComplete = std::move(onComplete);
    cutsceneAnchor = anchor;
    OnStartCutscene();
}

void Cutscene::EndCutscene() {
    if (std::exchange(hasEnded, true)) return;
    // OnEndCutscene may destroy this object, so the callback moves to a local first and no member
    // is touched afterwards.
    const auto complete = std::move(onCutsceneComplete);
    OnEndCutscene();
    if (complete) complete();
}

void AnimatedCutscene::OnStartCutscene() {
    Send(DisableCamera{.cameraId = UniqueId::Create<Tags::CityGameCamera>()});
    playableDirector = Object().Get<Director>();
    // Connected before Play, so that even a very short timeline can't stop unheard.
    playableDirector->stopped.Add(this, [this] { EndCutscene(); });
    playableDirector->Play(Director::AtEnd::Stop);
    playableDirector->Evaluate();
}

void AnimatedCutscene::OnSkipCutscene() {
    playableDirector->SetTime(playableDirector->Length());
}

void MapIntroCutscene::Describe(Description& cutscene) {
    using Self = MapIntroCutscene;
    cutscene.Add<&Self::mapIntroMusic, &Self::introEndEvent>();
}

// Calls the base's ending directly, which destroys the object without MapIntroFinished, the end
// sound or the completion callback. OnDestroyed still stops the music.
void MapIntroCutscene::SetupCommunicatorCallback() {
    // Nobody waits for the flight any more.
    OnAny<GameLoadingNeedRestart, GameLoadingChangeContextNotice>(
        [this] { AnimatedCutscene::OnEndCutscene(); });
}

void MapIntroCutscene::OnDestroyed() {
    AudioService::Stop(musicSwitchEvent);
}

void MapIntroCutscene::OnStartCutscene() {
    AnimatedCutscene::OnStartCutscene();
    musicSwitchEvent = AudioService::Post(mapIntroMusic);
}

void MapIntroCutscene::OnEndCutscene() {
    AudioService::Stop(musicSwitchEvent);
    AudioService::Post(introEndEvent);
    Broadcast(MapIntroFinished{});
    // Comes last because it destroys the object whose fields are used above.
    AnimatedCutscene::OnEndCutscene();
}

void CityCameraAnchor::OnLateUpdate() {
    const auto cameras = CameraService::ExistingInstance();
    const CameraServiceProvider* city = cameras ? cameras->GetFirstValidProvider() : nullptr;
    if (!city) return;
    GetTransform().SetPosition(city->GetTransform().Position());
    GetTransform().SetRotation(city->GetTransform().Rotation());
}

}  // namespace Velmora
