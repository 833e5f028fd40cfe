/*
 * Runs all playing sources through two steps of the frame: Advance moves their time, and Hear
 * picks the voices for the output. Both walk a copy of the list, and only Advance is needed for
 * the sounds to go on and end.
 */
#include "engine/sound/sounds.h"

#include "engine/app/application.h"
#include "engine/rendering/camera.h"

namespace Velmora {

Sounds::Sounds() {
    Application::Current().At(FrameStep::Deliveries).Add([this] { Advance(); });
    Application::Current().At(FrameStep::Render).Add([this] { Hear(); });
}

void Sounds::Advance() {
    const double seconds = Application::Current().GetClock().UnscaledDeltaTime();
    // A source that reaches its end calls Stop, which erases it from the playing list; walking
    // that list itself would break the loop.
    walked = playing;
    for (const Ref<SoundSource>& source : walked) source->Advance(seconds);
}

void Sounds::Hear() {
    if (!output) return;
    // The empty list ends the output's voices. Afterwards they are asked for again with the time
    // their sources have then.
    if (Application::Current().IsPaused()) return output->Hear({});
    if (const Ref<Camera> camera = Camera::Main()) {
        listener = camera->GetTransform().Position();
        facing = camera->GetTransform().Rotation();
    }
    const auto seconds = static_cast<float>(Application::Current().GetClock().UnscaledDeltaTime());
    auto& byImportance = walked = playing;
    // Sorts the copy, so the playing list keeps its order. Being stable, it lets the source that
    // started earlier win among equal priorities, and the choice doesn't flicker between frames.
    std::ranges::stable_sort(byImportance, {},
                             [](const Ref<SoundSource>& source) { return source->priority; });

    // What can't be heard goes on without a voice, and comes in where it is when it can be heard again.
    voices.clear();
    for (const Ref<SoundSource>& source : byImportance) {
        if (source->isPaused || source->delay > 0) continue;
        // Asked even when all voices are taken, because it also notes the distance for the next
        // frame's Doppler shift.
        const Voice voice = source->Hear(listener, facing, seconds);
        if (voice.volume > 0 && voice.pitch > 0 && voices.size() < MostVoices) voices.push_back(voice);
    }
    output->Hear(voices);
}

}  // namespace Velmora
