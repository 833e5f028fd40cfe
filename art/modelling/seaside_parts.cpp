#include "art/modelling/seaside_parts.h"

namespace Velmora::SeasideParts {

using namespace Palette;

void FrontGable(ModelBuilder& model, const Vector3& place, const Vector3& size, const Color& wall,
                const Color& roof) {
    constexpr float Overhang = 0.1f, Thickness = 0.12f;
    const float half = size.x / 2, eaves = half + Overhang, drop = -Overhang * size.y / half;
    const std::vector<Vector2> gable = {{-half, 0}, {0, size.y}, {half, 0}};
    Slab(model.Bevel(0).Paint(wall), place, gable, size.z);
    const float ridge = size.y + Thickness;
    const std::vector<Vector2> left = {{-eaves, drop}, {-eaves, drop + Thickness}, {0, ridge}, {0, size.y}};
    const std::vector<Vector2> right = {{0, size.y}, {0, ridge}, {eaves, drop + Thickness}, {eaves, drop}};
    model.Bevel(0.02f).Paint(roof);
    Slab(model, place, left, size.z + 2 * Overhang);
    Slab(model, place, right, size.z + 2 * Overhang);
    model.Bevel(0.03f);
}

void Canopy(ModelBuilder& model, const Vector3& place, float radius, float height, const Color& color,
            int slices) {
    const float half = radius * std::tan(glm::radians(180 / static_cast<float>(slices))),
                hem = radius * 0.12f;
    const Vector3 left(-half, hem, -radius), right(half, hem, -radius);
    Ring(model, place, slices, [&](int i) {
        model.Paint(i % 2 ? Paper : color).Face(std::array{Up * height, left, right}, Up);
        WallFace(model, {0, 0, -radius}, {{-half, hem}, {half, hem}, {half, 0}, {0, -hem / 2}, {-half, 0}});
    });
}

void ArchWindow(ModelBuilder& model, const Vector3& place, const Vector2& size, const Color& frame,
                const Color& pane) {
    ArchedPatch(model.Paint(frame), place - Vector3(0, 0.04f, 0.015f), size + 0.08f);
    ArchedPatch(model.Paint(pane, 0.4f), place - Vector3(0, 0, 0.03f), size);
}

void Porthole(ModelBuilder& model, const Vector3& middle, float radius, const Color& frame) {
    RoundPatch(model.Paint(frame), middle - Vector3(0, 0, 0.015f), radius * 1.35f);
    RoundPatch(model.Paint(Glass, 0.5f), middle - Vector3(0, 0, 0.03f), radius);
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

void Lounger(ModelBuilder& model, const Vector3& place, float yaw, const Color& color) {
    const auto turned = model.At(place, yaw);
    model.Bevel(0).Paint(color).Box({0, 0.03f, -0.06f}, {0.18f, 0.05f, 0.3f});
    const auto back = model.Tilted({0, 0.05f, 0.08f}, {45, 0, 0});
    model.Box({0, 0, 0}, {0.18f, 0.2f, 0.04f}).Bevel(0.03f);
}

void Surfboard(ModelBuilder& model, const Vector3& place, float length, const Color& color) {
    const auto scaled = model.At(place, 0, length);
    const std::vector<Vector2> board = {{-0.08f, 0},     {-0.15f, 0.3f}, {-0.15f, 0.6f},
                                        {-0.09f, 0.86f}, {0, 1},         {0.09f, 0.86f},
                                        {0.15f, 0.6f},   {0.15f, 0.3f},  {0.08f, 0}};
    Slab(model.Bevel(0).Paint(color, 0.15f), {0, 0, 0}, board, 0.05f);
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
