#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;

void StyledWindow(ModelBuilder& m, const Vector3& foot, const Vector2& size, const WindowStyle& style) {
    const auto here = m.At(foot);
    const auto shape = style.arched ? ArchedPatch : Patch;
    if (style.shutters)
        Patch(m.Paint(*style.shutters), {0, -0.02f, -0.012f}, {size.x * 2.2f, size.y + 0.04f});
    shape(m.Paint(style.frame), {0, -0.035f, -0.024f}, size + 0.07f);
    shape(m.Paint(style.glass, 0.45f), {0, 0, -0.036f}, size);
    m.Bevel(0).Paint(style.frame);
    if (!m.IsCoarse()) {
        Patch(m, {0, 0, -0.046f}, {0.02f, size.y});
        Patch(m, {0, size.y * 0.52f, -0.046f}, {size.x, 0.02f});
        // Of a sill only the front and the top are ever seen.
        Patch(m, {0, -0.06f, -0.08f}, {size.x + 0.11f, 0.045f});
        m.Plate({0, -0.015f, -0.04f}, {size.x + 0.11f, 0.08f});
    }
    if (style.flowers) {
        m.Paint(DarkLeaf).Box({0, -0.09f, -0.06f}, {size.x + 0.1f, 0.07f, 0.12f});
        m.Paint(*style.flowers).Box({0, -0.02f, -0.07f}, {size.x + 0.06f, 0.06f, 0.11f}, 0.75f);
    }
    m.Bevel(0.03f);
}

void Wing::EachSide(const std::function<void(const Side&)>& build) {
    Ring(m, Top(), 4, [&](int side) {
        const float width = size[side % 2], room = width - 0.12f;
        const int count = bays[side % 2];
        build({side == 0, width, -size[1 - side % 2] / 2, Spread(count, room),
               room / static_cast<float>(std::max(count, 1))});
    });
}

Wing& Wing::Walled(const Color& wall, const WindowStyle& windows, float height, bool hasDoor) {
    // It reaches into what is below, or the rounded edges would leave a groove.
    const float sunk = top > 0.1f ? 0.06f : 0;
    m.Paint(wall).Box(Top() - Up * sunk, {size.x, height + sunk, size.y});
    EachSide([&](const Side& side) {
        const float width = std::min(side.bayWidth * (windows.shutters ? 0.38f : 0.52f), 0.28f);
        for (const float x : side.bays) {
            if (hasDoor && side.isFront && std::abs(x) < side.bayWidth * 0.75f) continue;
            StyledWindow(m, {x, height * 0.25f, side.z}, {width, height * 0.55f}, windows);
        }
    });
    top += height;
    lastWall = wall;
    return *this;
}

Wing& Wing::Storey(const Color& wall, const WindowStyle& windows, float height) {
    return Walled(wall, windows, height, false);
}

Wing& Wing::Entrance(const Color& wall, const WindowStyle& windows, float height) {
    return Walled(wall, windows, height, true);
}

Wing& Wing::Shops(const Color& paint, std::optional<Color> awnings) {
    constexpr float Height = 0.74f;
    m.Paint(paint).Box(Top(), {size.x + 0.05f, Height, size.y + 0.05f});
    EachSide([&](const Side& side) {
        for (const float x : side.bays) {
            const bool isDoor = side.isFront && std::abs(x) < side.bayWidth * 0.75f;
            const float sill = isDoor ? 0.03f : 0.17f, width = side.bayWidth - 0.11f;
            Patch(m.Paint(Lamplight, 0.2f), {x, sill, side.z - 0.037f}, {width, 0.55f - sill});
            Patch(m.Paint(paint), {x, sill, side.z - 0.049f}, {0.025f, 0.55f - sill});
        }
        Patch(m.Paint(Gold), {0, 0.61f, side.z - 0.037f}, {side.width - 0.2f, 0.045f});
        if (!awnings) return;
        const int stripes = static_cast<int>(side.width / 0.17f) | 1;
        const float half = side.width / static_cast<float>(stripes) / 2, out = side.z - 0.22f;
        int stripe = 0;
        for (const float x : Spread(stripes, side.width)) {
            m.Paint(stripe++ % 2 ? Paper : *awnings);
            m.Face(std::array<Vector3, 4>{{{x - half, 0.72f, side.z},
                                           {x + half, 0.72f, side.z},
                                           {x + half, 0.58f, out},
                                           {x - half, 0.58f, out}}},
                   Up);
            Patch(m, {x, 0.52f, out}, {half * 2, 0.06f});
        }
    });
    top += Height;
    lastWall = paint;
    return *this;
}

