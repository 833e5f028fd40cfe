// The station and the eight public services. All stand on five by four cells.

#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

void Yard(ModelBuilder& m, const Color& color) {
    m.Bevel(0.04f).Paint(color).Box({0, 0, 0}, {4.9f, 0.05f, 3.9f}).Bevel(0.03f);
}

void GarageDoor(ModelBuilder& m, const Vector3& place, const Vector2& size, const Color& color) {
    m.Bevel(0).Paint(Cream).Box(place, {size.x + 0.1f, size.y + 0.06f, 0.06f});
    for (int i = 0; i < 4; ++i) {
        m.Paint(i == 2 ? Glass : color, i == 2 ? 0.5f : 0)
            .Box(place + Vector3(0, size.y / 4 * static_cast<float>(i), -0.03f),
                 {size.x, size.y / 4 - 0.015f, 0.05f});
    }
    m.Bevel(0.03f);
}

void Truck(ModelBuilder& m, const Vector3& place, float yaw, const Color& cab, const Color& load) {
    const auto turned = m.At(place, yaw);
    m.Paint(cab, 0.12f).Box({0, 0.08f, -0.36f}, {0.42f, 0.34f, 0.32f});
    m.Paint(load).Box({0, 0.08f, 0.16f}, {0.44f, 0.42f, 0.7f});
    m.Bevel(0).Paint(Glass, 0.5f).Box({0, 0.25f, -0.4f}, {0.43f, 0.12f, 0.25f});
    m.Paint(Ink);
    for (const float z : {-0.33f, 0.3f}) m.Box({0, 0, z}, {0.47f, 0.16f, 0.17f});
    m.Bevel(0.03f);
}

void Electricity(ModelBuilder& m) {
    Yard(m, Stone);
    Walls(m, {-1.0f, 0.04f, -0.3f},
          {.size = {2.3f, 1.3f, 1.5f}, .wall = Terracotta, .columns = 4, .windowShare = 0.6f});
    for (const float x : {-1.75f, -1.0f, -0.25f}) {
        const auto shed = m.At({x, 1.32f, -0.3f}, 90);
        m.Paint(Navy).GableRoof({0, 0, 0}, {1.65f, 0.36f, 0.82f});
    }
    Door(m, {-1.0f, 0.05f, -1.06f}, {0.34f, 0.44f}, Yellow);
    const Vector2 tower[] = {{0.85f, 0},    {0.62f, 0.8f}, {0.5f, 1.5f}, {0.56f, 2.1f},
                             {0.47f, 2.1f}, {0.44f, 1.8f}, {0, 1.8f}};
    m.Paint(Paper).Turned({1.4f, 0.04f, 0.85f}, tower, 18);
    m.Paint(Yellow).Cylinder({1.4f, 1.25f, 0.85f}, 0.56f, 0.28f, 0.515f, 18);
    for (const float x : {-1.7f, -0.8f}) {
        for (int i = 0; i < 5; ++i) {
            const auto step = static_cast<float>(i);
            m.Paint(i % 2 ? Paper : Red)
                .Cylinder({x, 0.04f + step * 0.55f, 1.1f}, 0.26f - step * 0.02f, 0.55f, 0.24f - step * 0.02f,
                          10);
        }
    }
    for (const float x : {0.9f, 1.7f}) {
        m.Paint(Grey).Box({x, 0.05f, -1.0f}, {0.55f, 0.45f, 0.6f});
        for (const float z : {-1.15f, -0.85f}) m.Paint(Yellow).Cylinder({x, 0.5f, z}, 0.07f, 0.25f, 0.03f, 6);
    }
    Fence(m, {1.3f, 0.05f, -1.65f}, 1.8f);
    // A bolt on the roof.
    m.Paint(Gold, 0.2f)
        .Beam({-0.8f, 2.6f, -0.9f}, {-1.2f, 2.05f, -0.9f}, 0.2f)
        .Beam({-1.25f, 2.08f, -0.9f}, {-0.75f, 2.08f, -0.9f}, 0.19f)
        .Beam({-0.8f, 2.11f, -0.9f}, {-1.15f, 1.5f, -0.9f}, 0.18f);
}

