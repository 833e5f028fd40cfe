#include <numbers>

#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

namespace {

constexpr float Radius = 6;

// A piece of land. Its turn is counted from the side that faces the camera, to the left.
struct Patch {
    float latitude, turn, degrees;
};

constexpr Patch Continents[] = {
    {44, 62, 20},   {28, 46, 13},  {42, 92, 17},   {10, 58, 7},     {-8, 44, 14},   {-27, 46, 11},
    {-44, 52, 6},   {42, -14, 11}, {22, -48, 14},  {45, -62, 16},   {44, -98, 20},  {22, -102, 11},
    {40, -134, 15}, {-6, -30, 15}, {-26, -38, 11}, {-22, -138, 13}, {-26, -156, 8}, {8, 10, 4},
    {10, 160, 6},   {-8, 126, 5},  {-4, -112, 4}};

// How far a coast reaches at an angle, as a share: bays and capes that differ from land to land.
float Reach(const Patch& patch, float angle) {
    const float own = patch.latitude * 0.7f + patch.turn;
    return 1 + 0.1f * std::sin(2 * angle + own) + 0.07f * std::sin(3 * angle + own * 1.7f) +
           0.04f * std::sin(7 * angle + own * 2.3f);
}

// A shell that follows the globe at a height, with a rim that goes down into it.
void Cap(ModelBuilder& m, const Patch& patch, float beyond, float height) {
    constexpr int Sides = 40, Rings = 3;
    const auto onto = m.Tilted({0, 0, 0}, {patch.latitude - 90, patch.turn, 0});
    std::vector<std::vector<ModelBuilder::SurfacePoint>> rim(2), top(Rings + 1);
    for (int i = 0; i < Sides; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / Sides;
        const float reach = patch.degrees * Reach(patch, angle) + beyond;
        const auto at = [&](float degrees) {
            const float tilt = glm::radians(degrees);
            return Vector3(std::sin(tilt) * std::cos(angle), std::cos(tilt),
                           std::sin(tilt) * std::sin(angle));
        };
        const Vector3 outwards(std::cos(angle), 0.4f, std::sin(angle));
        rim[0].push_back({at(reach + 0.6f) * (Radius - 0.1f), outwards});
        rim[1].push_back({at(reach) * (Radius + height), outwards});
        for (int ring = 0; ring <= Rings; ++ring) {
            const Vector3 up = at(reach * static_cast<float>(Rings - ring) / Rings);
            top[static_cast<std::size_t>(ring)].push_back({up * (Radius + height), up});
        }
    }
    m.Surface(rim).Surface(top);
}

// Its centre is at a height of 8, clear of the shade that models get near the ground.
void Globe(ModelBuilder& m) {
    const auto lifted = m.At({0, 8, 0});
    m.Paint(Color::FromHex(0x3FA9E0), 0.15f).Ball({0, -Radius, 0}, Vector3(2 * Radius), 56);
    for (const Patch& land : Continents) {
        Cap(m.Paint(Color::FromHex(0x8FDDF2)), land, 4, 0.03f);  // shallows
        Cap(m.Paint(Palette::Paper), land, 2.5f, 0.05f);         // surf
        Cap(m.Paint(Color::FromHex(0xF3DFB4)), land, 1.9f, 0.09f);
        Cap(m.Paint(Palette::Grass), land, 0, 0.18f);
    }
    for (const float pole : {90.0f, -90.0f}) {
        Cap(m.Paint(Color::FromHex(0xCDEBF7)), {pole, 0, 18}, 3, 0.1f);
        Cap(m.Paint(Palette::Paper), {pole, 0, 18}, 0, 0.24f);
    }
}

// They pass north and south of the cities.
void GlobeClouds(ModelBuilder& m) {
    const auto lifted = m.At({0, 8, 0});
    // Latitude, turn and size.
    for (const Vector3& cloud :
         {Vector3(62, 20, 1), Vector3(66, -70, 0.8f), Vector3(60, 130, 1), Vector3(64, -150, 0.9f),
          Vector3(2, 24, 0.9f), Vector3(-2, -62, 1.1f), Vector3(-14, 4, 1.2f), Vector3(-20, 84, 1),
          Vector3(-38, -14, 0.9f), Vector3(-34, 120, 1.1f), Vector3(-12, 170, 1), Vector3(-30, -100, 0.9f),
          Vector3(4, -120, 1), Vector3(-44, 30, 1)}) {
        const auto onto = m.Tilted({0, 0, 0}, {cloud.x - 90, cloud.y, 0});
        const auto there = m.At({0, Radius + 0.75f, 0}, cloud.y * 3, cloud.z * 0.8f);
        m.Paint(White).Ball({0, 0, 0}, {1.5f, 0.7f, 1}, 16).Ball({-0.7f, 0, 0.1f}, {1, 0.45f, 0.8f}, 14);
        m.Ball({0.75f, 0, 0}, {1, 0.5f, 0.8f}, 14);
    }
}

}  // namespace

void RegisterGlobeModels() {
    AddModels({{"Globe", {13, 13}, Globe, true}, {"GlobeClouds", {16, 16}, GlobeClouds, true}});
}

}  // namespace Velmora
