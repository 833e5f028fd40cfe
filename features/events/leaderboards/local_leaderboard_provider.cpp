/*
 * Answers for leaderboards held wholly in memory. Registered data is kept by name, a retrieval
 * offers its sources, and a request is served inside the call by copying a slice of the ranked
 * entries. Content and player entry are stored apart and merged by BuildResult, which AddEntry
 * leaves to EndAddition.
 */
#include "features/events/leaderboards/local_leaderboard_provider.h"

#include "messages/player.h"

namespace Velmora {

const std::shared_ptr<LeaderboardSource>& LocalLeaderboardData::Source() {
    if (!source) source = GetValidSource();
    return source;
}

void LocalLeaderboardData::ReplaceContent(std::vector<LeaderboardEntry> entries) {
    localEntries = std::move(entries);
    BuildResult();
}

void LocalLeaderboardData::SetPlayerEntry(LeaderboardEntry entry) {
    playerEntry = std::move(entry);
    BuildResult();
}

void LocalLeaderboardData::BuildResult() {
    // Starting from localEntries each time keeps an earlier player entry from staying in the list.
    // The position can be looked up only after sorting.
    mergedEntries = localEntries;
    if (playerEntry.IsValid()) mergedEntries.push_back(playerEntry);
    SortByRank(mergedEntries);
    playerPosition = playerEntry.IsValid() ? IndexOfOwner(mergedEntries, playerEntry.ownerId) : -1;
}

std::shared_ptr<LeaderboardSource> GameplayLeaderboardData::GetValidSource() const {
    if (boundaries.length == 0) return std::make_shared<LeaderboardSourceMain>(Name().RawValue());
    return std::make_shared<LeaderboardSourceAdditive>(Name().RawValue(), boundaries);
}

// --- the provider ---

void LocalLeaderboardProvider::OnRegisterLeaderboardData(const RegisterLeaderboardData& message) {
    const UniqueId& name = message.localData->Name();
    // The first registration stays in place when a duplicate throws.
    if (!sourceDatas.try_emplace(name, message.localData).second)
        throw ArgumentError(Format("There is a leaderboard named {0} already", name));
    NewSourcesAreAvailable();
}

void LocalLeaderboardProvider::UpdateSourceRetrieval() {
    // Source() hands out the same object each time, so a repeated retrieval keeps entries and open
    // requests.
    for (const auto& [name, data] : sourceDatas) MakeSourceAvailable(data->Source());
    CompleteSourceRetrieval();
}

void LocalLeaderboardProvider::OnSourceDataRequested(LeaderboardSource& source,
                                                     const SourceRequest& request) {
    const LocalLeaderboardData& data = DataOf(source);
    // Must come first: the range is cut to these boundaries, which keeps the iterators below
    // within the entries.
    source.AdjustBoundaries(static_cast<int>(data.Entries().size()));
    const IntRange range =
        source.GetAjustedCoverage(request.coverage, request.aroundPlayer ? data.PlayerPosition() : 0);
    if (request.aroundPlayer) {
        // QueueDirtySourcesForWork sets aroundPlayer after a successful cast to the main type,
        // which this static_cast relies on. Without a score the position is -1, so {-5, 10} starts
        // at 0 and covers the top.
        static_cast<LeaderboardSourceMain&>(source).UpdatePlayerPosition(
            data.PlayerPosition(), data.PlayerEntry(), request.coverage, range);
    }
    const auto first = data.Entries().begin() + range.start;
    OnSourceDataReceived(source, LeaderboardSection(range.start, {first, first + range.length}));
}

void LocalLeaderboardProvider::InternalUpdatePlayerScore(LeaderboardSourceMain& source, std::int64_t score) {
    LocalLeaderboardData& data = DataOf(source);
    if (!player) throw KeyError("Could not find player tracker for source named " + source.Name());
    data.SetPlayerEntry({.ownerId = player->PlayerId(), .score = score});
}

void LocalLeaderboardProvider::OnSoftRestart() {
    LeaderboardServiceProvider::OnSoftRestart();
    sourceDatas.clear();
}

LocalLeaderboardData& LocalLeaderboardProvider::DataOf(const LeaderboardSource& source) const {
    const auto found = sourceDatas.find(UniqueId(source.Name()));
    if (found == sourceDatas.end()) throw KeyError("Could not find data for source named " + source.Name());
    return *found->second;
}

}  // namespace Velmora
