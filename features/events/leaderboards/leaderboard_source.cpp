/*
 * Keeps the known entries of a leaderboard beside the ranges still wanted, and reconciles the two.
 * A request is fitted to the boundaries, then answered from partialData where possible; the rest
 * goes into requestedCoverage and sourceIsDirty is raised. A delivered section strikes its range
 * off that list. The main source also holds a wish counted from the player, which
 * UpdatePlayerPosition turns into absolute positions.
 */
#include "features/events/leaderboards/leaderboard_source.h"

#include "engine/app/application.h"

namespace Velmora {

double LeaderboardSection::Now() {
    return Application::Current().GetClock().RealTime();
}

OverlapStatus LeaderboardSource::GetOverlapStatus(const IntRange& range) const {
    OverlapStatus status = OverlapStatus::Nothing;
    partialData.Overlaps(range, status);
    return status;
}

// With boundaries {0, 100}, a range {-5, 10} around player position 98 starts at 93, ends at 100
// rather than 103, and becomes {90, 10}. The sum is 64-bit because a start above 0 plus an
// unbounded length would overflow an int.
IntRange LeaderboardSource::GetAjustedCoverage(const IntRange& range, int playerPosition) const {
    const std::int64_t start = std::max(0, range.start + playerPosition);
    const int end = static_cast<int>(std::min<std::int64_t>(start + range.length, boundaries.End()));
    return IntRange{end - range.length, range.length}.Clamp(boundaries);
}

void LeaderboardSource::AdjustBoundaries(int maximum) {
    boundaries = {0, maximum};
    for (IntRange& range : requestedCoverage) range = range.Intersect(boundaries);
    std::erase_if(requestedCoverage, [](const IntRange& range) { return range.length < 0; });
}

void LeaderboardSource::UpdateSection(LeaderboardSection section) {
    const IntRange delivered = section.Range();
    // Emptied first, because Want appends to the same list while the old one is walked.
    for (const IntRange& range : std::exchange(requestedCoverage, {})) {
        if (!range.Overlaps(delivered)) {
            Want(range);
            continue;
        }
        // Wanted {0, 10} and delivered {3, 4} leave {0, 3} and {7, 3}.
        IntRange left, right;
        range.Substract(delivered, left, right);
        if (left.length > 0) Want(left);
        if (right.length > 0) Want(right);
    }
    partialData.Add(std::move(section));
    coverageAvailable(*this, delivered);
}

void LeaderboardSource::InternalRequestData(const IntRange& range, bool forceUpdate) {
    const IntRange adjusted = GetAjustedCoverage(range);
    // Forcing treats the range as unknown, so entries already held are asked for again.
    const OverlapStatus known = forceUpdate ? OverlapStatus::Nothing : GetOverlapStatus(adjusted);
    if (known == OverlapStatus::Complete) {
        coverageAvailable(*this, adjusted);
        requestFulfilled(*this);
        return;
    }
    if (known == OverlapStatus::Partial) {
        std::vector<IntRange> present, absent;
        partialData.GetIntersectingRanges(adjusted, present);
        partialData.GetNonIntersectingRanges(adjusted, absent);
        for (const IntRange& part : present) coverageAvailable(*this, part);
        for (const IntRange& part : absent) Want(part);
    } else {
        Want(adjusted);
    }
    sourceIsDirty(*this);
}

void LeaderboardSource::Want(const IntRange& range) {
    requestedCoverage.push_back(range);
    Consolidate(requestedCoverage);
}

void LeaderboardSourceMain::RequestDataAroundPlayer(int extent) {
    // An extent of 5 gives {-5, 10}: from five places before the player to four after.
    requestedPlayerCoverage = requestedPlayerCoverage.Merge({-extent, 2 * extent});
    sourceIsDirty(*this);
}

void LeaderboardSourceMain::UpdatePlayerPosition(int position, const LeaderboardEntry& entry,
                                                 const IntRange& requested, const IntRange& adjusted) {
    if (requested.Clamp(requestedPlayerCoverage) == requested) requestedPlayerCoverage = {};
    // Must precede UpdateSection, which strikes the player's own position off the wanted ranges.
    Want(adjusted);
    playerPosition = position;
    if (position >= 0) UpdateSection(LeaderboardSection(position, {entry}));
}

}  // namespace Velmora
