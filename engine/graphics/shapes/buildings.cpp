/*
 * Builds the meshes of buildings, decorations, plants and cars out of simple solids and ready-made
 * parts. MakeModel looks a name up in the table of ModelRecipes, hands a new ModelBuilder to the
 * function it finds there and returns the mesh that Build makes. The functions share nothing but
 * that builder, which carries colour, bevel and placement from one call to the next, so the order
 * of calls matters. Fronts face negative z, y points up, and the origin is the middle of the plot
 * at ground level.
 */
#include "engine/graphics/shapes/buildings.h"

#include "engine/base/log.h"
#include "engine/graphics/shapes/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

// The ground slab, centred on the origin, with its top at 0.05; what stands on it starts a little
// lower, so that it sinks in. The bevel is a setting of the builder and outlasts the call,
// therefore it goes back to 0.03 for the shapes that follow. The colour isn't put back: whoever
// draws next has to paint first.
void Lawn(ModelBuilder& m, float width, float depth, const Color& color = Grass) {
    m.Bevel(0.04f).Paint(color).Box({0, 0, 0}, {width, 0.05f, depth}).Bevel(0.03f);
}

// Runs from the given point towards the front, that is to smaller z, as the box is centred half a
// length ahead. Its top lies at 0.07 when y is 0, which keeps it 0.02 above a lawn. Bevel and
// colour are left as Lawn leaves them: 0.03 again, and the last paint.
void Path(ModelBuilder& m, const Vector3& from, float length, float width = 0.3f) {
    m.Bevel(0.01f)
        .Paint(Stone)
        .Box(from + Vector3(0, 0.02f, -length / 2), {width, 0.05f, length})
        .Bevel(0.03f);
}

// --- Houses ---

void Cottage(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    // The walls start at 0.03, inside the lawn's 0.05, and reach up to 0.75, while the roof starts
    // at 0.72. These small overlaps close the seams at foot and eaves; the other houses are
    // stacked in the same way.
    Walls(m, {0, 0.03f, 0.1f},
          {.size = {1.25f, 0.72f, 1.0f},
           .wall = Cream,
           .columns = 3,
           .sideColumns = 1,
           .frame = Paper,
           .windowShare = 0.5f});
    // The front of the walls is their middle less half their depth: 0.1 - 1.0 / 2 = -0.4. The door
    // is placed at -0.41, just ahead of it, since two faces in one plane would flicker. Whoever
    // moves the walls or changes their depth has to work this out again, here and in the models
    // below.
    Door(m, {0, 0.04f, -0.41f}, {0.26f, 0.48f}, Teal);
    m.Paint(Coral).GableRoof({0, 0.72f, 0.1f}, {1.5f, 0.62f, 1.32f});
    Chimney(m, {0.42f, 0.95f, 0.3f}, 0.42f);
    // From -0.45 over a length of 0.5 the path ends at -0.95, exactly at the edge of a lawn that
    // is 1.9 deep.
    Path(m, {0, 0, -0.45f}, 0.5f);
    Bush(m, {-0.62f, 0.05f, -0.62f}, 0.3f);
    Flowers(m, {0.55f, 0.04f, -0.6f}, {0.5f, 0.2f}, Pink);
}

void Bungalow(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    // The house stands 0.15 left of the middle to leave room for the palm. Door, roof and path
    // repeat that -0.15 and have to move along with it.
    Walls(m, {-0.15f, 0.03f, 0.15f},
          {.size = {1.3f, 0.62f, 0.95f}, .wall = Mint, .columns = 3, .sideColumns = 1, .frame = Paper});
    Door(m, {-0.15f, 0.04f, -0.33f}, {0.26f, 0.45f}, Yellow);
    m.Paint(Navy).HipRoof({-0.15f, 0.62f, 0.15f}, {1.55f, 0.42f, 1.2f}, 0.5f);
    Path(m, {-0.15f, 0, -0.38f}, 0.56f);
    Palm(m, {0.62f, 0.04f, -0.5f}, 1.15f);
    Bush(m, {-0.75f, 0.05f, -0.6f}, 0.26f, DarkLeaf);
}

