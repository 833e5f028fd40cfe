#pragma once

#include <string>
#include <vector>

#include "schema/database/card_random_selection/weigthed_selection_entry.h"
#include "schema/database/leaderboard_bots/leaderboard_bot_behaviour_entry.h"
#include "schema/database/leaderboard_bots/leaderboard_bot_settings_entry.h"
#include "simulation/entities/game_settings_module.h"
#include "simulation/modules/events/leaderboard_bot_behaviour.h"

namespace Velmora {

struct BotNameCompendium;
struct BotTokenPerEvent;
struct TokenTierPerEventBracket;

// Names and tokens of computer players. A row serves every event whose id has the row's tags.
class BotSettingsModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;

    std::vector<std::string> GenerateListOfNames(const UniqueId& eventId) const;
    std::vector<UniqueId> GenerateListOfTokens(const UniqueId& eventId) const;

private:
    TableRows<BotNameCompendium> namesCompendium;
    TableRows<BotTokenPerEvent> botTokenPerEvent;
    TableRows<TokenTierPerEventBracket> tokenTierPerEventBrackets;
};

// The steps of one way in which a computer player moves through a leaderboard.
class LeaderboardBotBehaviourModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(behaviourEntries); }

    const TableRows<LeaderboardBotBehaviourEntry>& BehaviourEntries() const { return behaviourEntries; }
    LeaderboardBotBehaviour GetNewBehaviour() const;  // draws positions and durations anew

private:
    TableRows<LeaderboardBotBehaviourEntry> behaviourEntries;
};

// How likely each behaviour is.
class LeaderboardBotSelectionModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(weightedEntries); }

    const TableRows<WeigthedSelectionEntry>& WeightedEntries() const { return weightedEntries; }

private:
    TableRows<WeigthedSelectionEntry> weightedEntries;
};

class LeaderboardBotSettingModule final : public GameSettingsModule<LeaderboardBotSettingModule> {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(botSettings); }

    TableRow<LeaderboardBotSettingsEntry> GetSettings(const UniqueId& leaderboardId) const;  // or nullptr

private:
    TableRows<LeaderboardBotSettingsEntry> botSettings;
};

}  // namespace Velmora
