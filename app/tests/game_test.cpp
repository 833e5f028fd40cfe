/*
 * Starts whole games from command line words and checks what a headless run promises. It keeps
 * away from the player's data, repeats itself exactly, and returns 0 or 1 depending on whether it
 * reached its goal. Where two runs are compared, another check makes sure that something happened
 * at all, as two empty results would be equal too.
 */
#include "app/game.h"

#include <gtest/gtest.h>

#include "assets/build_info/build_info.h"
#include "core/loading/loading_messages.h"
#include "engine/base/format.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/files/folders.h"
#include "engine/files/temporary_folder.h"
#include "engine/scene/world.h"
#include "engine/sound/sounds.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

TEST(Options, SayWhatIsWrong) {
    const Options options = Options::Parse({"--headless", "--size", "1125x2436", "--frames", "3"});
    EXPECT_TRUE(options.headless);
    EXPECT_EQ(options.height, 2436);
    // The words are, in turn, an unknown option, one without its value, a value that is no number,
    // a size without a height and a count of zero.
    for (const std::vector<std::string>& words : std::vector<std::vector<std::string>>{
             {"--sice"}, {"--frames"}, {"--frames", "none"}, {"--size", "12"}, {"--frames", "0"}}) {
        EXPECT_THROW(Options::Parse(words), ArgumentError) << words.front();
    }
}

// Without --data a game gets a folder of its own, which goes when the game does. The second game
// starts while the first still holds a file, and must see none of it. Only a folder that was asked
// for by name is used as it is.
TEST(Game, AHeadlessRunLeavesPlayersAlone) {
    const TemporaryFolder home;
    const auto dataOf = [](Game& game) { return game.GetApplication().Get<Folders>().persistentData; };
    Path passing;
    {
        Game first(Options::Parse({"--headless"}));
        passing = dataOf(first);
        WriteFile(passing / "progress", "");
        Game second(Options::Parse({"--headless"}));
        EXPECT_TRUE(ListFiles(dataOf(second)).empty());
    }
    EXPECT_FALSE(FolderExists(passing));
    Game chosen(Options::Parse({"--headless", "--data", home / "player"}));
    EXPECT_TRUE(FolderExists(home / "player"));
    EXPECT_EQ(dataOf(chosen), home / "player");
}

TEST(Game, TellsTheBackendWhichBuildItIs) {
    Game game(Options::Parse({"--headless"}));
    const std::string version = game.GetApplication().Get<Device>().appVersion;
    // The added dot makes the match end at a whole number: 1.2 must not pass for the start of
    // 1.20.3.
    EXPECT_TRUE(BuildInfo::LoadedData().DotSeparatedFullVersion().starts_with(version + ".")) << version;
}

TEST(Game, AHeadlessSceneGivesTheSameTwice) {
    const auto play = [] {
        Game game(Options::Parse({"--headless", "--frames", "20", "--scene", "Tests/Fair"}));
        EXPECT_EQ(game.Run(), 0);
        return game.GetApplication().GetWorld().Find("Fair/Roundabout")->GetTransform().Angles().y;
    };
    // An angle above 0 shows that the roundabout has turned. The two angles must then be equal to
    // the last bit, with no tolerance.
    const float angle = play();
    EXPECT_GT(angle, 0);
    EXPECT_EQ(angle, play());
}

TEST(Game, TwoHeadlessRunsLogTheSame) {
    const auto play = [] {
        std::string log;
        // The listener is there before the game is made, so that lines logged while it is being
        // set up are compared as well.
        const LogListener listener([&](const LogEntry& entry) { log += entry.text + "\n"; });
        EXPECT_EQ(Game(Options::Parse({"--headless", "--until", "playable"})).Run(), 0);
        return log;
    };
    const std::string log = play();
    EXPECT_NE(log, "");
    EXPECT_EQ(log, play());
}

// Every described value of every component, and where each object is.
std::string StateOf(World& world) {
    std::string state;
    // Inactive objects count too, since a difference in something hidden may show only later. An
    // object appears once for each of its components.
    for (const Ref<Component>& component : world.FindAll<Component>(Include::Inactive)) {
        SceneObject& object = component->Object();
        const Vector3 place = object.GetTransform().Position(), angles = object.GetTransform().Angles();
        state += Format("{0} {1} {2} {3} {4} {5} {6} {7}", object.Path(), object.IsActive(), place.x, place.y,
                        place.z, angles.x, angles.y, angles.z);
        for (const auto& field : component->ClassType().GetDescription().Fields())
            state += " " + field->Write(static_cast<const Component*>(&*component));
        state += "\n";
    }
    return state;
}

