// The seaside town's houses of up to three stars.

#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

void Beachhut(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Sand);
    // The hut's floor height and size are shared by the walls, the boards and the roof. The
    // stilts, deck, gable window and step have their own numbers and must be moved by hand.
    const Vector3 floor(-0.2f, 0.28f, 0.25f), size(1.0f, 0.68f, 1.0f);
    for (const float x : {-0.72f, 0.32f}) {
        for (const float z : {-0.5f, 0.72f}) m.Paint(Wood).Box({x, 0, z}, {0.09f, 0.24f, 0.09f});
    }
    // The deck starts at 0.22, a little below the tops of the stilts at 0.24. It reaches z -0.62
    // while the hut's front is at -0.25, which leaves a porch 0.37 deep.
    Deck(m, {-0.2f, 0.22f, 0.1f}, {1.22f, 1.44f});
    m.Paint(Earth).Box({-0.35f, 0.04f, -0.72f}, {0.44f, 0.12f, 0.22f});
    m.Paint(Paper).Box(floor, size);
    EachWall(m, floor, size, [&](int side, float width) {
        m.Bevel(0).Paint(Blue);
        // Four boards of 0.125 cover half of a wall 1.0 wide, so blue and white come out in equal
        // shares. They stand 0.01 proud of the wall, which is why the life ring below is moved out
        // by the same amount.
        for (const float x : Spread(4, width)) m.Box({x, 0, 0}, {0.125f, size.y, 0.02f});
        // The sides and the back get a window and are done; what follows is for the front alone.
        if (side > 0) return WallWindow(m, {0, 0.26f, 0}, {0.34f, 0.26f}, Paper);
        Door(m, {-0.17f, 0, 0}, {0.28f, 0.5f}, Coral);
        LifeRing(m, {0.26f, 0.36f, -0.01f}, 0.15f);
    });
    FrontGable(m, floor + Up * size.y, {1.0f, 0.42f, 1.0f}, Paper, Yellow);
    Porthole(m, {-0.2f, 1.1f, -0.25f}, 0.08f, Blue);
    Parasol(m, {0.62f, 0.04f, -0.3f}, Coral);
    Lounger(m, {0.55f, 0.04f, -0.68f}, -60, Teal);
    Surfboard(m, {0.68f, 0.03f, 0.55f}, 0.8f, Red);
}

void Duplex(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f);
    for (const float side : {-1.0f, 1.0f}) {
        const Color wall = side < 0 ? Lilac : Yellow;
        // Each half is 1.2 wide and sits 0.6 from the middle, so the two meet exactly at x 0. The
        // frame is dropped after each pass, and the hedges and flowers below use the model's own
        // coordinates.
        const auto half = m.At({side * 0.6f, 0.03f, 0.22f});
        Walls(m, {0, 0, 0},
              {.size = {1.2f, 1.2f, 1.1f}, .wall = wall, .floors = 2, .sideColumns = 1, .frame = Paper});
        // The right roof is 0.01 deeper than the left, so that their end faces don't lie in the
        // same plane and flicker where they meet.
        FrontGable(m, {0, 1.2f, 0}, {1.2f, 0.5f, side < 0 ? 1.1f : 1.11f}, wall, Purple);
        EachWall(m, {0, 1.38f, 0}, {1.2f, 0, 1.11f}, [&](int face, float) {
            if (face % 2 == 0) Porthole(m, {0, 0, 0}, 0.09f);
        });
        // Multiplying by side mirrors the doors: 0.6 + 0.26 puts them at 0.86 on either side of
        // the middle, away from the shared wall.
        Door(m, {side * 0.26f, 0.01f, -0.6f}, {0.3f, 0.48f}, side < 0 ? Teal : Red);
        Footpath(m, {side * 0.26f, -0.03f, -0.65f}, 0.5f);
        Chimney(m, {side * 0.33f, 1.4f, 0.25f}, 0.4f);
    }
    // The neighbours can't agree on its height.
    Hedge(m, {-0.08f, 0.04f, -0.63f}, {0.18f, 0.56f}, 0.45f);
    Hedge(m, {0.08f, 0.04f, -0.63f}, {0.18f, 0.56f}, 0.24f);
    Flowers(m, {0.43f, 0.04f, -0.66f}, {0.42f, 0.24f}, Red);
    Bush(m, {-0.48f, 0.05f, -0.66f}, 0.26f, Pink);
}

