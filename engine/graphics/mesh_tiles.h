#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/mesh.h"

namespace Velmora {

// Cuts a wide mesh into upright columns of this width, by the middles of its triangles, so that a camera draws
// only those that it sees. Sub-meshes are put together.
std::vector<std::shared_ptr<Mesh>> CutIntoTiles(const Mesh& mesh, float width);

}  // namespace Velmora
