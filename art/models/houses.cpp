/*
 * Puts together seven homes, from a one-storey cottage to a block with a rooftop flat, and
 * registers them with their footprints. Walls come first, and roofs, doors, paths and plants are
 * placed by numbers that follow from the walls' centre and size, with the front towards negative
 * z. Where a house is easier to describe from its own origin, a local variable holds a shift or a
 * turn for the parts that follow, and it must go out of scope before anything is placed from the
 * plot's origin again.
 */
#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

// The walls start at 0.03 but the roof at 0.72, the bare wall height, so the roof sits 0.03 down
// over their top edge. The chimney likewise starts inside the roof, or its foot would float above
// the slope.
void Cottage(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    Walls(m, {0, 0.03f, 0.1f},
          {.size = {1.25f, 0.72f, 1.0f},
           .wall = Cream,
           .columns = 3,
           .sideColumns = 1,
           .frame = Paper,
           .windowShare = 0.5f});
    Door(m, {0, 0.04f, -0.41f}, {0.26f, 0.48f}, Teal);
    m.Paint(Coral).GableRoof({0, 0.72f, 0.1f}, {1.5f, 0.62f, 1.32f});
    Chimney(m, {0.42f, 0.95f, 0.3f}, 0.42f);
    Footpath(m, {0, 0, -0.45f}, 0.5f);
    Bush(m, {-0.62f, 0.05f, -0.62f}, 0.3f);
    Flowers(m, {0.55f, 0.04f, -0.6f}, {0.5f, 0.2f}, Pink);
}

// The house is moved 0.15 to the left, which leaves a strip on the right for the palm. Door, roof
// and path share that offset and have to move with it.
void Bungalow(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    Walls(m, {-0.15f, 0.03f, 0.15f},
          {.size = {1.3f, 0.62f, 0.95f}, .wall = Mint, .columns = 3, .sideColumns = 1, .frame = Paper});
    Door(m, {-0.15f, 0.04f, -0.33f}, {0.26f, 0.45f}, Yellow);
    m.Paint(Navy).HipRoof({-0.15f, 0.62f, 0.15f}, {1.55f, 0.42f, 1.2f}, 0.5f);
    Footpath(m, {-0.15f, 0, -0.38f}, 0.56f);
    Palm(m, {0.62f, 0.04f, -0.5f}, 1.15f);
    Bush(m, {-0.75f, 0.05f, -0.6f}, 0.26f, DarkLeaf);
}

void Rowhouse(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    const Color walls[] = {Yellow, Sky, Coral}, doors[] = {Navy, Red, Cream};
    // The houses stand 0.58 apart and are 0.57 wide, at x = -0.58, 0 and 0.58. The middle one is
    // 0.15 taller, which sets its roof off from its neighbours'.
    for (int i = 0; i < 3; ++i) {
        const float x = (static_cast<float>(i) - 1) * 0.58f, height = i == 1 ? 1.25f : 1.1f;
        const auto house = m.At({x, 0.03f, 0.15f});
        Walls(m, {0, 0, 0},
              {.size = {0.57f, height, 1.0f},
               .wall = walls[i],
               .floors = 2,
               .columns = 1,
               .sideColumns = 2,
               .frame = Paper});
        Door(m, {0, 0.01f, -0.51f}, {0.22f, 0.42f}, doors[i]);
        // This turn is added to the shift of the house, so the height counts from the house's own
        // floor. It comes after the door because all later parts of this pass are turned too. The
        // roof's 1.16 now runs from front to back, over walls 1.0 deep.
        const auto turned = m.At({0, height, 0}, 90);
        m.Paint(i == 1 ? Terracotta : Brown).GableRoof({0, 0, 0}, {1.16f, 0.36f, 0.66f});
    }
    for (const float x : {-0.58f, 0.0f, 0.58f}) Footpath(m, {x, 0, -0.38f}, 0.55f, 0.22f);
    for (const float x : {-0.29f, 0.29f}) Bush(m, {x, 0.05f, -0.55f}, 0.2f);
}