void WaterWorks(ModelBuilder& m) {
    Yard(m, Grass);
    for (int i = 0; i < 4; ++i) {
        const auto leg = m.At({-1.4f, 0.04f, 0.8f}, 45 + 90 * static_cast<float>(i));
        m.Paint(Paper).Beam({0, 0, 0.75f}, {0, 1.7f, 0.45f}, 0.1f);
    }
    m.Paint(Paper).Cylinder({-1.4f, 0.04f, 0.8f}, 0.12f, 1.7f, -1, 8);
    const Vector2 tank[] = {{0, 1.55f}, {0.5f, 1.65f}, {0.78f, 1.95f}, {0.78f, 2.55f}, {0, 2.55f}};
    m.Paint(Sky).Turned({-1.4f, 0, 0.8f}, tank, 18);
    m.Paint(Paper).Cylinder({-1.4f, 2.15f, 0.8f}, 0.8f, 0.16f, -1, 18);
    m.Paint(Blue).Cylinder({-1.4f, 2.55f, 0.8f}, 0.88f, 0.5f, 0.03f, 18);
    for (const float z : {-0.9f, 0.9f}) {
        const Vector2 basin[] = {{0.85f, 0}, {0.85f, 0.34f}, {0.73f, 0.34f}, {0.73f, 0.1f}};
        m.Paint(Paper).Turned({1.4f, 0.04f, z}, basin, 20);
        m.Paint(Water, 0.4f).Cylinder({1.4f, 0.1f, z}, 0.75f, 0.2f, -1, 20);
        m.Paint(Orange).Beam({1.4f, 0.42f, z}, {0.85f, 0.42f, z * 1.6f}, 0.09f);
        m.Paint(Paper).Cylinder({1.4f, 0.1f, z}, 0.12f, 0.42f, -1, 8);
    }
    Walls(m, {-1.0f, 0.04f, -0.9f},
          {.size = {1.8f, 0.8f, 1.1f}, .wall = Cream, .columns = 3, .sideColumns = 1});
    m.Paint(Blue).HipRoof({-1.0f, 0.82f, -0.9f}, {2.05f, 0.42f, 1.35f}, 0.5f);
    Door(m, {-1.0f, 0.05f, -1.46f}, {0.3f, 0.5f}, Navy);
    m.Paint(Teal, 0.2f).Beam({-0.1f, 0.25f, -0.9f}, {0.6f, 0.25f, -0.9f}, 0.16f);
    m.Beam({-1.4f, 0.2f, 0.8f}, {0.6f, 0.2f, 0.8f}, 0.16f);
}

void School(ModelBuilder& m) {
    Yard(m, Grass);
    Walls(m, {0, 0.04f, 0.9f},
          {.size = {4.0f, 1.35f, 1.3f}, .wall = Yellow, .floors = 2, .columns = 8, .frame = Paper});
    m.Paint(Red).HipRoof({0, 1.37f, 0.9f}, {4.25f, 0.55f, 1.55f}, 0.75f);
    m.Paint(Cream).Box({0, 0.04f, 0.5f}, {1.0f, 2.0f, 1.0f});
    m.Paint(Red).HipRoof({0, 2.02f, 0.5f}, {1.25f, 0.7f, 1.25f}, 0);
    ClockFace(m, {0, 1.5f, 0}, 0.3f, true);
    Door(m, {0, 0.05f, -0.01f}, {0.44f, 0.62f}, Teal);
    m.Bevel(0.01f).Paint(Sand).Box({0, 0.03f, -1.0f}, {0.6f, 0.04f, 1.8f});
    m.Paint(Coral).Box({1.4f, 0.03f, -0.95f}, {1.7f, 0.04f, 1.4f});
    m.Paint(Paper)
        .Plate({1.4f, 0.078f, -0.95f}, {0.05f, 1.3f})
        .Cylinder({1.4f, 0.05f, -0.95f}, 0.2f, 0.03f, -1, 12);
    for (const float x : {0.62f, 2.18f})
        m.Box({x, 0.05f, -0.95f}, {0.04f, 0.5f, 0.04f}).Box({x, 0.5f, -0.95f}, {0.04f, 0.22f, 0.32f});
    Bus(m, {-1.3f, 0.05f, -1.35f}, 90, Orange);
    RoundTree(m, {-1.9f, 0.05f, -0.4f}, 1.1f);
    Flag(m, {-0.6f, 0.05f, -0.5f}, 1.4f, Blue);
}

