#pragma once

#include <optional>

#include "services/audio/audio_data.h"

namespace Velmora {

// Sound sources on objects of their own, made when none is free.
class AudioSourcePool {
public:
    Ref<SoundSource> Acquire(SceneObject& parent);
    void Release(Ref<SoundSource> source);

private:
    std::vector<Ref<SoundSource>> available;
    int made = 0;
};

// One clip on one source.
class AudioRuntime {
public:
    AudioRuntime(const AudioData& data, float silence, Ref<SoundSource> source);

    const AudioData& Data() const { return *data; }
    const Ref<SoundSource>& Source() const { return source; }
    double TimeProgression() const { return timeProgression; }
    double GetLength() const;
    void SetAudible(bool audible) { limitAttenuation = audible ? 1 : 0; }

    void Execute(AudioMediaStatus status, bool isDelayed = true);
    // Sets volume and place for this frame. Returns whether it still plays.
    bool Update(AudioMediaStatus status, double sinceStatus, const std::optional<Vector3>& place);

private:
    const AudioData* data;  // the running event keeps it alive
    float silence;
    Ref<SoundSource> source;
    float limitAttenuation = 1;
    double timeProgression = 0;
    bool isPaused = false;
};

// Clips in a row. It has no fade of its own when it is stopped or paused.
struct AudioSequence {
    std::vector<AudioRuntime> audios;
    bool isLooping = false;
    bool isPlaying = false;
    std::size_t index = 0;
    AudioMediaStatus status = AudioMediaStatus::Play;
    double fadeStartTime = 0;

    void Execute(AudioMediaStatus newStatus, double time);
    bool Update(const std::optional<Vector3>& place, double time);
};

// One posted event, from its post to its end.
class AudioEventRuntime {
public:
    std::uint32_t id = 0;
    std::string eventId;
    std::shared_ptr<const AudioEvent> parent;
    Ref<SceneObject> target;
    std::optional<Vector3> place;  // the target's last one, which outlives it
    bool rewindSnapshotIfStopped = false;
    std::vector<AudioRuntime> singles;
    std::vector<AudioSequence> sequences;

    AudioMediaStatus MediaStatus() const { return status; }
    void AddAction(const AudioContainer& action, AudioSourcePool& pool, SceneObject& sourceParent);
    // The elements of the sequences, then the singles.
    std::vector<AudioRuntime*> Audios();

    void Command(AudioMediaStatus command, double time);
    // Returns false once everything is over.
    bool Update(double time);

private:
    void Execute(AudioMediaStatus command, double time);

    AudioMediaStatus status = AudioMediaStatus::Play;
    double fadeStartTime = 0, fadeEndTime = 0;
    std::optional<AudioMediaStatus> onFadeFinished;
};

}  // namespace Velmora
