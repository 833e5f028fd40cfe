#pragma once

#include <limits>

#include "engine/maths/shapes.h"

namespace Velmora {

class MeshRenderer;

// Along the ray to the first triangle of what is drawn. Infinity where the ray passes it or meets nothing nearer
// than the limit. It looks at every triangle, so it is meant for fingers and not for every frame and thing.
float DistanceToMesh(const MeshRenderer& renderer, const Ray& ray,
                     float limit = std::numeric_limits<float>::infinity());

}  // namespace Velmora
