/*
 * Answers questions about computer players from joined rows: which names and tokens suit an event,
 * which steps a bot will follow and which settings a leaderboard has. The methods scan their rows
 * in table order and return fresh results, so callers can change what they get without touching
 * the module.
 */
#include "simulation/modules/events/bot_modules.h"

#include "engine/maths/random.h"
#include "schema/database/bot/bot_name_compendium.h"
#include "schema/database/bot/bot_token_per_event.h"
#include "schema/database/bot/token_tier_per_event_bracket.h"

namespace Velmora {

void BotSettingsModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(namesCompendium);
    identifier.Join(botTokenPerEvent);
    identifier.Join(tokenTierPerEventBrackets);
}

std::vector<std::string> BotSettingsModule::GenerateListOfNames(const UniqueId& eventId) const {
    std::vector<std::string> names;
    for (const auto& row : namesCompendium) {
        // Is matches by tags, so one row can serve several events. Names that occur in several
        // matching rows are kept as often as they occur.
        if (eventId.Is(row->EventUniqueIdT())) names.push_back(row->name);
    }
    return names;
}

std::vector<UniqueId> BotSettingsModule::GenerateListOfTokens(const UniqueId& eventId) const {
    std::vector<UniqueId> tokens;
    for (const auto& row : botTokenPerEvent) {
        if (eventId.Is(row->EventUniqueIdT())) tokens.push_back(row->TokenUniqueIdT());
    }
    return tokens;
}

// Copies the fixed columns and draws position and duration for each row, so two bots with the same
// behaviour can still differ. The steps keep the order of the rows, which GetStepIndex relies on
// when it adds up durations. The draws use the shared random source and so advance it, twice for
// each row.
LeaderboardBotBehaviour LeaderboardBotBehaviourModule::GetNewBehaviour() const {
    LeaderboardBotBehaviour behaviour;
    for (const auto& row : behaviourEntries) {
        behaviour.steps.push_back(
            {.uniqueId = row->UniqueIdT(),
             .behaviourType = row->behaviourType,
             .scorePercentRelativeToNextEntry = row->scorePercentRelativeToNextEntry,
             .scoreInfluxWhenUnpositioned = row->scoreInfluxWhenUnpositioned,
             .position = SharedRandom().Range(row->minPositionValue, row->maxPositionValue),
             .duration = SharedRandom().Range(row->minDuration, row->maxDuration)});
    }
    return behaviour;
}

TableRow<LeaderboardBotSettingsEntry> LeaderboardBotSettingModule::GetSettings(
    const UniqueId& leaderboardId) const {
    for (const auto& row : botSettings) {
        // Compares whole ids, unlike the tag match used for events, and the first equal row wins.
        if (UniqueId(row->leaderboardId) == leaderboardId) return row;
    }
    // Callers must check for this before they read the settings.
    return nullptr;
}

}  // namespace Velmora