Wing& Wing::Timbered(const Color& wall, const Color& beams) {
    constexpr float Height = 0.6f;
    size += 0.12f;
    m.Paint(beams).Box(Top() - Up * 0.03f, {size.x + 0.04f, 0.09f, size.y + 0.04f});
    m.Paint(wall).Box(Top(), {size.x, Height, size.y});
    EachSide([&](const Side& side) {
        const float z = side.z - 0.012f, half = side.bayWidth / 2;
        Patch(m.Paint(beams), {0, Height - 0.07f, z}, {side.width, 0.07f});
        Patch(m, {0.06f - side.width / 2, 0, z}, {0.06f, Height});
        for (std::size_t i = 0; i < side.bays.size(); ++i) {
            const float x = side.bays[i];
            Patch(m.Paint(beams), {x + half, 0, z}, {0.06f, Height});
            if (i % 2 == side.bays.size() / 2 % 2) {
                StyledWindow(m, {x, 0.2f, side.z}, {half * 1.1f, 0.26f},
                             {.frame = beams, .glass = Lamplight});
                continue;
            }
            const float lean = x < 0 ? half : -half;
            m.Face(std::array<Vector3, 4>{{{x - lean, 0, z},
                                           {x - lean, 0.1f, z},
                                           {x + lean, Height, z},
                                           {x + lean, Height - 0.1f, z}}},
                   -Forward);
        }
    });
    top += Height;
    lastWall = wall;
    return *this;
}

Wing& Wing::Cornice(const Color& color) {
    m.Paint(color).Box(Top() - Up * 0.035f, {size.x + 0.1f, 0.08f, size.y + 0.1f});
    top += 0.02f;
    return *this;
}

Wing& Wing::Balcony(const Color& railing, float depth) {
    m.Paint(Paper).Box(Top() - Up * 0.03f, {size.x + 2 * depth + 0.04f, 0.07f, size.y + 2 * depth + 0.04f});
    EachSide(
        [&](const Side& side) { Railing(m, {0, 0.04f, side.z - depth}, side.width + 2 * depth, railing); });
    return *this;
}

Wing& Wing::Corners(const Color& color) {
    for (const float x : {0.04f - size.x / 2, size.x / 2 - 0.04f}) {
        for (const float z : {0.04f - size.y / 2, size.y / 2 - 0.04f})
            m.Bevel(0).Paint(color).Box({middle.x + x, 0.03f, middle.y + z}, {0.12f, top - 0.04f, 0.12f});
    }
    m.Bevel(0.03f);
    return *this;
}

Wing& Wing::Pitched(const Color& roof, float height, float yaw, const Vector2& area) {
    const auto turned = m.At(Top(), yaw);
    const float half = area.x / 2, eaves = half + 0.1f, drop = -0.1f * height / half;
    Slab(m.Bevel(0).Paint(lastWall), {0, -0.03f, 0}, {{-half, 0}, {0, height + 0.03f}, {half, 0}},
         area.y - 0.01f);
    m.Bevel(0.03f).Paint(roof);
    for (const float x : {-eaves, eaves})
        Slab(m, {0, 0, 0}, {{x, drop}, {x, drop + 0.11f}, {0, height + 0.11f}, {0, height}}, area.y + 0.16f);
    m.Paint(Lightened(roof, 0.2f)).Box({0, height + 0.05f, 0}, {0.11f, 0.09f, area.y + 0.18f});
    for (const float end : {0.0f, 180.0f}) {
        const auto facing = m.At({0, 0, 0}, end);
        if (height > 0.44f) StyledWindow(m, {0, 0.1f, -area.y / 2}, {0.15f, 0.19f}, {.arched = true});
    }
    top += height + 0.1f;
    return *this;
}

