/*
 * Adds trimmings for buildings and streets to a ModelBuilder that the caller passes in. The
 * builder carries its paint, its bevel and its frame from one call to the next, so the order of
 * the chained calls matters. A function that changes the bevel sets it to 0.03 before it ends,
 * whatever it was before, while the paint stays as last used. What At returns is held in a local
 * for as long as coordinates are meant relative to the place.
 */
#include "art/modelling/ornaments.h"

#include <algorithm>

namespace Velmora::Ornaments {

using namespace Palette;

// The posts are flat patches, laid once for the front and once turned by 180 degrees for the back.
// They end at 0.14, where the bar begins. A length of 1 gives 9 of them on either side, and a very
// short railing still gets 2.
void Railing(ModelBuilder& m, const Vector3& place, float length, const Color& color, float yaw) {
    const auto turned = m.At(place, yaw);
    m.Bevel(0).Paint(color).Box({0, 0.14f, 0}, {length, 0.035f, 0.035f}).Bevel(0.03f);
    for (const float side : {0.0f, 180.0f}) {
        const auto facing = m.At({0, 0, 0}, side);
        for (const float x : Spread(std::max(2, static_cast<int>(length / 0.11f)), length))
            Patch(m, {x, 0, -0.005f}, {0.03f, 0.14f});
    }
}

void Pillar(ModelBuilder& m, const Vector3& place, float height, float radius) {
    m.Bevel(0).Paint(Paper).Cylinder(place, radius, height, radius * 0.85f, 8);
    // Square slabs close the shaft at both ends. The upper one starts 0.05 below the top, so the
    // pillar is exactly as high as asked and a beam can lie on it at that height.
    for (const float y : {0.0f, height - 0.05f}) m.Box(place + Up * y, {radius * 2.5f, 0.05f, radius * 2.5f});
    m.Bevel(0.03f);
}

void Portico(ModelBuilder& m, const Vector3& place, const Vector3& size, int pillars, const Color& roof) {
    const auto here = m.At(place);
    // Widened so that pillars in the middle of equal shares of it end up 0.1 inside the edges.
    // With size.x 2 and 4 pillars the span is 1.8 * 4 / 3 = 2.4, the shares are 0.6 and the outer
    // pillars stand at -0.9 and 0.9. There must be at least 2 pillars, as the division is by one
    // less.
    const float span = (size.x - 0.2f) * static_cast<float>(pillars) / static_cast<float>(pillars - 1);
    for (const float x : Spread(pillars, span)) Pillar(m, {x, 0, 0.09f - size.z / 2}, size.y);
    const float half = size.x / 2, rise = size.x * 0.26f;
    m.Paint(Paper).Box({0, size.y, 0}, {size.x, 0.1f, size.z});
    Slab(m, {0, size.y + 0.08f, 0}, {{-half, 0}, {0, rise}, {half, 0}}, size.z - 0.04f);
    m.Paint(roof);
    // Two sloping boards meet over the ridge. They reach 0.05 beyond the gable at the sides and
    // are 0.1 deeper than it, so that the roof overhangs.
    for (const float side : {-half - 0.05f, half + 0.05f})
        Slab(m, {0, size.y + 0.07f, 0}, {{side, 0}, {side, 0.07f}, {0, rise + 0.09f}, {0, rise}},
             size.z + 0.06f);
}

void Steps(ModelBuilder& m, const Vector3& place, float width, int count) {
    m.Bevel(0.012f).Paint(Paper);
    for (int i = 0; i < count; ++i) {
        // Each step is a block that stands on the ground: 3 of them are 0.15, 0.1 and 0.05 high,
        // with middles 0.06, 0.18 and 0.3 in front of the place. A depth of 0.13 at a distance of
        // 0.12 lets them overlap.
        const float z = -0.12f * (static_cast<float>(i) + 0.5f);
        m.Box(place + Forward * z, {width, 0.05f * static_cast<float>(count - i), 0.13f});
    }
    m.Bevel(0.03f);
}

// Flat layers, each a little further out than the one it covers, so that they don't flicker: the
// surround at 0.015, the gate at 0.03, the slit and the handles at 0.042. These last two share a
// depth because they lie side by side.
void Gate(ModelBuilder& m, const Vector3& foot, const Vector2& size, const Color& color) {
    ArchedPatch(m.Paint(Paper), foot - Forward * 0.015f, size + Vector2(0.12f, 0.06f));
    ArchedPatch(m.Paint(color), foot - Forward * 0.03f, size);
    Patch(m.Paint(Shaded(color)), foot - Forward * 0.042f, {0.025f, size.y - 0.01f});
    for (const float x : {-0.05f, 0.05f})
        Patch(m.Paint(Gold), foot + Vector3(x, size.y * 0.38f, -0.042f), {0.04f, 0.06f});
}

void Canopy(ModelBuilder& m, const Vector3& foot, float length, const Color& color) {
    const auto here = m.At(foot);
    m.Paint(Red).Plate({0, 0.04f, -length / 2 - 0.1f}, {0.46f, length + 0.2f});
    Vault(m.Paint(color), {0, 0.6f, -length / 2}, {0.76f, 0.24f, length});
    m.Bevel(0).Paint(Gold, 0.2f).Box({0, 0.56f, -length / 2}, {0.78f, 0.05f, length + 0.02f});
    // Only the front end gets poles, 0.05 inside the edge. Their tops at 0.58 vanish in the golden
    // frame, which starts at 0.56. The carpet runs on for another 0.2 beyond the roof.
    for (const float x : {-0.33f, 0.33f}) m.Cylinder({x, 0, 0.05f - length}, 0.022f, 0.58f, -1, 5);
    m.Bevel(0.03f);
}

void ChimneyStack(ModelBuilder& m, const Vector3& place, float height, const Color& color, int pots) {
    const float depth = 0.13f * static_cast<float>(pots);
    m.Bevel(0).Paint(color).Box(place, {0.17f, height, depth + 0.04f});
    m.Paint(Cream).Box(place + Up * height, {0.22f, 0.05f, depth + 0.09f}).Paint(Coral);
    // The pots start at the foot of the cap, so 0.05 of their 0.17 is hidden in it. Each has 0.13
    // of the depth and fills 0.1.
    for (const float z : Spread(pots, depth)) m.Box(place + Vector3(0, height, z), {0.1f, 0.17f, 0.1f}, 0.7f);
    m.Bevel(0.03f);
}

void Spire(ModelBuilder& m, const Vector3& place, float radius, float height, const Color& color) {
    // At a fifth of the height a straight cone would still be 0.8 of the radius wide; 0.68 bends
    // the outline inwards and makes the foot flare.
    Spin(m.Paint(color), place, {{radius, 0}, {radius * 0.68f, height * 0.2f}, {0.02f, height}});
    Blob(m.Paint(Gold, 0.2f), place + Up * height, Vector3(0.11f), 6);
}

void Cupola(ModelBuilder& m, const Vector3& place, float radius, const Color& color) {
    m.Bevel(0).Paint(Paper).Cylinder(place, radius * 1.1f, 0.08f, -1, 12);
    m.Paint(color, 0.12f).Dome(place + Up * 0.08f, radius, radius * 1.1f, 12);
    // Starts 0.02 below the top of the dome, which is at radius * 1.1 + 0.08, so that no gap shows
    // under the tip.
    m.Paint(Gold, 0.2f).Cylinder(place + Up * (radius * 1.1f + 0.06f), 0.05f, 0.24f, 0.01f, 6).Bevel(0.03f);
}

void HotelStars(ModelBuilder& m, const Vector3& place, int stars, const Color& board) {
    const float width = 0.3f * static_cast<float>(stars);
    m.Paint(board).Box(place, {width + 0.14f, 0.38f, 0.08f}).Paint(Gold, 0.1f);
    for (const float side : {0.0f, 180.0f}) {
        const auto facing = m.At(place, side);
        for (const float x : Spread(stars, width)) {
            const auto at = [&](float degrees, float radius) {
                return Vector3(Vector2(x, 0.18f) + OnCircle(degrees) * radius, -0.055f);
            };
            // Five kites, at 90, 162, 234, 306 and 378 degrees, each from the middle over an inner
            // corner to the tip and back over the other. Neighbours share the inner corners, 36
            // degrees from either tip. They float 0.015 before the board, whose face is at 0.04.
            for (float arm = 90; arm < 450; arm += 72)
                m.Face(std::array{at(0, 0), at(arm - 36, 0.07f), at(arm, 0.145f), at(arm + 36, 0.07f)},
                       -Forward);
        }
    }
}

void Patio(ModelBuilder& m, const Vector3& place, const Vector2& size, const Color& color) {
    m.Bevel(0).Paint(color).Box(place, {size.x, 0.066f, size.y}).Bevel(0.03f);
}

void Topiary(ModelBuilder& m, const Vector3& place, float height) {
    m.Bevel(0).Paint(Paper).Box(place, {0.14f, 0.13f, 0.14f}, 1.25f);
    m.Paint(DarkLeaf).Cylinder(place + Up * 0.14f, height * 0.27f, height - 0.1f, 0.02f, 7).Bevel(0.03f);
}

void Blossoms(ModelBuilder& m, const Vector3& place, float size, const Color& color) {
    // The turn comes from the place, so bushes in a row look different and yet come out the same
    // at every build. All below is measured for a bush of size 1.
    const auto here = m.At(place, place.x * 170 + place.z * 90, size);
    m.Paint(DarkLeaf).Ball({0, 0, 0}, {1, 0.8f, 1}, 7).Paint(color);
    Blob(m, {0, 0.78f, 0}, Vector3(0.42f), 5);
    for (const float degrees : {0.0f, 120.0f, 240.0f}) {
        const Vector2 around = OnCircle(degrees) * 0.38f;
        Blob(m, {around.x, 0.56f, around.y}, Vector3(0.4f), 5);
    }
}

void Basin(ModelBuilder& m, const Vector3& place, float radius) {
    const auto here = m.At(place, 0, radius);
    m.Bevel(0).Paint(Paper);
    // Up the outer wall, over the rim and down the inside to 0.1. The water lies at 0.2 and
    // reaches to 0.86, a little into the wall at 0.84, which hides its edge.
    Spin(m, {0, 0, 0}, {{1, 0}, {1, 0.3f}, {0.84f, 0.3f}, {0.84f, 0.1f}}, 14);
    Spin(m, {0, 0, 0}, {{0.14f, 0}, {0.1f, 0.6f}, {0.45f, 0.78f}, {0, 0.78f}}, 8);
    Spin(m.Paint(Water, 0.4f), {0, 0.2f, 0}, {{0.86f, 0}, {0, 0}}, 14);
    m.Bevel(0.03f).Paint(Sky, 0.4f).Ball({0, 0.7f, 0}, {0.4f, 0.65f, 0.4f}, 7);
}

void Statue(ModelBuilder& m, const Vector3& place, float height, const Color& color) {
    const auto here = m.At(place, 0, height);
    m.Bevel(0).Paint(color, 0.15f).Cylinder({0, 0, 0}, 0.19f, 0.72f, 0.13f, 7);
    m.Ball({0, 0.7f, 0}, Vector3(0.28f), 7).Beam({0.1f, 0.6f, 0}, {0.33f, 0.95f, -0.05f}, 0.09f);
    m.Beam({-0.12f, 0.66f, 0}, {-0.24f, 0.36f, 0}, 0.09f).Bevel(0.03f);
}

void Lantern(ModelBuilder& m, const Vector3& place, float size, const Color& color) {
    const auto here = m.At(place, 0, size);
    m.Bevel(0).Paint(Lamplight, 0.1f).Box({0, 0, 0}, {0.6f, 0.9f, 0.6f}, 1.5f);
    m.Paint(color).Box({0, 0.9f, 0}, {1.15f, 0.5f, 1.15f}, 0.12f).Bevel(0.03f);
}

void StreetLantern(ModelBuilder& m, const Vector3& place, const Color& color) {
    m.Bevel(0).Paint(color).Cylinder(place, 0.045f, 0.7f, 0.02f, 6);
    // Set 0.02 into the post. The lantern is 1.4 times its size high, so the whole reaches 0.68 +
    // 0.16 * 1.4, about 0.9.
    Lantern(m, place + Up * 0.68f, 0.16f, color);
}

void CafeTable(ModelBuilder& m, const Vector3& place, const Color& chairs, float yaw) {
    const auto here = m.At(place, yaw);
    Spin(m.Bevel(0).Paint(Paper), {0, 0, 0}, {{0.03f, 0}, {0.02f, 0.17f}, {0.12f, 0.2f}, {0, 0.2f}}, 8);
    for (const float side : {-1.0f, 1.0f}) {
        m.Paint(chairs).Box({side * 0.19f, 0, 0}, {0.11f, 0.12f, 0.12f});
        m.Box({side * 0.25f, 0, 0}, {0.03f, 0.26f, 0.12f});
    }
    m.Bevel(0.03f);
}

void Barrel(ModelBuilder& m, const Vector3& place) {
    Spin(m.Bevel(0).Paint(Brown), place, {{0.1f, 0}, {0.13f, 0.14f}, {0.1f, 0.28f}, {0, 0.28f}}, 8);
    // The hoop stands 0.005 off the belly, which is widest at 0.14, the middle of the hoop.
    Spin(m.Paint(Ink), place, {{0.135f, 0.12f}, {0.135f, 0.16f}}, 8);
    m.Bevel(0.03f);
}

}  // namespace Velmora::Ornaments
