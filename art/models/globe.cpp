#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

namespace {

constexpr float Radius = 6;

// A round piece of land. Its turn is counted from the side that faces the camera, to the left.
struct Patch {
    float latitude, turn, degrees;
};

constexpr Patch Continents[] = {
    {44, 62, 20},   {28, 46, 13},  {42, 92, 17},   {10, 58, 7},     {-8, 44, 14},   {-27, 46, 11},
    {-44, 52, 6},   {42, -14, 11}, {22, -48, 14},  {45, -62, 16},   {44, -98, 20},  {22, -102, 11},
    {40, -134, 15}, {-6, -30, 15}, {-26, -38, 11}, {-22, -138, 13}, {-26, -156, 8}, {8, 10, 4},
    {10, 160, 6},   {-8, 126, 5},  {-4, -112, 4}};

// A shell that follows the globe at a height, with a rim that goes down into it.
void Cap(ModelBuilder& m, const Patch& patch, float height) {
    const auto onto = m.Tilted({0, 0, 0}, {patch.latitude - 90, patch.turn, 0});
    const auto at = [](float degrees, float radius) {
        return Vector2(std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees))) * radius;
    };
    std::vector<Vector2> outline = {at(patch.degrees + 0.6f, Radius - 0.1f)};
    for (int ring = 4; ring >= 0; --ring)
        outline.push_back(at(patch.degrees * static_cast<float>(ring) / 4, Radius + height));
    m.Turned({0, 0, 0}, outline, 24);
}

// Its centre is at a height of 8, clear of the shade that models get near the ground.
void Globe(ModelBuilder& m) {
    const auto lifted = m.At({0, 8, 0});
    m.Paint(Color::FromHex(0x3FA9E0), 0.15f).Ball({0, -Radius, 0}, Vector3(2 * Radius), 56);
    for (const Patch& land : Continents) {
        Cap(m.Paint(Color::FromHex(0xF3DFB4)), {land.latitude, land.turn, land.degrees + 2}, 0.08f);
        Cap(m.Paint(Palette::Grass), land, 0.18f);
    }
    for (const float pole : {90.0f, -90.0f}) Cap(m.Paint(Palette::Paper), {pole, 0, 19}, 0.24f);
}

}  // namespace

void RegisterGlobeModels() {
    AddModels({{"Globe", {13, 13}, Globe, true}});
}

}  // namespace Velmora
