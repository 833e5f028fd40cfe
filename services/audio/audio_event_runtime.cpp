/*
 * Runs posted sound events on pooled sound sources. AddAction turns each action into a single or a
 * sequence, Command starts a change of status, and Update, called for each frame, moves fades,
 * places and sequences on until it returns false. Stop and Pause change the status at once, which
 * begins the fade, but reach the sources only when the longest fade of the singles is over. The
 * sources go back to the pool through Release.
 */
#include "services/audio/audio_event_runtime.h"

#include "engine/app/application.h"
#include "engine/maths/random.h"
#include "engine/scene/world.h"
#include "engine/sound/sound_clip.h"

namespace Velmora {

using enum AudioMediaStatus;

// The parent counts only when a source is made; a reused one stays on the object it has.
Ref<SoundSource> AudioSourcePool::Acquire(SceneObject& parent) {
    if (available.empty()) {
        const std::string name = "AudioSourcePool_" + std::to_string(++made);
        return &Application::Current().GetWorld().Create(name, &parent).Add<SoundSource>();
    }
    const Ref<SoundSource> source = available.back();
    available.pop_back();
    return source;
}

void AudioSourcePool::Release(Ref<SoundSource> source) {
    source->Stop();
    source->clip = nullptr;
    source->group = nullptr;
    // Update moves a source only if there is a place, so without this the next sound without one
    // would be heard from the old spot.
    source->GetTransform().SetLocalPosition({0, 0, 0});
    available.push_back(source);
}

// A pooled source still has the values of its last sound, so they are set anew here.
AudioRuntime::AudioRuntime(const AudioData& data, float silence, Ref<SoundSource> source)
    : data(&data), silence(silence), source(source) {
    source->clip = data.clip;
    source->group = data.mixerGroup;
    source->loop = data.loop;
    source->pitch = data.pitch;
    source->priority = data.priority;
    source->spatialBlend = data.spatialBlend;
    source->dopplerLevel = data.settings3D.dopplerLevel;
    source->minDistance = data.settings3D.minDistance;
    source->maxDistance = data.settings3D.maxDistance;
    source->rollOff = data.settings3D.rollOffMode;
    source->volume = 0;  // until its first update
    if (source->rollOff == RollOff::Custom) source->customRollOff = data.settings3D.rollOffCustomCurve;
}

// A clip of 2 s with silences of 0.5 and 1 lasts 3.5 s.
double AudioRuntime::GetLength() const {
    return data->clip->Length() + data->silence + silence;
}

// The samples aren't loaded here: the output asks for them, so a run without one computes nothing.
void AudioRuntime::Execute(AudioMediaStatus status, bool isDelayed) {
    isPaused = status == Pause;
    switch (status) {
        case Play:
            timeProgression = 0;  // the silences of a looping sequence count in every round
            return source->PlayAfter(isDelayed ? data->delay : 0);
        case Pause:
            return source->Pause();
        case Resume:
            return source->Resume();
        case Stop:
            source->Stop();
            // Skips the silence that is left, so that the next Update can report the end.
            timeProgression = GetLength();
            if (data->unloadWhenStopped) data->clip->UnloadSamples();
    }
}

bool AudioRuntime::Update(AudioMediaStatus status, double sinceStatus, const std::optional<Vector3>& place) {
    const auto& [curve, duration] = data->fadeParameters[status];
    const float end = status == Play || status == Resume ? 1 : 0;
    // With a linear play fade of 2 s and a volume of 0.8, the volume after 0.5 s is 0.25 * 0.8 =
    // 0.2. A duration of 0 goes straight to the end value and never divides.
    const float fade = sinceStatus < duration ? curve.At(static_cast<float>(sinceStatus / duration)) : end;
    source->volume = limitAttenuation * fade * data->volume;
    if (place) source->GetTransform().SetPosition(*place);

    if (!isPaused) timeProgression += Application::Current().GetClock().DeltaTime();
    // Both must be over: a looping clip outlasts its length, and the silence outlasts the clip.
    if (source->IsPlaying() || timeProgression < GetLength()) return true;
    if (data->unloadWhenStopped) data->clip->UnloadSamples();
    return false;
}

void AudioSequence::Execute(AudioMediaStatus newStatus, double time) {
    status = newStatus;
    fadeStartTime = time;
    if (status == Stop) {
        // Stop goes to all elements, while the other commands concern only the current one.
        for (AudioRuntime& audio : audios) audio.Execute(Stop);
        isPlaying = false;
        return;
    }
    if (status == Play) {
        index = 0;
        isPlaying = true;
    }
    audios[index].Execute(status, false);
}

bool AudioSequence::Update(const std::optional<Vector3>& place, double time) {
    if (!isPlaying) return false;
    // The update comes first in the test, so that volume and place are set even while paused.
    if (audios[index].Update(status, time - fadeStartTime, place) || status == Pause) return true;
    if (index + 1 == audios.size() && !isLooping) {
        Execute(Stop, time);
        return false;
    }
    // After the last of three, index 2 becomes 0 again.
    index = (index + 1) % audios.size();
    audios[index].Execute(Play, false);
    // A source starts with volume 0, so it is updated in the same frame. The fade still counts
    // from the start of the sequence: after a first clip of 2 s, a 4 s fade goes on at its half.
    audios[index].Update(status, time - fadeStartTime, place);
    return true;
}

void AudioEventRuntime::AddAction(const AudioContainer& action, AudioSourcePool& pool,
                                  SceneObject& sourceParent) {
    // Sounds have a generator of their own: how many were played must not change what the game draws.
    static Random random(1);
    if (action.type == ContainerTypes::Single) {
        // The runtime keeps a pointer to this data, so the action must belong to the event that
        // parent holds.
        const AudioData& data = action.data[random.Range(0, static_cast<int>(action.data.size()))];
        singles.emplace_back(data, action.silence, pool.Acquire(sourceParent));
        return;
    }
    AudioSequence sequence{.isLooping = action.isLooping};
    for (const AudioData& data : action.data)
        sequence.audios.emplace_back(data, 0, pool.Acquire(sourceParent));
    const int count = static_cast<int>(sequence.audios.size());
    // Each place draws from itself and those after it. This happens once, so a looping sequence
    // repeats the same order in every round.
    for (int i = 0; action.isRandom && i < count; ++i)
        std::swap(sequence.audios[i], sequence.audios[random.Range(i, count)]);
    sequences.push_back(std::move(sequence));
}

// The pointers lead into the vectors, so adding an action may make them invalid.
std::vector<AudioRuntime*> AudioEventRuntime::Audios() {
    std::vector<AudioRuntime*> audios;
    for (AudioSequence& sequence : sequences)
        for (AudioRuntime& audio : sequence.audios) audios.push_back(&audio);
    for (AudioRuntime& audio : singles) audios.push_back(&audio);
    return audios;
}

void AudioEventRuntime::Command(AudioMediaStatus command, double time) {
    // What was stopped stays stopped, and its fade isn't begun again at full volume.
    if (status == Stop) return;
    status = command;
    fadeStartTime = fadeEndTime = time;
    if (command == Play || command == Resume) {
        onFadeFinished.reset();  // a pause that is still fading out
        return Execute(command, time);
    }
    // Stop fades of 0.5 and 2 s put the end 2 s from now, so no single is cut off. Sequences don't
    // count here.
    for (const AudioRuntime& single : singles)
        fadeEndTime = std::max(fadeEndTime, time + single.Data().fadeParameters[command].duration);
    onFadeFinished = command;
}

void AudioEventRuntime::Execute(AudioMediaStatus command, double time) {
    for (AudioSequence& sequence : sequences) sequence.Execute(command, time);
    for (AudioRuntime& single : singles) single.Execute(command);
}

bool AudioEventRuntime::Update(double time) {
    if (target) place = target->GetTransform().Position();
    bool isPlaying = false;
    // |= doesn't skip its right side, so each sound is updated even when an earlier one still
    // plays.
    for (AudioSequence& sequence : sequences) isPlaying |= sequence.Update(place, time);
    for (AudioRuntime& single : singles) isPlaying |= single.Update(status, time - fadeStartTime, place);
    // The pending command is cleared before it is carried out, so it runs once. Since the time
    // must be past the end, a stop without a fade waits for a later time too.
    if (onFadeFinished && time > fadeEndTime) Execute(*std::exchange(onFadeFinished, std::nullopt), time);
    return isPlaying || status == Pause;
}

}  // namespace Velmora