// Three narrow houses side by side, each drawn around its own origin. Their middles are 0.58 apart
// and the walls 0.57 wide, so that a gap of 0.01 keeps the side walls out of one plane.
void Rowhouse(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    const Color walls[] = {Yellow, Sky, Coral}, doors[] = {Navy, Red, Cream};
    for (int i = 0; i < 3; ++i) {
        const float x = (static_cast<float>(i) - 1) * 0.58f, height = i == 1 ? 1.25f : 1.1f;
        // The placement holds for as long as this local lives, which is one pass of the loop. It
        // has to have a name: a temporary would be gone before the walls are drawn.
        const auto house = m.At({x, 0.03f, 0.15f});
        Walls(m, {0, 0, 0},
              {.size = {0.57f, height, 1.0f},
               .wall = walls[i],
               .floors = 2,
               .columns = 1,
               .sideColumns = 2,
               .frame = Paper});
        Door(m, {0, 0.01f, -0.51f}, {0.22f, 0.42f}, doors[i]);
        // Adds to the placement of the house. The quarter turn swaps width and depth of the roof:
        // its 1.16 runs from front to back over walls 1.0 deep, its 0.66 across walls 0.57 wide.
        const auto turned = m.At({0, height, 0}, 90);
        m.Paint(i == 1 ? Terracotta : Brown).GableRoof({0, 0, 0}, {1.16f, 0.36f, 0.66f});
    }
    // The loop's placements have ended here, so these x values count from the middle of the plot
    // again and repeat those of the houses.
    for (const float x : {-0.58f, 0.0f, 0.58f}) Path(m, {x, 0, -0.38f}, 0.55f, 0.22f);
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
    // A band around the joint of the two floors. It is 0.06 wider and deeper than the walls and so
    // stands out by 0.03 on each side; at their exact size it would vanish in them.
    m.Paint(Paper).Box({-0.35f, 0.76f, 0.1f}, {1.56f, 0.07f, 1.26f});
    Door(m, {-0.35f, 0.04f, -0.51f}, {0.3f, 0.5f}, Navy);
    m.Paint(Brown).HipRoof({-0.35f, 1.5f, 0.1f}, {1.72f, 0.55f, 1.42f}, 0.45f);
    Chimney(m, {0.1f, 1.7f, 0.35f}, 0.42f);
    Path(m, {-0.35f, 0, -0.5f}, 0.44f);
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
    // The low wing reaches from -0.05 to 0.95 and so runs into the main house, whose right side is
    // at 0.0. The parasol further down stands on its roof and depends on the height of 0.72.
    Walls(m, {0.45f, 0.03f, 0.25f},
          {.size = {1.0f, 0.72f, 1.0f}, .wall = Peach, .columns = 2, .sideColumns = 1, .frame = Paper});
    FlatRoof(m, {0.45f, 0.74f, 0.25f}, {1.08f, 1.08f}, Cream);
    Parasol(m, {0.5f, 0.88f, 0.2f}, Yellow);
    Door(m, {-0.6f, 0.04f, -0.48f}, {0.3f, 0.5f}, Teal);
    m.Bevel(0.05f).Paint(Paper).Box({0.62f, 0.02f, -0.6f}, {1.3f, 0.07f, 0.55f});
    // The water is a solid box within the solid rim, not a filled hollow. It shows because its
    // top, at 0.11, is above the rim's 0.09; at the same height or lower the rim would cover it.
    // Being 1.14 by 0.4 in 1.3 by 0.55, it leaves a border of about 0.08.
    m.Bevel(0.02f).Paint(Water, 0.4f).Box({0.62f, 0.04f, -0.6f}, {1.14f, 0.07f, 0.4f}).Bevel(0.03f);
    Path(m, {-0.6f, 0, -0.48f}, 0.46f);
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
    // Wings, columns, conifers and flowers are mirrored by multiplying x with the side, -1 or 1.
    // What is given without the side, such as the heights, is shared by both halves.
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
        // Takes its colour from the line before. A part drawn between the two could change the
        // paint. The four columns end at 0.8, where the roof of the porch begins.
        m.Cylinder({side * 0.16f, 0.05f, -0.55f}, 0.055f, 0.75f, 0.045f, 9);
        Conifer(m, {side * 1.15f, 0.04f, -0.5f}, 0.85f);
        Flowers(m, {side * 0.75f, 0.04f, -1.1f}, {0.9f, 0.35f}, side < 0 ? Red : Yellow);
    }
    m.Paint(Sand).Box({0, 0.03f, -0.45f}, {1.15f, 0.07f, 0.5f});
    {
        // Both placements add up: first to the top of the columns, then a quarter turn, which
        // makes the 1.2 of the roof its width across the front. The braces end them before the
        // door, which is placed from the middle of the plot.
        const auto porch = m.At({0, 0.8f, -0.4f});
        const auto turned = m.At({0, 0, 0}, 90);
        m.Paint(Paper).GableRoof({0, 0, 0}, {0.55f, 0.3f, 1.2f});
    }
    Door(m, {0, 0.06f, -0.21f}, {0.34f, 0.56f}, Red);
    Path(m, {0, 0, -0.7f}, 0.74f, 0.4f);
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
    ShopFront(m, {0, 0.04f, -0.66f}, 1.7f, 0.56f, Paper);
    FlatRoof(m, {0, 2.6f, 0.2f}, {2.1f, 1.8f}, Paper);
    // The upper storey starts at 2.72, on top of the flat roof that is set at 2.6, and ends at
    // 3.34, where its own roof goes. Tree and parasol stand on the terrace beside it at 2.74. A
    // change to the height of the lower walls has to be carried through all of these.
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
    Path(m, {0, 0, -0.7f}, 0.72f, 0.5f);
}

