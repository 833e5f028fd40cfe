/*
 * Ranks leaderboard rows, best score first, and finds an owner's row by a linear scan that works
 * in any order.
 */
#include "messages/leaderboard_entry.h"

#include <algorithm>

#include "engine/base/format.h"

namespace Velmora {

std::string LeaderboardEntry::ToString() const {
    return Format("LeaderboardEntry:{0} ({1})", score, ownerId);
}

void SortByRank(std::vector<LeaderboardEntry>& entries) {
    std::ranges::stable_sort(entries, [](const LeaderboardEntry& a, const LeaderboardEntry& b) {
        const int order = LeaderboardEntry::SortCompare(a, b);
        // Scores 50 (b), 80 (c), 50 (a) become 80 (c), 50 (a), 50 (b).
        return order != 0 ? order < 0 : a.ownerId < b.ownerId;
    });
}

int IndexOfOwner(const std::vector<LeaderboardEntry>& entries, const std::string& ownerId) {
    const auto found = std::ranges::find(entries, ownerId, &LeaderboardEntry::ownerId);
    return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
}

}  // namespace Velmora
