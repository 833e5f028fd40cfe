#pragma once

#include <vector>

#include "engine/graphics/camera_view.h"
#include "engine/graphics/mesh.h"

namespace Velmora {

// Finds the triangles of a mesh that a camera can see: those that face it and aren't beside its picture. Where
// processors draw, a triangle costs as much as many pixels, and half of a city's are seen from behind or not at all.
class TriangleSorter {
public:
    explicit TriangleSorter(const Mesh& mesh);

    // Appends their corners, counted from the first vertex on.
    void AddSeen(const Mesh& mesh, const SubMesh& part, const Matrix4& place, const CameraView& camera,
                 std::uint32_t firstVertex, std::vector<std::uint32_t>& indices) const;

private:
    struct Triangle {
        Vector4 plane;
        Vector4 middle;
        float reach;
    };
    std::vector<Triangle> triangles;
};

}  // namespace Velmora
