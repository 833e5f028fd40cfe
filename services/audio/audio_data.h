#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/base/ordered_map.h"
#include "engine/sound/sound_mixer.h"
#include "engine/sound/sound_source.h"

// What sound designers write: docs/sound.md has the grammar.

namespace Velmora {

enum class AudioMediaStatus { Play, Stop, Pause, Resume };
enum class AudioActionTypes { Play, Stop };
enum class ContainerTypes { Single, Sequence };

struct AudioFadingParameter {
    Curve curve;  // the share of the volume, from the fade's start (0) to its end (1)
    float duration = 0;
    static void Describe(Description& fade);
};

struct FadeParameters {
    AudioFadingParameter play{Curve::Linear(0, 0, 1, 1)}, stop{Curve::Linear(0, 1, 1, 0)};
    AudioFadingParameter pause = stop, resume = play;

    const AudioFadingParameter& operator[](AudioMediaStatus status) const;
    static void Describe(Description& fades);
};

struct Audio3DSettings {
    float dopplerLevel = 1;
    RollOff rollOffMode = RollOff::Logarithmic;
    float minDistance = 0, maxDistance = 500;
    Curve rollOffCustomCurve = Curve::EaseInOut(0, 1, 1, 0);
    static void Describe(Description& settings);
};

// One clip and how it is played.
struct AudioData {
    std::shared_ptr<SoundClip> clip;
    std::shared_ptr<const SoundGroup> mixerGroup;
    float volume = 1;
    int instancesLimit = 0;  // only so many of the newest are heard; 0 is no limit
    bool loop = false;
    float delay = 0;  // not in a sequence
    float pitch = 1;
    int priority = 128;
    float spatialBlend = 0;
    Audio3DSettings settings3D;
    FadeParameters fadeParameters;
    bool unloadWhenStopped = false;
    float silence = 0;  // seconds for which it goes on after its clip
    static void Describe(Description& data);
};

// What one action of an event plays: one of its data, drawn anew each time, or all of them in a row.
struct AudioContainer {
    static constexpr std::size_t LongestSequence = 10;

    ContainerTypes type = ContainerTypes::Single;
    std::vector<AudioData> data;
    float silence = 0;                         // of a single
    bool isRandom = false, isLooping = false;  // of a sequence

    bool IsValid() const;
    static void Describe(Description& container);
};

struct AudioSnapshotParameter {
    struct Parameter : WeightedSnapshot {
        static void Describe(Description& parameter);
    };
    std::vector<Parameter> parameters;
    float duration = 0;
    bool rollbackToLastSnapshotIfStopped = false;

    bool IsEmpty() const { return parameters.empty(); }
    bool IsValid() const;
    static void Describe(Description& snapshots);
};

struct AudioEventTrigger {
    std::string audioEvent;
    AudioActionTypes type = AudioActionTypes::Play;
    static void Describe(Description& trigger);
};

struct AudioGameParameterSetter {
    std::string parameter;
    float value = 0;
    static void Describe(Description& setter);
};

class AudioEvent {
public:
    std::vector<AudioContainer> actions;
    AudioSnapshotParameter snapshotParameter;
    std::vector<AudioGameParameterSetter> gameParameters;
    std::vector<AudioEventTrigger> onStarted, onFinished;

    bool IsValid() const;
    static void Describe(Description& event);
};

// Turns a game parameter, from 0 to 1, into a parameter of the mixer.
struct AudioParameterCurve {
    std::string parameter;
    Curve curve = Curve::Linear(0, 0, 1, 1);
    static void Describe(Description& control);
};

// A value that the game sets: a switch, the camera's altitude.
struct AudioGameParameter {
    float min = 0, max = 1, defaultValue = 0;
    std::vector<AudioParameterCurve> controlCurves;

    float GetNormalize(float value) const;
    void Apply(SoundMixer& mixer, float value) const;
    static void Describe(Description& parameter);
};

struct AudioSettings {
    std::shared_ptr<SoundMixer> mainAudioMixer;
    AudioSnapshotParameter entrySnapshot;
    int audioInstancesLimit = 32;  // only so many of the newest sounds are heard
    static void Describe(Description& settings);
};

// A file "Audio/<name>.bank.yaml". One whose name has a city's tag is loaded in that city only.
struct AudioBank {
    OrderedMap<std::string, std::shared_ptr<const AudioEvent>> events;
    OrderedMap<std::string, std::shared_ptr<const AudioGameParameter>> gameParameters;
    std::shared_ptr<const AudioSettings> settings;

    // A broken event is logged and left out.
    static std::shared_ptr<AudioBank> Read(const TextNode& text);
};

}  // namespace Velmora
