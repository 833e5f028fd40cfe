#pragma once

#include "engine/maths/vector.h"

namespace Velmora {

class Description;

// Ties a building on screen to the place where it belongs: it lags behind while that moves, and leans meanwhile.
struct RubberBand {
    float elasticLength = 5;            // how far it lags behind at most
    float elasticPower = 10;            // how fast it catches up
    float orientationPower = 20;        // how fast it leans
    float elasticToOrientation = 0.8f;  // the share of the longest lag at which it leans fully

    Vector3 target{0, 0, 0}, position{0, 0, 0};
    Vector3 lean{0, 0, 0};

    void Hold(const Vector3& place) { target = position = place; }
    // One frame. Side is 1 for what leans the way that it goes, and -1 for the other way.
    void Pull(const Vector3& place, float side);

    static void Describe(Description& band);
};

}  // namespace Velmora
