/*
 * Builds four garden and monument models and registers them by name. Much of the work is done by
 * loops over a side, an angle or a position, which draw the same parts again mirrored or in a
 * turned frame. Frames nest and end with their scope, and the braces in the palm house rely on
 * this to keep the turn of its long hall away from the dome and the garden.
 */
#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

void Lamppost(ModelBuilder& m) {
    Lawn(m, 0.9f, 0.9f, Stone);
    Spin(m.Paint(RacingGreen), {0, 0.04f, 0}, {{0.15f, 0}, {0.12f, 0.2f}, {0.05f, 0.32f}, {0.035f, 1.2f}}, 8);
    m.Box({0, 0.92f, 0}, {0.66f, 0.05f, 0.05f}).Paint(Gold).Cylinder({0, 0.36f, 0}, 0.07f, 0.06f, -1, 8);
    Lantern(m, {0, 1.22f, 0}, 0.26f, RacingGreen);
    for (const float x : {-0.29f, 0.29f}) {
        Lantern(m, {x, 0.97f, 0}, 0.16f, RacingGreen);
        Blossoms(m, {x, 0.68f, 0}, 0.24f, Pink);
    }
    // A pillar box.
    m.Paint(Red)
        .Cylinder({0.26f, 0.04f, -0.26f}, 0.11f, 0.34f, -1, 9)
        .Dome({0.26f, 0.38f, -0.26f}, 0.13f, 0.08f, 9);
    // The pillar box's front is at z = -0.26 - 0.11 = -0.37, so the slot at -0.375 lies just
    // before it.
    Patch(m.Paint(Ink), {0.26f, 0.28f, -0.375f}, {0.11f, 0.03f});
}

void Rosegarden(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    Patio(m, {0, 0, 0}, {0.42f, 1.86f}, Sand);
    for (const float side : {-1.0f, 1.0f}) {
        Hedge(m, {side * 0.85f, 0.04f, 0}, {0.14f, 1.8f});
        // Multiplying z by side mirrors the beds: red stands at 0.62 on the left and -0.62 on the
        // right, so equal colours face each other diagonally. The first pair has to be spelled
        // out, as the list's type is deduced from it.
        for (const auto& [z, color] : {std::pair(-0.62f, Red), {0.0f, Yellow}, {0.62f, Pink}})
            Blossoms(m, {side * 0.53f, 0.04f, z * side}, 0.46f, color);
    }
    for (const float z : {-0.32f, 0.32f}) {
        Hoop(m.Paint(Paper), {0, 0.62f, z}, {0.3f, 0.3f}, {0, 180}, 0.06f);
        for (const float x : {-0.3f, 0.3f}) m.Paint(Paper).Box({x, 0.04f, z}, {0.06f, 0.6f, 0.06f});
        // The blooms follow the arch: the middle one sits at 0.86 and the outer two at 0.86 - 0.25
        // * 0.65, about 0.70.
        for (const float x : {-0.25f, 0.0f, 0.25f})
            Blossoms(m, {x, 0.86f - std::abs(x) * 0.65f, z}, 0.25f, z < 0 ? Red : Pink);
    }
}

void Lion(ModelBuilder& m) {
    m.Paint(Paper).Box({0, 0, 0}, {0.3f, 0.2f, 0.52f});
    Blob(m.Paint(Gold, 0.15f), {0, 0.27f, 0.04f}, {0.2f, 0.2f, 0.44f}, 7);
    Blob(m, {0, 0.38f, -0.22f}, Vector3(0.14f), 6);
    Blob(m.Paint(Orange), {0, 0.39f, -0.12f}, {0.27f, 0.28f, 0.2f}, 7);
}