void Hospital(ModelBuilder& m) {
    Yard(m, Stone);
    Walls(m, {-0.7f, 0.04f, 0.6f},
          {.size = {2.8f, 2.3f, 1.7f},
           .wall = Paper,
           .floors = 3,
           .columns = 5,
           .sideColumns = 3,
           .frame = Mint,
           .groundFloor = 0.65f});
    FlatRoof(m, {-0.7f, 2.32f, 0.6f}, {2.9f, 1.8f}, Teal);
    Walls(m, {1.45f, 0.04f, 0.5f}, {.size = {1.5f, 1.3f, 1.9f}, .wall = Mint, .floors = 2, .columns = 3});
    FlatRoof(m, {1.45f, 1.32f, 0.5f}, {1.6f, 2.0f}, Paper);
    m.Paint(Asphalt).Cylinder({1.45f, 1.44f, 0.5f}, 0.66f, 0.06f, -1, 18);
    m.Paint(Yellow).Plate({1.45f, 1.51f, 0.5f}, {0.4f, 0.11f});
    for (const float x : {1.25f, 1.65f}) m.Plate({x, 1.51f, 0.5f}, {0.11f, 0.66f});
    m.Bevel(0.06f).Paint(Leaf).Box({-0.7f, 2.42f, 0}, {0.9f, 0.9f, 0.2f}).Bevel(0.03f);
    m.Paint(Paper).Box({-0.7f, 2.76f, 0}, {0.66f, 0.22f, 0.3f}).Box({-0.7f, 2.54f, 0}, {0.22f, 0.66f, 0.29f});
    ShopFront(m, {-0.7f, 0.05f, -0.26f}, 1.6f, 0.55f, Teal);
    m.Paint(Coral).Box({-0.7f, 0.64f, -0.55f}, {1.8f, 0.1f, 0.7f});
    Truck(m, {1.3f, 0.05f, -1.2f}, 90, Coral, Paper);
    Flowers(m, {-1.7f, 0.04f, -1.45f}, {0.9f, 0.4f}, Pink);
    Bench(m, {-0.5f, 0.05f, -1.5f});
}

void FireEngine(ModelBuilder& m, const Vector3& at) {
    Truck(m, at, 0, Red, Red);
    for (const float side : {-0.09f, 0.09f})
        m.Paint(Paper).Beam(at + Vector3(side, 0.53f, 0.5f), at + Vector3(side, 0.65f, -0.4f), 0.05f);
}

void FireStation(ModelBuilder& m) {
    Yard(m, Stone);
    Walls(m, {-0.5f, 0.04f, 0.75f},
          {.size = {3.1f, 1.55f, 1.7f}, .wall = Red, .columns = 6, .sideColumns = 3, .groundFloor = 0.85f});
    FlatRoof(m, {-0.5f, 1.57f, 0.75f}, {3.25f, 1.85f}, Cream);
    for (const float x : {-1.5f, -0.5f, 0.5f}) GarageDoor(m, {x, 0.05f, -0.11f}, {0.72f, 0.72f}, Paper);
    Walls(m, {1.6f, 0.04f, 0.75f},
          {.size = {1.0f, 2.6f, 1.0f}, .wall = Terracotta, .floors = 4, .columns = 1, .sideColumns = 1});
    m.Paint(Navy).HipRoof({1.6f, 2.62f, 0.75f}, {1.25f, 0.6f, 1.25f}, 0);
    // A helmet on the roof.
    m.Paint(Gold, 0.25f)
        .Cylinder({-0.5f, 1.7f, 0.7f}, 0.62f, 0.07f, -1, 16)
        .Dome({-0.5f, 1.75f, 0.7f}, 0.45f, 0.5f);
    m.Paint(Red).Box({-0.5f, 1.8f, 0.28f}, {0.24f, 0.3f, 0.1f});
    for (const float x : {-1.5f, -0.5f}) FireEngine(m, {x, 0.05f, -0.95f});
    RoundTree(m, {1.8f, 0.05f, -1.2f}, 1.1f);
}

