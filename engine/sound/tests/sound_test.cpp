/*
 * Checks playback times, mixers, heard loudness and the reading of sound assets without a real
 * loudspeaker. The fixture steps an application by hand, so the results follow from the seconds
 * given and not from a clock. Tests of loudness add an output that writes to memory, whose samples
 * are then measured. The last test works without the fixture, on files that it writes to a
 * temporary folder.
 */
#include <gmock/gmock.h>

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/files/temporary_folder.h"
#include "engine/rendering/camera.h"
#include "engine/scene/world.h"
#include "engine/sound/open_al_output.h"
#include "engine/sound/sound_assets.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_mixer.h"

namespace Velmora {
namespace {

// The expected volumes are products along the groups: Music lies in All, so it begins at 0.5 * 1.
// A group that a snapshot doesn't mention counts as 1 there, which is why Normal can be empty.
constexpr const char* MixerText = R"(
groups:
  - { name: All, volume: 0.5 }
  - { name: Music, in: All }
  - { name: Effects, in: All }
parameters: { MusicVolume: Music }
snapshots:
  Normal: {}
  Ceremony: { Music: 0.2, Effects: 0.6 }
)";

// A square wave that changes sides after ten samples: twenty make a wave, so at 8000 a second it
// sounds at 400 Hz. Its even height makes the peak the same wherever a test happens to listen.
std::shared_ptr<SoundClip> MakeClip(double seconds) {
    return std::make_shared<SoundClip>("Tone", seconds, [seconds] {
        SoundSamples samples{.rate = 8000};
        for (int i = 0; i < seconds * samples.rate; ++i)
            samples.values.push_back(i / 10 % 2 ? 12000 : -12000);
        return samples;
    });
}

class SoundTest : public testing::Test {
protected:
    SoundTest() { source.clip = MakeClip(1); }
    void Step(double seconds) { application.Step(seconds); }

    // Has to stand before the source, which is created in its world while the members are set up
    // in this order.
    Application application;
    SoundSource& source = application.GetWorld().Create("Bell").Add<SoundSource>();
};

TEST_F(SoundTest, ASoundLastsAsLongAsItsClipWithoutAnybodyHearingIt) {
    source.Play();
    Step(0.9);
    EXPECT_TRUE(source.IsPlaying());
    Step(0.2);
    EXPECT_FALSE(source.IsPlaying());

    // At double pitch the clip of one second is over in half a second, and its time runs twice as
    // fast as the steps.
    source.pitch = 2;
    source.PlayAfter(3);
    Step(2.9);
    EXPECT_TRUE(source.IsPlaying());  // though it hasn't begun
    EXPECT_EQ(source.Time(), 0);
    Step(0.3);
    // 2.9 + 0.3 seconds are 0.2 past the delay of 3, and at double pitch that is 0.4 into the
    // clip.
    EXPECT_NEAR(source.Time(), 0.4, 1e-6);
    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    // These five seconds must not count. After Resume 0.6 of the clip is left, which lasts 0.3
    // seconds, so the step of 0.4 ends it.
    Step(5);
    source.Resume();
    EXPECT_TRUE(source.IsPlaying());
    Step(0.4);
    EXPECT_FALSE(source.IsPlaying());

    source.loop = true;
    source.Play();
    // 20.25 seconds at double pitch are 40.5 rounds of the clip, which leaves the time at 0.5.
    Step(20.25);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.Time(), 0.5, 1e-6);
    source.Object().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_THAT(application.Get<Sounds>().Playing(), testing::IsEmpty());
}

