// The seaside town's largest businesses.

#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

// On a wall, swimming to the right.
void Fish(ModelBuilder& m, const Vector3& place, const Color& color) {
    const auto placed = m.At(place);
    const std::vector<Vector2> tail = {{-0.32f, 0}, {-0.32f, 0.24f}, {-0.12f, 0.12f}};
    Slab(m.Bevel(0).Paint(color), {0, 0, -0.02f}, tail, 0.06f);
    m.Ball({0, 0, -0.01f}, {0.38f, 0.24f, 0.12f}, 7).Bevel(0.03f);
    RoundPatch(m.Paint(Ink), {0.1f, 0.14f, -0.07f}, 0.025f);
}

// Swims towards +x.
void Whale(ModelBuilder& m) {
    m.Paint(Navy, 0.15f).Ball({0.15f, 0, 0}, {1.5f, 0.95f, 0.95f}, 12);
    m.Paint(Paper).Ball({0.27f, -0.04f, 0}, {1.27f, 0.7f, 0.88f}, 10);
    {
        const auto tail = m.Tilted({-0.3f, 0.35f, 0}, {0, 0, 52});
        m.Paint(Navy, 0.15f).Cylinder({0, 0, 0}, 0.34f, 0.8f, 0.09f, 10);
        for (const float spread : {-55.0f, 55.0f}) {
            const auto fluke = m.Tilted({0, 0.7f, 0}, {spread, 0, 0});
            m.Ball({0, 0, 0}, {0.14f, 0.56f, 0.3f}, 7);
        }
    }
    for (const float side : {-1.0f, 1.0f}) {
        m.Paint(Navy).Ball({0.05f, 0.22f, side * 0.52f}, {0.3f, 0.1f, 0.42f}, 6);
        m.Paint(Paper).Ball({0.55f, 0.52f, side * 0.35f}, Vector3(0.15f), 6);
        m.Paint(Ink).Ball({0.58f, 0.56f, side * 0.4f}, Vector3(0.08f), 5);
    }
    m.Paint(Sky).Cylinder({0.35f, 0.88f, 0}, 0.03f, 0.32f, 0.08f, 6);
    Ring(m, {0.35f, 1.14f, 0}, 3, [&](int) { m.Ball({0.12f, 0, 0}, {0.24f, 0.15f, 0.18f}, 6); });
}

void Aquarium(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    const Vector3 place(0, 0.03f, 0.15f), size(3.4f, 0.72f, 3.1f);
    Rounded(m.Paint(Blue), place, size, 0.55f);
    Rounded(m.Paint(Yellow), place + Up * size.y, {3.56f, 0.1f, 3.26f}, 0.62f);
    EachWall(m, place, size, [&](int side, float width) {
        for (const float x : Spread(4, width - 1.0f)) {
            if (side > 0 || std::abs(x) > 0.6f) Porthole(m, {x, 0.38f, 0}, 0.16f, Yellow);
        }
    });
    Vault(m.Paint(Orange), {0, 0.04f, -1.5f}, {1.2f, 0.95f, 0.6f});
    ArchWindow(m, {0, 0.08f, -1.8f}, {0.6f, 0.62f}, Paper, Navy);
    const auto tank = m.At({0, 0.84f, 0.2f});
    m.Paint(Sand).Cylinder({0, 0, 0}, 1.34f, 0.14f, -1, 20);
    m.Paint(Shallows, 0.35f).Cylinder({0, 0.1f, 0}, 1.28f, 1.05f, -1, 20);
    m.Paint(Paper).Cylinder({0, 1.12f, 0}, 1.36f, 0.1f, -1, 20);
    m.Paint(Water, 0.4f).Cylinder({0, 1.14f, 0}, 1.22f, 0.095f, -1, 20);
    const Color shoal[] = {Orange, Yellow, Red, Purple};
    Ring(m, {0, 0, 0}, 8, [&](int i) {
        Fish(m, {0, i % 2 ? 0.75f : 0.4f, -1.29f}, shoal[i % 4]);
        if (i % 2) m.Paint(DarkLeaf).Ball({0, 0.05f, -1.28f}, {0.14f, 0.55f, 0.08f}, 5);
    });
    const auto surfacing = m.At({0.1f, 1.16f, 0}, 20, 1.05f);
    Whale(m);
}

void Burger(ModelBuilder& m, const Vector3& place) {
    const auto placed = m.At(place);
    m.Paint(Orange).Cylinder({0, 0, 0}, 0.5f, 0.15f, 0.56f, 14);
    m.Paint(Wood).Cylinder({0, 0.15f, 0}, 0.58f, 0.14f, -1, 14);
    m.Bevel(0).Paint(Yellow).Box({0, 0.28f, 0}, {0.98f, 0.04f, 0.98f});
    m.Paint(Red).Cylinder({0, 0.32f, 0}, 0.54f, 0.07f, -1, 14);
    m.Paint(Leaf).Cylinder({0, 0.38f, 0}, 0.64f, 0.06f, 0.56f, 9);
    m.Paint(Orange).Dome({0, 0.44f, 0}, 0.57f, 0.38f, 14).Bevel(0.03f).Paint(Cream);
    Ring(m, {0, 0.74f, 0}, 5, [&](int) { m.Ball({0.27f, 0, 0}, {0.1f, 0.06f, 0.06f}, 5); });
}