void Townhouse(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f);
    Walls(m, {-0.35f, 0.03f, 0.1f},
          {.size = {1.5f, 1.5f, 1.2f},
           .wall = Coral,
           .floors = 2,
           .columns = 3,
           .sideColumns = 2,
           .frame = Paper});
    // A band around the joint of the two floors, near 0.03 + 1.5 / 2 = 0.78. It is 0.06 larger
    // than the walls, so it stands out by 0.03 on all sides.
    m.Paint(Paper).Box({-0.35f, 0.76f, 0.1f}, {1.56f, 0.07f, 1.26f});
    Door(m, {-0.35f, 0.04f, -0.51f}, {0.3f, 0.5f}, Navy);
    m.Paint(Brown).HipRoof({-0.35f, 1.5f, 0.1f}, {1.72f, 0.55f, 1.42f}, 0.45f);
    Chimney(m, {0.1f, 1.7f, 0.35f}, 0.42f);
    Footpath(m, {-0.35f, 0, -0.5f}, 0.44f);
    RoundTree(m, {0.95f, 0.04f, 0.3f}, 1.3f);
    Bench(m, {0.95f, 0.05f, -0.45f});
    Fence(m, {0.95f, 0.04f, -0.84f}, 0.9f);
}

void Villa(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f);
    Walls(m, {-0.6f, 0.03f, 0.15f},
          {.size = {1.2f, 1.35f, 1.25f},
           .wall = Cream,
           .floors = 2,
           .columns = 2,
           .sideColumns = 2,
           .frame = Paper});
    m.Paint(Terracotta).HipRoof({-0.6f, 1.35f, 0.15f}, {1.45f, 0.45f, 1.5f}, 0.2f);
    // The low wing starts at x = -0.05 and the tall block ends at 0, so they overlap by 0.05 and
    // leave no seam. Its flat roof serves as the terrace that carries the parasol.
    Walls(m, {0.45f, 0.03f, 0.25f},
          {.size = {1.0f, 0.72f, 1.0f}, .wall = Peach, .columns = 2, .sideColumns = 1, .frame = Paper});
    FlatRoof(m, {0.45f, 0.74f, 0.25f}, {1.08f, 1.08f}, Cream);
    Parasol(m, {0.5f, 0.88f, 0.2f}, Yellow);
    Door(m, {-0.6f, 0.04f, -0.48f}, {0.3f, 0.5f}, Teal);
    // The pool is two slabs. The water's top is at 0.11, above the surround's 0.09, as it would
    // otherwise be hidden inside it. Being smaller, it leaves a rim of about 0.08. The last call
    // puts the bevel back to 0.03 for the parts that follow.
    m.Bevel(0.05f).Paint(Paper).Box({0.62f, 0.02f, -0.6f}, {1.3f, 0.07f, 0.55f});
    m.Bevel(0.02f).Paint(Water, 0.4f).Box({0.62f, 0.04f, -0.6f}, {1.14f, 0.07f, 0.4f}).Bevel(0.03f);
    Footpath(m, {-0.6f, 0, -0.48f}, 0.46f);
    Conifer(m, {1.2f, 0.04f, 0.5f}, 1.1f);
    Bush(m, {-1.25f, 0.05f, -0.65f}, 0.3f);
}

