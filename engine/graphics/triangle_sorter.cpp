#include "engine/graphics/triangle_sorter.h"

namespace Velmora {

TriangleSorter::TriangleSorter(const Mesh& mesh) {
    triangles.reserve(mesh.Indices().size() / 3);
    for (std::size_t i = 0; i + 2 < mesh.Indices().size(); i += 3) {
        const auto corner = [&](std::size_t k) { return mesh.Vertices()[mesh.Indices()[i + k]].position; };
        const Vector3 a = corner(0), b = corner(1), c = corner(2);
        const Vector3 normal = glm::cross(b - a, c - a), middle = (a + b + c) / 3.0f;
        triangles.push_back(
            {Vector4(normal, -glm::dot(normal, a)), Vector4(middle, 1),
             std::max({glm::distance(a, middle), glm::distance(b, middle), glm::distance(c, middle)})});
    }
}

void TriangleSorter::AddSeen(const Mesh& mesh, const SubMesh& part, const Matrix4& place,
                             const CameraView& camera, std::uint32_t firstVertex,
                             std::vector<std::uint32_t>& indices) const {
    // All is compared in the mesh's own space. What is pressed flat has none, and no front.
    const bool isFlat = glm::determinant(place) == 0;
    const Vector4 eye =
        isFlat ? Vector4(0)
               : glm::inverse(place) * (camera.orthographic ? Vector4(camera.rotation * -Forward, 0)
                                                            : Vector4(camera.position, 1));
    // The sides of the picture that cut through the mesh.
    Vector4 sides[4];
    int sideCount = 0;
    const Matrix4 rows = glm::transpose(camera.ProjectionMatrix() * camera.ViewMatrix() * place);
    for (const Vector4& side : {rows[3] - rows[0], rows[3] + rows[0], rows[3] - rows[1], rows[3] + rows[1]}) {
        const Vector3 inwards(side);
        const Bounds& bounds = mesh.GetBounds();
        if (!isFlat &&
            glm::dot(inwards, bounds.center) + side.w < glm::dot(glm::abs(inwards), bounds.extents))
            sides[sideCount++] = side / glm::length(inwards);
    }
    // Each triangle is written, and the next one over it if it can't be seen: that is faster than to decide.
    const std::size_t start = indices.size();
    indices.resize(start + part.indexCount);
    std::uint32_t* next = indices.data() + start;
    const std::uint32_t* corner = mesh.Indices().data() + part.firstIndex;
    for (const Triangle& triangle : std::span(triangles).subspan(part.firstIndex / 3, part.indexCount / 3)) {
        for (int i = 0; i < 3; ++i) next[i] = firstVertex + *corner++;
        bool isSeen = isFlat || glm::dot(triangle.plane, eye) > 0;
        for (int i = 0; i < sideCount; ++i) isSeen &= glm::dot(sides[i], triangle.middle) > -triangle.reach;
        next += isSeen ? 3 : 0;
    }
    indices.resize(static_cast<std::size_t>(next - indices.data()));
}

}  // namespace Velmora
