/*
 * Stores coloured lines with an end time and, whenever the display collects a frame, turns each
 * into a thin beam stretched between its two points. All lines share one mesh and one material;
 * colour and matrix make the difference. Lines whose time is over are dropped after they were
 * added to the frame, so a duration of 0 still gives one picture.
 */
#if VELMORA_DEVELOPER

#include "engine/rendering/debug_lines.h"

#include "engine/app/application.h"
#include "engine/graphics/material.h"
#include "engine/rendering/display.h"

namespace Velmora {

namespace {

constexpr float Thickness = 0.03f;
constexpr float Longest = 10000;  // some lines go on for ever

// A beam with three sides, one unit along z.
std::shared_ptr<Mesh> MakeBeam() {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (const float z : {0.0f, 1.0f}) {
        for (const Vector2 corner : {Vector2(0, 1), Vector2(0.87f, -0.5f), Vector2(-0.87f, -0.5f)})
            vertices.push_back({.position = {corner * Thickness * 0.5f, z}});
    }
    for (std::uint32_t side = 0; side < 3; ++side) {
        const std::uint32_t next = (side + 1) % 3;
        // Two triangles for each side, between the corners 0 to 2 at z = 0 and 3 to 5 at z = 1.
        // Side 2 wraps round to corner 0 and gives 2, 5, 0 and 0, 5, 3.
        indices.insert(indices.end(), {side, side + 3, next, next, side + 3, next + 3});
    }
    return std::make_shared<Mesh>("Line", std::move(vertices), std::move(indices));
}

}  // namespace

DebugLines::DebugLines() : mesh(MakeBeam()), material(std::make_shared<Material>("Unlit")) {
    Application::Current().Get<Display>().collecting.Add([this](RenderList& list) { Collect(list); });
}

void DebugLines::Draw(const Vector3& from, const Vector3& to, const Color& color, float duration) {
    lines.push_back({from, to, color, Application::Current().GetClock().Time() + duration});
}

void DebugLines::Collect(RenderList& list) {
    static const int colorProperty = ShaderPropertyId("_Color");
    // Sized before the loop, because the draw items point into this vector: growing it on the way
    // could move the elements they point to.
    values.assign(lines.size(), {});
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Vector3 way = glm::clamp(lines[i].to - lines[i].from, -Longest, Longest);
        const float length = glm::length(way);
        if (length < 1e-5f) continue;
        // A line within about 8 degrees of the vertical is turned with Right instead, since a
        // direction parallel to Up leaves the roll undetermined.
        Matrix4 matrix =
            glm::mat4_cast(LookRotation(way / length, std::abs(way.y) > length * 0.99f ? Right : Up));
        // Only the z axis is stretched, so the beam gets the line's length and keeps its
        // thickness.
        matrix[2] *= length;
        matrix[3] = Vector4(lines[i].from, 1);
        values[i].SetColor(colorProperty, lines[i].color);
        list.Add(DrawItem{.mesh = mesh.get(),
                          .material = material.get(),
                          .values = &values[i],
                          .matrix = matrix,
                          .shadows = ShadowCasting::Off});
    }
    const double now = Application::Current().GetClock().Time();
    std::erase_if(lines, [now](const Line& line) { return line.end <= now; });
}

}  // namespace Velmora

#endif
