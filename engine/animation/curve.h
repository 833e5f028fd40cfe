#pragma once

#include <vector>

namespace Velmora {

// A point that a curve passes through. Tangents are slopes (value per second); an infinite one holds the
// value until the next key.
struct CurveKey {
    float time = 0;
    float value = 0;
    float inTangent = 0;
    float outTangent = 0;

    bool operator==(const CurveKey&) const = default;
};

// A value over time. Before its first key and after its last it keeps their values.
class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<CurveKey> keys);  // in any order

    static Curve Constant(float value) { return Curve({{0, value, 0, 0}}); }
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue);
    // Like Ease::OutBack, past the end and back, with an overshoot of one's own; there it is 1.70158.
    static Curve OutBack(float overshoot) { return Curve({{0, 0, 0, overshoot + 3}, {1, 1, 0, 0}}); }
    // Straight lines from point to point.
    static Curve Through(const std::vector<std::pair<float, float>>& points);

    float At(float time) const;  // 0 without keys

    float Duration() const { return keys.empty() ? 0 : keys.back().time; }  // the time of the last key
    const std::vector<CurveKey>& Keys() const { return keys; }

    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> keys;  // by time
};

}  // namespace Velmora