// --- Hotels ---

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
    // The balcony reaches from -0.25 to -0.65 and so goes 0.05 into the wall, whose front is at
    // -0.3. The fence stands on it at -0.62, just inside the outer edge.
    m.Paint(Brown).Box({0, 0.74f, -0.45f}, {2.1f, 0.06f, 0.4f});
    Fence(m, {0, 0.78f, -0.62f}, 2.05f);
    Door(m, {0, 0.04f, -0.31f}, {0.32f, 0.52f}, Red);
    Sign(m, {0, 1.52f, -0.5f}, {0.9f, 0.26f}, Navy);
    Path(m, {0, 0, -0.35f}, 1.05f, 0.4f);
    RoundTree(m, {-1.05f, 0.04f, -0.85f}, 1.1f);
    Bench(m, {0.85f, 0.05f, -0.85f});
    Lamp(m, {0.4f, 0.04f, -1.15f});
}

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
    // The tower meets the main house at x = 0.65: -0.5 + 2.3 / 2 on one side, 1.2 - 1.1 / 2 on the
    // other. Widening or moving one of them alone opens a gap or pushes them into each other. Its
    // front is at -0.25, set back from the -0.45 of the main house.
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
    Path(m, {-0.5f, 0, -0.5f}, 0.9f, 0.5f);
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
    m.Paint(Paper).Box({0, 0.62f, 0.5f}, {3.0f, 0.08f, 1.9f}).Box({0, 2.68f, 0.5f}, {3.04f, 0.1f, 1.94f});
    m.Paint(Purple).HipRoof({0, 2.76f, 0.5f}, {3.0f, 0.55f, 1.9f}, 0.75f);
    for (const float side : {-1.0f, 1.0f}) {
        // The round towers have their middle at the side of the walls, 2.9 / 2 = 1.45. Each piece
        // on top starts a little below the end of the one beneath: the shaft ends at 3.03 and the
        // ring starts at 2.98, the ring ends at 3.08 and the dome starts at 3.06.
        m.Paint(Pink).Cylinder({side * 1.45f, 0.03f, -0.35f}, 0.42f, 3.0f, -1, 16);
        m.Paint(Paper).Cylinder({side * 1.45f, 2.98f, -0.35f}, 0.49f, 0.1f, -1, 16);
        m.Paint(Gold, 0.2f).Dome({side * 1.45f, 3.06f, -0.35f}, 0.44f, 0.5f, 16);
        m.Paint(Gold, 0.2f).Ball({side * 1.45f, 3.52f, -0.35f}, Vector3(0.13f), 8);
        Palm(m, {side * 1.35f, 0.04f, -1.4f}, 1.5f);
        Flowers(m, {side * 0.85f, 0.04f, -1.35f}, {0.55f, 0.55f}, Coral);
        // Four flat windows one above the other on a round wall. The foremost line of the tower is
        // at -0.35 - 0.42 = -0.77, so -0.765 lets the middle of a window touch the wall while its
        // sides stand off slightly. The lowest starts at 0.86, the highest at 0.86 + 3 * 0.51 =
        // 2.39.
        for (int i = 0; i < 4; ++i)
            WallWindow(m, {side * 1.45f, 0.86f + 0.51f * static_cast<float>(i), -0.765f}, {0.26f, 0.28f},
                       Paper);
    }
    ShopFront(m, {0, 0.04f, -0.42f}, 1.7f, 0.58f, Paper);
    Awning(m, {0, 0.78f, -0.42f}, 1.3f, Purple);
    m.Paint(Red).Box({0, 0.05f, -1.15f}, {0.5f, 0.03f, 1.4f});
}

// --- Businesses ---

void Bakery(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.15f},
          {.size = {1.5f, 1.15f, 1.2f},
           .wall = Peach,
           .columns = 2,
           .sideColumns = 2,
           .frame = Paper,
           .groundFloor = 0.6f});
    ShopFront(m, {0, 0.04f, -0.46f}, 1.25f, 0.52f, Brown);
    Awning(m, {0, 0.74f, -0.46f}, 1.35f, Coral);
    FlatRoof(m, {0, 1.15f, 0.15f}, {1.6f, 1.3f}, Cream);
    // A loaf on the roof says what is sold here.
    m.Paint(Orange).Ball({0, 1.24f, 0}, {0.95f, 0.5f, 0.48f}, 12);
    m.Bevel(0.02f).Paint(Sand);
    // The loaf reaches from 1.24 to 1.74. These three start at 1.62 and are 0.12 high, so they end
    // level with its top and show as marks across it.
    for (const float x : {-0.22f, 0.0f, 0.22f}) m.Ball({x, 1.62f, -0.02f}, {0.1f, 0.12f, 0.3f}, 8);
    m.Bevel(0.03f);
    Bush(m, {0.74f, 0.05f, -0.7f}, 0.26f);
    Bench(m, {-0.5f, 0.05f, -0.76f});
}

void Grocery(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.2f},
          {.size = {2.3f, 1.2f, 1.2f},
           .wall = Mint,
           .columns = 4,
           .sideColumns = 2,
           .frame = Paper,
           .groundFloor = 0.62f});
    ShopFront(m, {0, 0.04f, -0.41f}, 2.0f, 0.54f, Paper);
    Awning(m, {0, 0.76f, -0.41f}, 2.1f, Leaf);
    FlatRoof(m, {0, 1.2f, 0.2f}, {2.4f, 1.3f}, Paper);
    // The ball ends at 1.84 and the stalk starts at 1.8, so that it is rooted in it. The leaf, at
    // 1.86, touches the upper part of the stalk.
    m.Paint(Red).Ball({0, 1.28f, 0.1f}, {0.62f, 0.56f, 0.62f}, 14);
    m.Paint(Wood).Cylinder({0, 1.8f, 0.1f}, 0.03f, 0.14f, -1, 6);
    m.Paint(Leaf).Ball({0.12f, 1.86f, 0.1f}, {0.24f, 0.07f, 0.14f}, 8);
    // Three crates, 0.36 wide and 0.42 apart, at x = -0.9, -0.48 and -0.06. The right part of the
    // front stays free.
    for (int i = 0; i < 3; ++i) {
        const float x = -0.9f + 0.42f * static_cast<float>(i);
        m.Bevel(0.02f).Paint(Brown).Box({x, 0.04f, -0.72f}, {0.36f, 0.16f, 0.24f}).Bevel(0.03f);
        m.Paint(i == 0 ? Red : i == 1 ? Orange : Leaf);
        // Two rows of three: k % 3 gives the column and k / 3 the row. For k = 4 that is column 1,
        // row 1, which is the middle of the crate in x and -0.67 in z. The balls start at 0.15,
        // below the crate's top at 0.2, so that 0.07 of them looks out and their lower halves need
        // no crate interior.
        for (int k = 0; k < 6; ++k)
            m.Ball({x - 0.1f + 0.1f * static_cast<float>(k % 3), 0.15f,
                    -0.77f + 0.1f * static_cast<float>(k / 3)},
                   Vector3(0.12f), 6);
    }
}