// The same 90 frames are played with and without a screenshot, and the state is written down at
// the render step of each frame. The first frame that differs ends the test and is named.
TEST(Game, ASceneMovesTheSameWhetherItIsDrawnOrNot) {
    const auto film = [](std::vector<std::string> options) {
        options.insert(options.end(),
                       {"--headless", "--frames", "90", "--scene", "Tests/Fair", "--size", "160x90"});
        Game game(Options::Parse(options));
        std::vector<std::string> frames;
        int played = 0;
        game.GetApplication().At(FrameStep::Render).Add([&] {
            frames.push_back(StateOf(game.GetApplication().GetWorld()));
            // Sound has to be playing in more than 30 of the 90 frames, in both films.
            played += !game.GetApplication().Get<Sounds>().Playing().empty();
        });
        EXPECT_EQ(game.Run(), 0);
        EXPECT_GT(played, 30);
        return frames;
    };
    const auto blind = film({});
    const TemporaryFolder folder;
    const std::string picture = folder / "fair.png";
    const auto drawn = film({"--screenshot", picture});
    ASSERT_EQ(blind.size(), drawn.size());
    for (std::size_t frame = 0; frame < blind.size(); ++frame) ASSERT_EQ(blind[frame], drawn[frame]) << frame;
    // The scene must still be moving late in the film, or the frames would be equal for the wrong
    // reason.
    EXPECT_NE(blind[80], blind[81]);
}

TEST(Game, ARobotPlaysIt) {
    ExpectLog("The run failed");
    const TemporaryFolder folder;
    const std::string steps = folder / "steps.yaml";
    const auto play = [&](const std::string& text) {
        WriteFile(steps, text);
        return Game(Options::Parse({"--headless", "--scene", "Tests/Fair", "--play", steps})).Run();
    };
    // The first script finds its text and taps. The second waits for one that never appears, and
    // its limit of 1 turns the wait into a failed run.
    EXPECT_EQ(play("- wait for: { text: Welcome to the fair }\n- tap: Red/Car"), 0);
    EXPECT_EQ(play("- wait for: { text: Closed }\n  within: 1"), 1);
    DeleteFile(steps);
}

TEST(Game, AMissingSceneEndsItWithAnError) {
    ExpectLog("The run failed");
    ExpectLog("Scenes/Nowhere");
    Game game(Options::Parse({"--headless", "--scene", "Nowhere"}));
    EXPECT_EQ(game.Run(), 1);
}

TEST(Game, RunsUntilItIsPlayable) {
    ExpectLog("Nothing here loads the game");
    // The fair never starts to load the game, so the run has to notice this and fail instead of
    // waiting for good.
    const auto run = [](const std::string& scene) {
        return Game(Options::Parse({"--headless", "--until", "playable", "--scene", scene})).Run();
    };
    EXPECT_EQ(run("InitMain"), 0);
    EXPECT_EQ(run("Tests/Fair"), 1) << "nothing there loads the game";
}

TEST(Game, FailsWhenLoadingIsStuckAndTellsWhere) {
    ExpectLog("The run failed");
    ExpectLog("It waits for SlowTask");
    struct SlowTask {};
    std::string log;
    const LogListener listener([&](const LogEntry& entry) { log += entry.text; });
    Game game(Options::Parse({"--headless", "--until", "playable"}));
    Application& application = game.GetApplication();
    application.At(FrameStep::FrameEnd).Add([&] {
        // The task reports once, in frame 20, and never says that it is done. Loading therefore
        // waits for it until the run gives up, and the log has to name both the type and the
        // status it stopped at.
        if (application.GetClock().FrameCount() != 20) return;
        TaskLoadingMessage::SendStatusUpdate<SlowTask>(LoadingTrackingStatus::LoadingPrerequisite);
    });
    EXPECT_EQ(game.Run(), 1);
    EXPECT_NE(log.find("It waits for SlowTask - LoadingPrerequisite"), std::string::npos);
}

}  // namespace
}  // namespace Velmora
