/*
 * Makes the automatic player available to robot scripts. Each step builds its own AutoPlayer, so
 * nothing carries over from one step to the next through that object. "play on" takes its number
 * from the script, while the other steps go through AddTask, which gives them a common limit and
 * turns running out of time into a failed step that names the screen.
 */
#include "app/player/auto_player.h"
#include "app/player/diary.h"
#include "app/player/observe.h"
#include "engine/robot/steps.h"

namespace Velmora {

namespace {

void PlayOn(Robot& robot, const TextNode& step) {
    AutoPlayer(robot, step, SubjectOf(step).AsNumber()).PlayOn();
}

// A step that has to be done within a few minutes.
void AddTask(std::string name, void (*perform)(AutoPlayer& player, const std::string& subject)) {
    constexpr double Longest = 300;
    // The function pointer is captured by value because the step runs long after AddTask has
    // returned. Being a plain pointer, it accepts only lambdas that capture nothing.
    RobotWords::AddStep({std::move(name), {"pictures"}, [perform](Robot& robot, const TextNode& step) {
                             try {
                                 AutoPlayer player(robot, step, Longest);
                                 perform(player, SubjectOf(step).Word());
                             } catch (const PlayerHands::TimeIsUp&) {
                                 step.Fail("the player is stuck at the screen " + Observe::Word("screen"));
                             }
                         }});
}

}  // namespace

void RegisterAppPlayerComponents() {
    using Subject = const std::string&;
    RobotWords::AddStep(
        {"play on",
         {"until", "is", "at least", "rose by at least", "contrary", "at leisure", "pictures"},
         PlayOn});
    AddTask("settle", [](AutoPlayer& player, Subject) { player.Settle(); });
    AddTask("travel to", [](AutoPlayer& player, Subject city) { player.Travel(city); });
    AddTask("run errand", [](AutoPlayer& player, Subject name) { player.RunErrand(name); });
    AddTask("pan to", [](AutoPlayer& player, Subject building) { player.PanTo(UniqueId(building)); });
    RobotWords::AddValueOf("times done", PlayerDiary::TimesDone);
}

}  // namespace Velmora
