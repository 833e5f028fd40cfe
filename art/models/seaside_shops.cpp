// The seaside town's smaller businesses. Each shows its trade as one large thing on its roof.

#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

void Icecream(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    // The frame holds for as long as this variable lives, so the name matters although nothing
    // reads it. All that follows is measured from the parlour, not from the lawn.
    const auto parlour = m.At({-0.08f, 0.03f, 0.12f});
    Rounded(m.Paint(Mint), {0, 0, 0}, {1.15f, 0.72f, 1.15f}, 0.25f);
    // Side 0 faces the front, towards -z, and side 2 the back. The early return gives the back
    // wall a door instead of a window, which leaves a window for serving above the stools.
    EachWall(m, {0, 0, 0}, {1.15f, 0, 1.15f}, [&](int side, float) {
        if (side == 2) return Door(m, {0, 0.01f, 0}, {0.28f, 0.48f}, Pink);
        WallWindow(m, {0, 0.28f, 0}, {0.56f, 0.28f}, Paper);
    });
    Canopy(m, {0, 0.68f, 0}, 0.78f, 0.4f, Pink);
    m.Paint(Straw).Cylinder({0, 0.9f, 0}, 0.07f, 0.6f, 0.29f, 10);
    // A ball is placed by its lowest point. These two scoops start at 1.42 and sink 0.08 into the
    // cone, which ends at 0.9 + 0.6 = 1.5. The third starts at 1.68, inside their tops at 1.84.
    m.Paint(Cream).Ball({-0.13f, 1.42f, -0.05f}, Vector3(0.42f), 10);
    m.Paint(Brown).Ball({0.15f, 1.42f, 0.05f}, Vector3(0.42f), 10);
    m.Paint(Pink).Ball({0, 1.68f, 0}, Vector3(0.42f), 10);
    m.Paint(Red, 0.2f).Ball({0, 2.07f, 0}, Vector3(0.13f), 6);
    for (const float x : {-0.3f, 0.0f, 0.3f}) m.Paint(Coral).Cylinder({x, 0, -0.82f}, 0.05f, 0.2f, 0.09f, 7);
    Bush(m, {0.75f, 0.02f, -0.8f}, 0.24f);
}

void Surfshop(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Sand);
    // The box and the decoration of its walls share these numbers. The awning, the roof and the
    // wave carry their own and have to be moved along with them.
    const Vector3 place(-0.3f, 0.03f, 0.2f), size(1.9f, 0.85f, 1.15f);
    m.Paint(Yellow).Box(place, size);
    EachWall(m, place, size, [&](int side, float width) {
        if (side == 0) return ShopFront(m, {0, 0.01f, 0}, 1.6f, 0.52f, Brown);
        for (const float x : Spread(side % 2 ? 2 : 3, width - 0.2f)) Porthole(m, {x, 0.48f, 0}, 0.13f, Blue);
    });
    Awning(m, {-0.3f, 0.78f, -0.38f}, 1.75f, Blue);
    FlatRoof(m, {-0.3f, 0.86f, 0.2f}, {2.05f, 1.3f}, Blue);
    {
        // A breaker: convex pieces that lean further and further over.
        const auto wave = m.At({-0.45f, 0.98f, 0.3f});
        const std::vector<Vector2> foot = {{-0.8f, 0}, {-0.62f, 0.45f}, {-0.1f, 0.36f}, {0.7f, 0}};
        const std::vector<Vector2> back = {
            {-0.7f, 0.25f}, {-0.55f, 0.62f}, {-0.25f, 0.86f}, {-0.08f, 0.62f}, {-0.15f, 0.25f}};
        const std::vector<Vector2> lip = {{-0.3f, 0.6f}, {-0.28f, 0.85f}, {0.05f, 0.92f}, {0.32f, 0.72f}};
        m.Bevel(0).Paint(Water, 0.2f);
        // The three pieces overlap, so each is a little less deep than the one before. With equal
        // depths their end faces would lie in one plane and flicker.
        Slab(m, {0, 0, 0}, foot, 0.72f);
        Slab(m, {0, 0, 0}, back, 0.7f);
        Slab(m, {0, 0, 0}, lip, 0.68f);
        for (const float z : Spread(3, 0.75f)) m.Paint(Paper).Ball({0.22f, 0.62f, z}, Vector3(0.32f), 7);
        const auto riding = m.Tilted({0.15f, 0.1f, -0.45f}, {20, 0, -52});
        Surfboard(m, {0, 0, 0}, 1.15f, Red);
    }
    // One colour for each board of the loop below. More boards need more colours here, or the
    // index runs past the end.
    const Color boards[] = {Pink, Teal, Orange};
    int next = 0;
    for (const float z : Spread(3, 1.4f)) {
        const auto rack = m.At({1.1f, 0.04f, z}, -35);
        Surfboard(m, {0, 0, 0}, 1.0f, boards[next++]);
    }
}

