/*
 * Moves a point after its target by a damped share of the gap, and works out a damped lean from
 * the same gap.
 */
#include "world/buildings/rubber_band.h"

#include "core/util/math_utils.h"
#include "engine/scene/description.h"

namespace Velmora {

void RubberBand::Pull(const Vector3& place, float side) {
    target = place;
    // The gap is measured before the move, so the lean answers to the whole of it.
    const float lag = glm::distance(target, position);
    const Vector3 direction = lag > 1e-5f ? (target - position) / lag : Vector3(0);
    // With a lag of 8, a longest lag of 5 and a damped step of 1, the point ends up 5 - 1 = 4
    // behind.
    const float left = std::min(lag, elasticLength) - MathUtils::Damp(0.0f, lag, elasticPower);
    position = target - direction * std::max(left, 0.0f);

    // With the defaults the lean is full from a lag of 5 * 0.8 = 4 on, and half at 2.
    const float strength =
        std::min(lag / std::max(elasticLength * std::min(elasticToOrientation, 1.0f), 1e-5f), 1.0f);
    lean = MathUtils::Damp(lean, direction * side * strength, orientationPower);
}

void RubberBand::Describe(Description& band) {
    using Self = RubberBand;
    band.Add<&Self::elasticLength, &Self::elasticPower, &Self::orientationPower,
             &Self::elasticToOrientation>();
}

}  // namespace Velmora
