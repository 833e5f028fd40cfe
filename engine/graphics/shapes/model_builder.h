#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/graphics/mesh.h"
#include "engine/maths/color.h"

namespace Velmora {

// Puts models together from simple solids in a few lines. All edges are rounded off a little, which gives the
// look of wooden toys; colours lie in the vertices, so that all models share one material ("Standard").
//
// Places are the middle of the underside. Sizes are full sizes. One unit is one cell of a lot.
class ModelBuilder {
public:
    // Detail 0 is for close up; 1 leaves out rounded edges and makes round things coarser.
    explicit ModelBuilder(int detail = 0) : detail(detail) {}
    bool IsCoarse() const { return detail > 0; }

    // What follows has this colour. Gloss 0 is a wall, 0.5 a window.
    ModelBuilder& Paint(const Color& color, float gloss = 0);
    ModelBuilder& Bevel(float size) {
        bevel = detail > 0 ? 0 : size;
        return *this;
    }

    // Moves what is added until the returned object goes: auto wing = model.At({1, 0, 0}, 90);
    class Placed {
    public:
        Placed(ModelBuilder& model, const Matrix4& matrix) : model(model), before(model.transform) {
            model.transform = before * matrix;
        }
        Placed(const Placed&) = delete;
        ~Placed() { model.transform = before; }

    private:
        ModelBuilder& model;
        Matrix4 before;
    };
    [[nodiscard]] Placed At(const Vector3& place, float yaw = 0, float scale = 1);
    [[nodiscard]] Placed Tilted(const Vector3& place, const Vector3& degrees);

    ModelBuilder& Box(const Vector3& place, const Vector3& size, float taper = 1);  // taper: size of the top
    ModelBuilder& GableRoof(const Vector3& place, const Vector3& size, float eaves = 0.06f);  // ridge along x
    ModelBuilder& HipRoof(const Vector3& place, const Vector3& size, float ridge = 0.4f,
                          float eaves = 0.06f);  // ridge: its share of the length
    ModelBuilder& Cylinder(const Vector3& place, float radius, float height, float topRadius = -1,
                           int sides = 14);
    ModelBuilder& Ball(const Vector3& place, const Vector3& size, int sides = 12);
    ModelBuilder& Dome(const Vector3& place, float radius, float height, int sides = 14);
    // Turns an outline of (radius, height) points, from the bottom up, around the upright axis.
    ModelBuilder& Turned(const Vector3& place, std::span<const Vector2> outline, int sides = 14);
    // A flat shape lying on the ground, corners clockwise seen from above; thin, without rounded edges.
    ModelBuilder& Plate(const Vector3& place, const Vector2& size);
    // A flat convex shape, seen only from the side that the direction points to.
    ModelBuilder& Face(std::span<const Vector3> corners, const Vector3& towards);
    ModelBuilder& Beam(const Vector3& from, const Vector3& to, float thickness);

    // A smooth surface through rings that all have the same number of points, such as a bay's uneven shore.
    struct SurfacePoint {
        Vector3 position, normal;
    };
    ModelBuilder& Surface(std::span<const std::vector<SurfacePoint>> rings);

    // Any convex solid: faces list their corners clockwise as seen from outside.
    ModelBuilder& Solid(std::span<const Vector3> corners, const std::vector<std::vector<int>>& faces);

    bool IsEmpty() const { return indices.empty(); }
    // Things get darker towards the ground, as if light reached it less; 0 switches that off.
    std::shared_ptr<Mesh> Build(std::string name, float groundShade = 0.2f);

private:
    int Sides(int wanted) const { return detail > 0 ? std::max(wanted / 2, 5) : wanted; }
    std::uint32_t AddVertex(const Vector3& position, const Vector3& normal);
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);

    Matrix4 transform{1};
    Color32 color;
    int detail;
    float bevel = detail > 0 ? 0 : 0.03f;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
};

}  // namespace Velmora
