#include "engine/sound/synthesizer.h"

#include <numbers>
#include <sstream>

#include "engine/base/error.h"
#include "engine/maths/rounding.h"

namespace Velmora {

namespace {

constexpr double Turn = 2 * std::numbers::pi;

double PitchOf(std::string_view note) {
    static constexpr std::string_view names = "C D EF G A B";  // a place for each half-tone
    const auto halfTone = names.find(note.front());
    if (halfTone == std::string_view::npos || note.front() == ' ' || note.size() < 2)
        throw ArgumentError("There is no note '" + std::string(note) + "'");
    const int sharp = note[1] == '#';
    const int octave = note.back() - '0';
    return 440 * std::exp2((static_cast<int>(halfTone) + sharp - 9 + 12 * (octave - 4)) / 12.0);
}

}  // namespace

Synthesizer::Synthesizer(double seconds, int rate) : rate(rate), values(Round<std::size_t>(seconds * rate)) {}

Synthesizer& Synthesizer::Add(const Tone& tone) {
    const double slide = tone.endPitch > 0 ? tone.endPitch - tone.pitch : 0;
    const auto first = Round<std::size_t>(tone.start * rate), count = Round<std::size_t>(tone.seconds * rate);
    double angle = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const double time = static_cast<double>(i) / rate, share = time / tone.seconds;
        angle += Turn * (tone.pitch + slide * share) / rate;
        // Higher partials are what makes it bright, and they fade first.
        double value = std::sin(angle);
        for (int partial = 2; partial <= 4; ++partial)
            value += std::sin(angle * partial) * tone.brightness * std::exp(-share * partial * 2) / partial;
        const double fade = std::min(time / tone.attack, 1.0) * (1 - share) * (1 - share);
        values[(first + i) % values.size()] += static_cast<float>(value * fade) * tone.volume;
    }
    return *this;
}

Synthesizer& Synthesizer::AddNoise(double start, double seconds, float volume, float softness, float peak) {
    const auto first = Round<std::size_t>(start * rate), count = Round<std::size_t>(seconds * rate);
    float smooth = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(count);
        smooth = smooth * softness + random.Range(-1.0f, 1.0f) * (1 - softness);
        const float swell = share < peak ? share / peak : (1 - share) / (1 - peak);
        values[(first + i) % values.size()] += smooth * swell * swell * volume / std::sqrt(1 - softness);
    }
    return *this;
}

Synthesizer& Synthesizer::Play(std::string_view notes, double start, double seconds, Tone tone) {
    std::istringstream words{std::string(notes)};
    for (std::string note; words >> note; start += seconds) {
        if (note == "-") continue;
        tone.start = start;
        tone.pitch = PitchOf(note);
        Add(tone);
    }
    return *this;
}

SoundSamples Synthesizer::Finish() const {
    SoundSamples samples{.rate = rate};
    samples.values.reserve(values.size());
    for (const float value : values) samples.values.push_back(Round<std::int16_t>(std::tanh(value) * 32767));
    return samples;
}

}  // namespace Velmora
