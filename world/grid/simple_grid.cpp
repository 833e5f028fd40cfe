/*
 * Converts between world, local and cell coordinates through the transform of a source object,
 * which has to be set before any conversion to or from world space.
 */
#include "world/grid/simple_grid.h"

#include "engine/maths/rounding.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

void SimpleGrid::Init(const Transform& sourceTransform) {
    source = &sourceTransform.Object();
}

Vector3 SimpleGrid::WorldToLocal(const Vector3& position) const {
    return source->GetTransform().PointToLocal(position);
}

Vector3 SimpleGrid::LocalToWorld(const Vector3& position) const {
    return source->GetTransform().PointToWorld(position);
}

Vector3Int SimpleGrid::LocalToCell(const Vector3& position) const {
    Vector3Int cell(0);
    for (int axis = 0; axis < 3; ++axis) {
        // An axis of size 0, as y is here, stays at cell 0. At size 1, 2.6 becomes cell 3.
        if (cellSize[axis] != 0) cell[axis] = Round<int>(position[axis] / cellSize[axis]);
    }
    return cell;
}

}  // namespace Velmora
