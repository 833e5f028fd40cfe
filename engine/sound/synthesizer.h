#pragma once

#include <string_view>
#include <vector>

#include "engine/maths/random.h"
#include "engine/sound/sound_clip.h"

namespace Velmora {

// Composes the game's simple sounds from tones and noise, each laid over what is there already. What reaches
// past the end goes on at the beginning, so that music can be repeated without a seam.
class Synthesizer {
public:
    explicit Synthesizer(double seconds, int rate = 44100);

    struct Tone {
        double start = 0;
        double seconds = 0.1;
        double pitch = 440;   // in Hertz
        double endPitch = 0;  // slides there; 0 stays
        float volume = 0.5f;
        float brightness = 0;  // from a flute (0) to a bell (1)
        float attack = 0.005f;
    };
    Synthesizer& Add(const Tone& tone);

    // Rushing air: dull at a softness near 1, hissing near 0. It swells up to its peak (a share of its time).
    Synthesizer& AddNoise(double start, double seconds, float volume, float softness, float peak = 0);

    // Notes such as "C4 E4 - F#5", one every so many seconds; "-" is a rest.
    Synthesizer& Play(std::string_view notes, double start, double seconds, Tone tone);
    static void CheckNotes(std::string_view notes);  // throws what Play would

    SoundSamples Finish() const;

private:
    int rate;
    std::vector<float> values;
    Random random{7};
};

}  // namespace Velmora
