// The open country around the film's little town, and the clouds over it and over the globe.

#include <numbers>

#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Palette;

namespace {

constexpr float SeaRadius = 92, SeaLevel = -0.5f;
const Vector2 LandMiddle{-8, 8};

struct Hill {
    Vector2 place;
    float size, haze;  // what is farther away has more of the sky's colour
};
constexpr Hill Hills[] = {{{-31, 25}, 2.3f, 0.05f}, {{-17, 33}, 2.7f, 0.1f},   {{-1, 38}, 2.1f, 0.12f},
                          {{-42, 4}, 2.2f, 0.08f},  {{-40, 48}, 4.0f, 0.28f},  {{-12, 60}, 4.3f, 0.34f},
                          {{14, 70}, 2.6f, 0.45f},  {{-66, 30}, 4.2f, 0.36f},  {{44, 62}, 1.7f, 0.5f},
                          {{52, 58}, 1.2f, 0.5f},   {{-60, -14}, 3.0f, 0.25f}, {{58, 10}, 1.5f, 0.4f}};
constexpr Vector2 Slope[] = {{6, 0}, {5.1f, 0.35f}, {4, 1.05f}, {2.8f, 1.8f}, {1.5f, 2.3f}, {0, 2.5f}};

float HeightAt(const Vector2& place) {
    float height = 0;
    for (const Hill& hill : Hills) {
        const float far = glm::distance(place, hill.place) / hill.size;
        for (std::size_t i = 0; i + 1 < std::size(Slope); ++i) {
            if (far > Slope[i].x || far < Slope[i + 1].x) continue;
            const float share = (Slope[i].x - far) / (Slope[i].x - Slope[i + 1].x);
            height = std::max(height, glm::mix(Slope[i].y, Slope[i + 1].y, share) * hill.size);
        }
    }
    return height;
}

// From the middle of the land to its shore, which has bays and capes.
float Shore(float angle) {
    return 33 + 2.6f * std::sin(2 * angle + 1) + 1.7f * std::sin(3 * angle) + 0.7f * std::sin(8 * angle);
}

// What lies within a line that follows the shore, level from `inner` on and sloping down outside of it.
void Ground(ModelBuilder& m, float outer, float outerHeight, float inner, float innerHeight) {
    constexpr int Sides = 72;
    std::vector<std::vector<ModelBuilder::SurfacePoint>> rings(3);
    for (int i = 0; i < Sides; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / Sides;
        const auto at = [&](float beyond, float height) {
            const Vector2 place =
                LandMiddle + Vector2(std::cos(angle), std::sin(angle)) * (Shore(angle) + beyond);
            return Vector3(place.x, height, place.y);
        };
        rings[0].push_back({at(outer, outerHeight), Up});
        rings[1].push_back({at(inner, innerHeight), Up});
        rings[2].push_back({{LandMiddle.x, innerHeight, LandMiddle.y}, Up});
    }
    m.Surface(rings);
}

// Those far from the town are simpler than the city's, since there are many.
void Tree(ModelBuilder& m, const Vector2& place, int kind, float size) {
    constexpr float Near = 30;
    const bool isNear = glm::length(place) < Near;
    const auto there = m.At({place.x, HeightAt(place) - 0.05f, place.y}, 0, size);
    m.Paint(Wood).Cylinder({0, 0, 0}, 0.08f, 0.5f, 0.06f, isNear ? 8 : 5);
    if (kind == 0) {
        m.Paint(DarkLeaf).Cylinder({0, 0.25f, 0}, 0.42f, 0.7f, 0, isNear ? 14 : 7);
        m.Paint(Lightened(DarkLeaf, 0.1f)).Cylinder({0, 0.7f, 0}, 0.32f, 0.65f, 0, isNear ? 14 : 7);
        return;
    }
    const Color leaves = kind == 1 ? Color::FromHex(0xFFA8C4) : kind == 2 ? DarkLeaf : Leaf;
    m.Paint(leaves).Ball({0, 0.4f, 0}, {0.85f, 0.8f, 0.85f}, isNear ? 16 : 8);
    if (isNear) m.Paint(Lightened(leaves, 0.16f)).Ball({0.08f, 0.78f, -0.08f}, {0.58f, 0.5f, 0.58f}, 14);
}

// A meadow by the sea with hills and woods. The middle is left free for a town and its street along x.
void Countryside(ModelBuilder& m) {
    const Vector2 sea[] = {{SeaRadius, SeaLevel}, {0, SeaLevel}};
    m.Bevel(0).Paint(Color::FromHex(0x5CC6EA)).Turned({0, 0, 0}, sea, 48);
    Ground(m.Paint(Color::FromHex(0x9BE3F2)), 3.4f, -0.46f, 3, -0.46f);
    Ground(m.Paint(Paper), 1.5f, -0.42f, 1, -0.42f);
    Ground(m.Paint(Sand), 0.8f, -0.42f, -2, -0.06f);
    Ground(m.Paint(Grass), -1.6f, -0.1f, -2.4f, 0);
    // Paler patches, so that the meadow isn't a carpet: place and radius.
    for (const Vector3& patch :
         {Vector3(-14, -4, 4.5f), Vector3(12, -8, 3.6f), Vector3(-6, 15, 5.5f), Vector3(9, 12, 4),
          Vector3(-22, 10, 5), Vector3(2, -11, 4.2f), Vector3(-9, -12, 3.4f)}) {
        const Vector2 disc[] = {{patch.z, 0.015f}, {0, 0.015f}};
        m.Paint(Lerp(Grass, Lamplight, 0.16f)).Turned({patch.x, 0, patch.y}, disc, 20);
    }
    constexpr float StreetMiddle = -1.9f, StreetLength = 60;
    m.Paint(Color::FromHex(0x8B8E9E)).Plate({LandMiddle.x, 0.02f, StreetMiddle}, {StreetLength, 1.5f});
    for (const float side : {-0.87f, 0.87f}) {
        m.Paint(Color::FromHex(0xE9E2D2))
            .Box({LandMiddle.x, 0, StreetMiddle + side}, {StreetLength, 0.05f, 0.26f});
    }
    for (float x = -StreetLength / 2 + 1; x < StreetLength / 2; x += 1.4f)
        m.Paint(Paper).Plate({LandMiddle.x + x, 0.035f, StreetMiddle}, {0.6f, 0.07f});
    m.Bevel(1);
    for (const Hill& hill : Hills) {
        const auto there = m.At({hill.place.x, -0.3f, hill.place.y}, 0, hill.size);
        m.Paint(Lerp(Lerp(Grass, Leaf, 0.35f), Sky, hill.haze)).Turned({0, 0, 0}, Slope, 24);
    }
    m.Bevel(0);
    // Evenly spread, as seeds in a sunflower; those on the free middle, the street and the shore are left out.
    for (int i = 0; i < 150; ++i) {
        const float angle = 2.39996f * static_cast<float>(i), far = 2.9f * std::sqrt(static_cast<float>(i));
        const Vector2 place = LandMiddle + Vector2(std::cos(angle), std::sin(angle)) * far;
        const bool isFree = std::abs(place.x) < 10 && place.y > -14 && place.y < 8.5f;
        const bool isNear = place.y < -4 && place.x > -16;  // they would stand before the camera
        if (isFree || isNear || std::abs(place.y + 1.9f) < 2 || far > Shore(angle) - 4) continue;
        Tree(m, place, i * 7 % 5, 1.5f + 0.12f * static_cast<float>(i * 5 % 7));
    }
    m.Bevel(0.03f);
}

void Cloud(ModelBuilder& m, bool isLong) {
    m.Paint(White)
        .Ball({0, 0.1f, 0}, {1.5f, 1.15f, 1.1f}, 18)
        .Ball({-0.75f, 0, 0.05f}, {1.1f, 0.75f, 0.9f}, 16)
        .Ball({0.8f, 0.02f, 0}, {1.15f, 0.82f, 0.9f}, 16);
    if (isLong)
        m.Ball({1.5f, 0, 0.05f}, {0.9f, 0.5f, 0.7f}, 14).Ball({-1.45f, 0, 0}, {0.8f, 0.48f, 0.7f}, 14);
}

}  // namespace

void RegisterCountryModels() {
    AddModels({
        {"Countryside", {184, 184}, Countryside, true},
        {"Cloud", {3, 2}, [](ModelBuilder& m) { Cloud(m, false); }},
        {"LongCloud", {4, 2}, [](ModelBuilder& m) { Cloud(m, true); }},
    });
}

}  // namespace Velmora
