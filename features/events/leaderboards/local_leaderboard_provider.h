#pragma once

#include "features/events/leaderboards/leaderboard_service.h"

namespace Velmora {

// The whole content of a leaderboard that exists only on the device.
class LocalLeaderboardData {
public:
    explicit LocalLeaderboardData(UniqueId name) : name(name) {}
    virtual ~LocalLeaderboardData() = default;

    const UniqueId& Name() const { return name; }
    const std::shared_ptr<LeaderboardSource>& Source();  // made at first use

    void AddEntry(LeaderboardEntry entry) { localEntries.push_back(std::move(entry)); }
    void EndAddition() { BuildResult(); }
    void ReplaceContent(std::vector<LeaderboardEntry> entries);
    void SetPlayerEntry(LeaderboardEntry entry);

    const std::vector<LeaderboardEntry>& Entries() const { return mergedEntries; }  // ranked, with the player
    const LeaderboardEntry& PlayerEntry() const { return playerEntry; }
    int PlayerPosition() const { return playerPosition; }  // -1 until the player has a score

protected:
    virtual std::shared_ptr<LeaderboardSource> GetValidSource() const = 0;

private:
    void BuildResult();

    UniqueId name;
    std::shared_ptr<LeaderboardSource> source;
    LeaderboardEntry playerEntry;
    int playerPosition = -1;
    std::vector<LeaderboardEntry> localEntries, mergedEntries;
};

// With boundaries it is an additive source, otherwise a main one.
class GameplayLeaderboardData : public LocalLeaderboardData {
public:
    explicit GameplayLeaderboardData(UniqueId name, IntRange boundaries = {})
        : LocalLeaderboardData(name), boundaries(boundaries) {}

private:
    std::shared_ptr<LeaderboardSource> GetValidSource() const override;

    IntRange boundaries;
};

// Serves the leaderboards that are registered with RegisterLeaderboardData.
class LocalLeaderboardProvider : public LeaderboardServiceProvider {
public:
    const OrderedMap<UniqueId, std::shared_ptr<LocalLeaderboardData>>& SourceDatas() const {
        return sourceDatas;
    }

private:
    void SetupCommunicatorCallback() override { On(&LocalLeaderboardProvider::OnRegisterLeaderboardData); }
    void OnRegisterLeaderboardData(const RegisterLeaderboardData& message);

    void UpdateSourceRetrieval() override;
    void OnSourceDataRequested(LeaderboardSource& source, const SourceRequest& request) override;
    void InternalUpdatePlayerScore(LeaderboardSourceMain& source, std::int64_t score) override;
    void OnSoftRestart() override;

    LocalLeaderboardData& DataOf(const LeaderboardSource& source) const;

    OrderedMap<UniqueId, std::shared_ptr<LocalLeaderboardData>> sourceDatas;
};

}  // namespace Velmora
