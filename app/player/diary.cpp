/*
 * Counts the game's actions and writes the automatic player's progress to the log. The shared
 * state is one Pages object that the application holds: Open hangs a listener on a kept scene
 * object, the listener fills the counts, and TimesDone adds them up on request. Actions sent
 * before Open are not counted. The visit lines depend on a flag in the same Pages, so that a
 * beginning and an end alternate, while Write and JudgeProposal read the city afresh and store
 * nothing.
 */
#include "app/player/diary.h"

#include <fmt/format.h>

#include "app/player/observe.h"
#include "app/player/projects.h"
#include "app/player/town_plan.h"
#include "core/actions/game_action_message.h"
#include "core/messaging/communicator_behaviour.h"
#include "engine/base/log.h"
#include "engine/robot/robot.h"
#include "simulation/city/simulation_city.h"
#include "simulation/modules/cards/card_module.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora::PlayerDiary {

namespace {

struct Pages {
    Ref<CommunicatorBehaviour> listener;
    std::map<std::pair<std::string, std::string>, int> actions;  // by verb and goal
    bool isVisiting = false;
};

// Both times are in seconds: 43200 played and 129600 away make day 2.00.
double DayOf(const Robot& robot) {
    return (robot.Time() + robot.TimeAway()) / 86400;
}

void WriteWeight(const Robot& robot, const char* moment) {
    const PricesInCity prices = PricesOfAllThatIsOpen();
    const std::uint64_t purse = Observe::Number("coins"), tills = Observe::Number("rent to collect");
    // The 1 keeps an empty purse with empty tills from dividing by zero. Prices of 3000 against
    // 900 coins and 99 in the tills weigh 3.00.
    const auto weight = [&](std::uint64_t price) {
        return static_cast<double>(price) / static_cast<double>(purse + tills + 1);
    };
    WriteLog(
        LogSeverity::Info,
        fmt::format("visit {}: day {:.2f}, city: {}, city level: {}, for sale: {}, purse: {}, tills: {}, "
                    "weight: {:.2f}, without the dearest: {:.2f}",
                    moment, DayOf(robot), Observe::Word("city"), Observe::Number("city level"), prices.sum,
                    purse, tills, weight(prices.sum), weight(prices.sum - prices.highest)));
}

}  // namespace

void Open() {
    Pages& pages = Application::Current().Get<Pages>();
    // A second listener would count each action twice.
    if (pages.listener) return;
    World& world = Application::Current().GetWorld();
    SceneObject& object = world.Create("PlayerDiary");
    world.Keep(object);
    pages.listener = &object.Add<CommunicatorBehaviour>();
    // The callback keeps a reference to the pages, so they have to stay in place as long as the
    // listener lives.
    pages.listener->Communicator().AddCallback<GameActionMessage>([&pages](const GameActionMessage& action) {
        // What is free is paid for with nothing, and the game reports that as well.
        if (action.Verb() == UniqueId::Create<Tags::Spend>() && action.TargetValue() == 0) return;
        ++pages.actions[{action.Verb().RawValue(), action.Goal().RawValue()}];
    });
}

// Without a colon the goal stays empty and the verb's counts for all goals are added up. The verb
// must match exactly, but the goal is tested with Is, so one tag can gather several entries.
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
    std::string line =
        fmt::format("day {:.2f}, {:.0f} s played, {} touches", DayOf(robot), robot.Time(), robot.Touches());
    for (const char* value :
         {"city", "city level", "wealth", "buildings", "rent per hour", "coins", "gems", "running mission"})
        line += Format(", {0}: {1}", value, Observe::Word(value));
    WriteLog(LogSeverity::Info, line);
}

void BeginVisit(const Robot& robot) {
    // The exchange sets the flag and tells its old value in one step, so a repeated beginning
    // writes nothing.
    if (!std::exchange(Application::Current().Get<Pages>().isVisiting, true)) WriteWeight(robot, "begins");
}

void EndVisit(const Robot& robot) {
    if (std::exchange(Application::Current().Get<Pages>().isVisiting, false)) WriteWeight(robot, "ends");
}

void JudgeProposal(const GameEntityPtr& card, const WorldProperty& lot) {
    if (!IsDear(*card)) return;
    const std::uint64_t price = PurchasePrice(card->Require<CardModule>());
    const TownPlan plan;
    const auto sites = plan.WishfulSitesFor(card);
    const auto site =
        std::ranges::find_if(sites, [&](const TownPlan::Site& site) { return &*site.lot == &lot; });
    // Past this line the list has at least one site, which the search for the largest gain below
    // relies on.
    if (site == sites.end()) return;
    // The rent that the whole plan gains, not the building's own: from 1000 to 1200 with a bonus
    // factor of 1.5 is 300. At a price of 6000 that makes 20 hours; a gain below 1 counts as 1
    // there, so that the division holds.
    const auto gainOn = [&](const TownPlan::Site& site) {
        return (site.score.rent - plan.Score().rent) * Observe::City().LayerBelow()->GetRentBonusFactor();
    };
    const double gain = gainOn(*site);
    WriteLog(LogSeverity::Info,
             fmt::format("proposal: {}, city level: {}, price: {}, rent per hour: {:.0f}, hours: {:.0f}, "
                         "with room anywhere: {:.0f}",
                         card->ContentId().RawValue(), Observe::Number("city level"), price, gain,
                         static_cast<double>(price) / std::max(gain, 1.0),
                         gainOn(std::ranges::max(sites, {}, gainOn))));
}

}  // namespace Velmora::PlayerDiary
