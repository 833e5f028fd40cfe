/*
 * Assembles three hotels, each from a lawn or paved base, one or more blocks of walls, roofs, and
 * then the details that lean on them. Fronts look towards negative z, and positions are plain
 * numbers worked out from the centre and size of the walls, so moving or resizing a block means
 * moving its roof, door and signs too. The finished functions are registered with their
 * footprints, and the bases are 0.1 smaller than those in both directions.
 */
#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

// The front wall is at 0.35 - 1.3 / 2 = -0.3, and the door stands 0.01 before it. The balcony slab
// reaches from -0.65 to -0.25, so its back edge is held inside the wall, and the fence is sunk
// 0.02 into its top.
void Guesthouse(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f);
    Walls(m, {0, 0.03f, 0.35f},
          {.size = {2.1f, 1.45f, 1.3f},
           .wall = Yellow,
           .floors = 2,
           .columns = 4,
           .sideColumns = 2,
           .frame = Paper});
    m.Paint(Red).GableRoof({0, 1.45f, 0.35f}, {2.35f, 0.7f, 1.65f});
    m.Paint(Brown).Box({0, 0.74f, -0.45f}, {2.1f, 0.06f, 0.4f});
    Fence(m, {0, 0.78f, -0.62f}, 2.05f);
    Door(m, {0, 0.04f, -0.31f}, {0.32f, 0.52f}, Red);
    Sign(m, {0, 1.52f, -0.5f}, {0.9f, 0.26f}, Navy);
    Footpath(m, {0, 0, -0.35f}, 1.05f, 0.4f);
    RoundTree(m, {-1.05f, 0.04f, -0.85f}, 1.1f);
    Bench(m, {0.85f, 0.05f, -0.85f});
    Lamp(m, {0.4f, 0.04f, -1.15f});
}

// The main block ends at x = -0.5 + 1.15 = 0.65, exactly where the tower begins at 1.2 - 0.55. A
// change to either width or centre opens a gap or makes them overlap.
void Inn(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f);
    Walls(m, {-0.5f, 0.03f, 0.3f},
          {.size = {2.3f, 1.9f, 1.5f},
           .wall = Cream,
           .floors = 3,
           .columns = 4,
           .sideColumns = 3,
           .frame = Teal});
    m.Paint(Teal).HipRoof({-0.5f, 1.9f, 0.3f}, {2.6f, 0.65f, 1.8f}, 0.6f);
    Walls(m, {1.2f, 0.03f, 0.3f},
          {.size = {1.1f, 2.5f, 1.1f},
           .wall = Peach,
           .floors = 4,
           .columns = 1,
           .sideColumns = 1,
           .frame = Paper});
    m.Paint(Teal).HipRoof({1.2f, 2.5f, 0.3f}, {1.35f, 0.85f, 1.35f}, 0.0f);
    Awning(m, {-0.5f, 0.72f, -0.46f}, 1.2f, Teal);
    Door(m, {-0.5f, 0.04f, -0.46f}, {0.4f, 0.5f}, Brown);
    Footpath(m, {-0.5f, 0, -0.5f}, 0.9f, 0.5f);
    Conifer(m, {1.6f, 0.04f, -0.9f}, 1.2f);
    Conifer(m, {1.25f, 0.04f, -1.1f}, 0.9f);
    Flowers(m, {0.45f, 0.04f, -0.95f}, {0.8f, 0.3f}, Lilac);
    Bush(m, {-1.55f, 0.05f, -0.95f}, 0.4f);
}

void Grandhotel(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    Walls(m, {0, 0.03f, 0.5f},
          {.size = {2.9f, 2.7f, 1.8f},
           .wall = Pink,
           .floors = 4,
           .columns = 6,
           .sideColumns = 3,
           .frame = Paper,
           .groundFloor = 0.65f});
    // The lower band covers the line where the ground floor ends, 0.03 + 0.65 = 0.68, and the
    // upper one hides the joint between walls and roof.
    m.Paint(Paper).Box({0, 0.62f, 0.5f}, {3.0f, 0.08f, 1.9f}).Box({0, 2.68f, 0.5f}, {3.04f, 0.1f, 1.94f});
    m.Paint(Purple).HipRoof({0, 2.76f, 0.5f}, {3.0f, 0.55f, 1.9f}, 0.75f);
    for (const float side : {-1.0f, 1.0f}) {
        m.Paint(Pink).Cylinder({side * 1.45f, 0.03f, -0.35f}, 0.42f, 3.0f, -1, 16);
        m.Paint(Paper).Cylinder({side * 1.45f, 2.98f, -0.35f}, 0.49f, 0.1f, -1, 16);
        m.Paint(Gold, 0.2f).Dome({side * 1.45f, 3.06f, -0.35f}, 0.44f, 0.5f, 16);
        m.Paint(Gold, 0.2f).Ball({side * 1.45f, 3.52f, -0.35f}, Vector3(0.13f), 8);
        Palm(m, {side * 1.35f, 0.04f, -1.4f}, 1.5f);
        Flowers(m, {side * 0.85f, 0.04f, -1.35f}, {0.55f, 0.55f}, Coral);
        for (int i = 0; i < 4; ++i)
            WallWindow(m, {side * 1.45f, 0.86f + 0.51f * static_cast<float>(i), -0.765f}, {0.26f, 0.28f},
                       Paper);
    }
    ShopFront(m, {0, 0.04f, -0.42f}, 1.7f, 0.58f, Paper);
    // Side 0 is the front, which has the shop front instead. The odd sides are the short ones and
    // get 3 arches, the back gets 6, the same numbers as the window columns above them. Each x is
    // measured along the wall in turn.
    EachWall(m, {0, 0.03f, 0.5f}, {2.9f, 0, 1.8f}, [&](int side, float width) {
        if (side == 0) return;
        for (const float x : Spread(side % 2 ? 3 : 6, width - 0.14f))
            ArchWindow(m, {x, 0.1f, 0}, {0.28f, 0.42f});
    });
    for (const float x : Spread(5, 1.9f)) StarSign(m, {x, 3.44f, 0.55f}, 0.19f, Gold);
    Hedge(m, {0, 0.04f, 1.72f}, {3.2f, 0.2f}, 0.22f);
    Awning(m, {0, 0.78f, -0.42f}, 1.3f, Purple);
    m.Paint(Red).Box({0, 0.05f, -1.15f}, {0.5f, 0.03f, 1.4f});
}

}  // namespace

void RegisterHotelsModels() {
    AddModels({
        {"Guesthouse", {3, 3}, Guesthouse},
        {"Inn", {4, 3}, Inn},
        {"Grandhotel", {4, 4}, Grandhotel},
    });
}

}  // namespace Velmora