// The pin is drawn one unit tall, its head ending at 0.76 + 0.24 = 1, so the scale of the frame is
// also its height.
void Pin(ModelBuilder& m, const Vector3& place, float height) {
    const auto scaled = m.At(place, 0, height);
    const Vector2 body[] = {{0.09f, 0},     {0.155f, 0.18f}, {0.16f, 0.32f},
                            {0.12f, 0.48f}, {0.065f, 0.64f}, {0.07f, 0.84f}};
    m.Paint(Paper, 0.15f).Turned({0, 0, 0}, body, 10).Ball({0, 0.76f, 0}, {0.2f, 0.24f, 0.2f}, 8);
    // The band has to be just wider than the neck: at 0.62 the body's radius is about 0.072 and
    // the band's 0.078. The bevel stays set on the builder, so it is put back for the next shape.
    m.Bevel(0).Paint(Red).Cylinder({0, 0.62f, 0}, 0.078f, 0.1f, 0.074f, 10).Bevel(0.03f);
}

void Bowling(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    const Vector3 place(0, 0.03f, 0.25f), size(3.4f, 0.95f, 1.9f);
    m.Paint(Sky).Box(place, size);
    EachWall(m, place, size, [&](int side, float width) {
        for (const float x : Spread(side % 2 ? 3 : 6, width - 0.2f)) {
            // The front keeps only its outermost portholes, because the shop front is 1.7 wide and
            // covers the middle up to 0.85 on either side.
            if (side > 0 || std::abs(x) > 1) Porthole(m, {x, 0.52f, 0}, 0.14f, Red);
        }
    });
    ShopFront(m, {0, 0.04f, -0.71f}, 1.7f, 0.56f, Red);
    Rounded(m.Paint(Yellow), {0, 0.66f, -0.8f}, {2.0f, 0.12f, 0.7f}, 0.3f);
    FlatRoof(m, {0, 0.96f, 0.25f}, {3.55f, 2.05f}, Red);
    // The roof is a lane.
    m.Paint(Navy)
        .Box({0, 1.08f, 0.25f}, {3.3f, 0.06f, 1.6f})
        .Paint(Straw)
        .Box({0, 1.1f, 0.25f}, {3.3f, 0.07f, 1.3f});
    Pin(m, {-0.55f, 1.16f, 0.25f}, 1.35f);
    // With the pin before them these two make a triangle whose point faces the ball.
    for (const float z : {-0.15f, 0.65f}) Pin(m, {-1.2f, 1.16f, z}, 1.35f);
    m.Paint(Purple, 0.3f).Ball({0.85f, 1.16f, 0.25f}, Vector3(0.95f), 14).Paint(Ink);
    for (const Vector3 turn : {Vector3(-42, -8, 0), Vector3(-42, -48, 0), Vector3(-70, -28, 0)}) {
        // The frame sits at the ball's centre, 1.16 + 0.95 / 2 = 1.635. Each hole is a dark plug
        // from 0.4 to 0.48 along its own direction, so it shows just above the ball's radius of
        // 0.475.
        const auto hole = m.Tilted({0.85f, 1.635f, 0.25f}, turn);
        m.Cylinder({0, 0.4f, 0}, 0.07f, 0.08f, -1, 8);
    }
    Car(m, {1.4f, 0.05f, -1.15f}, 90, Mint);
    Hedge(m, {-1.4f, 0.04f, -1.15f}, {0.8f, 0.22f}, 0.22f);
}