void Arcade(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.2f},
          {.size = {2.3f, 1.35f, 1.25f},
           .wall = Purple,
           .columns = 4,
           .sideColumns = 2,
           .frame = Gem,
           .groundFloor = 0.66f});
    ShopFront(m, {0, 0.04f, -0.43f}, 1.9f, 0.58f, Navy);
    FlatRoof(m, {0, 1.35f, 0.2f}, {2.4f, 1.35f}, Gem);
    m.Bevel(0.06f).Paint(Yellow).Box({0, 1.48f, -0.25f}, {1.3f, 0.62f, 0.22f}).Bevel(0.03f);
    // Two crossed bars, both with their middle at a height of 1.66. The front of the yellow board
    // is at -0.36 and theirs at -0.39, so they stand out by 0.03 and are rooted in the board.
    m.Paint(Ink)
        .Box({-0.34f, 1.6f, -0.34f}, {0.34f, 0.12f, 0.1f})
        .Box({-0.34f, 1.49f + 0.0f, -0.34f}, {0.12f, 0.34f, 0.1f});
    m.Paint(Red).Ball({0.22f, 1.58f, -0.38f}, {0.17f, 0.17f, 0.1f}, 9);
    m.Paint(Blue).Ball({0.43f, 1.74f, -0.38f}, {0.17f, 0.17f, 0.1f}, 9);
    Lamp(m, {-1.25f, 0.04f, -0.7f});
    Lamp(m, {1.25f, 0.04f, -0.7f});
}

void Diner(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    m.Bevel(0.14f).Paint(Paper).Box({0, 0.03f, 0.45f}, {2.5f, 0.95f, 1.5f}).Bevel(0.03f);
    // Both bands are 0.06 larger than the body and so stand out by 0.03 all around. The windows,
    // from 0.42 to 0.72, fit between them.
    m.Paint(Red).Box({0, 0.16f, 0.45f}, {2.56f, 0.16f, 1.56f}).Box({0, 0.82f, 0.45f}, {2.56f, 0.1f, 1.56f});
    for (int i = 0; i < 6; ++i) {
        // Windows 2 and 3 would be at x = -0.2 and 0.2 and reach to within 0.05 of the middle,
        // across the door, which is 0.36 wide.
        if (i == 2 || i == 3) continue;
        WallWindow(m, {-1.0f + 0.4f * static_cast<float>(i), 0.42f, -0.31f}, {0.3f, 0.3f}, Paper);
    }
    Door(m, {0, 0.04f, -0.31f}, {0.36f, 0.6f}, Teal);
    m.Bevel(0.1f).Paint(Teal).Box({0, 0.96f, 0.45f}, {2.3f, 0.16f, 1.3f}).Bevel(0.03f);
    m.Paint(Yellow).Cylinder({0.85f, 1.0f, 0.1f}, 0.05f, 0.9f, -1, 7);
    m.Bevel(0.05f).Paint(Red).Box({0.85f, 1.62f, 0.1f}, {0.8f, 0.46f, 0.14f}).Bevel(0.03f);
    // The front of the red sign is at 0.03 and that of this stripe at -0.01. Its back lies inside
    // the sign.
    m.Paint(Paper).Box({0.85f, 1.78f, 0.04f}, {0.56f, 0.12f, 0.1f});
    Parasol(m, {-0.9f, 0.04f, -0.85f}, Red);
    Parasol(m, {0.9f, 0.04f, -0.85f}, Teal);
    Path(m, {0, 0.01f, -0.35f}, 1.05f, 0.4f);
}

void Cinema(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    m.Paint(Navy).Box({0, 0.03f, 0.4f}, {2.4f, 1.5f, 1.8f});
    // A slab in front of the hall: its face is at -0.57, that of the hall at -0.5, and with a top
    // at 2.08 it hides the lower roof from the street. Shop front and star are placed by the face
    // of the slab, not by that of the hall.
    m.Bevel(0.05f).Paint(Red).Box({0, 0.03f, -0.42f}, {2.0f, 2.05f, 0.3f}).Bevel(0.03f);
    FlatRoof(m, {0, 1.5f, 0.45f}, {2.5f, 1.8f}, Lilac);
    ShopFront(m, {0, 0.04f, -0.58f}, 1.7f, 0.6f, Paper);
    m.Paint(Yellow).Box({0, 0.74f, -0.75f}, {2.3f, 0.3f, 0.65f});
    m.Bevel(0.015f).Paint(Paper).Box({0, 0.8f, -1.06f}, {2.1f, 0.18f, 0.08f});
    m.Bevel(0.03f).Paint(Lamplight);
    // Eight bulbs along the front edge of the canopy, from -1.05 to -1.05 + 7 * 0.3 = 1.05, which
    // keeps them within its width of 2.3.
    for (int i = 0; i < 8; ++i)
        m.Ball({-1.05f + 0.3f * static_cast<float>(i), 1.02f, -1.03f}, Vector3(0.09f), 7);
    StarSign(m, {0, 1.55f, -0.56f}, 0.36f, Gold);
    Path(m, {0, 0.01f, -0.7f}, 0.72f, 0.6f);
}

