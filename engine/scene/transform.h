#pragma once

#include <cstdint>

#include "engine/maths/vector.h"

namespace Velmora {

class SceneObject;

// Where an object stands, relative to its parent. World values are worked out when asked for and kept until
// something above changes.
class Transform {
public:
    explicit Transform(SceneObject& object) : object(object) {}
    Transform(const Transform&) = delete;

    SceneObject& Object() const { return object; }

    const Vector3& LocalPosition() const { return localPosition; }
    const Quaternion& LocalRotation() const { return localRotation; }
    const Vector3& LocalScale() const { return localScale; }
    Vector3 LocalAngles() const;
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(const Vector3& scale);
    void SetLocalAngles(const Vector3& degrees);

    Vector3 Position() const { return Vector3(LocalToWorld()[3]); }
    Quaternion Rotation() const;
    Vector3 WorldScale() const;  // approximate under turned, unevenly scaled parents
    Vector3 Angles() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetAngles(const Vector3& degrees);

    Vector3 GetForward() const { return Rotation() * Forward; }
    Vector3 GetUp() const { return Rotation() * Up; }
    Vector3 GetRight() const { return Rotation() * Right; }
    void LookAt(const Vector3& target, const Vector3& up = Up);
    void Move(const Vector3& worldOffset) { SetPosition(Position() + worldOffset); }
    void Turn(const Vector3& degrees);  // around its own axes

    Matrix4 LocalMatrix() const;  // to the parent
    const Matrix4& LocalToWorld() const;
    Matrix4 WorldToLocal() const;
    Vector3 PointToWorld(const Vector3& local) const;
    Vector3 PointToLocal(const Vector3& world) const;
    Vector3 VectorToWorld(const Vector3& local) const;  // turned and scaled, not moved
    Vector3 VectorToLocal(const Vector3& world) const;

    // Rises whenever the world placement may have changed: compare with a remembered value.
    std::uint32_t Version() const { return version; }

private:
    friend class SceneObject;
    friend class World;
    void Touch();
    const Transform* Parent() const;

    SceneObject& object;
    Vector3 localPosition{0, 0, 0};
    Quaternion localRotation = NoRotation;
    Vector3 localScale{1, 1, 1};
    mutable Matrix4 localToWorld{1};
    mutable bool outdated = true;
    std::uint32_t version = 0;
};

}  // namespace Velmora
