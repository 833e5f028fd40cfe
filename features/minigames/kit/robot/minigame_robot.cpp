/*
 * Teaches the robot to begin and win mini-games. A registry maps the component type of a game to a
 * function that plays it. The step "win minigame" waits until a game runs and is uncovered, calls
 * its player and then waits for the state Won. Players act through MinigameHands, which ties each
 * wait and tap to the current step, and two robot values show the game's state and remaining time.
 */
#include "features/minigames/kit/robot/minigame_robot.h"

#include "engine/app/application.h"
#include "engine/robot/robot_words.h"
#include "engine/scene/world.h"
#include "engine/ui/control.h"
#include "features/minigames/kit/minigame_screen.h"

namespace Velmora {

namespace {

std::map<const ComponentType*, Detail::MinigamePlayer>& Players() {
    // Created on the first call, so players can be added during static initialization in whatever
    // order that runs.
    static std::map<const ComponentType*, Detail::MinigamePlayer> players;
    return players;
}

template <class T>
Ref<T> Find() {
    return Application::Current().GetWorld().FindFirst<T>();
}

// Closes the help of a first play.
Ref<TimedGameController> AwaitRunningGame(MinigameHands& hands) {
    Ref<TimedGameController> game;
    hands.Await("for a mini-game", [&] {
        // Looked up again on each try, as the game may only appear during the wait. Paused is
        // accepted too, because a first play stands still behind its open help.
        game = Find<TimedGameController>();
        return game && (game->IsRunning() || game->State() == PlayState::Paused);
    });
    // A game that isn't running here was found paused, and closing the help lets it go on.
    if (!game->IsRunning()) hands.Tap(game->Screen().HelpCloseButton().Object());
    hands.Await("for the game to run", [&] { return game && game->IsRunning(); });
    return game;
}

void BeginMinigame(Robot& robot, const TextNode& step) {
    MinigameHands hands(robot, step);
    AwaitRunningGame(hands);
}

void WinMinigame(Robot& robot, const TextNode& step) {
    MinigameHands hands(robot, step);
    const Ref<TimedGameController> game = AwaitRunningGame(hands);
    // The key is the exact type of the game, so a player added for a base class isn't found for a
    // class derived from it.
    const auto player = Players().find(&game->ClassType());
    if (player == Players().end()) step.Fail("nobody has taught the robot this game");
    // The host's loading view leaves a moment after the game has begun.
    hands.Await("for the game to be uncovered", [&] {
        // The exit button serves as a probe: once it can be reached, the loading view no longer
        // lies over the screen.
        const Ref<SceneObject> exit = game->Screen().Object().Find("Buttons/Exit");
        return Target::ReachObject(*exit).problem.empty();
    });
    player->second(hands, *game);
    hands.Await("for the win", [&] { return game && game->State() == PlayState::Won; });
}

}  // namespace

void MinigameHands::Tap(SceneObject& object) {
    Target::Sight sight;
    // Starts outside the screen, so that the first sighting normally counts as movement. The tap
    // then needs two checks in a row less than 2 apart, such as (100, 50) and (101, 50).
    Vector2 before{-1, -1};
    robot.Await(step, "to tap " + object.Path(), [&, held = Ref<SceneObject>(&object)]() -> std::string {
        // The object may be destroyed during the wait, which held shows by turning null.
        if (!held) return "it is gone";
        sight = Target::ReachObject(*held);
        if (!sight.problem.empty()) return sight.problem;
        return glm::distance(std::exchange(before, sight.point), sight.point) < 2 ? "" : "it moves";
    });
    // Uses the sighting of the last check, which found the object both reachable and at rest.
    robot.Tap(sight);
}

void MinigameHands::Await(const std::string& wish, const std::function<bool()>& condition) {
    robot.Await(step, wish, [&] { return condition() ? "" : "it didn't happen"; });
}

Vector2 MinigameHands::PointOf(const SceneObject& object) {
    const UiRect& rect = *object.GetRect();
    // Local places count from the pivot. For a size of (200, 100) the middle is (100, 50) with the
    // pivot at (0, 0), and (0, 0) with the pivot at (0.5, 0.5).
    return PointIn(rect, (0.5f - rect.Pivot()) * rect.Size());
}

Vector2 MinigameHands::PointIn(const UiRect& rect, const Vector2& local) {
    return rect.LocalToScreen(local, rect.EventCamera());
}

void Detail::AddMinigamePlayer(const ComponentType& game, MinigamePlayer play) {
    // Adding a player for the same type again replaces the earlier one.
    Players()[&game] = std::move(play);
}

void AddMinigameRobotWords() {
    RobotWords::AddStep({"begin minigame", {"within"}, BeginMinigame});
    RobotWords::AddStep({"win minigame", {"within"}, WinMinigame});
    RobotWords::AddValue("minigame", []() -> RobotValue {
        const auto game = Find<TimedGameController>();
        return game ? EnumName(game->State()) : "None";
    });
    RobotWords::AddValue("minigame time", []() -> RobotValue {
        const auto game = Find<TimedGameController>();
        // Without a game the value is empty, as 0 would look like a countdown that has run out.
        return game ? game->GetTimer().TimeLeft() : RobotValue();
    });
}

}  // namespace Velmora
