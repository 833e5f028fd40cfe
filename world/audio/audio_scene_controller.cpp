/*
 * Starts the scene's sound events when the city is ready and stops them when the session closes or
 * the object is destroyed. In between, each update turns the main camera's height into a share
 * from 0 to 1 and sends it to the audio service if it has moved far enough.
 */
#include "world/audio/audio_scene_controller.h"

#include "engine/assets/field_kinds.h"
#include "engine/rendering/camera.h"
#include "messages/game_session.h"
#include "messages/world_map_intro.h"
#include "services/audio/audio_components.h"
#include "world/camera/camera_target_settings.h"

namespace Velmora {

void AudioSceneController::SetupCommunicatorCallback() {
    // A city that comes back from a mini-game has no introduction.
    OnAny<MapIntroFinished, GameLoadingUnloadMinigameFinishedNotice>(&AudioSceneController::PlayEvents);
    On<GameSessionClose>(&AudioSceneController::StopEvents);
}

void AudioSceneController::PlayEvents() {
    // Either message may start the sounds; a second one before StopEvents must not post them
    // twice.
    if (std::exchange(gameSessionStarted, true)) return;
    for (const auto& component : Object().GetAllBelow<AudioEventComponent>()) {
        component->Post();
        eventPlayed.push_back(component->EventId());
    }
    // Forgetting the last value makes the next update send the altitude even if the camera hasn't
    // moved.
    previousAltitude.reset();
}

void AudioSceneController::StopEvents() {
    // The list is emptied as it is read, so stopping again on destruction finds nothing left.
    for (const AudioEventReference& event : std::exchange(eventPlayed, {})) AudioService::Stop(event);
    gameSessionStarted = false;
}

void AudioSceneController::OnUpdate() {
    if (!gameSessionStarted || !cameraTargetSettings) return;
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const float lowest = cameraTargetSettings->minZoom, highest = cameraTargetSettings->maxZoom;
    // With zoom limits of 10 and 30, a height of 25 gives 0.75. The limits must differ.
    const float altitude =
        std::clamp((camera->GetTransform().Position().y - lowest) / (highest - lowest), 0.0f, 1.0f);
    // Compared with the value last sent, not that of the last frame, so a slow drift adds up and
    // gets through in the end.
    if (previousAltitude && std::abs(altitude - *previousAltitude) <= altitudeStep) return;
    previousAltitude = altitude;
    AudioService::SetGameParameter(altitudeParameter, altitude);
}

void AudioSceneController::Describe(Description& controller) {
    using Self = AudioSceneController;
    controller.Add<&Self::cameraTargetSettings, &Self::altitudeParameter, &Self::altitudeStep>();
}

}  // namespace Velmora