void PoliceStation(ModelBuilder& m) {
    Yard(m, Stone);
    Walls(m, {0, 0.04f, 0.8f},
          {.size = {3.8f, 1.5f, 1.6f},
           .wall = Sky,
           .floors = 2,
           .columns = 7,
           .sideColumns = 3,
           .frame = Paper});
    FlatRoof(m, {0, 1.52f, 0.8f}, {3.95f, 1.75f}, Navy);
    m.Paint(Navy).Box({0, 0.04f, 0.1f}, {1.3f, 2.1f, 0.7f});
    m.Paint(Paper).Box({0, 2.12f, 0.1f}, {1.42f, 0.1f, 0.82f});
    StarSign(m, {0, 1.45f, -0.24f}, 0.45f, Gold);
    ShopFront(m, {0, 0.05f, -0.26f}, 1.0f, 0.6f, Paper);
    m.Paint(Blue, 0.4f).Dome({-0.25f, 2.22f, 0.1f}, 0.17f, 0.26f, 10);
    m.Paint(Red, 0.4f).Dome({0.25f, 2.22f, 0.1f}, 0.17f, 0.26f, 10);
    m.Paint(Paper).Cylinder({1.4f, 1.6f, 1.1f}, 0.04f, 1.1f, 0.015f, 6);
    for (const float x : {1.15f, 1.85f}) {
        Car(m, {x, 0.05f, -1.1f}, 0, Paper);
        m.Paint(Blue, 0.4f).Box({x, 0.38f, -1.07f}, {0.2f, 0.06f, 0.09f});
    }
    Flag(m, {-1.1f, 0.05f, -0.9f}, 1.5f, Navy);
    Conifer(m, {-1.9f, 0.05f, -1.2f}, 1.1f);
}

void PublicTransport(ModelBuilder& m) {
    Yard(m, Grey);
    Walls(m, {-1.55f, 0.04f, 0.7f},
          {.size = {1.4f, 1.6f, 1.9f}, .wall = Cream, .floors = 2, .sideColumns = 3, .frame = Orange});
    m.Paint(Orange).HipRoof({-1.55f, 1.62f, 0.7f}, {1.62f, 0.5f, 2.1f}, 0.1f);
    m.Paint(Peach).Box({0.7f, 0.04f, 0.9f}, {3.1f, 1.0f, 1.6f});
    for (const float x : {-0.3f, 0.7f, 1.7f}) {
        GarageDoor(m, {x, 0.05f, 0.09f}, {0.72f, 0.8f}, Teal);
        const auto hall = m.At({x, 1.02f, 0.9f}, 90);
        m.Paint(Teal).GableRoof({0, 0, 0}, {1.8f, 0.45f, 1.1f});
    }
    Bus(m, {-0.3f, 0.05f, -0.9f}, 0, Yellow);
    Bus(m, {1.7f, 0.05f, -0.8f}, 0, Coral);
    m.Paint(Paper);
    for (const float x : {0.2f, 1.2f}) m.Plate({x, 0.056f, -0.9f}, {0.05f, 1.7f});
    for (const float x : {-2.0f, -1.1f}) m.Box({x, 0.05f, -1.1f}, {0.05f, 0.6f, 0.05f});
    m.Paint(Orange).Box({-1.55f, 0.63f, -1.25f}, {1.15f, 0.07f, 0.55f});
    Bench(m, {-1.55f, 0.05f, -1.25f});
}

