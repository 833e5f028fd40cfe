#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

namespace Velmora {

// One row of a leaderboard.
struct LeaderboardEntry {
    static constexpr int NoPosition = std::numeric_limits<int>::max();

    std::string ownerId;  // by which rows are found
    std::int64_t score = 0;
    std::string name;
    std::string token;
    int position = NoPosition;  // as the feature counts: the rent race from 1

    bool IsValid() const { return !ownerId.empty() && score > 0; }
    std::string ToString() const;

    // Less than 0 when the first ranks better.
    static int SortCompare(const LeaderboardEntry& a, const LeaderboardEntry& b) {
        return (b.score > a.score) - (b.score < a.score);
    }
};

// Equal scores go by owner, so that the rank that is shown is the rank that is rewarded.
void SortByRank(std::vector<LeaderboardEntry>& entries);
int IndexOfOwner(const std::vector<LeaderboardEntry>& entries, const std::string& ownerId);  // or -1

}  // namespace Velmora
