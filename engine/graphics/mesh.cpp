/*
 * Holds a mesh's triangles and keeps its bounds, parts and version in step with them. Both the
 * filling constructor and Refill end in Set, which checks the new arrays before it stores them.
 */
#include "engine/graphics/mesh.h"

namespace Velmora {

Mesh::Mesh(std::string name, std::vector<Vertex> vertices, std::vector<std::uint32_t> indices)
    : name(std::move(name)) {
    // They have grown corner by corner, and stay as they are from now on.
    vertices.shrink_to_fit();
    indices.shrink_to_fit();
    Set(std::move(vertices), std::move(indices));
}

void Mesh::Set(std::vector<Vertex> newVertices, std::vector<std::uint32_t> newIndices,
               std::vector<SubMesh> newSubMeshes) {
    for (const auto index : newIndices) {
        if (index >= newVertices.size())
            throw IndexError("The mesh " + name + " names a vertex that it doesn't have");
    }
    if (newSubMeshes.empty()) newSubMeshes.push_back({0, static_cast<std::uint32_t>(newIndices.size())});
    for (const SubMesh& part : newSubMeshes) {
        // Added in 64 bits, since a 32-bit sum could wrap round and pass the check.
        if (std::uint64_t{part.firstIndex} + part.indexCount > newIndices.size()) {
            throw IndexError("The mesh " + name + " has a part that reaches beyond its end");
        }
    }
    vertices = std::move(newVertices);
    indices = std::move(newIndices);
    subMeshes = std::move(newSubMeshes);
    bounds = {};
    if (!vertices.empty()) {
        Vector3 low = vertices[0].position, high = low;
        for (const Vertex& vertex : vertices) {
            low = glm::min(low, vertex.position);
            high = glm::max(high, vertex.position);
        }
        bounds = Bounds::FromCorners(low, high);
    }
    ++version;
}

// The spans must not point into this mesh's own vectors, which are overwritten here. Moving the
// vectors into Set and back keeps their memory for the next refill, and the empty list of parts
// makes Set create one for the whole.
void Mesh::Refill(std::span<const Vertex> newVertices, std::span<const std::uint32_t> newIndices) {
    vertices.assign(newVertices.begin(), newVertices.end());
    indices.assign(newIndices.begin(), newIndices.end());
    subMeshes.clear();
    Set(std::move(vertices), std::move(indices), std::move(subMeshes));
}

Bounds TransformBounds(const Bounds& bounds, const Matrix4& matrix) {
    // Absolute values keep turned axes from cancelling out: extents of (2, 1, 1) turned a quarter
    // about y become (1, 1, 2).
    const Vector3 extents = glm::abs(Vector3(matrix[0])) * bounds.extents.x +
                            glm::abs(Vector3(matrix[1])) * bounds.extents.y +
                            glm::abs(Vector3(matrix[2])) * bounds.extents.z;
    return {Vector3(matrix * Vector4(bounds.center, 1)), extents};
}

}  // namespace Velmora