void Market(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    const Color roofs[] = {Red, Yellow, Teal, Orange};
    for (int i = 0; i < 4; ++i) {
        // Number i gives the place in a grid of two by two: i % 2 chooses left or right, i / 2
        // front or back. Stall 2, for example, stands at the left in the back. All up to the end
        // of the pass is measured from the middle of the stall.
        const auto stall = m.At({i % 2 ? 0.7f : -0.7f, 0.04f, i / 2 ? 0.65f : -0.6f});
        m.Bevel(0.02f).Paint(Wood);
        for (const float x : {-0.45f, 0.45f}) {
            for (const float z : {-0.3f, 0.3f}) m.Box({x, 0, z}, {0.06f, 0.72f, 0.06f});
        }
        m.Paint(Brown).Box({0, 0, -0.12f}, {0.95f, 0.28f, 0.5f}).Bevel(0.03f);
        // Ten goods in two rows of five. The column k % 5 chooses the colour: 0 and 1 red, 2 and 3
        // green, 4 yellow. So k = 7 is column 2 of the second row, a green one at x = 0. They
        // start at 0.26, sunk a little into the counter, which ends at 0.28.
        for (int k = 0; k < 10; ++k) {
            m.Paint(k % 5 < 2   ? Red
                    : k % 5 < 4 ? Leaf
                                : Yellow)
                .Ball({-0.36f + 0.18f * static_cast<float>(k % 5), 0.26f,
                       -0.24f + 0.18f * static_cast<float>(k / 5)},
                      Vector3(0.15f), 7);
        }
        m.Paint(roofs[i]).GableRoof({0, 0.72f, 0}, {1.15f, 0.34f, 0.95f});
        // A white stripe over the middle of the roof. It is a second, narrower roof that starts
        // 0.01 higher, is 0.01 taller and 0.02 deeper; with equal numbers its faces would lie in
        // those of the coloured one and flicker.
        m.Paint(Paper).GableRoof({0, 0.73f, 0}, {0.4f, 0.35f, 0.97f});
    }
    Lamp(m, {0, 0.04f, 0}, 1.1f);
}

void Mall(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    Walls(m, {-0.75f, 0.03f, 0.3f},
          {.size = {2.0f, 1.6f, 1.9f},
           .wall = Cream,
           .floors = 2,
           .columns = 3,
           .sideColumns = 3,
           .frame = Orange,
           .windowShare = 0.7f,
           .groundFloor = 0.6f});
    Walls(m, {1.05f, 0.03f, 0.35f},
          {.size = {1.3f, 1.2f, 1.8f},
           .wall = Orange,
           .columns = 2,
           .sideColumns = 3,
           .frame = Paper,
           .windowShare = 0.7f,
           .groundFloor = 0.6f});
    FlatRoof(m, {-0.75f, 1.6f, 0.3f}, {2.1f, 2.0f}, Orange);
    FlatRoof(m, {1.05f, 1.2f, 0.35f}, {1.4f, 1.9f}, Paper);
    // The glass drum spans x from -0.25 to 0.75 and stands before the place where the two blocks
    // end, the left one at 0.25 and the right one at 0.4. Moving a block means checking that it
    // still covers both ends.
    m.Paint(Glass, 0.5f).Cylinder({0.25f, 0.03f, -0.55f}, 0.5f, 1.75f, -1, 16);
    m.Paint(Paper)
        .Cylinder({0.25f, 0.64f, -0.55f}, 0.53f, 0.07f, -1, 16)
        .Cylinder({0.25f, 1.2f, -0.55f}, 0.53f, 0.07f, -1, 16);
    m.Paint(Coral).Dome({0.25f, 1.76f, -0.55f}, 0.56f, 0.32f, 16);
    ShopFront(m, {-1.05f, 0.04f, -0.66f}, 1.2f, 0.54f, Navy);
    Awning(m, {-1.05f, 0.74f, -0.66f}, 1.25f, Orange);
    ShopFront(m, {1.2f, 0.04f, -0.56f}, 0.9f, 0.54f, Navy);
    RoundTree(m, {1.55f, 0.04f, -1.1f}, 0.95f);
    Bench(m, {-0.9f, 0.05f, -1.15f});
    Car(m, {0.9f, 0.04f, -1.1f}, 90, Sky);
}

