#pragma once

#include "core/util/int_range.h"
#include "engine/base/ordered_map.h"
#include "features/events/bots/leaderboard_bot.h"

namespace Velmora {

class LeaderboardBotBehaviourModule;
class LocalLeaderboardData;
class Logger;
struct LeaderboardBotSettingsEntry;

struct LeaderboardBotDeletionConfiguration : IBotDeletionConfiguration {
    explicit LeaderboardBotDeletionConfiguration(std::string id) : leaderboardId(std::move(id)) {}
    std::string leaderboardId;
};

// The computer players of one leaderboard. After the first cycle they move only when the owner schedules one.
// Leaderboards of one type share a record.
class LeaderboardBotServiceProvider : public BotServiceProvider {
public:
    explicit LeaderboardBotServiceProvider(std::shared_ptr<Logger> logger = nullptr)
        : logger(std::move(logger)) {}

    void SetController(std::shared_ptr<LeaderboardController> controller);
    const std::string& LeaderboardId() const;
    void Populate(std::shared_ptr<LocalLeaderboardData> data);

    bool CanStartUpdateCycle() const;  // the source knows all ranks that the bots read
    void ScheduleForUpdate() { ForceScheduleForUpdate(); }
    // The rows of this cycle so far, as they stood before it.
    const std::vector<LeaderboardEntry>& UpdatedEntries() const { return updatedEntries; }

    std::string SaveName() const override { return saveName; }
    void OnDeleteBotSaveData(std::shared_ptr<const IBotDeletionConfiguration> configuration) override;

protected:
    struct BehaviourSet {
        const LeaderboardBotBehaviourModule* behaviour = nullptr;
        float weight = 0;

        float Weight() const { return weight; }
    };

    virtual const LeaderboardEntry& PlayerEntry() const;

    // These log what is missing, and return nothing.
    const LeaderboardBotSettingsEntry* GetSettings(const UniqueId& settingsId) const;
    std::vector<BehaviourSet> GetFilteredBehaviourSets(const LeaderboardBotSettingsEntry& row) const;

    LeaderboardBot& AddBot(int index, const BehaviourSet& set);
    std::int64_t DrawStartScore(const LeaderboardBotSettingsEntry& row);

    void UpdateBot(Bot& bot) override;

private:
    UniqueId BotSettingsUniqueId() const override;
    double ProviderUpdateRate() const override { return 900000; }
    void OnAssignBotSettings(const GameEntityPtr& entity) override;
    void OnAssignSave() override;
    void AddToSave(BotAppSave& stored) override;
    void BeginUpdateCycle() override { updatedEntries.clear(); }
    void OnSoftRestart() override;

    std::shared_ptr<Logger> logger;
    std::string saveName;
    std::shared_ptr<LeaderboardController> leaderboardController;
    std::shared_ptr<LocalLeaderboardData> leaderboardData;
    OrderedMap<UniqueId, GameEntityPtr> botBehaviours, botSelections;
    std::vector<LeaderboardEntry> updatedEntries;
    IntRange requiredCoverage;
    // Until the record is there.
    std::vector<std::shared_ptr<const IBotDeletionConfiguration>> deletionRequests;
};

}  // namespace Velmora
