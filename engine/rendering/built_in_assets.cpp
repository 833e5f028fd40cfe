#include "engine/rendering/built_in_assets.h"

#include "engine/assets/assets.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"

namespace Velmora {

namespace {

// Edges of length 1 around the origin.
std::shared_ptr<Mesh> MakeCube() {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (int side = 0; side < 6; ++side) {
        Vector3 normal(0);
        normal[side / 2] = side % 2 ? 1.0f : -1.0f;
        const Vector3 up = side / 2 == 1 ? Right : Up;
        const Vector3 right = glm::cross(up, -normal);
        const auto first = static_cast<std::uint32_t>(vertices.size());
        for (const Vector2 corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)}) {
            vertices.push_back(
                {.position = (normal + right * corner.x + up * corner.y) * 0.5f, .normal = normal});
        }
        for (const std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(first + corner);
    }
    return std::make_shared<Mesh>("Cube", std::move(vertices), std::move(indices));
}

}  // namespace

void AddBuiltInAssets(Assets& assets) {
    assets.Add("Shapes/Cube", MakeCube());
    assets.Add("Materials/Standard", std::make_shared<Material>("Standard", "Standard"));
}

}  // namespace Velmora
