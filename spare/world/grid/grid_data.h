/*
 * An interface for footprints that take others: it tests whether something fits inside, converts
 * between local positions and grid points, and marks places as taken.
 */
#pragma once

#include "world/grid/grid_footprint.h"

namespace Velmora {

// A shape that other footprints can be laid on.
class GridData : public GridFootprint {
public:
    virtual ~GridData() = default;

    virtual Rect BoundingBox() const = 0;
    virtual bool Contains(const GridFootprint& footprint) const = 0;
    virtual bool Contains(const Vector3& localPoint) const = 0;
    // The turn comes back through degrees, as a whole number; GridToLocal is the counterpart and
    // returns a quaternion through rotation.
    virtual Vector2Int LocalToGrid(const Vector3& position, const Quaternion& rotation,
                                   int& degrees) const = 0;
    virtual Vector3 GridToLocal(const Vector2Int& point, int degrees, Quaternion& rotation) const = 0;
    virtual bool CanMark(const GridFootprint& footprint, const Vector2Int& point) const = 0;
    virtual bool TryMark(const GridFootprint& footprint, const Vector2Int& point) = 0;

    Vector2 blockSize{1, 1};
};

}  // namespace Velmora