// Two glass vaults that cross, with a kitchen of another colour in each corner.
void Foodhall(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    const Color kitchens[] = {Red, Yellow, Purple, Orange};
    Ring(m, {0, 0.03f, 0}, 4, [&](int side) {
        m.Paint(Cream).Box({0, 0, -0.9f}, {1.6f, 1.3f, 1.6f});
        m.Paint(DarkLeaf).Box({0, 1.26f, -1.25f}, {1.72f, 0.1f, 1.02f});
        Vault(m.Paint(Glass, 0.5f), {0, 1.35f, -0.85f}, {1.5f, 0.72f, 1.7f});
        for (const float z : {-0.85f, -1.27f, -1.7f})
            Vault(m.Paint(DarkLeaf), {0, 1.35f, z}, {1.6f, 0.78f, 0.08f});
        Vault(m.Paint(Lamplight, 0.2f), {0, 1.42f, -1.73f}, {1.2f, 0.54f, 0.06f});
        for (const float x : Spread(3, 1.45f))
            ArchWindow(m, {x, 0.06f, -1.7f}, {0.34f, 1.05f}, DarkLeaf,
                       std::abs(x) < 0.1f ? Lamplight : Glass);
        const auto kitchen = m.At({1.15f, 0, -1.15f});
        m.Paint(Paper).Box({0, 0, 0}, {0.8f, 0.7f, 0.8f});
        EachWall(m, {0, 0, 0}, Vector3(0.8f), [&](int wall, float) {
            if (wall == 0 || wall == 3) WallWindow(m, {0, 0.26f, 0}, {0.46f, 0.26f}, kitchens[side]);
        });
        Canopy(m, {0.04f, 0.68f, -0.04f}, 0.66f, 0.5f, kitchens[side]);
    });
    m.Paint(DarkLeaf).Cylinder({0, 1.8f, 0}, 0.62f, 0.42f, -1, 12);
    m.Paint(Paper).Cylinder({0, 2.2f, 0}, 0.66f, 0.1f, 0.85f, 16);
    Burger(m, {0, 2.3f, 0});
}

void Quavers(ModelBuilder& m, const Vector3& place) {
    const auto placed = m.At(place, -25);
    m.Paint(Gold, 0.3f).Beam({-0.17f, 0.68f, 0}, {0.4f, 0.8f, 0}, 0.14f);
    for (const Vector3 head : {Vector3(-0.25f, 0, 0), Vector3(0.23f, 0.1f, 0)}) {
        m.Ball(head, {0.34f, 0.26f, 0.2f}, 8);
        Stalk(m, {head + Vector3(0.12f, 0.12f, 0), head + Vector3(0.12f, 0.68f, 0)}, 0.045f);
    }
}

void Ballroom(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    const Vector3 place(0, 0.03f, 0.1f), size(2.9f, 1.15f, 2.8f);
    m.Paint(Lilac).Box(place, size);
    FlatRoof(m, place + Up * size.y, {3.04f, 2.94f}, Purple);
    EachWall(m, place, size, [&](int, float width) {
        for (const float x : Spread(4, width - 0.8f))
            ArchWindow(m, {x, 0.14f, 0}, {0.34f, 0.82f}, Paper, Lamplight);
        m.Paint(Paper).Cylinder({width / 2, 0, 0}, 0.32f, 1.6f, -1, 10);
        m.Bevel(0).Paint(Gold, 0.25f).Cylinder({width / 2, 1.56f, 0}, 0.38f, 0.08f, -1, 10);
        m.Paint(Purple).Cylinder({width / 2, 1.64f, 0}, 0.35f, 0.55f, 0.01f, 10).Bevel(0.03f);
    });
    m.Paint(Lilac).Cylinder({0, 1.3f, 0.1f}, 1.12f, 0.6f, -1, 24);
    Ring(m, {0, 1.42f, 0.1f}, 12,
         [&](int) { ArchWindow(m, {0, 0, -1.115f}, {0.26f, 0.36f}, Gold, Lamplight); });
    m.Paint(Gold, 0.25f).Cylinder({0, 1.88f, 0.1f}, 1.22f, 0.1f, -1, 24);
    m.Bevel(0).Paint(Purple, 0.2f).Dome({0, 1.97f, 0.1f}, 1.15f, 0.9f, 20);
    Ring(m, {0, 1.97f, 0.1f}, 6, [&](int) {
        const auto onDome = m.Tilted({0, 0.48f, -0.91f}, {42, 0, 0});
        StarSign(m, {0, 0, 0}, 0.19f, Gold);
    });
    m.Paint(Gold, 0.25f).Cylinder({0, 2.8f, 0.1f}, 0.36f, 0.1f, -1, 12);
    Quavers(m, {0, 2.86f, 0.1f});
    Door(m, {0, 0.05f, -1.34f}, {0.76f, 0.62f}, Red);
    Vault(m.Paint(Gold, 0.25f), {0, 0.78f, -1.55f}, {1.2f, 0.36f, 0.55f});
    for (const float x : {-0.52f, 0.52f}) Stalk(m, {{x, 0.04f, -1.76f}, {x, 0.78f, -1.76f}}, 0.035f);
    m.Paint(Red).Box({0, 0.04f, -1.65f}, {0.76f, 0.03f, 0.56f});
}

}  // namespace

void RegisterSeasideAttractionsModels() {
    AddModels({
        {"Aquarium", {4, 4}, Aquarium},
        {"Foodhall", {4, 4}, Foodhall},
        {"Ballroom", {4, 4}, Ballroom},
    });
}

}  // namespace Velmora
