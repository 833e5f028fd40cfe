#pragma once

#include <map>
#include <memory>

#include "features/events/leaderboards/leaderboard_source.h"

namespace Velmora {

class IPlayerProxy;

enum class LeaderboardCoverageStatus { Invalid, Partial, Ready };
enum class LeaderboardSnapshotBehaviour { Cursor, PlayerCentered };

// A window on one leaderboard: names the source that it needs, is moved to a range of positions, and ranks what
// the sources deliver. Between a move and the delivery the snapshot is empty.
class LeaderboardController : public Tracked {
public:
    enum class Status { Inactive, PendingActivation, Active };
    struct SourceRequirement {
        std::string name;
        bool fulfilled = false;
    };

    explicit LeaderboardController(std::string name, std::string leaderboardType = {})
        : name(std::move(name)), leaderboardType(std::move(leaderboardType)) {}

    const std::string& Name() const { return name; }  // also that of its source
    const std::string& LeaderboardType() const { return leaderboardType; }

    // These return false without a main source.
    bool MoveCursor(const IntRange& range, bool forceUpdate = false);
    bool MoveCursorToPlayer(int extent);
    bool DoesSourceHasEnoughCachedCoverage(const IntRange& range) const;

    LeaderboardCoverageStatus CoverageStatus() const;
    LeaderboardSnapshotBehaviour SnapshotBehaviour() const { return snapshotBehaviour; }
    const IntRange& SnapshotCoverage() const { return snapshotCoverage; }
    const std::vector<LeaderboardEntry>& SnapshotContent() const { return snapshotContent; }
    // From 0, or -1.
    int PlayerPosition() const { return playerPosition; }
    int GetEntryPosition(const LeaderboardEntry& entry) const;

    // --- for the service ---
    void Init(std::shared_ptr<IPlayerProxy> proxy) { player = std::move(proxy); }
    void Clear();
    Status CurrentStatus() const { return status; }
    void SetStatus(Status value) { status = value; }

    int ExpectedRequirementCount() const { return 1; }
    const std::vector<SourceRequirement>& SourcesRequirements() const { return sourcesRequirements; }
    void AddSourceRequirement(std::string sourceName) {
        sourcesRequirements.push_back({std::move(sourceName)});
    }
    bool HasUnfulfilledRequirements() const;
    void FulfillRequirement(std::shared_ptr<LeaderboardSource> source);  // that of the source's name
    void RemoveSource(const LeaderboardSource& source);

private:
    static constexpr IntRange NoCoverage{-1, std::numeric_limits<int>::max()};

    // An attached source, and what it has delivered since the last move.
    struct RawContent {
        std::shared_ptr<LeaderboardSource> source;
        std::vector<IntRange> entryCoverage;
        std::map<int, LeaderboardEntry> entries;  // by position
        bool isAwaited = false;
    };

    LeaderboardSourceMain* MainSource(const std::string& sourceName) const;
    RawContent& ContentOf(const LeaderboardSource& source);
    bool InternalMoveCursor(LeaderboardSnapshotBehaviour behaviour, const IntRange& range, bool forceUpdate);
    void OnRangeAvailable(LeaderboardSource& source, IntRange range);
    void OnRequestFulfilled(LeaderboardSource& source);
    void BuildSnapshotContent(const LeaderboardSourceMain& main);
    void UpdateRequirements();

    std::string name, leaderboardType;
    Status status = Status::Inactive;
    std::shared_ptr<IPlayerProxy> player;
    int playerPosition = -1;
    std::vector<SourceRequirement> sourcesRequirements;
    std::vector<RawContent> sourceRawContent;
    LeaderboardSnapshotBehaviour snapshotBehaviour = LeaderboardSnapshotBehaviour::Cursor;
    IntRange snapshotCoverage = NoCoverage;
    std::vector<LeaderboardEntry> snapshotContent;
};

// Needs the source of its own name.
class LeaderboardControllerStandard : public LeaderboardController {
public:
    explicit LeaderboardControllerStandard(std::string name, std::string leaderboardType = {})
        : LeaderboardController(std::move(name), std::move(leaderboardType)) {
        AddSourceRequirement(Name());
    }
};

// Becomes active only once it has been given a requirement.
class LeaderboardControllerGrouped : public LeaderboardController {
public:
    using LeaderboardController::LeaderboardController;
};

}  // namespace Velmora
