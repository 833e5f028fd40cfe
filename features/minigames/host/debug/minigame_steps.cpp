/*
 * Gives the robot its steps for minigames, and gives debugging code a way to start a game
 * directly. Both go through PlayForFun, which sends one message with made-up rewards.
 */
#include "features/minigames/host/debug/minigame_steps.h"

#include "core/ids/consts_filter.h"
#include "engine/robot/robot.h"
#include "messages/city_problems.h"

namespace Velmora {

namespace {

void PlayMinigame(Robot& robot, const TextNode& step) {
    const auto difficulty = EnumParse<MinigameDifficulty>(step.WordOr("difficulty", "Easy"));
    if (!difficulty) step.Fail("there is no such difficulty");
    // The request comes only once the host has no reason against playing. Afterwards the step
    // waits a single frame, not for the game to open.
    robot.Await(step, "until the game is playable", [&] { return robot.Host().WhyNotPlayable(); });
    PlayForFun(UniqueId("Minigame_" + step.Require("play minigame").Word()), *difficulty);
    robot.NextFrame();
}

void LookAtProblem(Robot& robot, const TextNode&) {
    Bus().Send(FocusCameraOnActiveCityProblemDirect{});
    robot.NextFrame();
}

}  // namespace

std::vector<Reward> TestRewards(std::uint64_t times) {
    // With times at 2 this gives 20 hard and 200 soft, the doubled form of the default 10 and 100.
    return {{ConstsFilter::ResourceHardCurrency, 10 * times},
            {ConstsFilter::ResourceSoftCurrency, 100 * times}};
}

void PlayForFun(const UniqueId& game, MinigameDifficulty difficulty) {
    Bus().Send(PlayMinigameDirectMessage{.minigameID = game,
                                         .rewards = TestRewards(),
                                         .doubleRewards = TestRewards(2),
                                         .difficulty = difficulty});
}

void AddMinigameHostSteps() {
    RobotWords::AddStep({"play minigame", {"difficulty"}, PlayMinigame});
    RobotWords::AddStep({"look at problem", {}, LookAtProblem});
}

}  // namespace Velmora