TEST_F(SoundTest, MixersMultiplyVolumesAndFadeBetweenSnapshots) {
    const auto mixer = SoundMixer::Read(TextNode::Parse(MixerText, "main.mixer.yaml"));
    const SoundGroup& music = mixer->Group("Music");
    EXPECT_FLOAT_EQ(music.Volume(), 0.5f);

    // The first has the weight it gets by default, the second a weight of 3.
    const WeightedSnapshot ceremony{mixer->Snapshot("Ceremony")}, normal{mixer->Snapshot("Normal"), 3};
    mixer->ChangeTo(std::span(&ceremony, 1), 2);
    Step(1);
    // Halfway from 1 to the ceremony's 0.2 the group stands at 0.6, and All halves that.
    EXPECT_FLOAT_EQ(music.Volume(), 0.5f * 0.6f);
    const WeightedSnapshot both[] = {ceremony, normal};  // from the middle of the way
    mixer->ChangeTo(both, 1);
    // A new change begins at the volume reached so far, so there is no jump when it is asked for.
    EXPECT_FLOAT_EQ(music.Volume(), 0.5f * 0.6f);
    Step(5);
    // The weights 1 and 3 give (0.2 + 3 * 1) / 4 = 0.8 for Music, and (0.6 + 3 * 1) / 4 = 0.9 for
    // Effects below.
    EXPECT_FLOAT_EQ(music.Volume(), 0.5f * 0.8f);

    mixer->SetParameter("MusicVolume", 0);
    EXPECT_EQ(music.Volume(), 0);
    EXPECT_FLOAT_EQ(mixer->Group("Effects").Volume(), 0.5f * 0.9f);
}

TEST_F(SoundTest, MistakesInMixersAreNamed) {
    // Gives the message of the first error. A text that can be read goes on to SetParameter with a
    // name that none of them declares, so one helper covers both kinds of mistake.
    const auto mistake = [](const std::string& text) -> std::string {
        try {
            SoundMixer::Read(TextNode::Parse(text, "m.yaml"))->SetParameter("Loudness", 1);
        } catch (const Error& error) {
            return error.what();
        }
        return "none";
    };
    EXPECT_EQ(mistake(MixerText), "The mixer has no parameter 'Loudness'");
    EXPECT_EQ(mistake("groups:\n  - { name: A, in: B }"), "m.yaml:2: there is no group 'B' above");
    EXPECT_EQ(mistake("groups: []\nsnapshots: { Loud: { C: 1 } }"), "m.yaml:2: there is no group 'C' above");
    EXPECT_EQ(mistake("groups: []\nvolume: 1"), "m.yaml:2: there is no 'volume' here");
}

// What comes out of the loudspeakers.
class HearingTest : public SoundTest {
protected:
    HearingTest() {
        auto made = std::make_unique<OpenAlOutput>(OpenAlOutput::Device::Memory);
        // The plain pointer is taken before the output is handed over, since the unique pointer is
        // empty afterwards. From then on the application's Sounds owns the output.
        output = made.get();
        application.Get<Sounds>().SetOutput(std::move(made));
        application.GetWorld().Create("Ears").Add<Camera>().isMain = true;
    }
    struct Loudness {
        float left = 0, right = 0;
    };
    // Gives the peak of each side. One call moves the world on by 0.05 seconds but takes 0.2 from
    // the output, of which the first 0.15 are thrown away.
    Loudness Listen() {
        Step(0.05);
        output->Listen(0.15);  // changes are smoothed
        const std::vector<float> heard = output->Listen(0.05);
        Loudness loudness;
        // Left and right samples alternate, hence the steps of two.
        for (std::size_t i = 0; i < heard.size(); i += 2) {
            loudness.left = std::max(loudness.left, std::abs(heard[i]));
            loudness.right = std::max(loudness.right, std::abs(heard[i + 1]));
        }
        return loudness;
    }
    OpenAlOutput* output;
};

