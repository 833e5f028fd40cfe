#include "app/game.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace Velmora {
namespace {

TEST(Options, SayWhatIsWrong) {
    const Options options = Options::Parse({"--headless", "--size", "1125x2436", "--frames", "3"});
    EXPECT_TRUE(options.headless);
    EXPECT_EQ(options.height, 2436);
    for (const std::vector<std::string>& words : std::vector<std::vector<std::string>>{
             {"--sice"}, {"--frames"}, {"--frames", "none"}, {"--size", "12"}, {"--frames", "0"}}) {
        EXPECT_THROW(Options::Parse(words), ArgumentError) << words.front();
    }
}

TEST(Game, AHeadlessSceneGivesTheSameTwice) {
    const auto play = [] {
        Game game(Options::Parse({"--headless", "--frames", "20", "--scene", "Welcome"}));
        EXPECT_EQ(game.Run(), 0);
        return game.GetApplication().GetWorld().Find("House")->GetTransform().Angles().y;
    };
    const float angle = play();
    EXPECT_GT(angle, 0);
    EXPECT_EQ(angle, play());
}

TEST(Game, AMissingSceneEndsItWithAnError) {
    Game game(Options::Parse({"--headless", "--scene", "Nowhere"}));
    EXPECT_EQ(game.Run(), 1);
}

TEST(Game, RunsUntilItIsPlayable) {
    const auto run = [](const std::string& scene) {
        return Game(Options::Parse({"--headless", "--until", "playable", "--scene", scene})).Run();
    };
    EXPECT_EQ(run("InitMain"), 0);
    EXPECT_EQ(run("Welcome"), 1) << "nothing there loads the game";
}

}  // namespace
}  // namespace Velmora
