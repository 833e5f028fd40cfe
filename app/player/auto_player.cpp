/*
 * Plays in turns: PlayOn looks at the screen, acts, pauses for a glance and looks again until the
 * goal or the time limit is reached. AttendToScreen comes first and deals with whatever covers the
 * city; PlayInCity acts only when that reports a free city. There a reward comes before errands,
 * errands before a journey, a journey before building, and an absence is the last resort.
 * errandsDone remembers what this sitting has finished, and StayAway and Travel empty it.
 * WatchProgress fails the step when neither play nor absences change anything.
 */
#include "app/player/auto_player.h"

#include "app/player/diary.h"
#include "app/player/errands.h"
#include "app/player/observe.h"
#include "simulation/modules/missions/mission_objective.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"

namespace Velmora {

namespace {

constexpr double Minute = 60, Hour = 3600;
constexpr double Glance = 0.3;  // between two turns
constexpr double Calm = 1.5;    // one ceremony leads to the next by way of a few messages
constexpr double LongestWithoutProgress = 4 * Minute;  // of play
constexpr double LongestWall = 48 * Hour;              // of absences
constexpr double Break = 4 * Minute, PackInterval = 4 * Hour + Minute, Night = 12 * Hour;
constexpr const char* Home = "AC";
constexpr std::uint64_t LastNewcomerLevel = 4;

}  // namespace

AutoPlayer::AutoPlayer(Robot& robot, const TextNode& step, double seconds) : hands(robot, step, seconds) {
    PlayerDiary::Open();
}

void AutoPlayer::PlayOn() {
    // Allows AttendToScreen to use the build menu and the lot list, which it otherwise leaves to
    // screens.
    builds = true;
    if (const TextNode* until = hands.step.Find("until")) valueAtStart = Observe::Number(until->Word());
    try {
        for (; !HasArrived(); hands.Wait(Glance)) {
            WatchProgress();
            if (!AttendToScreen()) PlayInCity();
        }
    } catch (const PlayerHands::TimeIsUp&) {
        // The time may run out in the middle of a drag, and a finger still down would disturb the
        // next step.
        if (hands.robot.IsFingerDown()) hands.robot.Lift();
        // Without "until" the step was simply to play for a while, so it ends well.
        if (const TextNode* until = hands.step.Find("until"))
            hands.step.Fail(
                Format("the time is up, and '{0}' is {1}", until->Word(), Observe::Word(until->Word())));
    }
}

void AutoPlayer::Settle() {
    // Anything attended to restarts the 1.5 seconds of calm, so a chain of ceremonies is followed
    // to its end.
    for (double lastBusy = hands.robot.Time(); hands.robot.Time() - lastBusy < Calm; hands.Wait(Glance)) {
        if (AttendToScreen()) lastBusy = hands.robot.Time();
    }
}

void AutoPlayer::Travel(const std::string& city) {
    Settle();
    if (Observe::Word("city") == city) return;
    PlayerDiary::EndVisit(hands.robot);
    for (; Observe::Word("city") != city; Settle()) TravelTo(hands, city);
    PlayerDiary::BeginVisit(hands.robot);
    errandsDone.clear();
}

void AutoPlayer::RunErrand(std::string_view name) {
    const auto errand = std::ranges::find(CityErrands(), name, &CityErrand::name);
    if (errand == CityErrands().end()) hands.step.Fail("there is no such errand");
    for (bool isUnfinished = true; isUnfinished;) {
        Settle();
        isUnfinished = errand->run(hands);
    }
    Settle();
}

void AutoPlayer::PanTo(const UniqueId& building) {
    Settle();
    const Ref<WorldBuildingInstance> found = Observe::City().TryGetBuildingById(building);
    if (!found) hands.step.Fail("it doesn't stand in the city");
    hands.PanTo(found->FootprintCenterWorld());
}

bool AutoPlayer::HasArrived() const {
    const TextNode* const until = hands.step.Find("until");
    if (!until) return false;
    // With 500 at the start and a rise of 200, 700 is enough. "rose by at least" is looked for
    // first, then "at least"; a step with neither must say "is".
    if (const TextNode* rise = hands.step.Find("rose by at least"))
        return Observe::Number(until->Word()) >= valueAtStart + rise->AsNumber();
    if (const TextNode* least = hands.step.Find("at least"))
        return Observe::Number(until->Word()) >= least->AsNumber();
    return Observe::Word(until->Word()) == hands.step.Require("is").Word();
}

void AutoPlayer::WatchProgress() {
    std::string state;
    for (const char* value : {"wealth", "running mission", "claimable mission", "tutorial"})
        state += Format("{0}: {1}, ", value, Observe::Word(value));
    // A change during loading or a minigame is left unrecorded; if it lasts, it counts as progress
    // afterwards.
    if (state != lastState && hands.robot.Host().WhyNotPlayable().empty() &&
        Observe::Word("minigame") == "None") {
        PlayerDiary::Write(hands.robot);
        lastState = state;
        lastProgress = hands.robot.Time();
        awayWithoutProgress = 0;
    }
    if (hands.robot.Time() - lastProgress > LongestWithoutProgress)
        hands.step.Fail("the player is stuck with " + state + "screen: " + Observe::Word("screen"));
    // Twelve absences of 4 hours and 1 minute make 48:12 and are too many, unless something
    // changed in between.
    if (awayWithoutProgress > LongestWall) hands.step.Fail("for days there was nothing to do, with " + state);
}

bool AutoPlayer::AttendToScreen() {
    if (!hands.robot.Host().WhyNotPlayable().empty()) return true;
    if (const GameEntityPtr card = Observe::BuildingInHand(); card && !LessonFollower::IsTalking()) {
        builder.PutDown(card);
        return true;
    }
    if (screens.SignContract() || lessons.Follow()) return true;
    if (Observe::Is("in city")) return false;
    if (!builds || !(builder.UseBuildMenu() || builder.UseLotList())) screens.TakeTurn();
    return true;
}

void AutoPlayer::PlayInCity() {
    PlayerDiary::BeginVisit(hands.robot);
    if (Observe::Word("claimable mission") != "none") return void(hands.Tap(Observe::OnHud("Missions")));
    if (RunNextErrand()) return;
    if (const MissionObjective* journey = Observe::OpenObjective("TravelToCity")) {
        const std::string here = Observe::Word("city"), there = journey->TargetGoal().RawValue();
        // A journey to the city where the player already is needs a detour: from AC to London and
        // back, from elsewhere to AC and back.
        Travel(there != here ? there : here == Home ? "London" : Home);
        return Travel(here);
    }
    const std::optional<CityProject> project = builder.NextProject();
    if (project && project->price <= Observe::Number("coins")) return builder.Begin(*project);
    // What was just done may still bring a level or a reward.
    hands.Wait(Calm);
    if (Observe::Is("in city") && Observe::Word("claimable mission") == "none" &&
        LessonFollower::LeavesWayToPlayer()) {
        // The mark "rest" shares the set with the errands, so Rest isn't repeated until the mark
        // is erased.
        if (hands.step.Find("at leisure") && errandsDone.insert("rest").second) return Rest();
        StayAway(project);
    }
}

bool AutoPlayer::RunNextErrand() {
    if (!LessonFollower::LeavesWayToPlayer()) return false;
    // A new mission may ask for one of them.
    if (const std::string mission = Observe::Word("running mission");
        mission != std::exchange(lastMission, mission))
        std::erase_if(errandsDone, [](std::string_view name) { return name != "rent"; });
    for (const CityErrand& errand : CityErrands()) {
        if (errandsDone.contains(errand.name)) continue;
        const int touches = hands.robot.Touches();
        const bool isWorthRepeating = errand.run(hands);
        // No touch means there was nothing to do: the next errand gets its chance in the same
        // turn, and this one isn't marked as done, so it is asked again later.
        if (hands.robot.Touches() == touches) {
            // It may have waited for a button, and a reward has covered the city meanwhile.
            if (!Observe::Is("in city")) return true;
            continue;
        }
        if (!isWorthRepeating) errandsDone.insert(errand.name);
        hands.Wait(0.6);  // the buttons of the HUD share a cooldown
        return true;
    }
    return false;
}

// Citizens speak up when the player has stopped building.
void AutoPlayer::Rest() {
    hands.robot.Away(Minute + 1);
    hands.Wait(Calm);
}

// A newcomer looks in every few minutes; later on a player comes back for the next free pack, unless a
// mission only lacks a little rent.
void AutoPlayer::StayAway(const std::optional<CityProject>& project) {
    const std::string here = Observe::Word("city");
    const bool isAtHome = here == Home;
    const bool isNew = isAtHome && Observe::Number("city level") <= LastNewcomerLevel;
    // Fruitless absences of a newcomer grow: 4, 4, 8, 16 minutes and so on up to 4 hours and 1
    // minute, because from the second on each is as long as all before it together.
    double seconds = isNew ? std::clamp(awayWithoutProgress, Break, PackInterval) : PackInterval;
    if (const MissionObjective* rent = Observe::OpenObjective("Collect");
        rent && rent->TargetGoal().Is(Tags::Property)) {
        const double hours =
            (rent->ProgressTotal() - rent->ProgressValue()) / Observe::Number("rent per hour");
        if (hours < 0.5) seconds = std::max(hours * Hour, Break);
    }
    if (Observe::OpenObjective("FullRent")) seconds = Night;
    // With a price of 900, 500 coins and 300 an hour, even another hour here falls short, 800 <
    // 900, so the rent at home is fetched as well.
    const bool needsHome =
        !isAtHome && project && project->price > Observe::Number("coins") + Observe::Number("rent per hour");
    PlayerDiary::EndVisit(hands.robot);
    hands.robot.Away(seconds);
    awayWithoutProgress += seconds;
    errandsDone.clear();
    builder.BeginSitting();
    hands.Wait(Calm);  // a long absence restarts the game
    // Only time in play counts towards lastProgress; the absence has been added to
    // awayWithoutProgress.
    lastProgress = hands.robot.Time();
    if (!needsHome) return;
    Travel(Home);
    RunErrand("rent");
    Travel(here);
}

}  // namespace Velmora
