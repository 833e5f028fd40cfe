#include "art/modelling/seaside_parts.h"

namespace Velmora::SeasideParts {

using namespace Palette;

namespace {

// Adds points of an ellipse, clockwise; 0 degrees is its top.
void AddArc(std::vector<Vector2>& outline, const Vector2& middle, const Vector2& radii, float from, float to,
            int steps) {
    for (int i = 0; i <= steps; ++i) {
        const float angle =
            glm::radians(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps)));
        outline.push_back(middle + Vector2(std::sin(angle), std::cos(angle)) * radii);
    }
}

void OnWall(ModelBuilder& model, const Vector3& place, const std::vector<Vector2>& outline) {
    std::vector<Vector3> corners;
    for (const Vector2& point : outline) corners.push_back(place + Vector3(point, 0));
    model.Face(corners, {0, 0, -1});
}

}  // namespace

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

void Profile(ModelBuilder& model, const Vector3& place, std::span<const Vector2> outline, float depth) {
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
    Profile(model.Bevel(0), place, outline, size.z);
    model.Bevel(0.03f);
}

void Arch(ModelBuilder& model, const Vector3& place, const Vector2& size) {
    const float radius = size.x / 2;
    std::vector<Vector2> outline{{radius, 0}, {-radius, 0}};
    AddArc(outline, {0, size.y - radius}, Vector2(radius), -90, 90, model.IsCoarse() ? 4 : 6);
    OnWall(model, place, outline);
}

