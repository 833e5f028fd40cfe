#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/ref.h"
#include "engine/graphics/bitmap.h"
#include "engine/maths/shapes.h"

namespace Velmora {

struct Vertex {
    Vector3 position{0, 0, 0};
    Vector3 normal{0, 1, 0};
    Vector2 uv{0, 0};
    Color32 color;
};

// A part of a mesh that gets a material of its own.
struct SubMesh {
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
};

// Triangles, their corners clockwise as seen from the front.
class Mesh : public Tracked {
public:
    explicit Mesh(std::string name = {}) : name(std::move(name)) {}
    Mesh(std::string name, std::vector<Vertex> vertices, std::vector<std::uint32_t> indices);

    const std::string& Name() const { return name; }
    void SetName(std::string value) { name = std::move(value); }

    const std::vector<Vertex>& Vertices() const { return vertices; }
    const std::vector<std::uint32_t>& Indices() const { return indices; }
    const std::vector<SubMesh>& SubMeshes() const { return subMeshes; }
    const Bounds& GetBounds() const { return bounds; }

    // Replaces everything. Without sub-meshes the whole is one. Throws when an index has no vertex.
    void Set(std::vector<Vertex> newVertices, std::vector<std::uint32_t> newIndices,
             std::vector<SubMesh> newSubMeshes = {});
    // The same for one sub-mesh, in the memory that it has.
    void Refill(std::span<const Vertex> newVertices, std::span<const std::uint32_t> newIndices);
    void Clear() { Set({}, {}); }

    // The same thing with fewer triangles, for where it looks small; this mesh when it has no other.
    const Mesh& Coarse() const { return coarse ? *coarse : *this; }
    void SetCoarse(std::shared_ptr<const Mesh> mesh) { coarse = std::move(mesh); }

    // A mesh that changes nearly every frame; it is never pooled with others.
    bool IsDynamic() const { return isDynamic; }
    void SetDynamic(bool value) { isDynamic = value; }

    // Goes up with every change.
    std::uint32_t Version() const { return version; }

private:
    std::string name;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<SubMesh> subMeshes;
    Bounds bounds;
    std::shared_ptr<const Mesh> coarse;
    bool isDynamic = false;
    std::uint32_t version = 0;
};

// The upright box around a box that was moved, turned and scaled.
Bounds TransformBounds(const Bounds& bounds, const Matrix4& matrix);

}  // namespace Velmora
