/*
 * Builds sorted lists of keys and evaluates the curve between two neighbouring keys as a cubic
 * Hermite segment. At finds its segment by binary search, so keys have to pass through the sorting
 * constructor before they are evaluated. Linear goes by way of Through, which derives the tangents
 * that make each segment straight.
 */
#include "engine/animation/curve.h"

#include <algorithm>
#include <cmath>

namespace Velmora {

namespace {

float Slope(float startTime, float startValue, float endTime, float endValue) {
    return endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
}

}  // namespace

Curve::Curve(std::vector<CurveKey> unsorted) : keys(std::move(unsorted)) {
    // Stable, so two keys at one time keep their given order and form a jump: with (1, 5) followed
    // by (1, 8), At(1) gives 8.
    std::stable_sort(keys.begin(), keys.end(), [](const auto& a, const auto& b) { return a.time < b.time; });
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    return Through({{startTime, startValue}, {endTime, endValue}});
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
    return Curve({{startTime, startValue, 0, 0}, {endTime, endValue, 0, 0}});
}

Curve Curve::Through(const std::vector<std::pair<float, float>>& points) {
    Curve curve;
    for (const auto& [time, value] : points) curve.keys.push_back({time, value, 0, 0});
    curve = Curve(std::move(curve.keys));
    for (std::size_t i = 1; i < curve.keys.size(); ++i) {
        CurveKey& start = curve.keys[i - 1];
        CurveKey& end = curve.keys[i];
        start.outTangent = end.inTangent = Slope(start.time, start.value, end.time, end.value);
    }
    // The outermost tangents belong to no segment, so they copy their neighbour; a single point
    // keeps 0 for both.
    if (!curve.keys.empty()) {
        curve.keys.front().inTangent = curve.keys.front().outTangent;
        curve.keys.back().outTangent = curve.keys.back().inTangent;
    }
    return curve;
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const auto after = std::upper_bound(keys.begin(), keys.end(), time,
                                        [](float wanted, const CurveKey& key) { return wanted < key.time; });
    if (after == keys.begin()) return keys.front().value;
    if (after == keys.end()) return keys.back().value;

    const CurveKey& start = *(after - 1);
    const CurveKey& end = *after;
    // Has to come before the arithmetic, because infinity times 0 at t = 0 would give NaN.
    if (std::isinf(start.outTangent) || std::isinf(end.inTangent)) return start.value;
    // Greater than 0, since the start key is at or before the time and the end key is after it.
    const float length = end.time - start.time;
    const float t = (time - start.time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    const float towardsEnd = 3 * t2 - 2 * t3;
    return start.value + (end.value - start.value) * towardsEnd +
           start.outTangent * length * (t3 - 2 * t2 + t) + end.inTangent * length * (t3 - t2);
}

}  // namespace Velmora