void WasteManagement(ModelBuilder& m) {
    Yard(m, Stone);
    m.Paint(Mint).Box({-0.8f, 0.04f, 0.75f}, {2.8f, 1.2f, 1.8f});
    m.Paint(DarkLeaf).GableRoof({-0.8f, 1.22f, 0.75f}, {3.0f, 0.6f, 2.05f});
    for (const float x : {-1.5f, -0.2f}) GarageDoor(m, {x, 0.05f, -0.16f}, {0.9f, 0.85f}, Leaf);
    // A bin as large as a silo.
    m.Paint(Grey, 0.15f).Cylinder({1.55f, 0.04f, 0.85f}, 0.55f, 1.7f, 0.68f, 14);
    for (const float y : {0.5f, 1.1f})
        m.Paint(Paper).Cylinder({1.55f, y, 0.85f}, 0.6f + y * 0.07f, 0.07f, -1, 14);
    m.Paint(Leaf)
        .Cylinder({1.55f, 1.72f, 0.85f}, 0.75f, 0.1f, -1, 14)
        .Dome({1.55f, 1.82f, 0.85f}, 0.68f, 0.22f);
    m.Paint(Paper).Box({1.55f, 2.0f, 0.85f}, {0.4f, 0.14f, 0.1f});
    float x = 0.55f;
    for (const Color& color : {Blue, Yellow, Coral}) {
        m.Paint(color).Box({x, 0.05f, -1.25f}, {0.46f, 0.36f, 0.7f}, 1.12f);
        m.Paint(Shaded(color)).Box({x, 0.4f, -1.25f}, {0.56f, 0.06f, 0.82f});
        x += 0.7f;
    }
    Truck(m, {-1.3f, 0.05f, -1.1f}, 70, Paper, Leaf);
}

void Station(ModelBuilder& m) {
    Yard(m, Stone);
    Walls(m, {0, 0.04f, 0.1f}, {.size = {4.2f, 0.95f, 1.3f}, .wall = Peach, .columns = 8, .frame = Paper});
    m.Paint(Teal).HipRoof({0, 0.97f, 0.1f}, {4.45f, 0.5f, 1.55f}, 0.8f);
    m.Paint(Cream).Box({0, 0.04f, 0}, {1.4f, 1.65f, 1.7f});
    {
        const auto hall = m.At({0, 1.67f, 0}, 90);
        m.Paint(Teal).GableRoof({0, 0, 0}, {1.95f, 0.6f, 1.65f});
    }
    ClockFace(m, {0, 1.25f, -0.85f}, 0.3f, true);
    ShopFront(m, {0, 0.05f, -0.86f}, 1.1f, 0.6f, Navy);
    Awning(m, {0, 0.82f, -0.86f}, 1.25f, Teal);
    // The platform lies behind it, towards the rails.
    m.Paint(Sand).Box({0, 0.04f, 1.4f}, {4.8f, 0.12f, 1.0f});
    for (const float x : {-2.0f, -0.7f, 0.7f, 2.0f})
        m.Paint(Navy).Box({x, 0.15f, 1.4f}, {0.07f, 0.7f, 0.07f});
    m.Paint(Red).GableRoof({0, 0.85f, 1.4f}, {4.6f, 0.22f, 0.95f});
    for (const float side : {-1.0f, 1.0f}) {
        Flowers(m, {side * 1.6f, 0.04f, -1.45f}, {1.0f, 0.4f}, side < 0 ? Yellow : Coral);
        Lamp(m, {side * 0.8f, 0.05f, -1.5f});
    }
}

}  // namespace

void RegisterPublicBuildingsModels() {
    constexpr Vector2Int cells{5, 4};
    AddModels({{"Electricity", cells, Electricity},
               {"WaterWorks", cells, WaterWorks},
               {"School", cells, School},
               {"Hospital", cells, Hospital},
               {"FireStation", cells, FireStation},
               {"PoliceStation", cells, PoliceStation},
               {"PublicTransport", cells, PublicTransport},
               {"WasteManagement", cells, WasteManagement},
               {"Station", cells, Station},
               {"FireEngine", {1, 2}, [](ModelBuilder& m) { FireEngine(m, {0, 0, 0}); }}});
}

}  // namespace Velmora
