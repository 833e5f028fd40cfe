/*
 * Runs a race without a server. Unlocking the entity builds a live event from that entity's own
 * parameters, and the base class then takes the race through joining, scoring and claiming. Where
 * the base would schedule a request, the overrides here answer on the spot with fixed ids and a
 * board holding just the player. A successful claim expires the event and makes the provider
 * invalid, which ends the race.
 */
#include "features/events/race/vuruvodir_tutorial_service_provider.h"

#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "features/events/race/vuruvodir.h"
#include "messages/player.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/events/event_modules.h"

namespace Velmora {

UniqueId VuruvodirTutorialServiceProvider::EventEntityId() const {
    return UniqueId::Create<Tags::Event>("VuruvodirTutorial");
}

UniqueId VuruvodirTutorialServiceProvider::BotSettingsDefaultId() const {
    return UniqueId::Create<Tags::Leaderboard>("FTUE");
}

void VuruvodirTutorialServiceProvider::InjectEventsDuringUnlocking(
    const GameEntity& entity, std::vector<LiveEvent>& listToExpand) const {
    // An entity without the module and a module without a parameter end the same way: an error is
    // logged and the list stays as it was.
    const auto* module = entity.GetModule<EventParameterModule>();
    const EventParameter* parameter = module ? module->Parameter() : nullptr;
    if (!parameter)
        return DebugTools::LogError("No event parameter module found for entity {0}", entity.ContentId());

    const auto in = [](int seconds) {
        return (TimeService::UtcNowTime() + TimeSpan::FromSeconds(seconds))
            .ToString(LiveEvent::ISO_8601_FORMAT);
    };
    // All times count from the moment of unlocking. With a duration of 600 and a cooldown of 60,
    // play starts at once, stops after 600 seconds, and the event ends after 660.
    MergeEvent(listToExpand, {.id = "vuruvodir-tutorial-1",
                              .type = "Event_VuruvodirTutorial",
                              .status = EventStatus::Active,
                              .startTime = in(0),
                              .playableStartTime = in(0),
                              .playableEndTime = in(parameter->duration),
                              .endTime = in(parameter->duration + parameter->cooldown),
                              .useLobby = true,
                              .lobbySize = parameter->lobbySize});
}

void VuruvodirTutorialServiceProvider::ScheduleEnterLobbyRequest(const LiveEvent& event, int bracket) {
    SaveLobby(event, bracket, "vuruvodir-tutorial-lobby-1");
    SaveScoreId(event.id, "tutorial-score-id");
}

void VuruvodirTutorialServiceProvider::ScheduleGetScoresRequest(const VuruvodirEventData& joined) {
    // The answer is given inside this call, so the board data arrives before it returns. The token
    // field carries the player's picture.
    RaceOf(joined.eventId)
        ->LeaderboardRemoteDataLoaded({{.id = joined.scoreId,
                                        .name = playerProxy->Name(),
                                        .score = joined.scoreValue,
                                        .token = playerProxy->Picture()}});
}

bool VuruvodirTutorialServiceProvider::TryClaimRewards(const LiveEvent& event, std::vector<Reward>& rewards) {
    if (!VuruvodirServiceProvider::TryClaimRewards(event, rewards)) return false;
    // Reached only after the base class has claimed, so a failed claim leaves both the event and
    // the provider as they were for another try.
    eventServiceProvider->ForceEventExpiration(event.id);
    isProviderValid = false;
    return true;
}

void VuruvodirTutorialServiceProvider::HelpPopupDisplayed() {
    wasHelpPopupDisplayed = true;
    MarkAsNeedsSaving();
}

}  // namespace Velmora
