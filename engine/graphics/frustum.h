#pragma once

#include "engine/graphics/camera_view.h"

namespace Velmora {

// The six sides of what a matrix maps into the cube of the screen.
class Frustum {
public:
    explicit Frustum(const CameraView& camera)
        : Frustum(camera.ProjectionMatrix() * camera.ViewMatrix(), false) {}
    Frustum(const Matrix4& matrix, bool withoutNear) {
        const Matrix4 rows = glm::transpose(matrix);
        for (int i = 0; i < 3; ++i) {
            SetSide(i * 2, rows[3] - rows[i]);
            if (i < 2 || !withoutNear) SetSide(i * 2 + 1, rows[3] + rows[i]);
        }
    }

    bool Meets(const Bounds& box) const {
        // Without an early end, the compiler judges four sides at once.
        int outside = 0;
        for (int i = 0; i < Lanes; ++i) {
            const float center = x[i] * box.center.x + y[i] * box.center.y + z[i] * box.center.z;
            const float reach =
                xSize[i] * box.extents.x + ySize[i] * box.extents.y + zSize[i] * box.extents.z;
            outside |= center + reach + distance[i] < 0;
        }
        return outside == 0;
    }

private:
    static constexpr int Lanes = 8;  // two more than there are sides; nothing lies outside those

    void SetSide(int i, const Vector4& side) {
        x[i] = side.x, y[i] = side.y, z[i] = side.z, distance[i] = side.w;
        xSize[i] = std::abs(side.x), ySize[i] = std::abs(side.y), zSize[i] = std::abs(side.z);
    }

    float x[Lanes]{}, y[Lanes]{}, z[Lanes]{}, distance[Lanes]{};
    float xSize[Lanes]{}, ySize[Lanes]{}, zSize[Lanes]{};
};

}  // namespace Velmora
