/*
 * Checks the fire rules alone, the shipped levels with a simulated player, and the whole game with
 * the robot. ScoreInTime is the shared yardstick: it plays a level on the bare rules, without a
 * scene, in steps of a tenth of a second.
 */
#include "engine/ui/control.h"
#include "features/minigames/fire_station/fire_station_controller.h"
#include "features/minigames/tests/level_checks.h"
#include "features/minigames/tests/minigame_alone.h"

namespace Velmora {
namespace {

using Window = FireCycle::Window;

// Of a player who taps twice a second, at ten points a fire.
int ScoreInTime(const FireStationLevelData& level) {
    FireCycle fires;
    fires.Start(level);
    int score = 0;
    // The cap of 200 seconds, or 2000 ticks, bounds the run when a level has a very long time
    // limit.
    for (int tick = 0; tick < std::min(level.timeLimit, 200) * 10; ++tick) {
        fires.Advance(0.1);
        const auto burning = std::ranges::find(fires.Windows(), Window::Burning);
        // Without a fire, find yields the end, whose index equals the window count, and Extinguish
        // refuses it.
        if (tick % 5 == 0 && fires.Extinguish(burning - fires.Windows().begin())) score += 10;
    }
    return score;
}

TEST(FireCycle, TwoBuildingsShareTheRowsAndFiresKeepTheirLimit) {
    FireStationLevelData level{
        .maximumSimultaneousFires = 3, .fireSpawnPerCycle = 2, .fireLifespan = 5, .cycleDuration = 1};
    // Opens the first three of every six entries, the first building's rows, and closes the whole
    // second building.
    for (int i = 0; i < 18; ++i) level.windowStates.push_back(i % 6 < 3);
    FireCycle fires;
    fires.Start(level);
    EXPECT_EQ(std::count(fires.Windows().begin() + 9, fires.Windows().end(), Window::Closed), 9);
    EXPECT_EQ(std::ranges::count(fires.Windows(), Window::Burning), 2);
    // The spawn timer starts at 0, so the first step opens a cycle at once, with room for one more
    // fire: 3 - 2.
    EXPECT_TRUE(fires.Advance(0.1));
    EXPECT_EQ(std::ranges::count(fires.Windows(), Window::Burning), 3);
    const int window = std::ranges::find(fires.Windows(), Window::Burning) - fires.Windows().begin();
    // Leaves 0.25 seconds of the cycle of 1, so no new one starts here.
    fires.Advance(0.75);
    EXPECT_TRUE(fires.Extinguish(window));
    EXPECT_FALSE(fires.Extinguish(window));
    // The cycle is due, as 0.25 - 0.3 is below 0, but the splash still has 0.2 of its 0.5 seconds
    // left, so three windows fill the limit.
    EXPECT_FALSE(fires.Advance(0.3)) << "a splashing window still counts";
}

TEST(FireStationLevels, EachCanBeWonInItsTime) {
    for (const FireStationLevelData& level : ShippedLevels<FireStationLevelData>("FireStationGame"))
        EXPECT_GT(ScoreInTime(level), level.scoreToReach * 1.25) << level.levelID;
}

TEST(FireStationLevels, SurviveTheFuzzer) {
    FuzzLevels<FireStationLevelData>("FireStationGame",
                                     [](const FireStationLevelData& level) { ScoreInTime(level); });
}

TEST(FireStationGame, TheRobotWinsAHardLevelAndNoTapCountsAfterTheTime) {
    MinigameAlone alone;
    auto& game =
        alone.Open<FireStationController>({.game = "FireStationGame", .difficulty = Difficulties::Hard});
    alone.Play("- win minigame:");
    alone.Wait(4);
    EXPECT_EQ(alone.Host().wins, 1);
    EXPECT_EQ(std::ranges::count(game.Fires().Windows(), Window::Burning), 0);

    auto& lost = alone.Open<FireStationController>({.game = "FireStationGame"});
    // Uses up the clock; the steps that follow let the game notice before the clicks.
    lost.GetTimer().AddTime(-1000);
    alone.Step(2);
    for (const auto& window : alone.GetWorld().FindAll<FireStationWindow>()) window->button->Click();
    EXPECT_EQ(alone.GetWorld().FindFirst<Scoreboard>()->CurrentScore(), 0);
}

}  // namespace
}  // namespace Velmora
