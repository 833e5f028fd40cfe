#include "app/player/diary.h"

#include <fmt/format.h>

#include "app/player/observe.h"
#include "core/actions/game_action_message.h"
#include "core/messaging/communicator_behaviour.h"
#include "engine/base/log.h"
#include "engine/robot/robot.h"

namespace Velmora::PlayerDiary {

namespace {

struct Pages {
    Ref<CommunicatorBehaviour> listener;
    std::map<std::pair<std::string, std::string>, int> actions;  // by verb and goal
};

}  // namespace

void Open() {
    Pages& pages = Application::Current().Get<Pages>();
    if (pages.listener) return;
    World& world = Application::Current().GetWorld();
    SceneObject& object = world.Create("PlayerDiary");
    world.Keep(object);
    pages.listener = &object.Add<CommunicatorBehaviour>();
    pages.listener->Communicator().AddCallback<GameActionMessage>([&pages](const GameActionMessage& action) {
        // What is free is paid for with nothing, and the game reports that as well.
        if (action.Verb() == UniqueId::Create<Tags::Spend>() && action.TargetValue() == 0) return;
        ++pages.actions[{action.Verb().RawValue(), action.Goal().RawValue()}];
    });
}

int TimesDone(const std::string& action) {
    const auto colon = action.find(':');
    const std::string verb = action.substr(0, colon);
    const UniqueId goal(colon == std::string::npos ? "" : action.substr(colon + 1));
    int times = 0;
    for (const auto& [done, count] : Application::Current().Get<Pages>().actions) {
        if (done.first == verb && (goal.IsEmpty() || UniqueId(done.second).Is(goal))) times += count;
    }
    return times;
}

void Write(const Robot& robot) {
    std::string line = fmt::format("day {:.2f}, {:.0f} s played, {} touches",
                                   (robot.Time() + robot.TimeAway()) / 86400, robot.Time(), robot.Touches());
    for (const char* value :
         {"city", "city level", "wealth", "buildings", "rent per hour", "coins", "gems", "running mission"})
        line += Format(", {0}: {1}", value, Observe::Word(value));
    WriteLog(LogSeverity::Info, line);
}

}  // namespace Velmora::PlayerDiary
