/*
 * Calculates with ranges of whole numbers, mostly by comparing their starts and ends and building
 * the result from two places. Such a result can have a negative length when ranges lie apart,
 * which ExclusiveOr relies on. Consolidate uses the overlap test and the merge to shorten a whole
 * list.
 */
#include "core/util/int_range.h"

#include <algorithm>

namespace Velmora {

bool IntRange::Overlaps(const IntRange& other) const {
    // Written with doubled centres, so that an empty range overlaps what surrounds it.
    const long distance = (2L * start + length) - (2L * other.start + other.length);
    // Two ranges meet when their doubled centres are no further apart than both lengths together:
    // 0 to 3 and 3 to 5 have the centres 3 and 8, and 5 <= 3 + 2.
    return std::abs(distance) <= static_cast<long>(length) + other.length;
}

bool IntRange::Overlaps(const IntRange& other, OverlapStatus& status) const {
    status = OverlapStatus::Nothing;
    if (!Overlaps(other)) return false;
    // Only the other range lying in this one counts as complete; the reverse is partial.
    const bool inside = other.start >= start && other.End() <= End();
    status = inside ? OverlapStatus::Complete : OverlapStatus::Partial;
    return true;
}

IntRange IntRange::Encapsulate(const IntRange& other) const {
    // A gap between the two is covered as well.
    return FromTo(std::min(start, other.start), std::max(End(), other.End()));
}

IntRange IntRange::Expand(int direction) const {
    // With -2, 5 to 8 becomes 3 to 8: the start moves down and the length grows to keep the end.
    return direction < 0 ? IntRange{start + direction, length - direction}
                         : IntRange{start, length + direction};
}

IntRange IntRange::Clamp(const IntRange& boundary) const {
    const auto inside = [&](int place) { return std::max(boundary.start, std::min(place, boundary.End())); };
    const int newStart = inside(start);
    // A range beyond the boundary shrinks to an empty one at the nearer edge.
    return {newStart, std::max(0, inside(End()) - newStart)};
}

IntRange IntRange::Intersect(const IntRange& other) const {
    return FromTo(std::max(start, other.start), std::min(End(), other.End()));
}

void IntRange::ExclusiveOr(const IntRange& other, IntRange& left, IntRange& right) const {
    const IntRange whole = Encapsulate(other);
    const IntRange overlap = Intersect(other);
    // For ranges apart, such as 0 to 2 and 5 to 7, the overlap runs backwards from 5 to 2. Taking
    // its lower and then its higher place gives back the two ranges.
    left = FromTo(whole.start, std::min(overlap.start, overlap.End()));
    right = FromTo(std::max(overlap.start, overlap.End()), whole.End());
}

void IntRange::Substract(const IntRange& subtracted, IntRange& left, IntRange& right) const {
    // A copy, since left or right may be this very range.
    const IntRange whole = *this;
    left = {whole.start, std::max(0, subtracted.start - whole.start)};
    right.start = std::min(whole.End(), subtracted.End());
    right.length = std::max(0, whole.End() - right.start);
}

void Consolidate(std::vector<IntRange>& ranges) {
    std::stable_sort(ranges.begin(), ranges.end(),
                     [](const auto& a, const auto& b) { return a.start < b.start; });
    std::vector<IntRange> joined;
    for (const IntRange& range : ranges) {
        // Sorted by start, a range can only meet the last joined one.
        if (!joined.empty() && joined.back().Overlaps(range)) {
            joined.back() = joined.back().Merge(range);
        } else {
            joined.push_back(range);
        }
    }
    ranges = std::move(joined);
}

}  // namespace Velmora