void Column(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    m.Paint(Sand)
        .Box({0, 0.04f, 0}, {1.2f, 0.1f, 1.2f})
        .Paint(Cream)
        .Box({0, 0.12f, 0}, {0.56f, 0.5f, 0.56f}, 0.9f);
    m.Paint(Paper).Box({0, 0.6f, 0}, {0.62f, 0.08f, 0.62f}).Cylinder({0, 0.66f, 0}, 0.18f, 1.45f, 0.14f, 12);
    // A factor above 1 widens the box upwards, here from 0.26 to 0.26 * 1.6 = 0.416. It ends at
    // 2.25, and the statue starts 0.01 lower so that no gap shows.
    m.Paint(Gold, 0.2f)
        .Box({0, 2.05f, 0}, {0.26f, 0.2f, 0.26f}, 1.6f)
        .Cylinder({0, 0.67f, 0}, 0.22f, 0.08f, -1, 12);
    Statue(m, {0, 2.24f, 0}, 0.62f, Verdigris);
    Vault(m.Bevel(0).Paint(Navy), {0, 2.79f, 0}, {0.38f, 0.15f, 0.12f});
    m.Bevel(0.03f);
    // Each pass adds a quarter turn, so one panel, one flower bed and one lion at the corner
    // (-0.6, -0.6) become four. The lion's own 45 degrees come on top and set it on the diagonal.
    for (int side = 0; side < 4; ++side) {
        const auto turned = m.At({0, 0, 0}, 90 * static_cast<float>(side));
        Patch(m.Paint(Verdigris), {0, 0.24f, -0.285f}, {0.3f, 0.26f});
        Flowers(m, {0, 0.04f, -0.78f}, {0.5f, 0.2f}, Red);
        const auto corner = m.At({-0.6f, 0.05f, -0.6f}, 45);
        Lion(m);
    }
}

void Palmhouse(ModelBuilder& m) {
    const Color pane = Color::FromHex(0x8FE0D8);
    Lawn(m, 2.9f, 2.9f);
    {
        // A quarter turn makes the 2.7 length run from side to side. The hoops below leave out the
        // middle, where the round part with its radius of 0.78 stands.
        const auto nave = m.At({0, 0.04f, 0.4f}, 90);
        m.Paint(Paper).Box({0, 0, 0}, {1.24f, 0.2f, 2.7f});
        Vault(m.Paint(pane, 0.4f), {0, 0.18f, 0}, {1.14f, 0.85f, 2.6f});
        for (const float z : {-1.3f, -0.95f, 0.95f, 1.3f})
            Hoop(m.Paint(Paper), {0, 0.18f, z}, {0.57f, 0.85f}, {0, 180}, 0.06f);
        m.Box({0, 1.0f, 0}, {0.08f, 0.08f, 2.64f});
        for (const float end : {0.0f, 180.0f}) {
            const auto facing = m.At({0, 0, 0}, end);
            StyledWindow(m, {0, 0.26f, -1.3f}, {0.4f, 0.56f}, {.glass = Leaf, .arched = true});
        }
    }
    {
        const auto rotunda = m.At({0, 0.04f, 0.4f});
        m.Paint(pane, 0.4f).Cylinder({0, 0, 0}, 0.78f, 1.1f, -1, 16).Dome({0, 1.1f, 0}, 0.78f, 0.72f, 16);
        m.Paint(Paper).Cylinder({0, 0, 0}, 0.83f, 0.2f, -1, 16).Cylinder({0, 1.05f, 0}, 0.85f, 0.08f, -1, 16);
        // Each hoop spans the whole dome, so four of them give eight ribs 45 degrees apart.
        // Starting at 22.5 keeps the middle of the front free for the gate.
        for (const float yaw : {22.5f, 67.5f, 112.5f, 157.5f}) {
            const auto rib = m.At({0, 0, 0}, yaw);
            Hoop(m, {0, 1.1f, 0}, {0.78f, 0.72f}, {0, 180}, 0.055f);
            for (const float x : {-0.78f, 0.78f})
                m.Bevel(0).Box({x, 0, 0}, {0.06f, 1.1f, 0.06f}).Bevel(0.03f);
        }
        m.Cylinder({0, 1.76f, 0}, 0.22f, 0.1f, -1, 10);
        Gate(m, {0, 0, -0.83f}, {0.36f, 0.6f}, RacingGreen);
        Palm(m, {-0.06f, 1.2f, 0}, 1.15f);  // has outgrown the roof
    }
    Patio(m, {0, 0, -0.9f}, {0.5f, 1.05f}, Sand);
    for (const float side : {-1.0f, 1.0f}) {
        Flowers(m, {side * 0.8f, 0.04f, -1.15f}, {0.85f, 0.3f}, side < 0 ? Orange : Pink);
        Palm(m, {side * 1.05f, 0.04f, -0.62f}, 0.85f);
    }
}

}  // namespace

void RegisterLondonDecorationsModels() {
    AddModels({
        {"Lamppost", {1, 1}, Lamppost},
        {"Rosegarden", {2, 2}, Rosegarden},
        {"Column", {2, 2}, Column},
        {"Palmhouse", {3, 3}, Palmhouse},
    });
}

}  // namespace Velmora
