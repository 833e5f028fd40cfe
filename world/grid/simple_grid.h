#pragma once

#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class SceneObject;
class Transform;

// Square cells on the ground of an object. The point of a cell is its middle as far as WorldToCell goes.
class SimpleGrid {
public:
    static constexpr Vector3 CELL_SIZE_2D{1, 0, 1};
    static constexpr Vector3 CELL_SIZE_3D{1, 1, 1};
    static constexpr Vector3 CELL_CENTER{0.5f, 0, 0.5f};

    SimpleGrid() = default;
    explicit SimpleGrid(const Transform& source) { Init(source); }
    void Init(const Transform& source);

    Vector3 WorldToLocal(const Vector3& position) const;
    Vector3 LocalToWorld(const Vector3& position) const;
    Vector3Int LocalToCell(const Vector3& position) const;
    Vector3 CellToLocal(const Vector3Int& cell) const { return Vector3(cell) * cellSize; }
    Vector3 CellToLocalCenter(const Vector3Int& cell) const { return CellToLocal(cell) + cellSize * 0.5f; }

    Vector3Int WorldToCell(const Vector3& position) const { return LocalToCell(WorldToLocal(position)); }
    Vector3 CellToWorld(const Vector3Int& cell) const { return LocalToWorld(CellToLocal(cell)); }
    Vector3 CellToWorldCenter(const Vector3Int& cell) const { return LocalToWorld(CellToLocalCenter(cell)); }

private:
    Vector3 cellSize = CELL_SIZE_2D;
    Ref<SceneObject> source;
};

// What a building snaps to while it is placed.
class ISimpleGrid {
public:
    virtual ~ISimpleGrid() = default;

    virtual SceneObject& GridObject() const = 0;
    virtual Quaternion Rotation() const = 0;
    virtual Vector3Int WorldToCell(const Vector3& position) const = 0;
    virtual Vector3 CellToWorld(const Vector3Int& cell) const = 0;
};

// A grid that wants to know when a dragged building touches it.
class IDetectable {
public:
    virtual ~IDetectable() = default;

    virtual void SetDetectedState(bool isDetected) = 0;
};

}  // namespace Velmora