Wing& Wing::Gable(const Color& roof, float height) {
    return Pitched(roof, height, 90, {size.y, size.x});
}

Wing& Wing::FrontGable(const Color& roof, float height) {
    return Pitched(roof, height, 0, size);
}

Wing& Wing::Hip(const Color& roof, float height) {
    const auto turned = m.At(Top(), size.x < size.y ? 90 : 0);
    const float length = std::max(size.x, size.y), width = std::min(size.x, size.y);
    m.Paint(roof).HipRoof({0, 0, 0}, {length + 0.2f, height, width + 0.2f}, 1 - 0.8f * width / length);
    top += height;
    return *this;
}

Wing& Wing::Mansard(const Color& roof, float height) {
    const Vector2 low = size / 2.0f + 0.03f, high = size / 2.0f - 0.17f;
    std::vector<Vector3> corners;
    for (int i = 0; i < 8; ++i) {
        const Vector2 half = i < 4 ? low : high;
        corners.push_back(Top() +
                          Vector3(i & 1 ? half.x : -half.x, i < 4 ? 0 : height, i & 2 ? half.y : -half.y));
    }
    m.Paint(roof).Solid(corners,
                        {{0, 1, 3, 2}, {4, 6, 7, 5}, {0, 4, 5, 1}, {3, 7, 6, 2}, {2, 6, 4, 0}, {1, 5, 7, 3}});
    EachSide([&](const Side& side) {
        const int count = static_cast<int>(side.bays.size());
        for (const float x : Spread(count > 1 ? count - 1 : count, side.width - 0.4f)) {
            Slab(m.Bevel(0).Paint(Cream), {x, 0.05f, side.z + 0.1f},
                 {{-0.12f, 0}, {-0.12f, 0.25f}, {0, 0.34f}, {0.12f, 0.25f}, {0.12f, 0}}, 0.24f);
            ArchedPatch(m.Paint(Glass, 0.45f), {x, 0.1f, side.z - 0.032f}, {0.14f, 0.2f});
        }
    });
    top += height - 0.02f;
    m.Bevel(0.03f).Paint(Lightened(roof, 0.16f));
    m.Box(Top(), {high.x * 2 + 0.07f, 0.06f, high.y * 2 + 0.07f});
    m.Box(Top() + Up * 0.05f, {high.x * 2 - 0.04f, 0.09f, high.y * 2 - 0.04f}, 0.6f);
    top += 0.13f;
    size = high * 2.0f;
    return *this;
}

Wing& Wing::Terrace(const Color& floor, const Color& parapet) {
    m.Paint(floor).Plate(Top() + Up * 0.05f, size);
    EachSide([&](const Side& side) {
        m.Paint(parapet).Box({0, -0.03f, side.z + 0.02f}, {side.width + 0.1f, 0.17f, 0.14f});
    });
    top += 0.05f;
    return *this;
}

Wing& Wing::Chimneys(const Color& color, int pots) {
    for (const float x : {0.2f - size.x / 2, size.x / 2 - 0.2f})
        ChimneyStack(m, Top() + Vector3(x, -0.45f, 0), 0.58f, color, pots);
    return *this;
}

Vector3 RoundTower(ModelBuilder& m, const Vector2& middle, float radius, int storeys, const Color& wall,
                   const Color& bands) {
    constexpr float Height = 0.62f;
    Vector3 top(middle.x, 0.03f, middle.y);
    for (int storey = 0; storey < storeys; ++storey, top.y += Height) {
        Spin(m.Bevel(0).Paint(wall), top, {{radius, 0}, {radius, Height}});
        m.Paint(bands).Cylinder(top + Up * (Height - 0.05f), radius + 0.04f, 0.07f, -1, 12);
        for (const float yaw : Spread(radius > 0.35f ? 7 : 5, 360)) {
            const auto turned = m.At(top, yaw);
            ArchedPatch(m.Paint(bands), {0, 0.13f, -radius - 0.008f}, {0.23f, 0.37f});
            ArchedPatch(m.Paint(Glass, 0.45f), {0, 0.165f, -radius - 0.02f}, {0.16f, 0.3f});
        }
    }
    m.Bevel(0.03f);
    return top;
}

}  // namespace Velmora
