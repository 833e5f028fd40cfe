/*
 * Builds eight small scenes, buildings and street pieces, by placing ready-made parts at
 * hand-written coordinates, then enters them by name in the model table. Buildings rise from
 * ground slab to walls, roof and details, with the front facing negative z. The builder carries
 * paint from call to call, so a shape drawn without a new Paint takes the last colour. Nothing
 * links a roof or door to its walls: change a wall size and their numbers must follow. The
 * anonymous namespace lets other files define builders with the same names, such as Teahouse.
 */
#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

void Terrace(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    // The front wall lies at z = 0.15 - 1.1 / 2 = -0.40, so the doors below, at -0.41, stand just
    // clear of it.
    Walls(m, {0, 0.03f, 0.15f},
          {.size = {1.6f, 1.3f, 1.1f},
           .wall = Terracotta,
           .floors = 2,
           .columns = 4,
           .sideColumns = 2,
           .frame = Paper});
    m.Paint(Asphalt).GableRoof({0, 1.3f, 0.15f}, {1.7f, 0.45f, 1.3f});
    for (const float x : {-0.4f, 0.4f}) {
        Door(m, {x, 0.04f, -0.41f}, {0.24f, 0.46f}, x < 0 ? Navy : Red);
        Footpath(m, {x, 0, -0.42f}, 0.5f, 0.24f);
    }
    for (const float x : {-0.6f, 0.0f, 0.6f}) Chimney(m, {x, 1.5f, 0.15f}, 0.42f);
}

void Lodge(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f);
    // Shifts all that follows 0.2 towards the front while the returned object lives, here to the
    // end of the function. The lawn is drawn first so that it stays centred on the plot.
    const auto house = m.At({0, 0, -0.2f});
    Walls(m, {0, 0.03f, 0.35f},
          {.size = {2.2f, 1.8f, 1.4f},
           .wall = Brown,
           .floors = 3,
           .columns = 4,
           .sideColumns = 2,
           .frame = Paper});
    m.Paint(Asphalt).GableRoof({0, 1.8f, 0.35f}, {2.35f, 0.65f, 1.6f});
    for (const float x : {-0.55f, 0.55f}) {
        // A quarter turn puts the 0.5 side of each small gable front to back, from z = -0.5 to 0,
        // so it juts 0.05 past the main roof's edge at 0.35 - 0.8 = -0.45.
        const auto gable = m.At({x, 1.72f, -0.25f}, 90);
        m.Paint(Cream).GableRoof({0, 0, 0}, {0.5f, 0.5f, 0.75f});
    }
    Awning(m, {0, 0.7f, -0.36f}, 0.9f, Navy);
    Door(m, {0, 0.04f, -0.36f}, {0.34f, 0.5f}, Red);
    Footpath(m, {0, 0, -0.4f}, 0.34f, 0.4f);
    for (const float x : {-1.2f, 1.2f}) RoundTree(m, {x, 0.04f, -0.55f}, 0.75f, DarkLeaf);
}

void Teahouse(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.2f},
          {.size = {1.4f, 1.15f, 1.1f},
           .wall = Mint,
           .columns = 3,
           .sideColumns = 2,
           .frame = Paper,
           .groundFloor = 0.6f});
    ShopFront(m, {0, 0.04f, -0.36f}, 1.15f, 0.52f, DarkLeaf);
    Awning(m, {0, 0.74f, -0.36f}, 1.2f, Pink);
    m.Paint(DarkLeaf).HipRoof({0, 1.15f, 0.2f}, {1.6f, 0.4f, 1.3f}, 0.4f);
    m.Paint(Paper)
        .Ball({0, 1.5f, 0.1f}, {0.52f, 0.42f, 0.52f}, 12)
        .Cylinder({0, 1.88f, 0.1f}, 0.1f, 0.05f, 0.08f, 8);
    m.Paint(Pink).Ball({0, 1.92f, 0.1f}, Vector3(0.1f), 7);
    Parasol(m, {0.6f, 0.04f, -0.65f}, Pink);
}

void Lamppost(ModelBuilder& m) {
    m.Paint(Stone).Cylinder({0, 0, 0}, 0.32f, 0.1f, -1, 12);
    Lamp(m, {0, 0.08f, 0}, 1.3f);
    Flowers(m, {0, 0.07f, -0.18f}, {0.34f, 0.16f}, Purple);
}

