/*
 * Plays the game frame by frame and checks what can be heard. The first test brings its own small
 * bank to try limits, fades, sequences and triggers, while the others use the game's real sounds.
 * Some look at the service's playing events and the volume of their sources; others swap in an
 * output that renders to memory and measure the samples. The last two go through the assets
 * themselves, for clips that are too quiet, too loud or click, and for event ids that don't exist.
 */
#include <gtest/gtest.h>

#include <map>
#include <ranges>
#include <regex>
#include <set>

#include "app/testing/played_game.h"
#include "engine/assets/assets.h"
#include "engine/files/files.h"
#include "engine/sound/open_al_output.h"
#include "engine/sound/sound_clip.h"
#include "engine/testing/expect_log.h"
#include "messages/city.h"
#include "services/audio/audio_event_runtime.h"
#include "services/audio/audio_service.h"
#include "world/camera/camera_target.h"
#include "world/city/tests/city_game.h"

namespace Velmora {
namespace {

// Gives the oldest event with this id, and nullptr if it still waits in the queue.
AudioEventRuntime* Playing(std::string_view id) {
    for (const auto& event : AudioService::Instance()->EventsPlaying())
        if (event->eventId == id) return event.get();
    return nullptr;
}

// As it leaves the mixer; 0 while its source rests.
float VolumeOf(std::string_view id) {
    const AudioEventRuntime* event = Playing(id);
    if (!event) return 0;
    // Looks at the first single alone, so it doesn't suit events that are made of sequences.
    const SoundSource& source = *event->singles[0].Source();
    return source.IsPlaying() ? source.volume * (source.group ? source.group->Volume() : 1) : 0;
}

TEST(Sound, LimitsFadesAndSequencesAndABrokenSound) {
    // Has to be announced before the game starts, because the message is logged while the bank
    // loads.
    ExpectLog("The sound Broken stays silent");
    // The key "A B C" defines three events with the same content. All three loop, so they end only
    // when they are stopped, and the limit of 2 leaves one of them silent.
    PlayedGame game({.assets = {{"Audio/Shared.bank.yaml", R"(
settings: { mainAudioMixer: Sounds/Main, audioInstancesLimit: 2 }
events:
  Broken: { clip: Sounds/Nowhere }
  A B C:
    clip: Sounds/Clock
    loop: true
    fadeParameters: { stop: { duration: 0.5 }, pause: { duration: 0.5 } }
  Row:
    actions: [{ type: Sequence, data: [clip: Sounds/Pop, clip: Sounds/Coin] }]
    onFinished: [{ audioEvent: A, type: Stop }]
  Gull: { actions: [{ type: Sequence, isLooping: true, data: [{ clip: Sounds/Pop, silence: 1 }] }] }
)"}}});
    // The broken event didn't make it into the loaded bank, so its id is refused as unknown.
    EXPECT_FALSE(AudioService::Post("Broken").IsValid());

    const auto a = AudioService::Post("A"), b = AudioService::Post("B"), c = AudioService::Post("C");
    // Two frames start A and B. The third starts C, and A as the oldest loses its place.
    game.Step(2);
    EXPECT_EQ(VolumeOf("A"), 1);
    EXPECT_FALSE(Playing("C")) << "one starts in each frame";
    game.Step();
    EXPECT_EQ(VolumeOf("A"), 0);

    EXPECT_TRUE(AudioService::Stop(c));
    // At 60 frames a second, 15 frames are 0.25 s, half of the 0.5 s fade, so half the volume is
    // left. Another 20 take it past the end, where C is removed and A is heard again.
    game.Step(15);
    EXPECT_NEAR(VolumeOf("C"), 0.5, 0.05);
    game.Step(20);
    EXPECT_FALSE(AudioService::GetEventStatus(c));
    EXPECT_EQ(VolumeOf("A"), 1);

    AudioService::Pause(a);
    AudioService::Pause(b);
    // Ten frames are a third of the fade. A is resumed before it has gone silent, while B is left
    // to finish its pause.
    game.Step(10);
    AudioService::Resume(a);
    game.Wait(1.5);
    EXPECT_EQ(VolumeOf("A"), 1) << "resumed inside the fade";
    EXPECT_EQ(VolumeOf("B"), 0);
    EXPECT_EQ(AudioService::GetEventStatus(b), AudioMediaStatus::Pause);

    // Stopped in the same frame as it was posted, so it is still in the queue and must never
    // start.
    AudioService::Stop(AudioService::Post("C"));
    AudioService::Post("Row");
    game.Step(15);
    EXPECT_FALSE(Playing("C")) << "stopped before its turn";
    ASSERT_TRUE(Playing("Row"));
    // The first clip of the row is over by now and the second one plays.
    EXPECT_EQ(Playing("Row")->sequences[0].index, 1u);
    // Long enough for the row to end, for its onFinished trigger to stop A, and for A to fade out.
    game.Wait(1.2);
    EXPECT_FALSE(Playing("Row"));
    EXPECT_FALSE(Playing("A"));

    SceneObject& rock = game.GetWorld().Create("Rock");
    rock.GetTransform().SetPosition({3, 0, 5});
    AudioService::Post("Gull", &rock);
    // The rock is gone before the event's turn, so the position has to come from the place that
    // Post noted.
    rock.Destroy();
    int cries = 0;
    // 360 frames are six seconds. A cry counts in the frame in which the source plays after one in
    // which it didn't, so a long cry isn't counted twice.
    for (bool wasHeard = false; int frame : std::views::iota(0, 360)) {
        game.Step();
        ASSERT_TRUE(Playing("Gull")) << frame;
        const SoundSource& gull = *Playing("Gull")->sequences[0].audios[0].Source();
        EXPECT_EQ(gull.GetTransform().Position(), Vector3(3, 0, 5)) << "where the rock was";
        cries += gull.IsPlaying() && !wasHeard;
        wasHeard = gull.IsPlaying();
    }
    EXPECT_EQ(cries, 6) << "with a silence after each";
}

TEST(Sound, EachCityHasItsMusicWhichGivesWayToTheMaps) {
    PlayedGame game;
    game.Wait(2.5);
    // The usual volume depends on the mixer, so it is measured here and compared with later
    // instead of being written down.
    const float usual = VolumeOf("Evt_CityMusic");
    ASSERT_GT(usual, 0.2f);
    const auto first = Playing("Evt_CityMusic")->singles[0].Data().clip;
    EXPECT_FALSE(first->IsLoaded()) << "nobody hears it";

    const auto map = AudioService::Post("Evt_MapMusic");
    game.Wait(1);
    EXPECT_EQ(VolumeOf("Evt_CityMusic"), 0);
    AudioService::Stop(map);
    game.Wait(1);
    EXPECT_FLOAT_EQ(VolumeOf("Evt_CityMusic"), usual);

    // Both cities use the same event id. A different clip behind it shows that the bank of the
    // first city was exchanged for that of the second.
    game.Travel("London");
    game.Wait(2.5);
    EXPECT_FLOAT_EQ(VolumeOf("Evt_CityMusic"), usual);
    EXPECT_NE(Playing("Evt_CityMusic")->singles[0].Data().clip, first);
}

TEST(Sound, TheFirstSoundIsTheFilmsMusicWhichEndsWhenItIsSkipped) {
    // The film plays before the game is playable, so the test can't wait for that.
    PlayedGame game({.waitsUntilPlayable = false, .playsIntros = true});
    const auto hasFilm = [] {
        // In the first frames there may be no service yet, and Playing needs one.
        if (!AudioService::ExistingInstance()) return false;
        EXPECT_FALSE(Playing("Evt_Close")) << "of a view that was only prepared";
        return Playing("Evt_FilmMusic") != nullptr;
    };
    game.StepUntil(hasFilm, 50);
    game.Play("- wait for: { text: one small house }");
    EXPECT_GT(VolumeOf("Evt_FilmMusic"), 0.2f);
    game.Play("[tap: VideoView/Skip, wait: 1]");
    EXPECT_FALSE(Playing("Evt_FilmMusic"));
}

TEST(Sound, TheCitysMusicRestsDuringAMinigameAndComesBackOnce) {
    PlayedGame game;
    const auto tunes = [] {
        // Counts all events with the id, because Playing stops at the first and would miss a
        // second tune.
        return std::ranges::count_if(AudioService::Instance()->EventsPlaying(),
                                     [](const auto& event) { return event->eventId == "Evt_CityMusic"; });
    };
    // The second visit shows whether the music also returns just once when the minigame is played
    // again.
    for (int visit = 0; visit < 2; visit++) {
        game.Play("[play minigame: SchoolGame, wait: 3, tap if there: Help/Panel/Close]");
        EXPECT_EQ(VolumeOf("Evt_CityMusic"), 0);
        game.Play("[tap: Buttons/Exit, { expect: in city, is: true }, wait: 3]");
        EXPECT_EQ(tunes(), 1);
        EXPECT_GT(VolumeOf("Evt_CityMusic"), 0.2f);
    }
}

TEST(Sound, RealPlayIsHeardWithoutClippingAndTheSwitchesSilenceIt) {
    // Renders to memory instead of a device, so that the mixed samples can be read. It notes the
    // name of each clip it is given and the ids of its voices, so that a voice heard over many
    // frames counts as one play.
    struct Recorder : OpenAlOutput {
        Recorder() : OpenAlOutput(Device::Memory) {}
        void Hear(std::span<const Voice> voices) override {
            OpenAlOutput::Hear(voices);
            for (const Voice& voice : voices) {
                heard.insert(voice.clip->Name());
                plays[voice.clip->Name()].insert(voice.id);
            }
            // Takes a sixtieth of a second per call, one frame's worth, and keeps the loudest
            // sample so far.
            for (const float value : Listen(1.0 / 60)) peak = std::max(peak, std::abs(value));
        }
        std::set<std::string> heard;
        std::map<std::string, std::set<std::int64_t>> plays;
        float peak = 0;
    };
    PlayedGame game;
    auto output = std::make_unique<Recorder>();
    // The application owns the output after the move, so this reference is good for as long as the
    // game keeps it.
    Recorder& recorder = *output;
    game.GetApplication().Get<Sounds>().SetOutput(std::move(output));
    game.Play(R"(
- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
- { expect: purchased AC_Property_Brown_Terrain01, is: true }
- give: { coins: 1000, AC_House_s1_Bungalow: 1 }
- { expect: in city, is: true }
- wait: 1
- tap: { id: BuildingSelectionButton }
- wait: 0.8
- press: Card AC_House_s1_Bungalow
- move by: [0, 420]
- { move to: { cell: [4, 1], lot: AC_Property_Brown_Terrain01 }, rest: 0.6 }
- lift:
- tap: { id: BuildConfirmButton }
- { expect: in city, is: true }
)");
    // The hour away gives the building rent to collect. Each round must add new voices for the
    // coin and for the tap, which shows that sounds still start after many others have ended.
    for (int round = 0; round < 3; round++) {
        const auto coins = recorder.plays["Coin"].size(), taps = recorder.plays["Tap"].size();
        game.Play("[away: 3600, tap: { id: RentButton }, wait: 4, tap: TopBarView/Settings, back: ]");
        EXPECT_GT(recorder.plays["Coin"].size(), coins) << round;
        EXPECT_GT(recorder.plays["Tap"].size(), taps) << round;
    }
    const auto tunes = recorder.plays["SeasideTune"].size();
    // A tune that was started again would have a new voice id, so the number of its plays must
    // stay the same.
    game.Wait(65);
    EXPECT_EQ(recorder.plays["SeasideTune"].size(), tunes) << "it loops without starting anew";
    for (const char* clip : {"Tap", "Land", "Coin", "SeasideTune", "Seaside"})
        EXPECT_TRUE(recorder.heard.contains(clip)) << clip;
    // The loudest sample has to lie between 0.1 and 0.9: clearly there, but below the full scale
    // of 1.
    EXPECT_GT(recorder.peak, 0.1f);
    EXPECT_LT(recorder.peak, 0.9f);

    // The arguments say what is switched on while the setters take what is muted, hence the
    // negations. The list is cleared after the switches, and five frames are enough for the coin
    // to get its turn in the queue.
    const auto heardWith = [&](bool music, bool sound) {
        AudioService::Instance()->SetMusicIsMuted(!music);
        AudioService::Instance()->SetSoundIsMuted(!sound);
        recorder.heard.clear();
        AudioService::Post("Evt_Coin");
        game.Step(5);
        return recorder.heard;
    };
    // Recorder notes voices whatever their volume, so a muted sound must not even reach the
    // output.
    EXPECT_EQ(heardWith(true, false), std::set<std::string>{"SeasideTune"});
    EXPECT_FALSE(heardWith(false, true).contains("SeasideTune"));
    // Still looks at the list from the call above, with the music off and the sounds on.
    EXPECT_TRUE(recorder.heard.contains("Coin") && recorder.heard.contains("Seaside"));
    EXPECT_TRUE(heardWith(false, false).empty());
}

TEST(Sound, WhatHappensInTheCityIsHeardFromWhereItIsSeen) {
    // Lets through the voices of one clip only, so that music and other sounds don't blur the
    // comparison of the two sides.
    struct Ear : OpenAlOutput {
        Ear() : OpenAlOutput(Device::Memory) {}
        void Hear(std::span<const Voice> voices) override {
            std::vector<Voice> wanted;
            std::ranges::copy_if(voices, std::back_inserter(wanted),
                                 [&](const Voice& voice) { return voice.clip->Name() == clip; });
            OpenAlOutput::Hear(wanted);
            const std::vector<float> samples = Listen(1.0 / 60);
            // The samples alternate between the sides, left at even positions and right at odd
            // ones. Summing their absolute values gives the loudness of each side.
            for (std::size_t i = 0; i < samples.size(); ++i) (i % 2 ? right : left) += std::abs(samples[i]);
        }
        std::string clip;
        float left = 0, right = 0;
    };
    CityGame game;
    game.Settle();
    auto output = std::make_unique<Ear>();
    Ear& ear = *output;
    game.GetApplication().Get<Sounds>().SetOutput(std::move(output));
    Transform& rig = game.GetWorld().FindFirst<CameraTarget>()->GetTransform();
    // Prepares the action that makes the sound, moves the camera, and then triggers it with a tap.
    // Returns the loudness of both sides together.
    const auto listen = [&](const char* clip, float cellsToTheRight) {
        if (clip == std::string("Land"))
            game.TakeInHand(CityGame::Cottage);
        else
            game.Send(AddMoneyToPropertyWalletMessage{.propertyUniqueId = UniqueId(CityGame::Home),
                                                      .amountToAdd = 500});
        game.Wait(1);
        // The camera moves the opposite way, so that the property appears on the wanted side. With
        // 6 it goes six steps left and the property is seen on the right; with -6 it is the
        // reverse.
        rig.SetPosition(game.Plot(CityGame::Home).BoundsCenter() - rig.GetRight() * cellsToTheRight);
        game.Step(3);
        ear.clip = clip;
        // Cleared just before the tap, so that nothing heard during the preparation counts.
        ear.left = ear.right = 0;
        game.Play(Format("[tap: {{ id: {0} }}, wait: 1]", clip == std::string("Land")
                                                              ? "BuildConfirmButton"
                                                              : "AC_Property_Brown_WorldDoober_Terrain01"));
        return ear.left + ear.right;
    };
    for (const char* clip : {"Land", "Coin"}) {
        SCOPED_TRACE(clip);
        listen(clip, -6);
        EXPECT_GT(ear.left, 1.2f * ear.right);
        EXPECT_LT(ear.left, 5 * ear.right) << "the other side hears it too";
        const float nearby = listen(clip, 6);
        EXPECT_GT(ear.right, 1.2f * ear.left);

        game.Play("- pinch: 0.3");
        EXPECT_GT(listen(clip, 6), 0.6f * nearby) << "from far above";  // rent varies its pitch
        // Zooms in again, so that the next clip doesn't start from far above.
        game.Play("- pinch: 3");
    }
}

TEST(Sound, EveryClipIsAudibleAndEndsWhereItBegins) {
    PlayedGame game({.waitsUntilPlayable = false});
    Assets& assets = game.GetApplication().Get<Assets>();
    for (const std::string& key : assets.Keys<SoundClip>("Sounds/")) {
        const auto samples = assets.Get<SoundClip>(key)->Samples();
        const auto& values = samples->values;
        const auto [low, high] = std::ranges::minmax(values);
        EXPECT_GT(high, 2000) << key;
        // Takes the larger swing of the two directions, as a clip may reach further below zero
        // than above it.
        EXPECT_LT(std::max<int>(high, -low), 24000) << key;
        // A looping clip jumps from its last sample to its first, and a large step between them is
        // heard as a click.
        EXPECT_LT(std::abs(values.front() - values.back()), 1600) << key << " clicks";
    }
}

// Collects the ids of all banks and then searches the listed folders for names beginning with
// Evt_, so a misspelt id is found without having to play the scene that posts it.
TEST(Sound, EveryEventThatIsNamedExists) {
    PlayedGame game({.waitsUntilPlayable = false});
    Assets& assets = game.GetApplication().Get<Assets>();
    std::set<std::string> known;
    for (const std::string& key : assets.Keys<AudioBank>()) {
        const auto bank = assets.Get<AudioBank>(key);
        for (const auto& [id, event] : bank->events) known.insert(id);
    }
    const std::regex name("Evt_\\w*");
    // The folders are relative, so the test has to run from the directory that holds them. A
    // missing one makes the iterator throw.
    for (const char* room : {"content/assets", "simulation", "world", "ui", "screens", "features", "store"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(room)) {
            if (!file.is_regular_file()) continue;
            const std::string text = ReadFile(file.path());
            // The search goes on one character after each find, so several ids in a file are all
            // checked.
            for (auto at = text.find("Evt_"); at != std::string::npos; at = text.find("Evt_", at + 1)) {
                std::smatch id;
                std::regex_search(text.begin() + at, text.end(), id, name);
                // What ends in "_" is the first half of an id.
                EXPECT_TRUE(known.contains(id.str()) || id.str().ends_with('_'))
                    << id.str() << " in " << file.path();
            }
        }
    }
}

}  // namespace
}  // namespace Velmora
