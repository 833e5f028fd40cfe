#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class SoundClip;
class SoundGroup;
struct Voice;

enum class RollOff { Logarithmic, Linear, Custom };

// Plays one sound at a time, at its object's place. Time runs for it as it does for the game, so it is heard,
// or not heard, for as long in a headless run as in the window.
class SoundSource : public Component {
public:
    std::shared_ptr<SoundClip> clip;
    std::shared_ptr<const SoundGroup> group;
    bool loop = false;
    float volume = 1;
    float pitch = 1;     // 2 is an octave higher and takes half the time
    int priority = 128;  // when too much is to be heard: 0 goes first, 256 last

    // How much its place counts: from 0, the same everywhere, to 1. It is loudest up to the smallest
    // distance.
    float spatialBlend = 0;
    float minDistance = 1;
    float maxDistance = 500;
    RollOff rollOff = RollOff::Logarithmic;
    Curve customRollOff;  // the volume from 0, right here, to 1, at the largest distance
    float dopplerLevel = 1;

    void Play() { PlayAfter(0); }  // from the beginning
    void PlayAfter(float seconds);
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const { return isPlaying && !isPaused; }  // also during its delay
    double Time() const { return time; }                       // in the clip

    void OnDisabled() override { Stop(); }
    static void Describe(Description& source);

private:
    friend class Sounds;
    void Advance(double seconds);
    Voice Hear(const Vector3& listener, const Quaternion& facing, float seconds);
    float VolumeAt(float distance) const;

    bool isPlaying = false;
    bool isPaused = false;
    double delay = 0;
    double time = 0;
    std::int32_t playCount = 0;
    float lastDistance = -1;  // below 0 before it was heard
};

}  // namespace Velmora