void Theatre(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    // Two steps, the upper one ending at 0.22. Walls, columns and door therefore start at about
    // 0.2 instead of just above the ground.
    m.Paint(Sand).Box({0, 0.03f, 0.1f}, {3.2f, 0.12f, 2.4f}).Box({0, 0.1f, 0.15f}, {3.0f, 0.12f, 2.1f});
    Walls(m, {0, 0.2f, 0.35f},
          {.size = {2.6f, 1.25f, 1.6f}, .wall = Cream, .columns = 5, .sideColumns = 3, .frame = Gold});
    m.Paint(Paper);
    // Six columns from -1.2 to 1.2. As the number is even, none stands in the middle, in front of
    // the door. They end at 0.2 + 1.22 = 1.42, where the beam is laid on; it takes their colour.
    for (int i = 0; i < 6; ++i)
        m.Cylinder({-1.2f + 0.48f * static_cast<float>(i), 0.2f, -0.72f}, 0.095f, 1.22f, 0.08f, 10);
    m.Box({0, 1.42f, 0.0f}, {2.85f, 0.14f, 1.75f});
    {
        // Turned by a quarter, the roof has its 2.9 across the front and its 1.85 from front to
        // back, a little more than the beam of 2.85 by 1.75.
        const auto front = m.At({0, 1.55f, 0}, 90);
        m.Paint(Red).GableRoof({-0.02f, 0, 0}, {1.85f, 0.62f, 2.9f});
    }
    m.Paint(Teal).Dome({0, 1.85f, 0.35f}, 0.55f, 0.5f, 18);
    m.Paint(Gold, 0.25f).Ball({0, 2.32f, 0.35f}, Vector3(0.18f), 9).Cylinder({0, 1.72f, -0.95f}, 0.0f, 0.01f);
    Door(m, {0, 0.21f, -0.47f}, {0.45f, 0.7f}, Red);
    for (const float x : {-1.7f, 1.7f}) Conifer(m, {x, 0.04f, -1.1f}, 0.95f);
}

// --- Decorations ---

void Flowerbed(ModelBuilder& m) {
    m.Paint(Stone).Box({0, 0, 0}, {0.9f, 0.12f, 0.9f});
    Flowers(m, {0, 0.09f, 0}, {0.74f, 0.74f}, Coral);
    Bush(m, {0, 0.12f, 0}, 0.3f);
}

void Fountain(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    // The outline of one side, as pairs of distance from the axis and height, which Turned sweeps
    // around. It goes up the outside, over the rim, down the inside and ends on the axis at 0.14,
    // which closes the floor.
    const Vector2 basin[] = {{0.82f, 0.04f}, {0.86f, 0.26f}, {0.72f, 0.26f}, {0.70f, 0.14f}, {0, 0.14f}};
    m.Paint(Cream).Turned({0, 0, 0}, basin, 20);
    // Ends at 0.2, above the floor at 0.14 and below the rim at 0.26. At that height the inner
    // wall is just 0.71 from the axis, halfway between 0.70 and 0.72, so the water meets it
    // without a gap.
    m.Paint(Water, 0.4f).Cylinder({0, 0.1f, 0}, 0.71f, 0.1f, -1, 20);
    m.Paint(Cream).Cylinder({0, 0.1f, 0}, 0.12f, 0.5f, 0.08f, 10);
    const Vector2 bowl[] = {{0.06f, 0.52f}, {0.36f, 0.66f}, {0.36f, 0.71f}, {0.30f, 0.70f}, {0, 0.64f}};
    m.Turned({0, 0, 0}, bowl, 16);
    m.Paint(Water, 0.4f).Cylinder({0, 0.62f, 0}, 0.31f, 0.06f, -1, 16);
    m.Paint(Lightened(Water, 0.5f))
        .Cylinder({0, 0.66f, 0}, 0.07f, 0.36f, 0.02f, 8)
        .Ball({0, 0.95f, 0}, {0.17f, 0.12f, 0.17f}, 8);
    // Six jets, 60 degrees apart. Each stands at 0.36 from the axis, the radius of the bowl's rim,
    // and reaches from the water of the basin, at 0.19, up to 0.69, just under the rim. They keep
    // the light colour of the jet in the middle.
    for (int i = 0; i < 6; ++i) {
        const auto turned = m.At({0, 0, 0}, static_cast<float>(i) * 60);
        m.Cylinder({0, 0.19f, -0.36f}, 0.03f, 0.5f, 0.02f, 6);
    }
}

void Garden(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    // The crossing paths differ by 0.001 in height. With the same height their tops would share a
    // plane where they cross and flicker.
    m.Bevel(0.02f)
        .Paint(Sand)
        .Box({0, 0.02f, 0}, {0.34f, 0.05f, 1.86f})
        .Box({0, 0.021f, 0}, {1.86f, 0.05f, 0.34f})
        .Bevel(0.03f);
    RoundTree(m, {0.55f, 0.05f, 0.55f}, 1.25f);
    RoundTree(m, {-0.6f, 0.05f, 0.5f}, 0.95f, Color::FromHex(0xFFA8C4));
    Flowers(m, {-0.55f, 0.04f, -0.55f}, {0.6f, 0.6f}, Yellow);
    Bush(m, {0.45f, 0.05f, -0.4f}, 0.34f);
    Bench(m, {0.58f, 0.05f, -0.72f});
}

