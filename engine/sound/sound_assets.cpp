/*
 * Turns asset files into clips and mixers. A recording goes straight to SoundClip, while a recipe
 * is parsed and checked at once into layers, which a closure keeps. When the clip's samples are
 * needed, that closure lets each layer add itself to a new Synthesizer and returns the finished
 * result. Mistakes in the text therefore show on loading, and the costly part waits.
 */
#include "engine/sound/sound_assets.h"

#include "engine/assets/authored_kind.h"
#include "engine/sound/sound_mixer.h"
#include "engine/sound/synthesizer.h"

namespace Velmora {

namespace {

template <class T>
T NumberOr(const TextNode& text, std::string_view name, T otherwise) {
    // The type of the fallback decides the type of the result, so an int fallback cuts off a
    // fraction in the text.
    const TextNode* entry = text.Find(name);
    return entry ? static_cast<T>(entry->AsNumber()) : otherwise;
}

// One part of a recipe: a tone, a row of notes or a noise, at one or more moments.
struct Layer {
    std::vector<double> starts;
    Synthesizer::Tone tone;
    std::string notes;
    double every = 0;
    float softness = -1;  // of a noise; below 0 for tones
    float peak = 0;

    // Each value falls back to what the field holds already, so a missing entry keeps the default
    // of Tone or Layer.
    explicit Layer(const TextNode& text) {
        text.AllowEntries({"at", "seconds", "volume", "pitch", "endPitch", "brightness", "attack", "notes",
                           "every", "noise", "peak"});
        // Takes one number or a list: "at: [0, 0.5]" adds the part twice, and without the entry it
        // is added once, at 0.
        if (const TextNode* at = text.Find("at")) {
            for (const TextNode& start : at->OneOrMany()) starts.push_back(start.AsNumber());
        } else {
            starts.push_back(0);
        }
        tone.seconds = NumberOr(text, "seconds", tone.seconds);
        tone.pitch = NumberOr(text, "pitch", tone.pitch);
        tone.endPitch = NumberOr(text, "endPitch", tone.endPitch);
        tone.volume = NumberOr(text, "volume", tone.volume);
        tone.brightness = NumberOr(text, "brightness", tone.brightness);
        tone.attack = NumberOr(text, "attack", tone.attack);
        notes = text.WordOr("notes", "");
        every = NumberOr(text, "every", every);
        softness = NumberOr(text, "noise", softness);
        peak = NumberOr(text, "peak", peak);
        if (tone.seconds <= 0 || every < 0 || std::ranges::any_of(starts, [](double at) { return at < 0; }))
            text.Fail("a part has a length, and doesn't begin before its sound");
        // Notes are checked now, while the text is at hand to say where the mistake is. They are
        // played only when the samples are computed.
        try {
            Synthesizer::CheckNotes(notes);
        } catch (const ArgumentError& error) {
            text.Fail(error.what());
        }
    }

    // Noise goes before notes, and notes before a plain tone, when a part has several of them.
    // Only the plain tone takes its start from the tone itself, so a copy is changed and the layer
    // stays as it was read; the other two get the start as an argument.
    void AddTo(Synthesizer& sound) const {
        for (Synthesizer::Tone timed = tone; const double start : starts) {
            timed.start = start;
            if (softness >= 0)
                sound.AddNoise(start, tone.seconds, tone.volume, softness, peak);
            else if (!notes.empty())
                sound.Play(notes, start, every, tone);
            else
                sound.Add(timed);
        }
    }
};

std::shared_ptr<SoundClip> ReadRecipe(const TextNode& text, const std::string& name) {
    text.AllowEntries({"seconds", "rate", "parts"});
    const double seconds = text.Require("seconds").AsNumber();
    const int rate = NumberOr(text, "rate", 44100);
    // There has to be at least one sample: 0.00001 seconds at 44100 make 0.441 and fail.
    if (seconds * rate < 1) text.Fail("a sound has a length and a rate");
    std::vector<Layer> layers;
    for (const TextNode& part : text.Require("parts").Items()) layers.emplace_back(part);
    // The closure owns the layers and doesn't change them, so the same sound can be computed again
    // after its samples were let go.
    return std::make_shared<SoundClip>(name, seconds, [seconds, rate, layers = std::move(layers)] {
        Synthesizer sound(seconds, rate);
        for (const Layer& layer : layers) layer.AddTo(sound);
        return sound.Finish();
    });
}

}  // namespace

void AddSoundAssets(Assets& assets) {
    // Static, because the reader below uses it without a capture and is called after this function
    // has returned.
    static const std::string RecipeEnding = ".sound.yaml";
    assets.AddKind<SoundClip>({".wav", RecipeEnding}, [](const std::string& path) {
        if (!path.ends_with(RecipeEnding)) return SoundClip::Load(path);
        // The ending has two parts, so the stem is taken twice: "Bell.sound.yaml" gives
        // "Bell.sound", then "Bell".
        return ReadRecipe(TextNode::Parse(ReadFile(path), path), Path(path).stem().stem().string());
    });
    AddAuthoredKind<SoundMixer>(assets, ".mixer.yaml", [](const TextNode& text, const std::string&) {
        return SoundMixer::Read(text);
    });
}

}  // namespace Velmora