void Attic(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.15f},
          {.size = {1.4f, 1.5f, 1.15f},
           .wall = Cream,
           .floors = 2,
           .columns = 3,
           .sideColumns = 2,
           .frame = Navy,
           .windowShare = 0.45f});
    // The last argument scales the top of the box: 1.5 * 0.78 = 1.17 wide and 1.25 * 0.78 = 0.975
    // deep. The cap below is cut slightly smaller and starts at 1.98, sunk 0.02 into that top.
    m.Paint(Navy).Box({0, 1.5f, 0.15f}, {1.5f, 0.5f, 1.25f}, 0.78f);
    m.Box({0, 1.98f, 0.15f}, {1.14f, 0.07f, 0.95f});
    for (const float x : {-0.32f, 0.32f}) WallWindow(m, {x, 1.62f, -0.42f}, {0.2f, 0.22f}, Paper);
    Door(m, {0, 0.04f, -0.43f}, {0.26f, 0.46f}, Red);
    Chimney(m, {0.4f, 1.95f, 0.3f}, 0.25f);
    Bush(m, {0.65f, 0.05f, -0.65f}, 0.26f);
}

void Pension(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    const auto house = m.At({0, 0, -0.2f});
    Walls(m, {0, 0.03f, 0.35f},
          {.size = {2.1f, 2.0f, 1.4f},
           .wall = Sand,
           .floors = 3,
           .columns = 4,
           .sideColumns = 3,
           .frame = Blue,
           .windowShare = 0.45f});
    m.Paint(Navy).Box({0, 2.0f, 0.35f}, {2.2f, 0.5f, 1.5f}, 0.82f);
    m.Box({0, 2.48f, 0.35f}, {1.78f, 0.07f, 1.2f});
    for (const float x : {-0.6f, 0.0f, 0.6f}) WallWindow(m, {x, 2.12f, -0.36f}, {0.22f, 0.22f}, Paper);
    Awning(m, {0, 0.72f, -0.36f}, 1.0f, Blue);
    Door(m, {0, 0.04f, -0.36f}, {0.34f, 0.5f}, Navy);
    Lamp(m, {-1.2f, 0.04f, -0.58f});
    RoundTree(m, {1.2f, 0.04f, -0.55f}, 0.8f);
}

void Bistro(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.25f},
          {.size = {1.5f, 1.2f, 1.0f},
           .wall = Red,
           .columns = 3,
           .sideColumns = 2,
           .frame = Cream,
           .groundFloor = 0.62f});
    ShopFront(m, {0, 0.04f, -0.26f}, 1.25f, 0.54f, Cream);
    Awning(m, {0, 0.76f, -0.26f}, 1.35f, Red);
    FlatRoof(m, {0, 1.2f, 0.25f}, {1.6f, 1.1f}, Cream);
    Parasol(m, {-0.5f, 0.04f, -0.65f}, Cream);
    Parasol(m, {0.5f, 0.04f, -0.65f}, Cream);
}

void Kiosk(ModelBuilder& m) {
    m.Paint(Stone).Box({0, 0, 0}, {0.92f, 0.06f, 0.92f});
    m.Paint(DarkLeaf).Cylinder({0, 0.05f, 0}, 0.3f, 0.9f, -1, 8);
    // The lit band has a radius 0.01 larger than the body, so it wraps the surface instead of
    // sharing it.
    m.Paint(Lamplight).Cylinder({0, 0.35f, 0}, 0.31f, 0.4f, -1, 8);
    m.Paint(Gold).Cylinder({0, 0.93f, 0}, 0.38f, 0.07f, -1, 8);
    m.Paint(DarkLeaf).Dome({0, 1.0f, 0}, 0.34f, 0.3f, 12).Ball({0, 1.28f, 0}, Vector3(0.1f), 7);
}

}  // namespace

void RegisterLondonAndParisModels() {
    // Each row holds the lookup name, the plot size and the builder function. Lawns are 0.1 short
    // of the plot, 1.9 for 2 and 2.9 for 3, so change both together.
    AddModels({
        {"Terrace", {2, 2}, Terrace},
        {"Lodge", {3, 2}, Lodge},
        {"Teahouse", {2, 2}, Teahouse},
        {"Lamppost", {1, 1}, Lamppost},
        {"Attic", {2, 2}, Attic},
        {"Pension", {3, 2}, Pension},
        {"Bistro", {2, 2}, Bistro},
        {"Kiosk", {1, 1}, Kiosk},
    });
}

}  // namespace Velmora
