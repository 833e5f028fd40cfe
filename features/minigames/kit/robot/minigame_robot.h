#pragma once

#include <functional>

#include "engine/robot/robot.h"
#include "engine/scene/component_type.h"
#include "features/minigames/kit/timed_game_controller.h"

namespace Velmora {

class UiRect;

// The robot's hands while it plays one game. Whatever can't be done fails the step.
class MinigameHands {
public:
    MinigameHands(Robot& robot, const TextNode& step) : robot(robot), step(step) {}

    Robot& robot;

    void Tap(SceneObject& object);  // waits until nothing lies over it
    void Await(const std::string& wish, const std::function<bool()>& condition);
    [[noreturn]] void Fail(const std::string& why) const { step.Fail(why); }

    // Places on the screen, for Robot::Press, MoveTo and Lift.
    static Vector2 PointOf(const SceneObject& object);  // its middle
    static Vector2 PointIn(const UiRect& rect, const Vector2& local);

private:
    const TextNode& step;
};

namespace Detail {
using MinigamePlayer = std::function<void(MinigameHands&, TimedGameController&)>;
void AddMinigamePlayer(const ComponentType& game, MinigamePlayer play);
}  // namespace Detail

// Teaches the step "win minigame" one game. The function gets it running, and makes the moves that win it.
template <class TGame>
void AddMinigamePlayer(void (*play)(MinigameHands& hands, TGame& game)) {
    Detail::AddMinigamePlayer(
        ComponentTypeOf<TGame>(),
        [play](MinigameHands& hands, TimedGameController& game) { play(hands, static_cast<TGame&>(game)); });
}

void AddMinigameRobotWords();

}  // namespace Velmora
