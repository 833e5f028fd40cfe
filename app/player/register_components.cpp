#include "app/player/auto_player.h"
#include "app/player/diary.h"
#include "engine/robot/steps.h"

namespace Velmora {

void RegisterAppPlayerComponents() {
    using Step = const TextNode&;
    constexpr double LongestWayBack = 180;
    RobotWords::AddStep(
        {"play on", {"until", "is", "at least", "contrary", "pictures"}, [](Robot& robot, Step step) {
             AutoPlayer(robot, step, SubjectOf(step).AsNumber()).PlayOn();
         }});
    RobotWords::AddStep({"settle", {"pictures"}, [](Robot& robot, Step step) {
                             AutoPlayer(robot, step, LongestWayBack).Settle();
                         }});
    RobotWords::AddStep({"travel to", {"pictures"}, [](Robot& robot, Step step) {
                             AutoPlayer(robot, step, LongestWayBack).Travel(SubjectOf(step).Word());
                         }});
    RobotWords::AddValueOf("times done", PlayerDiary::TimesDone);
}

}  // namespace Velmora