void Mansion(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f);
    Walls(m, {0, 0.03f, 0.4f},
          {.size = {1.3f, 1.6f, 1.2f},
           .wall = Paper,
           .floors = 2,
           .columns = 2,
           .sideColumns = 2,
           .frame = Sand});
    m.Paint(Navy).HipRoof({0, 1.6f, 0.4f}, {1.55f, 0.6f, 1.45f}, 0.2f);
    // Both halves come from one description, with x multiplied by the side. The wings begin at
    // 0.98 - 0.36 = 0.62, a little inside the middle block, which ends at 0.65.
    for (const float side : {-1.0f, 1.0f}) {
        Walls(m, {side * 0.98f, 0.03f, 0.45f},
              {.size = {0.72f, 1.1f, 1.0f},
               .wall = Paper,
               .floors = 2,
               .columns = 1,
               .sideColumns = 2,
               .frame = Sand});
        m.Paint(Navy).HipRoof({side * 0.98f, 1.1f, 0.45f}, {0.92f, 0.45f, 1.2f}, 0.0f);
        m.Paint(Paper).Cylinder({side * 0.42f, 0.05f, -0.55f}, 0.055f, 0.75f, 0.045f, 9);
        m.Cylinder({side * 0.16f, 0.05f, -0.55f}, 0.055f, 0.75f, 0.045f, 9);
        Conifer(m, {side * 1.15f, 0.04f, -0.5f}, 0.85f);
        Flowers(m, {side * 0.75f, 0.04f, -1.1f}, {0.9f, 0.35f}, side < 0 ? Red : Yellow);
    }
    m.Paint(Sand).Box({0, 0.03f, -0.45f}, {1.15f, 0.07f, 0.5f});
    {
        // The gable rests on the four columns, whose tops are at 0.05 + 0.75 = 0.8. Turned, its
        // 1.2 lies across the front. The braces end the shift and the turn; without them the door
        // and everything after it would be moved as well.
        const auto porch = m.At({0, 0.8f, -0.4f});
        const auto turned = m.At({0, 0, 0}, 90);
        m.Paint(Paper).GableRoof({0, 0, 0}, {0.55f, 0.3f, 1.2f});
    }
    Door(m, {0, 0.06f, -0.21f}, {0.34f, 0.56f}, Red);
    Footpath(m, {0, 0, -0.7f}, 0.74f, 0.4f);
    for (const float x : {-0.4f, 0.4f}) Chimney(m, {x, 1.8f, 0.55f}, 0.5f);
    Hedge(m, {0, 0.04f, 1.28f}, {2.6f, 0.2f}, 0.24f);
}

void Penthouse(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    Walls(m, {0, 0.03f, 0.2f},
          {.size = {2.0f, 2.6f, 1.7f},
           .wall = Sky,
           .floors = 4,
           .columns = 4,
           .sideColumns = 3,
           .frame = Paper,
           .windowShare = 0.66f,
           .groundFloor = 0.6f});
    // The size is 0.02 more than that of the walls, which brings shop front and arches 0.01 out of
    // the wall face. Side 0 is the front and returns early, so it gets no arches.
    EachWall(m, {0, 0.04f, 0.2f}, {2.02f, 0, 1.72f}, [&](int side, float width) {
        if (side == 0) return ShopFront(m, {0, 0, 0}, 1.7f, 0.56f, Paper);
        for (const float x : Spread(3, width - 0.2f)) ArchWindow(m, {x, 0.08f, 0}, {0.3f, 0.42f}, Gold);
    });
    m.Paint(Navy).Box({0, 0.6f, 0.2f}, {2.16f, 0.08f, 1.86f});
    for (const float y : {1.12f, 1.62f, 2.12f}) Balcony(m, {0, y, -0.68f}, 0.95f, Gold);
    FlatRoof(m, {0, 2.6f, 0.2f}, {2.1f, 1.8f}, Paper);
    // The rooftop flat is set to the left, ending at x = 0.35, and leaves the right of the roof to
    // the tree and parasol. Its base at 2.72 and height of 0.62 give the 3.34 of its own roof.
    Walls(m, {-0.25f, 2.72f, 0.3f},
          {.size = {1.2f, 0.62f, 1.1f},
           .wall = Navy,
           .columns = 3,
           .sideColumns = 2,
           .frame = Gold,
           .windowShare = 0.7f});
    FlatRoof(m, {-0.25f, 3.34f, 0.3f}, {1.32f, 1.22f}, Gold);
    RoundTree(m, {0.68f, 2.74f, 0.6f}, 0.7f);
    Parasol(m, {0.68f, 2.74f, -0.25f}, Coral);
    for (const float x : {-1.1f, 1.1f}) Conifer(m, {x, 0.04f, -1.05f}, 0.9f);
    Footpath(m, {0, 0, -0.7f}, 0.72f, 0.5f);
}

}  // namespace

void RegisterHousesModels() {
    AddModels({
        {"Cottage", {2, 2}, Cottage},
        {"Bungalow", {2, 2}, Bungalow},
        {"Rowhouse", {2, 2}, Rowhouse},
        {"Townhouse", {3, 2}, Townhouse},
        {"Villa", {3, 2}, Villa},
        {"Mansion", {3, 3}, Mansion},
        {"Penthouse", {3, 3}, Penthouse},
    });
}

}  // namespace Velmora
