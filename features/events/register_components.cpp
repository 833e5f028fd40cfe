/*
 * Registers the components of the events feature, ties the leaderboard screen to its messages, and
 * publishes facts about the current race as named robot values. Each value goes through one
 * helper, which finds the race at the time of reading and gives an empty value until the board is
 * complete. The reading functions can therefore count on a complete board.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "features/events/bots/leaderboard_gameplay_provider.h"
#include "features/events/event_service.h"
#include "features/events/kill_switches.h"
#include "features/events/race/vuruvodir.h"
#include "features/events/race/vuruvodir_tutorial_service_provider.h"
#include "features/events/screen/leaderboard_row.h"
#include "features/events/screen/leaderboard_view.h"
#include "features/events/screen/multiple_reward_ceremony_panel.h"
#include "messages/navigation.h"
#include "screens/states/feature_screens.h"

namespace Velmora {

namespace {

// The race that the screen would show.
const Vuruvodir* ShownRace() {
    const auto service = EventGameplayService::ExistingInstance();
    if (!service) return nullptr;
    // The order of the providers decides: the first race provider with a current event wins, and
    // providers of other kinds fail the cast and are passed over.
    for (auto& provider : service->GetAllValidProviders()) {
        const auto* races = dynamic_cast<const VuruvodirServiceProvider*>(&provider);
        LiveEvent event;
        if (races && races->TryGetCurrentEvent(event)) return races->RaceOf(event.id);
    }
    return nullptr;
}

void AddRaceValue(std::string name, std::function<RobotValue(const Vuruvodir&)> read) {
    // The race is looked up on each read rather than captured, so no pointer outlives the race it
    // belongs to.
    RobotWords::AddValue(std::move(name), [read] {
        const Vuruvodir* race = ShownRace();
        return race && race->IsBoardComplete() ? read(*race) : RobotValue();
    });
}

// The same number for the same opponents, in whatever order.
std::uint32_t Fingerprint(const Vuruvodir& race) {
    // Addition gives the same result in any order, so a change of ranks does not alter the number,
    // and unsigned overflow simply wraps. The player's own entry is left out.
    std::uint32_t sum = 0;
    for (const LeaderboardEntry& entry : race.RankedEntries()) {
        if (entry.ownerId != race.ScoreId())
            sum += std::hash<std::string>()(entry.ownerId + entry.name + entry.token);
    }
    return sum;
}

std::int64_t OpponentsScore(const Vuruvodir& race) {
    std::int64_t sum = 0;
    for (const LeaderboardEntry& entry : race.RankedEntries()) {
        // With 900 for the player and 300 and 200 for two others, the sum is 500.
        if (entry.ownerId != race.ScoreId()) sum += entry.score;
    }
    return sum;
}

}  // namespace

void RegisterFeaturesEventsComponents() {
    RegisterComponents<KillSwitches, EventServiceProvider, DefaultGameplayServiceProvider,
                       VuruvodirServiceProvider, VuruvodirTutorialServiceProvider, LocalLeaderboardProvider,
                       BotServiceBootstrap, TestLeaderboardGameplayProvider, LeaderboardView, LeaderboardRow,
                       LeaderboardTooltipPanel, LeaderboardTooltipRow, MultipleRewardCeremonyPanel>();
    // LeaderboardView broadcasts the closing message itself when it exits.
    AddScreen<OpenLeaderboardView, CloseLeaderboardView>(
        {.state = "LeaderboardsUxState", .view = "LeaderboardView"});
    AddRaceValue("race", [](const Vuruvodir& race) { return race.GetEvent().type; });
    AddRaceValue("race score", &Vuruvodir::Score);
    AddRaceValue("race rank", &Vuruvodir::GetPlayerPosition);
    AddRaceValue("race opponents", Fingerprint);
    AddRaceValue("race score of opponents", OpponentsScore);
}

}  // namespace Velmora