void Lighthouse(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    m.Bevel(0.1f).Paint(Stone).Cylinder({0, 0.02f, 0}, 0.8f, 0.2f, 0.7f, 12).Bevel(0.03f);
    // Five rings, each 0.5 high and narrowing by 0.05, so that the top of one is as wide as the
    // foot of the next: ring 0 goes from 0.48 to 0.43, ring 1 starts at 0.43. Even ones are red,
    // hence the lowest and the highest. The last ends at 2.7, where the gallery is set.
    for (int i = 0; i < 5; ++i) {
        const float low = 0.2f + 0.5f * static_cast<float>(i), width = 0.48f - 0.05f * static_cast<float>(i);
        m.Paint(i % 2 ? Paper : Red).Cylinder({0, low, 0}, width, 0.5f, width - 0.05f, 18);
    }
    m.Paint(Navy).Cylinder({0, 2.7f, 0}, 0.36f, 0.08f, -1, 18);
    m.Paint(Lamplight, 0.2f).Cylinder({0, 2.78f, 0}, 0.2f, 0.36f, -1, 12);
    m.Paint(Red).Cylinder({0, 3.12f, 0}, 0.32f, 0.3f, 0.03f, 14);
    m.Paint(Gold).Ball({0, 3.4f, 0}, Vector3(0.1f), 8);
    Door(m, {0, 0.2f, -0.46f}, {0.24f, 0.4f}, Navy);
    Bush(m, {-0.7f, 0.05f, -0.6f}, 0.3f);
}

// --- London and Paris ---

void Terrace(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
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
        Path(m, {x, 0, -0.42f}, 0.5f, 0.24f);
    }
    for (const float x : {-0.6f, 0.0f, 0.6f}) Chimney(m, {x, 1.5f, 0.15f}, 0.42f);
}

void Lodge(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f);
    Walls(m, {0, 0.03f, 0.35f},
          {.size = {2.2f, 1.8f, 1.4f},
           .wall = Brown,
           .floors = 3,
           .columns = 4,
           .sideColumns = 2,
           .frame = Paper});
    m.Paint(Asphalt).GableRoof({0, 1.8f, 0.35f}, {2.35f, 0.65f, 1.6f});
    // Two small roofs across the main one. Turned by a quarter they are 0.75 wide and 0.5 deep,
    // and their front at -0.5 comes 0.05 before the eaves at -0.45.
    for (const float x : {-0.55f, 0.55f}) {
        const auto gable = m.At({x, 1.72f, -0.25f}, 90);
        m.Paint(Cream).GableRoof({0, 0, 0}, {0.5f, 0.5f, 0.75f});
    }
    Awning(m, {0, 0.7f, -0.36f}, 0.9f, Navy);
    Door(m, {0, 0.04f, -0.36f}, {0.34f, 0.5f}, Red);
    Path(m, {0, 0, -0.4f}, 1.0f, 0.4f);
    for (const float x : {-0.95f, 0.95f}) RoundTree(m, {x, 0.04f, -0.95f}, 0.95f, DarkLeaf);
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
    // Starts at 1.5, below the ridge at 1.55, so that the pot sits on the roof without a gap. Lid
    // and knob follow in the same manner, each starting just below the end of the piece under it.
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
    // The last number narrows the top: 1.5 by 1.25 at the foot becomes 1.17 by about 0.98. The cap
    // on the next line is slightly smaller, 1.14 by 0.95, and has to be changed together with it.
    m.Paint(Navy).Box({0, 1.5f, 0.15f}, {1.5f, 0.5f, 1.25f}, 0.78f);
    m.Box({0, 1.98f, 0.15f}, {1.14f, 0.07f, 0.95f});
    // Upright windows in a slanting roof. Its face leans back from -0.475 at the foot to about
    // -0.34 at the top; at -0.42 the windows are sunk in at their lower edge and stand out at the
    // upper one.
    for (const float x : {-0.32f, 0.32f}) WallWindow(m, {x, 1.62f, -0.42f}, {0.2f, 0.22f}, Paper);
    Door(m, {0, 0.04f, -0.43f}, {0.26f, 0.46f}, Red);
    Chimney(m, {0.4f, 1.95f, 0.3f}, 0.25f);
    Bush(m, {0.65f, 0.05f, -0.65f}, 0.26f);
}

void Pension(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    Walls(m, {0, 0.03f, 0.35f},
          {.size = {2.1f, 2.0f, 1.4f},
           .wall = Sand,
           .floors = 3,
           .columns = 4,
           .sideColumns = 3,
           .frame = Blue,
           .windowShare = 0.45f});
    // The same kind of roof as in Attic: narrowed to 0.82, its top is about 1.8 by 1.23, and the
    // cap of 1.78 by 1.2 fits on it.
    m.Paint(Navy).Box({0, 2.0f, 0.35f}, {2.2f, 0.5f, 1.5f}, 0.82f);
    m.Box({0, 2.48f, 0.35f}, {1.78f, 0.07f, 1.2f});
    for (const float x : {-0.6f, 0.0f, 0.6f}) WallWindow(m, {x, 2.12f, -0.36f}, {0.22f, 0.22f}, Paper);
    Awning(m, {0, 0.72f, -0.36f}, 1.0f, Blue);
    Door(m, {0, 0.04f, -0.36f}, {0.34f, 0.5f}, Navy);
    Lamp(m, {-0.7f, 0.04f, -0.95f});
    RoundTree(m, {0.95f, 0.04f, -0.95f}, 1.0f);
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
    // Only 0.01 wider than the core, which runs on inside it; that is enough to show as a lit band
    // from 0.35 to 0.75.
    m.Paint(Lamplight).Cylinder({0, 0.35f, 0}, 0.31f, 0.4f, -1, 8);
    m.Paint(Gold).Cylinder({0, 0.93f, 0}, 0.38f, 0.07f, -1, 8);
    m.Paint(DarkLeaf).Dome({0, 1.0f, 0}, 0.34f, 0.3f, 12).Ball({0, 1.28f, 0}, Vector3(0.1f), 7);
}