// Its head is towards -z, its claws are raised.
void Lobster(ModelBuilder& m) {
    m.Paint(Red, 0.15f).Ball({0, 0, 0}, {0.6f, 0.52f, 0.95f}, 10);
    // The tail narrows from piece to piece: 0.5, 0.42, 0.34.
    float width = 0.5f;
    for (const float z : {0.45f, 0.66f, 0.85f}) {
        m.Ball({0, 0, z}, {width, width * 0.8f, 0.36f}, 7);
        width -= 0.08f;
    }
    for (const float side : {-1.0f, 1.0f}) {
        // The eyes at the end of the loop leave the paint dark, so the second side needs its red
        // again.
        m.Paint(Red, 0.15f).Ball({side * 0.14f, 0.02f, 1.06f}, {0.32f, 0.12f, 0.36f}, 6);
        for (const float z : {-0.1f, 0.1f, 0.3f})
            Stalk(m, {{side * 0.2f, 0.2f, z}, {side * 0.48f, 0.24f, z}, {side * 0.6f, 0, z}}, 0.035f);
        Stalk(m, {{side * 0.2f, 0.25f, -0.25f}, {side * 0.58f, 0.3f, -0.4f}, {side * 0.68f, 0.55f, -0.5f}},
              0.07f);
        Stalk(m, {{side * 0.06f, 0.4f, -0.3f}, {side * 0.14f, 0.9f, -0.25f}, {side * 0.3f, 1.1f, 0}}, 0.018f);
        for (const float spread : {-20.0f, 20.0f}) {
            // Two fingers make a claw. On the right they tilt by -30 and 10 degrees, on the left
            // by 30 and -10, and the test on the sign gives the thicker one to the 30 degree tilt
            // on both sides, so the claws mirror each other.
            const auto pincer = m.Tilted({side * 0.68f, 0.45f, -0.5f}, {-15, 0, spread - side * 10});
            m.Ball({0, 0, 0}, {spread * side < 0 ? 0.32f : 0.2f, 0.68f, 0.24f}, 8);
        }
        m.Paint(Paper).Ball({side * 0.12f, 0.36f, -0.36f}, Vector3(0.17f), 6);
        m.Paint(Ink).Ball({side * 0.12f, 0.41f, -0.43f}, Vector3(0.08f), 5);
    }
}

void Seafood(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Water);
    // The posts stand on the long edges of the deck, at half its 3.5 by 2.5, and rise above it.
    for (const float x : {-1.75f, -0.6f, 0.6f, 1.75f}) {
        for (const float z : {-1.25f, 1.25f}) Stalk(m.Paint(Wood), {{x, 0.02f, z}, {x, 0.42f, z}}, 0.06f);
    }
    Deck(m, {0, 0.16f, 0}, {3.5f, 2.5f});
    const Vector3 place(-0.45f, 0.22f, 0.3f), size(2.3f, 1.25f, 1.6f);
    m.Paint(Paper)
        .Box(place, size)
        .Paint(Navy)
        .Box(place + Up * 0.62f, {size.x + 0.06f, 0.07f, size.z + 0.06f});
    EachWall(m, place, size, [&](int side, float width) {
        for (const float x : Spread(side % 2 ? 3 : 4, width - 0.2f)) {
            Porthole(m, {x, 0.96f, 0}, 0.11f, Navy);
            // The front has its shop front at this height, so only the other walls get lower
            // windows.
            if (side > 0) ArchWindow(m, {x, 0.14f, 0}, {0.3f, 0.4f}, Navy);
        }
    });
    ShopFront(m, {-0.45f, 0.23f, -0.51f}, 1.9f, 0.52f, Navy);
    Awning(m, {-0.45f, 0.95f, -0.52f}, 2.0f, Red);
    m.Paint(Navy).Box({-0.45f, 1.46f, 0.3f}, {2.6f, 0.32f, 1.9f}, 0.8f);
    for (const float z : {-0.8f, 0.0f, 0.8f}) Parasol(m, {1.3f, 0.22f, z}, z == 0 ? Navy : Red);
    const auto roof = m.At({-0.55f, 1.76f, -0.05f}, 10);
    Lobster(m);
}

