#pragma once

#include "engine/graphics/camera_view.h"

namespace Velmora {

// The six sides of what a matrix maps into the cube of the screen.
class Frustum {
public:
    explicit Frustum(const CameraView& camera)
        : Frustum(camera.ProjectionMatrix() * camera.ViewMatrix(), false) {}
    Frustum(const Matrix4& matrix, bool withoutNear) : count(withoutNear ? 5 : 6) {
        const Matrix4 rows = glm::transpose(matrix);
        for (int i = 0; i < 3; ++i) {
            sides[i * 2] = rows[3] - rows[i];
            sides[i * 2 + 1] = rows[3] + rows[i];  // the last of all is the near side
        }
    }

    bool Meets(const Bounds& box) const {
        for (int i = 0; i < count; ++i) {
            const Vector3 normal(sides[i]);
            if (glm::dot(normal, box.center) + glm::dot(glm::abs(normal), box.extents) + sides[i].w < 0)
                return false;
        }
        return true;
    }

private:
    Vector4 sides[6];
    int count;
};

}  // namespace Velmora