void Boathouse(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Sand);
    Rounded(m.Paint(Water, 0.4f), {0.35f, 0.02f, -0.05f}, {2.1f, 0.05f, 1.7f}, 0.25f);
    {
        // Its gate looks along the water.
        const auto house = m.At({-0.5f, 0.03f, 0.1f}, -90);
        // The gate's z of -0.7 is half of this depth of 1.4, so the two belong together.
        const Vector3 shed(1.15f, 0.66f, 1.4f);
        m.Paint(Red).Box({0, 0, 0}, shed);
        ArchWindow(m, {0, 0.04f, -0.7f}, {0.7f, 0.54f}, Paper, Navy);
        EachWall(m, {0, 0, 0}, shed, [&](int side, float) {
            // The gate is already in place on the front wall. Of the others, wall 1 gets a door
            // and walls 2 and 3 a life ring.
            if (side == 0) return;
            Porthole(m, {0.32f, 0.38f, 0}, 0.1f);
            if (side == 1) Door(m, {-0.2f, 0.04f, 0}, {0.28f, 0.48f}, Navy);
            if (side > 1) LifeRing(m, {-0.25f, 0.36f, 0}, 0.16f);
        });
        // The upper floor begins at the shed's height of 0.66 and overhangs it by about 0.03 all
        // round. The gable in turn starts at 0.66 + 0.6 = 1.26.
        Walls(m, {0, 0.66f, 0},
              {.size = {1.22f, 0.6f, 1.46f}, .wall = Paper, .sideColumns = 3, .frame = Red});
        FrontGable(m, {0, 1.26f, 0}, {1.22f, 0.48f, 1.46f}, Red, Navy);
        Porthole(m, {0, 1.44f, -0.73f}, 0.09f);
        Balcony(m, {0, 0.64f, -0.73f}, 1.1f, Red);
    }
    Deck(m, {0.1f, 0.08f, -0.72f}, {2.4f, 0.36f});
    for (const float x : {0.45f, 1.25f}) m.Paint(Wood).Cylinder({x, 0.04f, -0.54f}, 0.05f, 0.28f, -1, 6);
    Dinghy(m, {0.9f, 0.06f, 0.05f}, 0, Yellow);
    m.Paint(Wood).Cylinder({1.0f, 0.2f, 0.05f}, 0.02f, 1.0f, -1, 5);
    // A triangle whose upright edge is at x 0. Placed at 0.98, that edge touches the mast, which
    // has a radius of 0.02 around x 1.0, and its tip at 1.17 stays below the mast's top at 1.2.
    const std::vector<Vector2> sail = {{-0.45f, 0}, {0, 0.85f}, {0, 0}};
    Slab(m.Bevel(0).Paint(Paper), {0.98f, 0.32f, 0.05f}, sail, 0.03f);
}

void Apartments(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f);
    const Vector3 place(0, 0.03f, 0.25f), size(2.4f, 2.2f, 1.5f);
    const Color fronts[] = {Teal, Yellow, Paper};
    m.Paint(Orange).Box(place, size);
    // A cream ground floor wrapped around the orange block. It is 0.005 larger on each side,
    // enough to cover the wall beneath it.
    m.Paint(Cream).Box(place, {size.x + 0.01f, 0.55f, size.z + 0.01f});
    EachWall(m, place, size, [&](int side, float width) {
        // Counts balconies along one wall and starts again on the next. With four to a floor and
        // three colours, each floor begins one colour later: teal, then yellow, then paper, so the
        // colours run diagonally.
        int flat = 0;
        for (const float y : {0.58f, 1.12f, 1.66f}) {
            for (const float x : Spread(side % 2 ? 2 : 4, width - 0.1f)) {
                ArchWindow(m, {x, y + 0.1f, 0}, {0.3f, 0.36f});
                if (side % 2 == 0) Balcony(m, {x, y, 0}, 0.48f, fronts[flat++ % 3]);
            }
        }
        // The ground floor windows are placed in proportion to the wall, about 0.77 from the
        // middle on the 2.4 wide front, which leaves room for the door.
        for (const float x : {-0.32f, 0.32f}) WallWindow(m, {x * width, 0.2f, 0}, {0.32f, 0.24f}, Paper);
    });
    Door(m, {0, 0.04f, -0.52f}, {0.4f, 0.46f}, Teal);
    FlatRoof(m, {0, 2.22f, 0.25f}, {2.56f, 1.66f}, Cream);
    m.Paint(Orange).Box({-0.7f, 2.34f, 0.5f}, {0.6f, 0.34f, 0.6f});
    m.Paint(Teal).HipRoof({-0.7f, 2.66f, 0.5f}, {0.74f, 0.22f, 0.74f}, 0);
    Parasol(m, {0.7f, 2.36f, 0.4f}, Teal);
    for (const float x : {-0.05f, 0.25f}) Lounger(m, {x, 2.36f, 0}, 0, Coral);
    Footpath(m, {0, 0, -0.6f}, 0.82f, 0.5f);
    for (const float x : {-0.85f, 0.85f}) Hedge(m, {x, 0.04f, -1.25f}, {1.0f, 0.2f}, 0.22f);
}

