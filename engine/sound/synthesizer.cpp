/*
 * Builds up a stretch of sound as floating-point samples and turns it into 16-bit ones at the end.
 * Notes written as text become pitches, pitches become tones, and tones and noise are summed into
 * one buffer whose length is fixed on construction. Places past the end wrap round by modulo, so
 * the buffer needs at least one sample before anything is added. Sums may go beyond 1 on the way,
 * because the limit is applied only in Finish.
 */
#include "engine/sound/synthesizer.h"

#include <numbers>
#include <sstream>

#include "engine/base/error.h"
#include "engine/maths/rounding.h"

namespace Velmora {

namespace {

constexpr double Turn = 2 * std::numbers::pi;

// The place in the names is the number of half-tones above C, and pitches are counted from A4 at
// 440 Hz: F#5 is 5 + 1 - 9 + 12 = 9 half-tones up, about 740 Hz. The octave is the last character
// alone.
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
    // A minute of music has millions of samples, so the wave is a point that is turned step by step, and its
    // partials and their fading come from products: no sine or power is taken per sample.
    const double step = Turn * tone.pitch / rate, stepChange = Turn * slide / rate / count;
    const double changeCos = std::cos(stepChange), changeSin = std::sin(stepChange);
    const double dimming = std::exp(-2.0 / count), attackSamples = tone.attack * rate;
    double stepCos = std::cos(step), stepSin = std::sin(step), cos = 1, sin = 0, shine = 1;
    const auto turn = [](double& x, double& y, double byCos, double bySin) {
        const double turned = x * byCos - y * bySin;
        y = x * bySin + y * byCos;
        x = turned;
    };
    for (std::size_t i = 0, place = first % values.size(); i < count; ++i, shine *= dimming) {
        turn(cos, sin, stepCos, stepSin);
        turn(stepCos, stepSin, changeCos, changeSin);
        // Higher partials are what makes it bright, and they fade first.
        const double second = 2 * cos * sin, third = 2 * cos * second - sin,
                     fourth = 2 * cos * third - second;
        // The partial numbered n fades with the nth power of shine, which itself falls to about
        // 0.14 by the end of the tone.
        const double partials = shine * shine * (second / 2 + shine * (third / 3 + shine * fourth / 4));
        const double left = 1 - static_cast<double>(i) / count;
        // An attack of 0 takes the other branch, so nothing is divided by it.
        const double fade = (i < attackSamples ? i / attackSamples : 1) * left * left;
        values[place] += static_cast<float>((sin + partials * tone.brightness) * fade) * tone.volume;
        if (++place == values.size()) place = 0;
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
        // Smoothing weakens the noise by the root of (1 - softness) / (1 + softness), and the
        // division makes up for most of that. Softness must stay below 1.
        values[(first + i) % values.size()] += smooth * swell * swell * volume / std::sqrt(1 - softness);
    }
    return *this;
}

Synthesizer& Synthesizer::Play(std::string_view notes, double start, double seconds, Tone tone) {
    std::istringstream words{std::string(notes)};
    // The start moves on in the loop's header, so that a rest takes up its time too. With half a
    // second a note, the F#5 of "C4 E4 - F#5" begins at 1.5.
    for (std::string note; words >> note; start += seconds) {
        if (note == "-") continue;
        tone.start = start;
        tone.pitch = PitchOf(note);
        Add(tone);
    }
    return *this;
}

void Synthesizer::CheckNotes(std::string_view notes) {
    std::istringstream words{std::string(notes)};
    for (std::string note; words >> note;)
        if (note != "-") PitchOf(note);
}

SoundSamples Synthesizer::Finish() const {
    SoundSamples samples{.rate = rate};
    samples.values.reserve(values.size());
    // The bend keeps loud sums within 16 bits without a hard edge: 0.5 becomes about 15142, and 3
    // still stays below 32767.
    for (const float value : values) samples.values.push_back(Round<std::int16_t>(std::tanh(value) * 32767));
    return samples;
}

}  // namespace Velmora
