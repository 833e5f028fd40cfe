#include "art/modelling/town_houses.h"

#include "engine/graphics/shapes/palette.h"
#include "engine/maths/random.h"

namespace Velmora::TownHouses {

using namespace Palette;

namespace {

constexpr float Floor = 0.56f;

Color Pick(Random& random, std::initializer_list<std::uint32_t> colors) {
    return Color::FromHex(colors.begin()[random.Range(0, static_cast<int>(colors.size()))]);
}

Color WallOf(Architecture style, Random& random) {
    if (style == Architecture::Brick) return Pick(random, {0xD08B6C, 0xC2785E, 0xDDB48A, 0xF4EADB, 0xB97F69});
    if (style == Architecture::Mansard) return Pick(random, {0xFBEED3, 0xF3E0BC, 0xFFF4E0, 0xF7DFC8});
    return Pick(random, {0xFFF4DF, 0xFFE0C4, 0xD3EFE0, 0xD2EAF8, 0xFFEBB4, 0xFFDCE2, 0xFFF9EE});
}

Color RoofOf(Architecture style, Random& random) {
    if (style == Architecture::Brick) return Pick(random, {0x7A86A3, 0x8892AB, 0x6C7896, 0x9B7F7A});
    if (style == Architecture::Mansard) return Pick(random, {0x8CA0C2, 0x7C90B6, 0x9BADC9});
    return Pick(random, {0xE59A7E, 0xD98A74, 0x8FB5CF, 0x86BFB5, 0xE8B07F, 0x9FA9C6});
}

// Painted on a wall that looks towards -z.
void Patch(ModelBuilder& m, const Vector3& foot, const Vector2& size) {
    const Vector3 half(size.x / 2, 0, 0), up(0, size.y, 0);
    const Vector3 corners[] = {foot - half, foot - half + up, foot + half + up, foot + half};
    m.Face(corners, -Forward);
}

void Window(ModelBuilder& m, const Vector3& foot, const Vector2& size) {
    Patch(m.Paint(Paper), foot - Vector3(0, 0.04f, 0.012f), size + 0.08f);
    Patch(m.Paint(Color::FromHex(0x7FB4DC), 0.35f), foot - Vector3(0, 0, 0.024f), size);
}

void Storeys(ModelBuilder& m, const Vector2& size, int floors, const Color& wall, int firstFrontFloor) {
    m.Paint(wall).Box({0, 0, 0}, {size.x, Floor * static_cast<float>(floors) + 0.06f, size.y});
    for (int side = 0; side < 4; ++side) {
        const auto turned = m.At({0, 0, 0}, 90 * static_cast<float>(side));
        const float width = size[side % 2], depth = size[1 - side % 2];
        const int columns = std::max(1, static_cast<int>(width / 0.52f));
        for (int floor = side == 0 ? firstFrontFloor : 0; floor < floors; ++floor) {
            for (int i = 0; i < columns; ++i) {
                const float x = ((static_cast<float>(i) + 0.5f) / static_cast<float>(columns) - 0.5f) * width;
                Window(m, {x * 0.92f, Floor * static_cast<float>(floor) + 0.2f, -depth / 2}, {0.2f, 0.27f});
            }
        }
    }
}

void Stack(ModelBuilder& m, const Vector3& place, const Color& color) {
    m.Bevel(0).Paint(color).Box(place, {0.16f, 0.42f, 0.3f});
    m.Paint(Terracotta).Box(place + Up * 0.42f, {0.09f, 0.1f, 0.2f}).Bevel(0.03f);
}

void MansardRoof(ModelBuilder& m, const Vector2& size, float height, const Color& color) {
    m.Paint(color).Box({0, height, 0}, {size.x + 0.06f, 0.48f, size.y + 0.1f}, 0.82f);
    m.Paint(Lightened(color, 0.15f))
        .HipRoof({0, height + 0.46f, 0}, {size.x * 0.84f, 0.18f, size.y * 0.86f}, 0.5f, 0.02f);
    for (const float yaw : {0.0f, 180.0f}) {
        const auto side = m.At({0, height, 0}, yaw);
        for (const float x : {-0.22f * size.x, 0.22f * size.x}) {
            m.Bevel(0).Paint(Cream).Box({x, 0.08f, 0.1f - size.y / 2}, {0.27f, 0.3f, 0.26f}).Bevel(0.03f);
            Window(m, {x, 0.14f, -0.03f - size.y / 2}, {0.15f, 0.17f});
        }
    }
}

}  // namespace

void Detached(ModelBuilder& m, Architecture style, const Vector2& size, Random& random) {
    const int floors = random.Range(1, 3);
    const float height = Floor * static_cast<float>(floors) + 0.05f;
    const Color wall = WallOf(style, random), roof = RoofOf(style, random);
    Storeys(m, size, floors, wall, 1);
    Patch(m.Paint(Pick(random, {0x3DB9AE, 0xE85648, 0x35508F})), {-size.x * 0.22f, 0, -size.y / 2 - 0.02f},
          {0.24f, 0.44f});
    Window(m, {size.x * 0.2f, 0.2f, -size.y / 2}, {0.36f, 0.27f});
    m.Paint(roof);
    if (const int shape = random.Range(0, 3); shape == 0) {
        m.HipRoof({0, height, 0}, {size.x + 0.24f, 0.52f, size.y + 0.24f}, 0.3f);
    } else if (shape == 1) {
        m.GableRoof({0, height, 0}, {size.x + 0.2f, 0.58f, size.y + 0.26f});
    } else {
        const auto turned = m.At({0, height, 0}, 90);
        m.GableRoof({0, 0, 0}, {size.y + 0.2f, 0.62f, size.x + 0.26f});
    }
    Stack(m, {size.x * 0.25f, height + 0.2f, size.y * 0.15f}, wall);
}

void Terraced(ModelBuilder& m, Architecture style, const Vector2& size, Random& random) {
    const int floors = style == Architecture::Mansard ? random.Range(3, 5) : random.Range(2, 5);
    const float height = Floor * static_cast<float>(floors) + 0.05f;
    const Color wall = WallOf(style, random), roof = RoofOf(style, random);
    Storeys(m, size, floors, wall, 1);

    const Color shop = Pick(random, {0xE8776A, 0x58B8AE, 0x5A74AE, 0xF0B85A, 0x67A877});
    Patch(m.Paint(shop), {0, 0, -size.y / 2 - 0.012f}, {size.x - 0.16f, 0.52f});
    Patch(m.Paint(Lamplight, 0.2f), {0, 0.08f, -size.y / 2 - 0.024f}, {size.x - 0.4f, 0.32f});
    const int stripes = static_cast<int>(size.x / 0.22f) | 1;
    const float step = (size.x - 0.2f) / static_cast<float>(stripes);
    for (int i = 0; i < stripes; ++i) {
        const float x = 0.1f - size.x / 2 + step * static_cast<float>(i), z = -size.y / 2;
        const Vector3 corners[] = {
            {x, 0.62f, z}, {x + step, 0.62f, z}, {x + step, 0.48f, z - 0.26f}, {x, 0.48f, z - 0.26f}};
        m.Paint(i % 2 ? Paper : shop).Face(corners, Up);
    }

    if (style == Architecture::Mansard) {
        m.Bevel(0)
            .Paint(Navy)
            .Box({0, Floor * 2 + 0.1f, 0}, {size.x - 0.1f, 0.07f, size.y + 0.12f})
            .Bevel(0.03f);
        MansardRoof(m, size, height, roof);
        Stack(m, {size.x * 0.42f, height + 0.35f, 0}, wall);
    } else if (style == Architecture::Brick) {
        m.Paint(Paper).Box({0, height - 0.05f, 0}, {size.x + 0.02f, 0.09f, size.y + 0.12f});
        m.Paint(roof).GableRoof({0, height + 0.03f, 0}, {size.x, 0.55f, size.y + 0.08f});
        Stack(m, {size.x * 0.4f, height + 0.35f, 0}, wall);
    } else if (random.Value() < 0.5f) {
        m.Paint(roof).HipRoof({0, height, 0}, {size.x + 0.08f, 0.45f, size.y + 0.2f}, 0.3f);
    } else {
        m.Paint(Paper).Box({0, height, 0}, {size.x + 0.04f, 0.13f, size.y + 0.08f});
        m.Paint(Lightened(roof, 0.2f)).Plate({0, height + 0.14f, 0}, size - 0.2f);
        m.Paint(wall).Box({size.x * 0.15f, height + 0.13f, 0.2f}, {0.5f, 0.3f, 0.5f});
    }
}

}  // namespace Velmora::TownHouses