void Disc(ModelBuilder& model, const Vector3& middle, float radius) {
    std::vector<Vector2> outline;
    AddArc(outline, {0, 0}, Vector2(radius), 0, 360, model.IsCoarse() ? 7 : 12);
    outline.pop_back();
    OnWall(model, middle, outline);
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

void FrontGable(ModelBuilder& model, const Vector3& place, const Vector3& size, const Color& wall,
                const Color& roof) {
    constexpr float Overhang = 0.1f, Thickness = 0.12f;
    const float half = size.x / 2, eaves = half + Overhang, drop = -Overhang * size.y / half;
    const Vector2 gable[] = {{-half, 0}, {0, size.y}, {half, 0}};
    Profile(model.Bevel(0).Paint(wall), place, gable, size.z);
    const float ridge = size.y + Thickness;
    const Vector2 left[] = {{-eaves, drop}, {-eaves, drop + Thickness}, {0, ridge}, {0, size.y}};
    const Vector2 right[] = {{0, size.y}, {0, ridge}, {eaves, drop + Thickness}, {eaves, drop}};
    model.Bevel(0.02f).Paint(roof);
    Profile(model, place, left, size.z + 2 * Overhang);
    Profile(model, place, right, size.z + 2 * Overhang);
    model.Bevel(0.03f);
}

void Canopy(ModelBuilder& model, const Vector3& place, float radius, float height, const Color& color,
            int slices) {
    const float half = radius * std::tan(glm::radians(180 / static_cast<float>(slices))),
                hem = radius * 0.12f;
    const Vector3 left(-half, hem, -radius), right(half, hem, -radius);
    Ring(model, place, slices, [&](int i) {
        model.Paint(i % 2 ? Paper : color).Face(std::array{Up * height, left, right}, Up);
        OnWall(model, {0, 0, -radius}, {{-half, hem}, {half, hem}, {half, 0}, {0, -hem / 2}, {-half, 0}});
    });
}

void ArchWindow(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& frame,
                const Color& pane) {
    Arch(model.Paint(frame), place - Vector3(0, 0.04f, 0.015f), size + 0.08f);
    Arch(model.Paint(pane, 0.4f), place - Vector3(0, 0, 0.03f), size);
}

void Porthole(ModelBuilder& model, const Vector3& middle, float radius, const Color& frame) {
    Disc(model.Paint(frame), middle - Vector3(0, 0, 0.015f), radius * 1.35f);
    Disc(model.Paint(Glass, 0.5f), middle - Vector3(0, 0, 0.03f), radius);
}

void Balcony(ModelBuilder& model, const Vector3& place, float width, const Color& color) {
    model.Bevel(0).Paint(Paper).Box(place - Vector3(0, 0, 0.13f), {width, 0.05f, 0.26f});
    model.Paint(color).Box(place + Vector3(0, 0.05f, -0.235f), {width, 0.15f, 0.05f}).Bevel(0.03f);
}

void LifeRing(ModelBuilder& model, const Vector3& middle, float radius) {
    const auto upright = model.Tilted(middle, {-90, 0, 0});
    const float wide = radius * 0.414f;  // half a side of an octagon
    const Vector2 piece[] = {
        {-wide / 2, radius / 2}, {-wide, radius}, {wide, radius}, {wide / 2, radius / 2}};
    model.Bevel(0);
    Ring(model, {0, 0, 0}, 8,
         [&](int i) { Prism(model.Paint(i % 2 ? Red : Paper), {0, 0, 0}, piece, 0.06f); });
    model.Bevel(0.03f);
}

void Deck(ModelBuilder& model, const Vector3& place, const Vector2& size) {
    model.Bevel(0)
        .Paint(Earth)
        .Box(place, {size.x, 0.06f, size.y})
        .Bevel(0.03f)
        .Paint(Lightened(Earth, 0.3f));
    for (const float x : Spread(static_cast<int>(size.x / 0.2f), size.x))
        model.Plate(place + Vector3(x, 0.07f, 0), {0.16f, size.y});
}

void Railing(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& color) {
    model.Bevel(0).Paint(color);
    EachWall(model, place, {size.x, 0, size.y}, [&](int, float width) {
        model.Box({0, 0.17f, 0}, {width + 0.04f, 0.04f, 0.04f});
        const int posts = std::max(1, static_cast<int>(width / 0.5f));
        for (const float x : Spread(posts, width))
            model.Box({x - width / static_cast<float>(2 * posts), 0, 0}, {0.04f, 0.17f, 0.04f});
    });
    model.Bevel(0.03f);
}

void Pool(ModelBuilder& model, const Vector3& place, const Vector2& size, float radius) {
    Rounded(model.Paint(Paper), place, {size.x, 0.06f, size.y}, radius);
    Rounded(model.Paint(Water, 0.4f), place, {size.x - 0.14f, 0.075f, size.y - 0.14f}, radius - 0.07f);
}

void Hedge(ModelBuilder& model, const Vector3& place, const Vector3& size) {
    model.Bevel(0.05f).Paint(DarkLeaf).Box(place, size).Bevel(0.03f);
}

void Lounger(ModelBuilder& model, const Vector3& place, float yaw, const Color& color) {
    const auto turned = model.At(place, yaw);
    model.Bevel(0).Paint(color).Box({0, 0.03f, -0.06f}, {0.18f, 0.05f, 0.3f});
    const auto back = model.Tilted({0, 0.05f, 0.08f}, {45, 0, 0});
    model.Box({0, 0, 0}, {0.18f, 0.2f, 0.04f}).Bevel(0.03f);
}

void Surfboard(ModelBuilder& model, const Vector3& place, float length, const Color& color) {
    const auto scaled = model.At(place, 0, length);
    const Vector2 board[] = {{-0.08f, 0},    {-0.15f, 0.3f}, {-0.15f, 0.6f}, {-0.09f, 0.86f}, {0, 1},
                             {0.09f, 0.86f}, {0.15f, 0.6f},  {0.15f, 0.3f},  {0.08f, 0}};
    Profile(model.Bevel(0).Paint(color, 0.15f), {0, 0, 0}, board, 0.05f);
    model.Paint(Paper).Box({0, 0.02f, 0}, {0.06f, 0.88f, 0.07f}).Bevel(0.03f);
}

void Hull(ModelBuilder& model, const Vector3& place, const Vector3& size) {
    std::vector<Vector2> outline{{-0.5f, 0.25f}, {-0.42f, 0.5f}, {0.2f, 0.5f},    {0.38f, 0.3f},  {0.5f, 0},
                                 {0.38f, -0.3f}, {0.2f, -0.5f},  {-0.42f, -0.5f}, {-0.5f, -0.25f}};
    for (Vector2& point : outline) point *= Vector2(size.x, size.z);
    Prism(model.Bevel(0), place, outline, size.y);
    model.Bevel(0.03f);
}

void Dinghy(ModelBuilder& model, const Vector3& place, float yaw, const Color& color) {
    const auto turned = model.At(place, yaw);
    Hull(model.Paint(color), {0, 0, 0}, {0.8f, 0.14f, 0.36f});
    Hull(model.Paint(Cream), {-0.01f, 0.1f, 0}, {0.66f, 0.05f, 0.26f});
    model.Paint(Brown).Plate({-0.15f, 0.16f, 0}, {0.08f, 0.3f}).Plate({0.1f, 0.16f, 0}, {0.08f, 0.3f});
}

void CoconutPalm(ModelBuilder& model, const Vector3& place, float height) {
    const Vector3 top = place + Vector3(0.06f, height, 0);
    Stalk(model.Paint(Earth), {place, place + Up * (height / 2), top}, 0.055f);
    const auto crown = model.At(top, 15, 0.3f + height * 0.22f);
    const Vector3 leaf[] = {
        {0, 0, 0}, {0.17f, 0.08f, 0.32f}, {0, 0.17f, 0.32f}, {-0.17f, 0.08f, 0.32f}, {0, -0.16f, 0.74f}};
    model.Bevel(0);
    Ring(model, {0, 0, 0}, 7, [&](int i) {
        model.Paint(i % 2 ? Leaf : Lightened(Leaf, 0.15f));
        model.Solid(leaf, {{0, 2, 1}, {0, 3, 2}, {1, 2, 4}, {2, 3, 4}, {0, 1, 4, 3}});
    });
    model.Bevel(0.03f);
}

}  // namespace Velmora::SeasideParts
