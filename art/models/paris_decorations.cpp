#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

void Kiosk(ModelBuilder& m) {
    Lawn(m, 0.9f, 0.9f, Stone);
    m.Paint(RacingGreen).Box({0, 0.04f, 0}, {0.54f, 0.8f, 0.54f});
    const Color papers[] = {Red, Yellow, Sky, Pink, Paper};
    for (int side = 0, paper = 0; side < 4; ++side) {
        const auto turned = m.At({0, 0, 0}, 90 * static_cast<float>(side));
        Patch(m.Paint(side == 0 ? Lamplight : papers[side - 1]), {0, 0.42f, -0.282f}, {0.38f, 0.32f});
        for (const float x : Spread(3, 0.45f))
            Patch(m.Paint(papers[paper++ % 5]), {x, 0.15f, -0.282f}, {0.12f, 0.19f});
    }
    m.Paint(Paper).Box({0, 0.37f, -0.32f}, {0.5f, 0.04f, 0.14f});
    m.Paint(Gold, 0.2f).Cylinder({0, 0.8f, 0}, 0.46f, 0.05f, -1, 8);
    m.Paint(RacingGreen).Cylinder({0, 0.85f, 0}, 0.44f, 0.12f, 0.22f, 8);
    Cupola(m, {0, 0.94f, 0}, 0.22f, Verdigris);
}

void Boules(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f);
    m.Paint(Brown)
        .Box({0, 0.03f, -0.28f}, {2.6f, 0.09f, 1.1f})
        .Paint(Sand)
        .Plate({0, 0.13f, -0.28f}, {2.46f, 0.96f});
    for (const Vector2 ball : {Vector2(0.55f, -0.5f), {0.85f, -0.1f}, {1.0f, -0.52f}, {0.35f, -0.15f}})
        m.Paint(ball.y < -0.3f ? Silver : Zinc, 0.5f).Ball({ball.x, 0.12f, ball.y}, Vector3(0.2f), 9);
    m.Paint(Red).Ball({0.75f, 0.12f, -0.33f}, Vector3(0.1f), 6);
    for (const auto& [place, shirt] :
         {std::pair(Vector3(-0.9f, 0.13f, -0.5f), Blue), {{-0.6f, 0.13f, -0.02f}, Red}}) {
        const auto player = m.At(place, -70, 1.25f);
        Person(m, {0, 0, 0}, 0, shirt, Grey);
        m.Paint(Navy).Ball({0, 0.46f, 0}, {0.23f, 0.07f, 0.23f}, 7);
    }
    for (const float side : {-1.0f, 1.0f}) {
        RoundTree(m, {side * 1.02f, 0.04f, 0.56f}, 1.3f, side < 0 ? Leaf : Pink);
        Bench(m, {side * 0.42f, 0.05f, 0.55f});
    }
    StreetLantern(m, {0, 0.04f, 0.72f}, RacingGreen);
}

void Parterre(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Sand);
    Basin(m, {0, 0.04f, 0}, 0.5f);
    for (int quarter = 0; quarter < 4; ++quarter) {
        const auto turned = m.At({0, 0, 0}, 90 * static_cast<float>(quarter));
        Patio(m, {0.85f, 0, 0.85f}, {0.95f, 0.95f}, Grass);
        Hedge(m, {0.8f, 0.04f, 1.31f}, {1.15f, 0.13f});
        Hedge(m, {1.31f, 0.04f, 0.74f}, {0.13f, 1.03f});
        Hedge(m, {0.29f, 0.04f, 0.95f}, {0.13f, 0.62f});
        Hedge(m, {0.95f, 0.04f, 0.29f}, {0.62f, 0.13f});
        Topiary(m, {1.25f, 0.1f, 1.25f}, 0.7f);
        const auto bed = m.At({0.78f, 0.05f, 0.78f}, 45);
        m.Paint(quarter % 2 ? Purple : Red).Box({0, 0, 0}, {0.58f, 0.1f, 0.58f});
        Blossoms(m, {0, 0.08f, 0}, 0.36f, quarter % 2 ? Yellow : Paper);
    }
}

void Obelisk(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    m.Paint(Paper)
        .Cylinder({0, 0.04f, 0}, 0.8f, 0.13f, -1, 16)
        .Paint(Water, 0.4f)
        .Cylinder({0, 0.1f, 0}, 0.7f, 0.08f, -1, 16);
    m.Paint(Limestone)
        .Box({0, 0.1f, 0}, {0.62f, 0.48f, 0.62f})
        .Paint(Gold, 0.2f)
        .Box({0, 0.55f, 0}, {0.68f, 0.07f, 0.68f});
    m.Paint(Peach).Box({0, 0.6f, 0}, {0.48f, 2.0f, 0.48f}, 0.62f);
    m.Paint(Gold, 0.3f).Box({0, 2.57f, 0}, {0.31f, 0.4f, 0.31f}, 0.05f);
    for (int side = 0; side < 4; ++side) {
        const auto turned = m.At({0, 0, 0}, 90 * static_cast<float>(side));
        StreetLantern(m, {0.78f, 0.04f, 0.78f}, RacingGreen);
        m.Paint(Sky, 0.4f).Ball({0, 0.12f, -0.52f}, {0.16f, 0.36f, 0.16f}, 6);
        const auto face = m.Tilted({0, 0.6f, -0.252f}, {2.6f, 0, 0});
        m.Paint(Terracotta);
        for (int row = 0; row < 7; ++row) {
            const Vector3 foot(0, 0.16f + 0.25f * static_cast<float>(row), 0);
            if (const int sign = (row + side) % 3; sign == 0) {
                ArchedPatch(m, foot, {0.14f, 0.14f});
            } else if (sign == 1) {
                for (const float y : {0.02f, 0.1f}) Patch(m, foot + Up * y, {0.17f, 0.04f});
            } else {
                const Vector3 half(0.09f, 0, 0);
                m.Face(std::array{foot - half, foot + Up * 0.17f, foot + half}, -Forward);
            }
        }
    }
}

}  // namespace

void RegisterParisDecorationsModels() {
    AddModels({
        {"Kiosk", {1, 1}, Kiosk},
        {"Boules", {3, 2}, Boules},
        {"Parterre", {3, 3}, Parterre},
        {"Obelisk", {2, 2}, Obelisk},
    });
}

}  // namespace Velmora
