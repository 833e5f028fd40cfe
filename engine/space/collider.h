#pragma once

#include "engine/scene/scene_object.h"
#include "engine/space/solid.h"

namespace Velmora {

class Space;

// Makes its object something that ray casts and detectors can meet: see engine/space/space.h. Add a
// BoxCollider, SphereCollider or CapsuleCollider; an object may have several.
class Collider : public Component {
public:
    // A trigger is a feeler in place of a body: ray casts pass through it, and all triggers of an object
    // together are its detector.
    bool IsTrigger() const { return isTrigger; }
    void SetTrigger(bool isTrigger);

    // Always where the object stands now, also when it was moved a moment ago.
    const Solid& GetSolid() const;
    Bounds WorldBounds() const {
        GetSolid();
        return bounds;
    }

    void OnEnabled() override;
    void OnDisabled() override;

    static void Describe(Description& collider);

protected:
    virtual Solid LocalSolid() const = 0;
    void Reshape() { isOutdated = true; }

private:
    friend class Space;
    Space* space = nullptr;  // while it can be met
    bool isTrigger = false;
    mutable bool isOutdated = true;
    mutable std::uint32_t placement = 0;
    mutable Solid solid;
    mutable Bounds bounds;
    mutable std::uint32_t revision = 0;  // rises with every change of the two above
};

class BoxCollider : public Collider {
public:
    const Vector3& Center() const { return center; }
    const Vector3& Size() const { return size; }
    void SetCenter(const Vector3& value);
    void SetSize(const Vector3& value);
    static void Describe(Description& collider);

private:
    Solid LocalSolid() const override;
    Vector3 center{0, 0, 0};
    Vector3 size{1, 1, 1};
};

// Stays round on an unevenly scaled object: the largest scale counts.
class SphereCollider : public Collider {
public:
    const Vector3& Center() const { return center; }
    float Radius() const { return radius; }
    void SetCenter(const Vector3& value);
    void SetRadius(float value);
    static void Describe(Description& collider);

private:
    Solid LocalSolid() const override;
    Vector3 center{0, 0, 0};
    float radius = 0.5f;
};

// Stands upright on its object. The height counts both round ends.
class CapsuleCollider : public Collider {
public:
    const Vector3& Center() const { return center; }
    float Radius() const { return radius; }
    float Height() const { return height; }
    void SetCenter(const Vector3& value);
    void SetRadius(float value);
    void SetHeight(float value);
    static void Describe(Description& collider);

private:
    Solid LocalSolid() const override;
    Vector3 center{0, 0, 0};
    float radius = 0.5f;
    float height = 2;
};

}  // namespace Velmora
