#include "engine/sound/sound_assets.h"

#include "engine/assets/authored_kind.h"
#include "engine/sound/sound_mixer.h"
#include "engine/sound/synthesizer.h"

namespace Velmora {

namespace {

struct Recipe {
    const char* name;
    double seconds;
    void (*compose)(Synthesizer&);
    int rate = 44100;
};

void ComposeMusic(Synthesizer& music) {
    // Four bars of eight quavers at 120 beats a minute, twice: once alone and once with a tune above.
    constexpr double Quaver = 0.25;
    const Synthesizer::Tone harp{.seconds = 1.1, .volume = 0.16f, .brightness = 0.3f};
    const Synthesizer::Tone bass{.seconds = 1.9, .volume = 0.22f, .attack = 0.03f};
    const Synthesizer::Tone flute{.seconds = 0.9, .volume = 0.13f, .attack = 0.06f};
    for (const double start : {0.0, 8.0}) {
        music.Play(
            "C4 G4 E5 G4 C5 G4 E5 G4 A3 E4 C5 E4 A4 E4 C5 E4 "
            "F3 C4 A4 C4 F4 C4 A4 C4 G3 D4 B4 D4 G4 D4 B4 D4",
            start, Quaver, harp);
        music.Play("C3 A2 F2 G2", start, 8 * Quaver, bass);
    }
    music.Play("E5 - G5 - C6 - B5 G5 A5 - - E5 C5 - D5 E5 F5 - A5 - G5 - F5 - D5 - - - G5 - - -", 8, Quaver,
               flute);
}

void ComposeAmbience(Synthesizer& air) {
    // A breeze in two waves and a few birds.
    air.AddNoise(0, 8, 0.1f, 0.97f, 0.5f).AddNoise(6, 8, 0.1f, 0.97f, 0.5f);
    for (const double start : {1.2, 1.45, 5.1, 8.3, 8.5, 8.7}) {
        air.Add({.start = start,
                 .seconds = 0.14,
                 .pitch = 2600,
                 .endPitch = 3700,
                 .volume = 0.05f,
                 .attack = 0.03f});
    }
}

constexpr Recipe recipes[] = {
    {"Button", 0.09,
     [](Synthesizer& sound) {
         sound.Add({.seconds = 0.09, .pitch = 620, .endPitch = 880, .volume = 0.5f, .brightness = 0.2f});
     }},
    {"Coin", 0.5,
     [](Synthesizer& sound) {
         sound.Play("B5 E6", 0, 0.07, {.seconds = 0.4, .volume = 0.35f, .brightness = 0.8f});
     }},
    {"Lift", 0.2,
     [](Synthesizer& sound) {
         sound.Add({.seconds = 0.2, .pitch = 260, .endPitch = 640, .volume = 0.45f, .attack = 0.02f});
     }},
    {"Land", 0.35,
     [](Synthesizer& sound) {
         sound.Add({.seconds = 0.3, .pitch = 150, .endPitch = 55, .volume = 0.9f})
             .AddNoise(0, 0.12, 0.3f, 0.8f);
     }},
    {"Refuse", 0.3,
     [](Synthesizer& sound) {
         sound.Play("G3 E3", 0, 0.12, {.seconds = 0.18, .volume = 0.5f, .brightness = 0.9f});
     }},
    {"Whoosh", 0.45, [](Synthesizer& sound) { sound.AddNoise(0, 0.45, 0.5f, 0.85f, 0.6f); }},
    {"Reveal", 0.9,
     [](Synthesizer& sound) {
         sound.Play("C5 E5 G5 C6", 0, 0.08, {.seconds = 0.6, .volume = 0.25f, .brightness = 0.6f});
     }},
    {"Fanfare", 2.0,
     [](Synthesizer& sound) {
         const Synthesizer::Tone horn{.seconds = 0.9, .volume = 0.2f, .brightness = 0.7f, .attack = 0.02f};
         sound.Play("G4 G4 C5 - E5 - G5", 0, 0.14, horn).Play("C4 - C4 - G4 - C5", 0, 0.14, horn);
     }},
    {"Hammer", 0.5,
     [](Synthesizer& sound) {
         for (const double start : {0.0, 0.2}) {
             sound.Add({.start = start, .seconds = 0.12, .pitch = 420, .endPitch = 210, .volume = 0.6f});
             sound.AddNoise(start, 0.03, 0.5f, 0.5f);
         }
     }},
    {"Tick", 0.04, [](Synthesizer& sound) { sound.Add({.seconds = 0.04, .pitch = 1800, .volume = 0.3f}); }},
    {"Music", 16, ComposeMusic, 22050},
    {"Ambience", 12, ComposeAmbience, 22050},
};

}  // namespace

void AddSoundAssets(Assets& assets) {
    assets.AddKind<SoundClip>({".wav"}, [](const std::string& path) { return SoundClip::Load(path); });
    AddAuthoredKind<SoundMixer>(assets, ".mixer.yaml", [](const TextNode& text, const std::string&) {
        return SoundMixer::Read(text);
    });
    for (const Recipe& recipe : recipes) {
        assets.AddMaker<SoundClip>("Sounds/" + std::string(recipe.name), [&recipe] {
            return std::make_shared<SoundClip>(recipe.name, recipe.seconds, [&recipe] {
                Synthesizer synthesizer(recipe.seconds, recipe.rate);
                recipe.compose(synthesizer);
                return synthesizer.Finish();
            });
        });
    }
}

}  // namespace Velmora