// --- Street and nature ---

void TreeOne(ModelBuilder& m) {
    // The parts want a place and further choices, but a recipe is called with the builder alone.
    // This function and those below fix the rest, and put the thing on the origin without a lawn.
    RoundTree(m, {0, 0, 0});
}
void TreeTwo(ModelBuilder& m) {
    RoundTree(m, {0, 0, 0}, 1.0f, DarkLeaf);
}
void TreeBlossom(ModelBuilder& m) {
    RoundTree(m, {0, 0, 0}, 1.1f, Color::FromHex(0xFFA8C4));
}
void TreeConifer(ModelBuilder& m) {
    Conifer(m, {0, 0, 0});
}
void TreePalm(ModelBuilder& m) {
    Palm(m, {0, 0, 0});
}
void OneBush(ModelBuilder& m) {
    Bush(m, {0, 0, 0});
}
void OneBench(ModelBuilder& m) {
    Bench(m, {0, 0, 0});
}
void OneLamp(ModelBuilder& m) {
    Lamp(m, {0, 0, 0});
}
void RedCar(ModelBuilder& m) {
    Car(m, {0, 0, 0}, 0, Red);
}
void YellowCar(ModelBuilder& m) {
    Car(m, {0, 0, 0}, 0, Yellow);
}
void BlueCar(ModelBuilder& m) {
    Car(m, {0, 0, 0}, 0, Blue);
}

}  // namespace

const std::vector<ModelRecipe>& ModelRecipes() {
    // Made at the first call and deliberately not destroyed, so that the reference stays valid up
    // to the end of the program. The numbers in braces match the ground slabs: a lawn is 0.1
    // smaller in both directions, 2.9 by 1.9 for {3, 2}. The text is what a model is found by and
    // may differ from its function, as with "RoundTree" and TreeOne; of two equal names the first
    // would win.
    static const std::vector<ModelRecipe>& recipes = *new std::vector<ModelRecipe>{
        {"Cottage", {2, 2}, Cottage},
        {"Bungalow", {2, 2}, Bungalow},
        {"Rowhouse", {2, 2}, Rowhouse},
        {"Townhouse", {3, 2}, Townhouse},
        {"Villa", {3, 2}, Villa},
        {"Mansion", {3, 3}, Mansion},
        {"Penthouse", {3, 3}, Penthouse},
        {"Guesthouse", {3, 3}, Guesthouse},
        {"Inn", {4, 3}, Inn},
        {"Grandhotel", {4, 4}, Grandhotel},
        {"Bakery", {2, 2}, Bakery},
        {"Grocery", {3, 2}, Grocery},
        {"Arcade", {3, 2}, Arcade},
        {"Diner", {3, 3}, Diner},
        {"Cinema", {3, 3}, Cinema},
        {"Market", {3, 3}, Market},
        {"Mall", {4, 3}, Mall},
        {"Theatre", {4, 3}, Theatre},
        {"Flowerbed", {1, 1}, Flowerbed},
        {"Fountain", {2, 2}, Fountain},
        {"Garden", {2, 2}, Garden},
        {"Lighthouse", {2, 2}, Lighthouse},
        {"Terrace", {2, 2}, Terrace},
        {"Lodge", {3, 3}, Lodge},
        {"Teahouse", {2, 2}, Teahouse},
        {"Lamppost", {1, 1}, Lamppost},
        {"Attic", {2, 2}, Attic},
        {"Pension", {3, 3}, Pension},
        {"Bistro", {2, 2}, Bistro},
        {"Kiosk", {1, 1}, Kiosk},
        {"RoundTree", {1, 1}, TreeOne},
        {"DarkTree", {1, 1}, TreeTwo},
        {"BlossomTree", {1, 1}, TreeBlossom},
        {"Conifer", {1, 1}, TreeConifer},
        {"Palm", {1, 1}, TreePalm},
        {"Bush", {1, 1}, OneBush},
        {"Bench", {1, 1}, OneBench},
        {"Lamp", {1, 1}, OneLamp},
        {"RedCar", {1, 1}, RedCar},
        {"YellowCar", {1, 1}, YellowCar},
        {"BlueCar", {1, 1}, BlueCar},
    };
    return recipes;
}

// Works through the recipe anew at each call; nothing is kept here. The detail goes to the builder
// and isn't looked at by the recipes. The name has to match exactly, including upper and lower
// case.
std::shared_ptr<Mesh> MakeModel(std::string_view name, int detail) {
    ModelBuilder model(detail);
    const auto found = std::ranges::find(ModelRecipes(), name, &ModelRecipe::name);
    if (found != ModelRecipes().end()) {
        found->build(model);
    } else {
        WriteLog(LogSeverity::Error, "There is no model \"" + std::string(name) + "\"");
        // An unknown name still gives a mesh, a pink block that fits a single cell, so that the
        // caller gets something to draw and the mistake is seen on the screen as well as in the
        // log.
        model.Paint(Color::FromHex(0xFF00C8)).Box({0, 0, 0}, {0.9f, 0.9f, 0.9f});
    }
    return model.Build(std::string(name));
}

}  // namespace Velmora