TEST_F(HearingTest, SoundsAreHeardWhereTheyAreAndAsLoudAsTheyAre) {
    EXPECT_EQ(Listen().left, 0);
    // Looping keeps the clip of one second going through all the measurements that follow.
    source.loop = true;
    source.Play();
    const float full = Listen().left;
    EXPECT_GT(full, 0.1f);
    source.volume = 0.5f;
    EXPECT_NEAR(Listen().left, full / 2, full * 0.1f);

    source.volume = 1;
    source.spatialBlend = 1;
    source.dopplerLevel = 0;
    source.GetTransform().SetPosition({10, 0, 0});
    const Loudness aside = Listen();
    EXPECT_GT(aside.right, aside.left * 1.5f);
    EXPECT_LT(aside.right, full * 0.3f);

    source.rollOff = RollOff::Linear;
    // The source stands 10 away, twice this distance, so the linear roll-off has reached silence.
    source.maxDistance = 5;
    EXPECT_LT(Listen().right, 0.01f);
    source.spatialBlend = 0;
    EXPECT_NEAR(Listen().left, full, full * 0.1f);

    application.ReportPause(true);
    // Gives the output one more round to settle, so that the quiet is measured and not the way
    // there.
    Listen();
    EXPECT_LT(Listen().left, 0.01f) << "a window that nobody sees is silent";
    application.ReportPause(false);
    EXPECT_NEAR(Listen().left, full, full * 0.1f);
    source.Stop();
    Listen();
    EXPECT_LT(Listen().left, 0.01f);
}

TEST_F(HearingTest, TheMostImportantSoundsAreHeard) {
    // Takes up as many voices as there can be with sounds too faint to measure, so that whatever
    // Listen finds loud must come from the source.
    for (int i = 0; i < Sounds::MostVoices; ++i) {
        auto& murmur = application.GetWorld().Create("Murmur").Add<SoundSource>();
        murmur.clip = MakeClip(1);
        murmur.volume = 0.0001f;
        murmur.Play();
    }
    source.Play();
    EXPECT_LT(Listen().left, 0.1f);
    // A lower number is more important: the source now gets a voice, though it began after the
    // murmurs.
    source.priority = 0;
    EXPECT_GT(Listen().left, 0.1f);
}

TEST(SoundAssets, ComputedAndRecordedSoundsAreClips) {
    Application application;
    Assets& assets = application.Get<Assets>();
    AddSoundAssets(assets);
    const TemporaryFolder folder;
    assets.AddRoot(folder);
    WriteFile(folder / "Hum.sound.yaml", "{ seconds: 2, parts: [{ notes: A3, at: [0, 1], seconds: 1 }] }");
    const auto hum = assets.Get<SoundClip>("Hum");
    // Getting the clip doesn't compute it yet; the samples are made when they are asked for.
    EXPECT_FALSE(hum->IsLoaded());
    const auto& values = hum->Samples()->values;
    EXPECT_EQ(hum->Samples()->Length(), hum->Length());
    int waves = 0;
    // Counts the steps from below to above zero, one for each wave. A3 is 220 Hz and sounds for
    // two seconds in all; the tolerance leaves room for the start and end of the notes.
    for (std::size_t i = 1; i < values.size(); ++i) waves += values[i - 1] <= 0 && values[i] > 0;
    EXPECT_NEAR(waves, 2 * 220, 8);
    hum->UnloadSamples();
    EXPECT_FALSE(hum->IsLoaded());

    // The lengths are given because the text holds zero bytes, at the first of which a plain
    // literal would end.
    const std::string start("RIFF\x2c\0\0\0WAVEfmt \x10\0\0\0", 20);
    const std::string format("\1\0\2\0\x10\0\0\0\0\0\0\0\4\0\x10\0", 16);  // two channels, 16 a second
    WriteFile(folder / "Bell.wav", start + format + std::string("data\x08\0\0\0\1\0\2\0\3\0\4\0", 16));
    const auto bell = assets.Get<SoundClip>("Bell");
    // Four values in two channels are two moments, at 16 a second. The values themselves stay
    // interleaved.
    EXPECT_EQ(bell->Length(), 2 / 16.0);
    EXPECT_THAT(bell->Samples()->values, testing::ElementsAre(1, 2, 3, 4));

    // Breaks off inside the format, while the other file isn't a recording at all. Both have to
    // fail in Get, before any samples are asked for.
    WriteFile(folder / "Torn.wav", start + format.substr(0, 5));
    WriteFile(folder / "Text.wav", "la la la");
    EXPECT_THROW(assets.Get<SoundClip>("Torn"), AssetError);
    EXPECT_THROW(assets.Get<SoundClip>("Text"), AssetError);
}

}  // namespace
}  // namespace Velmora