void Boutique(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    const Vector3 place(0, 0.03f, 0.1f), size(2.0f, 1.6f, 1.9f);
    Rounded(m.Paint(Lilac), place, size, 0.25f);
    for (const float y : {0.85f, 1.55f}) Rounded(m.Paint(Paper), place + Up * y, {2.12f, 0.09f, 2.02f}, 0.3f);
    const Color dresses[] = {Red, Teal, Purple};
    // Counts on from wall to wall. The front shows two dresses and the other walls three, so the
    // colours don't start afresh at each corner.
    int shown = 0;
    EachWall(m, place, size, [&](int side, float) {
        for (const float x : Spread(3, 1.55f)) {
            ArchWindow(m, {x, 1.04f, 0}, {0.26f, 0.4f});
            // Leaves room for the door. The upper window is already placed by then, so the front
            // keeps all three of those.
            if (side == 0 && std::abs(x) < 0.1f) continue;
            ArchWindow(m, {x, 0.1f, 0}, {0.38f, 0.64f}, Gold, Cream);
            m.Bevel(0).Paint(dresses[shown++ % 3]).Box({x, 0.14f, -0.03f}, {0.28f, 0.26f, 0.1f}, 0.25f);
            m.Box({x, 0.38f, -0.03f}, {0.08f, 0.16f, 0.04f}, 1.9f).Bevel(0.03f);
        }
    });
    Door(m, {0, 0.04f, -0.86f}, {0.32f, 0.54f}, Purple);
    Awning(m, {0, 0.84f, -0.86f}, 0.55f, Purple);
    m.Paint(Pink).Box({0, 0.04f, -1.2f}, {0.5f, 0.03f, 0.46f});
    for (const float x : {-1.1f, 1.1f}) {
        m.Paint(Gold).Box({x, 0.04f, -1.18f}, {0.2f, 0.18f, 0.2f}, 1.3f);
        m.Paint(Leaf).Ball({x, 0.2f, -1.18f}, Vector3(0.36f), 8);
    }
    const auto hat = m.Tilted({0, 1.78f, 0.1f}, {7, 0, 5});
    const Vector2 brim[] = {{0, 0}, {1.2f, 0}, {1.2f, 0.05f}, {0.55f, 0.14f}};
    m.Paint(Yellow).Turned({0, 0, 0}, brim, 20).Bevel(0).Dome({0, 0.3f, 0}, 0.6f, 0.5f, 16);
    // The ribbon does more than decorate: it reaches from 0.1 to 0.34 and closes the gap between
    // the brim, which ends at 0.14, and the crown, which starts at 0.3.
    m.Paint(Red).Cylinder({0, 0.1f, 0}, 0.64f, 0.24f, 0.62f, 16);
    // This frame lies within the hat's, so the bow leans with it.
    const auto bow = m.At({0, 0.12f, 0}, -35);
    for (const float x : {-0.24f, 0.24f}) m.Paint(Pink).Ball({x, 0, -0.68f}, {0.42f, 0.34f, 0.18f}, 8);
    m.Paint(Paper).Ball({0, 0.07f, -0.74f}, Vector3(0.2f), 7);
}

}  // namespace

void RegisterSeasideShopsModels() {
    AddModels({
        {"Icecream", {2, 2}, Icecream},
        {"Surfshop", {3, 2}, Surfshop},
        {"Bowling", {4, 3}, Bowling},
        {"Seafood", {4, 3}, Seafood},
        {"Boutique", {3, 3}, Boutique},
    });
}

}  // namespace Velmora
