/*
 * Runs the whole game without a window and checks that trouble ends in exit code 1 with a reason
 * in the log. The trouble comes from missing tables, a broken scene, too few frames or an
 * exception in posted work. Two more tests cover random draws that follow the seed and a data
 * folder that admits one game at a time.
 */
#include <gmock/gmock.h>

#include "app/game.h"
#include "engine/maths/random.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

Options UntilPlayable() {
    return Options::Parse({"--headless", "--until", "playable"});
}

// The path starts from the running program and not from the working directory: /build/bin/tests
// would give /build/content.
Path CompiledContent() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
}

// Only Full and Minimal are copied, so nothing but the tables can be what the run lacks.
TEST(HeadlessRun, FailsWithoutTables) {
    ExpectLog("The run failed");
    const TemporaryFolder content;
    CopyFolder(CompiledContent() / "Full", content / "Full");
    CopyFolder(CompiledContent() / "Minimal", content / "Minimal");
    Options options = UntilPlayable();
    options.compiledContent = content / ".";
    ExpectLog("The game's tables are missing");
    ExpectLog("Loading has made no progress");
    EXPECT_EQ(Game::Main(options), 1);
}

TEST(HeadlessRun, FailsWithABrokenCityScene) {
    const TemporaryFolder overlay;
    CreateFolder(overlay / "Scenes");
    WriteFile(overlay / "Scenes/AC_Visual.scene.yaml",
              "objects: [ { name: City, components: [NoSuchThing] } ]");
    Options options = UntilPlayable();
    options.overlay = overlay / ".";
    AllowAnyErrorInLog();  // whoever needs the city complains too
    EXPECT_EQ(Game::Main(options), 1);
}

// Five frames are too few to finish loading. The message must repeat the seed, so that a failed
// run can be played again.
TEST(HeadlessRun, FailsWhenItEndsBeforeItIsPlayable) {
    ExpectLog("The run failed, with --seed 7:\n  The run ended before the game was playable");
    EXPECT_EQ(
        Game::Main(Options::Parse({"--headless", "--until", "playable", "--frames", "5", "--seed", "7"})), 1);
}

TEST(HeadlessRun, FailsForAnErrorThatTheGameSurvives) {
    Game game(Options::Parse({"--headless", "--scene", "Tests/Fair", "--frames", "3"}));
    game.GetApplication().Post([] { throw StateError("out of cheese"); });
    EXPECT_EQ(game.Run(), 1);
    ExpectLog("out of cheese");  // only now, or the game would excuse it too
}

// Both numbers are drawn while the game of that seed still exists. Each seed is played twice, and
// the run without the option has a fixed seed too.
TEST(HeadlessRun, DrawsByItsSeed) {
    const auto draw = [](const std::vector<std::string>& words) {
        const Game game(Options::Parse(words));
        return std::pair(SharedRandom().NextDouble(), Random().Guid());
    };
    const auto first = draw({"--headless"}), other = draw({"--headless", "--seed", "2"});
    EXPECT_EQ(first, draw({"--headless"}));
    EXPECT_EQ(other, draw({"--headless", "--seed", "2"}));
    EXPECT_NE(first.first, other.first);
    EXPECT_NE(first.second, other.second);
}

TEST(Game, RefusesADataFolderThatIsInUse) {
    const TemporaryFolder folder;
    const Options options = Options::Parse({"--headless", "--data", folder / "player"});
    {
        // The inner block ends the first game before the last line opens the same folder again,
        // which shows that the folder is given back.
        const Game first(options);
        EXPECT_THAT([&] { Game second(options); },
                    testing::ThrowsMessage<FileError>(testing::HasSubstr("Another program is using")));
    }
    EXPECT_NO_THROW(Game{options});
}

}  // namespace
}  // namespace Velmora