// Upright, with its ring on top.
void Anchor(ModelBuilder& m, const Vector3& place) {
    // Keeps the anchor's frame for this call only, so the caller's coordinates are unaffected. The
    // paint is a different matter: navy is set at the end of the next line and colours every part
    // after the stone foot.
    const auto placed = m.At(place);
    m.Paint(Stone).Cylinder({0, 0, 0}, 0.26f, 0.08f, -1, 10).Paint(Navy);
    Stalk(m, {{0, 0.08f, 0}, {0, 0.68f, 0}}, 0.04f);
    Stalk(m, {{-0.16f, 0.55f, 0}, {0.16f, 0.55f, 0}}, 0.035f);
    for (const float side : {-1.0f, 1.0f})
        Stalk(m, {{0, 0.1f, 0}, {side * 0.2f, 0.17f, 0}, {side * 0.29f, 0.36f, 0}}, 0.04f);
    m.Ball({0, 0.66f, 0}, {0.17f, 0.17f, 0.07f}, 8);
}

void Captain(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f);
    Walls(m, {-0.3f, 0.03f, 0.4f},
          {.size = {1.8f, 1.3f, 1.4f}, .wall = Blue, .floors = 2, .columns = 3, .frame = Paper});
    // The cornice covers the joint: it spans 1.28 to 1.36, while the walls end at 1.33 and the
    // roof starts at 1.35.
    m.Paint(Paper).Box({-0.3f, 1.28f, 0.4f}, {1.9f, 0.08f, 1.5f});
    m.Paint(Red).HipRoof({-0.3f, 1.35f, 0.4f}, {2.05f, 0.6f, 1.65f}, 0.5f);
    Chimney(m, {-0.8f, 1.6f, 0.65f}, 0.45f);
    Deck(m, {-0.45f, 0.04f, -0.55f}, {1.5f, 0.5f});
    m.Paint(Red).Box({-0.45f, 0.66f, -0.52f}, {1.6f, 0.08f, 0.52f}).Paint(Paper);
    // The posts end at 0.66, where the porch roof begins, and are coloured by the paint set at the
    // end of the line above.
    for (const float x : {-1.15f, -0.6f, 0.0f}) Stalk(m, {{x, 0.08f, -0.72f}, {x, 0.66f, -0.72f}}, 0.035f);
    Door(m, {-0.3f, 0.1f, -0.35f}, {0.3f, 0.48f}, Yellow);
    {
        // The braces around the lookout end its frame, so the path, anchor, flag and dinghy
        // afterwards are placed on the lot again.
        const auto lookout = m.At({0.78f, 0.03f, -0.1f});
        Rounded(m.Paint(Paper), {0, 0, 0}, {0.86f, 1.95f, 0.86f}, 0.22f);
        EachWall(m, {0, 0, 0}, {0.86f, 0, 0.86f}, [&](int, float) {
            for (const float y : {0.45f, 1.0f, 1.55f}) Porthole(m, {0, y, 0}, 0.11f, Gold);
        });
        m.Paint(Navy).Box({0, 1.92f, 0}, {1.12f, 0.08f, 1.12f});
        Railing(m, {0, 2.0f, 0}, {1.02f, 1.02f}, Paper);
        m.Paint(Glass, 0.5f).Cylinder({0, 2.0f, 0}, 0.3f, 0.42f, -1, 8);
        m.Paint(Red).Cylinder({0, 2.4f, 0}, 0.46f, 0.36f, 0.02f, 8);
        // The telescope starts inside the glass, which has a radius of 0.3, and rises outwards
        // past the railing at z -0.51.
        Stalk(m.Paint(Gold, 0.3f), {{0.1f, 2.2f, -0.25f}, {0.3f, 2.36f, -0.68f}}, 0.055f);
    }
    Footpath(m, {-0.3f, 0, -0.8f}, 0.62f, 0.36f);
    Anchor(m, {0.45f, 0.04f, -1.08f});
    Flag(m, {-1.25f, 0.04f, -1.15f}, 1.3f, Yellow);
    Dinghy(m, {1.05f, 0.05f, 0.9f}, 80, Teal);
}

}  // namespace

void RegisterSeasideHousesModels() {
    // The second value is the footprint, and the lawn of each house is 0.1 smaller both ways. The
    // builders are local to this namespace block, so this list is how they are reached from
    // outside.
    AddModels({
        {"Beachhut", {2, 2}, Beachhut},
        {"Duplex", {3, 2}, Duplex},
        {"Boathouse", {3, 2}, Boathouse},
        {"Apartments", {3, 3}, Apartments},
        {"Captain", {3, 3}, Captain},
    });
}

}  // namespace Velmora
