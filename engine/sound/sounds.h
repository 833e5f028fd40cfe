#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/maths/vector.h"
#include "engine/sound/sound_source.h"

namespace Velmora {

// One sound as it has to be heard in this frame.
struct Voice {
    std::int64_t id = 0;  // the same for as long as one Play lasts
    SoundClip* clip = nullptr;
    double time = 0;
    bool loop = false;
    float volume = 1;
    float pitch = 1;
    Vector3 direction{0, 0, 1};  // as the listener sees it: right, up, forward
};

// Makes sounds audible. It is told the whole picture once a frame, and has no part in what the game knows.
class SoundOutput {
public:
    virtual ~SoundOutput() = default;
    virtual void Hear(std::span<const Voice> voices) = 0;
};

// All sources that play: Application::Get<Sounds>(). They are heard from the main camera. Without an output
// everything goes on the same, in silence.
class Sounds {
public:
    static constexpr int MostVoices = 48;

    Sounds();
    void SetOutput(std::unique_ptr<SoundOutput> newOutput) { output = std::move(newOutput); }

    std::vector<Ref<SoundSource>> Playing() const { return playing; }

private:
    friend class SoundSource;
    void Advance();
    void Hear();

    std::unique_ptr<SoundOutput> output;
    std::vector<Ref<SoundSource>> playing;
    std::vector<Ref<SoundSource>> walked;  // a copy for each frame's passes, which keeps its memory
    std::vector<Voice> voices;
    Vector3 listener{0, 0, 0};  // the last main camera's place, when there is none now
    Quaternion facing = NoRotation;
};

}  // namespace Velmora
