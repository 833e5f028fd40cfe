#include "art/modelling/solids.h"

#include <algorithm>

namespace Velmora::Solids {

namespace {

// Adds points of an ellipse, clockwise; 0 degrees is its top.
void AddArc(std::vector<Vector2>& outline, const Vector2& middle, const Vector2& radii, float from, float to,
            int steps) {
    for (int i = 0; i <= steps; ++i) {
        const float degrees = glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps));
        outline.push_back(middle + OnCircle(90 - degrees) * radii);
    }
}

}  // namespace

Vector2 OnCircle(float degrees) {
    return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

std::vector<float> Spread(int count, float length) {
    std::vector<float> places;
    for (int i = 0; i < count; ++i)
        places.push_back(length * ((static_cast<float>(i) + 0.5f) / static_cast<float>(count) - 0.5f));
    return places;
}

void Ring(ModelBuilder& model, const Vector3& place, int count, const std::function<void(int)>& build) {
    for (int i = 0; i < count; ++i) {
        const auto turned = model.At(place, 360 * static_cast<float>(i) / static_cast<float>(count));
        build(i);
    }
}

void EachWall(ModelBuilder& model, const Vector3& place, const Vector3& size,
              const std::function<void(int, float)>& build) {
    Ring(model, place, 4, [&](int side) {
        const auto wall = model.At({0, 0, -(side % 2 ? size.x : size.z) / 2});
        build(side, side % 2 ? size.z : size.x);
    });
}

void WallFace(ModelBuilder& model, const Vector3& place, const std::vector<Vector2>& outline) {
    std::vector<Vector3> corners;
    for (const Vector2& point : outline) corners.push_back(place + Vector3(point, 0));
    model.Face(corners, -Forward);
}

void Patch(ModelBuilder& model, const Vector3& foot, const Vector2& size) {
    const float half = size.x / 2;
    WallFace(model, foot, {{-half, 0}, {-half, size.y}, {half, size.y}, {half, 0}});
}

void ArchedPatch(ModelBuilder& model, const Vector3& foot, const Vector2& size) {
    const float radius = size.x / 2;
    const int steps = radius > 0.2f ? 8 : 5;
    std::vector<Vector2> outline{{radius, 0}, {-radius, 0}};
    AddArc(outline, {0, size.y - radius}, Vector2(radius), -90, 90, model.IsCoarse() ? steps - 1 : steps);
    WallFace(model, foot, outline);
}

void RoundPatch(ModelBuilder& model, const Vector3& middle, float radius) {
    std::vector<Vector2> outline;
    AddArc(outline, {0, 0}, Vector2(radius), 0, 360, model.IsCoarse() ? 7 : 12);
    outline.pop_back();
    WallFace(model, middle, outline);
}

void Prism(ModelBuilder& model, const Vector3& place, std::span<const Vector2> outline, float height) {
    const int count = static_cast<int>(outline.size());
    std::vector<Vector3> corners;
    for (const float y : {0.0f, height}) {
        for (const Vector2& point : outline) corners.push_back(place + Vector3(point.x, y, point.y));
    }
    std::vector<std::vector<int>> faces(2);
    for (int i = 0; i < count; ++i) {
        const int next = (i + 1) % count;
        faces[0].push_back(count - 1 - i);
        faces[1].push_back(count + i);
        faces.push_back({next, count + next, count + i, i});
    }
    model.Solid(corners, faces);
}

void Slab(ModelBuilder& model, const Vector3& place, std::vector<Vector2> outline, float depth) {
    const Vector2 first = outline[1] - outline[0], second = outline[2] - outline[0];
    if (first.x * second.y > first.y * second.x) std::ranges::reverse(outline);
    const auto upright = model.Tilted(place + Vector3(0, 0, depth / 2), {-90, 0, 0});
    Prism(model, {0, 0, 0}, outline, depth);
}

void Rounded(ModelBuilder& model, const Vector3& place, const Vector3& size, float radius) {
    const Vector2 inner = Vector2(size.x, size.z) / 2.0f - radius;
    std::vector<Vector2> outline;
    float angle = 0;
    for (const Vector2 corner : {Vector2(1, 1), Vector2(1, -1), Vector2(-1, -1), Vector2(-1, 1)}) {
        AddArc(outline, inner * corner, Vector2(radius), angle, angle + 90, model.IsCoarse() ? 2 : 3);
        angle += 90;
    }
    Prism(model.Bevel(0), place, outline, size.y);
    model.Bevel(0.03f);
}

void Vault(ModelBuilder& model, const Vector3& place, const Vector3& size) {
    std::vector<Vector2> outline;
    AddArc(outline, {0, 0}, {size.x / 2, size.y}, -90, 90, model.IsCoarse() ? 6 : 8);
    Slab(model.Bevel(0), place, outline, size.z);
    model.Bevel(0.03f);
}

void Stalk(ModelBuilder& model, std::initializer_list<Vector3> points, float radius) {
    model.Bevel(0);
    for (const Vector3* from = points.begin(); from + 1 != points.end(); ++from) {
        const Vector3 step = from[1] - from[0];
        const float lean = std::atan2(std::hypot(step.x, step.z), step.y), yaw = std::atan2(step.x, step.z);
        const auto along = model.Tilted(*from, {glm::degrees(lean), glm::degrees(yaw), 0});
        model.Cylinder({0, 0, 0}, radius, glm::length(step) + radius * 0.4f, -1, 6);
    }
    model.Bevel(0.03f);
}

void Disc(ModelBuilder& model, const Vector3& middle, float radius, float depth) {
    const auto upright = model.Tilted(middle, {-90, 0, 0});
    Spin(model, {0, -depth / 2, 0}, {{0, 0}, {radius, 0}, {radius, depth}, {0, depth}},
         radius < 0.1f ? 7 : 12);
}

void Blob(ModelBuilder& model, const Vector3& middle, const Vector3& size, int sides) {
    model.Ball(middle - Up * (size.y / 2), size, sides);
}

void Spin(ModelBuilder& model, const Vector3& place, std::initializer_list<Vector2> outline, int sides) {
    model.Turned(place, {outline.begin(), outline.size()}, sides);
}

void Hoop(ModelBuilder& model, const Vector3& middle, const Vector2& radius, const Vector2& degrees,
          float thickness) {
    const int steps = static_cast<int>(std::ceil((degrees.y - degrees.x) / (radius.x > 0.4f ? 22.5f : 36)));
    const float step = (degrees.y - degrees.x) / static_cast<float>(steps);
    const Vector2 inner = radius - thickness / 2, outer = radius + thickness / 2;
    model.Bevel(0);
    for (int i = 0; i < steps; ++i) {
        const float start = degrees.x + step * static_cast<float>(i);
        const Vector2 from = OnCircle(start), to = OnCircle(start + step);
        Slab(model, middle, {from * inner, from * outer, to * outer, to * inner}, thickness);
    }
    model.Bevel(0.03f);
}

}  // namespace Velmora::Solids
