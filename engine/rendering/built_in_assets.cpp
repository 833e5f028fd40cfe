/*
 * Fills the assets with readers for pictures, fonts and materials, and with shapes, materials and
 * icons that need no file. Shapes and icons are handed over as functions that make them, while the
 * plain materials are made at once, one for each shader.
 */
#include "engine/rendering/built_in_assets.h"

#include "engine/app/application.h"
#include "engine/assets/authored_kind.h"
#include "engine/graphics/font.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/model_builder.h"
#include "engine/graphics/texture.h"
#include "engine/rendering/material_text.h"

namespace Velmora {

namespace {

// Edges of length 1 around the origin.
std::shared_ptr<Mesh> MakeCube() {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (int side = 0; side < 6; ++side) {
        // Sides come in pairs, one pair for each axis: side 3 is axis 1 with the positive sign,
        // the top.
        Vector3 normal(0);
        normal[side / 2] = side % 2 ? 1.0f : -1.0f;
        // On top and bottom Up runs along the normal, and the cross product below would be zero.
        const Vector3 up = side / 2 == 1 ? Right : Up;
        const Vector3 right = glm::cross(up, -normal);
        const auto first = static_cast<std::uint32_t>(vertices.size());
        // Each side has four corners of its own, 24 in all, because a shared one could carry only
        // one normal. They go round clockwise as seen from outside, starting at the lower left.
        for (const Vector2 corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)}) {
            vertices.push_back(
                {.position = (normal + right * corner.x + up * corner.y) * 0.5f, .normal = normal});
        }
        // Two triangles that share the edge from corner 0 to corner 2, both turning the same way.
        for (const std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) indices.push_back(first + corner);
    }
    return std::make_shared<Mesh>("Cube", std::move(vertices), std::move(indices));
}

}  // namespace

void AddBuiltInAssets(Assets& assets) {
    assets.AddKind<Texture>({".png"}, [](const std::string& path) { return Texture::Load(path); });
    assets.AddKind<Font>({".ttf"}, [](const std::string& path) { return Font::Load(path); });
    // The reader keeps a reference to the assets, because ReadMaterial needs them each time it
    // runs.
    AddAuthoredKind<Material>(assets, ".material.yaml",
                              [&assets](const TextNode& text, const std::string& name) {
                                  return ReadMaterial(text, name, assets);
                              });
    assets.AddMaker<Mesh>("Shapes/Cube", MakeCube);
    // Lies flat, with uv from corner to corner.
    assets.AddMaker<Mesh>("Shapes/Plate", [] {
        return ModelBuilder().Paint(White).Plate({0, 0, 0}, {1, 1}).Build("Plate", 0);
    });
    for (const std::string& shader : Shader::Names()) {
        assets.Add("Materials/" + shader, std::make_shared<Material>(shader));
    }
    for (const auto name : IconSheet::Names()) {
        // The name is captured by value, as the loop variable is gone by the time the function
        // runs. The icon sheet is looked up only then too, so adding the icons doesn't ask for it.
        assets.AddMaker<Sprite>("Icons/" + std::string(name), [name] {
            return std::make_shared<Sprite>(Application::Current().Get<IconSheet>().Get(name));
        });
    }
}

}  // namespace Velmora
