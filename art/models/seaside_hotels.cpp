// Where the seaside town's guests stay.

#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

// Lays out the ground, then the long block, then the parking bays, and leaves the sign for last
// because the frame opened for it lasts to the end of the function.
void Motel(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Grey);
    const Vector3 place(0, 0.03f, 0.42f), size(2.6f, 0.72f, 0.8f);
    m.Paint(Cream).Box(place, size);
    const Color doors[] = {Teal, Yellow, Coral};
    // Wall 0 is the front, and odd walls are the short ends, which get one window instead of
    // three. The room counter starts afresh for each wall and advances on the front alone, so the
    // three door colours are enough. Asking Spread for more rooms there would read past the array.
    EachWall(m, place, size, [&](int side, float width) {
        int room = 0;
        for (const float x : Spread(side % 2 ? 1 : 3, width)) {
            if (side == 0) Door(m, {x - 0.2f, 0.01f, 0}, {0.24f, 0.46f}, doors[room++]);
            WallWindow(m, {side == 0 ? x + 0.19f : x, 0.26f, 0}, {0.28f, 0.24f}, Teal);
        }
    });
    // The gables start at 0.74, just inside the block whose top is 0.03 + 0.72 = 0.75, so no gap
    // shows. Their depth of 0.86 around z 0.38 brings them to -0.05, which is 0.07 ahead of the
    // front wall at 0.02.
    for (const float x : Spread(3, size.x))
        FrontGable(m, {x, 0.74f, 0.38f}, {0.7f, 0.2f, 0.86f}, Cream, Orange);
    for (const float x : {-1.25f, -0.55f, 0.15f}) m.Paint(Paper).Plate({x, 0.06f, -0.55f}, {0.04f, 0.7f});
    // The cars stand midway between the painted lines: -0.9 lies between -1.25 and -0.55, and -0.2
    // between -0.55 and 0.15.
    Car(m, {-0.9f, 0.05f, -0.55f}, 180, Pink);
    Car(m, {-0.2f, 0.05f, -0.55f}, 180, Teal);
    // A bed on the sign, to be seen from both sides.
    const auto sign = m.At({0.95f, 0.04f, -0.62f});
    // From here on coordinates are relative to the foot of the sign, because the object returned
    // by At is held in a variable until the function ends. Anything meant for the motel itself has
    // to go above it.
    m.Paint(Grass).Cylinder({0, 0, 0}, 0.26f, 0.06f, -1, 10);
    Stalk(m.Paint(Paper), {{0, 0, 0}, {0, 1.2f, 0}}, 0.045f);
    m.Paint(Teal).Box({0, 1.1f, 0}, {0.84f, 0.54f, 0.1f});
    // The pieces of the bed are 0.14 and 0.15 deep and pass right through the 0.1 board, so one
    // box shows on both faces, standing out by 0.02 or 0.025.
    m.Bevel(0).Paint(Paper).Box({0, 1.26f, 0}, {0.6f, 0.06f, 0.14f});
    m.Box({-0.29f, 1.19f, 0}, {0.06f, 0.36f, 0.15f}).Box({0.29f, 1.19f, 0}, {0.06f, 0.22f, 0.15f});
    m.Box({-0.17f, 1.34f, 0}, {0.13f, 0.09f, 0.14f}).Paint(Red).Box({0.09f, 1.32f, 0}, {0.33f, 0.12f, 0.14f});
    StarSign(m, {0, 1.78f, 0.05f}, 0.2f, Yellow);
}

void Hostel(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Sand);
    Deck(m, {-0.35f, 0.05f, 0.2f}, {2.1f, 2.2f});
    FrontGable(m, {-0.35f, 0.3f, 0.45f}, {1.8f, 1.75f, 1.5f}, Teal, Orange);
    m.Paint(Teal).Box({-0.35f, 0.1f, 0.45f}, {1.8f, 0.24f, 1.5f});
    m.Paint(Brown).Box({-0.35f, 2.08f, 0.45f}, {0.14f, 0.12f, 1.85f});
    // The walls are taken as 1.5 apart, narrower than the 1.8 wide gable, because its sides slope
    // inwards. Windows placed on the full width would hang in the air.
    EachWall(m, {-0.35f, 0.1f, 0.45f}, {1.5f, 0, 1.5f}, [&](int side, float) {
        // The sloping sides get two dormers each and leave early. In a wall's frame positive z
        // runs into the house, so a dormer 0.52 deep centred on 0.26 starts at the wall plane and
        // ends inside the roof, while its lid reaches 0.06 further out.
        if (side % 2) {
            for (const float x : {-0.38f, 0.38f}) {
                m.Paint(Teal).Box({x, 0.62f, 0.26f}, {0.44f, 0.42f, 0.52f});
                m.Paint(Paper).Box({x, 1.02f, 0.26f}, {0.54f, 0.07f, 0.64f});
                Porthole(m, {x, 0.84f, 0}, 0.1f);
            }
            return;
        }
        Door(m, {0, 0.02f, 0}, {0.3f, 0.5f}, Orange);
        for (const float x : {-0.45f, 0.45f}) Porthole(m, {x, 0.36f, 0}, 0.11f);
        ArchWindow(m, {0, 0.92f, 0}, {0.36f, 0.5f});
        Balcony(m, {0, 0.76f, 0}, 1.0f, Coral);
    });
    const Color boards[] = {Red, Yellow, Blue};
    int next = 0;
    for (const float x : Spread(3, 0.9f)) Surfboard(m, {x - 0.95f, 0.04f, -1.15f}, 0.85f, boards[next++]);
    CoconutPalm(m, {1.0f, 0.04f, 0.95f}, 1.4f);
    // The van has its own turned frame up to the end of the function, and the board on its roof is
    // placed inside that frame too.
    const auto van = m.At({0.85f, 0.05f, -1.0f}, 65);
    m.Bevel(0.06f).Paint(Orange).Box({0, 0.06f, 0}, {0.44f, 0.24f, 0.86f});
    m.Paint(Paper).Box({0, 0.26f, 0}, {0.43f, 0.24f, 0.84f}).Bevel(0).Paint(Glass, 0.5f);
    // One glass box runs lengthwise and three run crosswise through the cabin. Each is 0.01 larger
    // than the cabin in one direction, so 0.005 of glass shows on either side as windows. They
    // take their paint from the end of the line above.
    m.Box({0, 0.32f, 0}, {0.32f, 0.11f, 0.85f});
    for (const float z : Spread(3, 0.72f)) m.Box({0, 0.32f, z}, {0.44f, 0.11f, 0.18f});
    for (const float z : {-0.25f, 0.25f}) m.Paint(Ink).Box({0, 0, z}, {0.46f, 0.14f, 0.15f});
    // A quarter turn about x lays the upright board flat. It then runs along z from -0.42 to about
    // 0.43, which centres it on the roof, whose top is at 0.5.
    const auto rack = m.Tilted({0, 0.53f, -0.42f}, {90, 0, 0});
    Surfboard(m, {0, 0, 0}, 0.85f, Pink);
}

// Two whorls of six petals around a yellow heart. The lean serves both as the tilt of the petals
// and as the yaw of their whorl: 62 - 28 = 34 degrees is about half of the 60 between petals, so
// the outer ones show in the gaps of the inner, paler ones.
void Lotus(ModelBuilder& m, const Vector3& place) {
    m.Paint(Yellow).Ball(place + Up * 0.1f, Vector3(0.34f), 8);
    for (const float lean : {28.0f, 62.0f}) {
        const auto whorl = m.At(place, lean);
        Ring(m, {0, 0, 0}, 6, [&](int) {
            const auto petal = m.Tilted({0, 0, 0.08f}, {lean, 0, 0});
            m.Paint(lean < 45 ? Lightened(Pink, 0.35f) : Pink).Ball({0, 0, 0}, {0.36f, 0.72f, 0.14f}, 7);
        });
    }
}

void Spa(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Cream);
    // Builds one block with its roof and windows, and is used for the middle hall and both wings.
    // The columns count applies to all four walls.
    const auto hall = [&](const Vector3& place, const Vector3& size, int columns) {
        m.Paint(Mint).Box(place, size);
        FlatRoof(m, place + Up * size.y, {size.x + 0.14f, size.z + 0.14f}, Paper);
        EachWall(m, place, size, [&](int, float width) {
            for (const float x : Spread(columns, width - 0.1f)) {
                // The number of window rows follows from the height. At 1.9 the limit is 1.5 and
                // the rows start at 0.14, 0.76 and 1.38; at 1.28 the limit is 0.88 and only the
                // first two fit.
                for (float y = 0.14f; y < size.y - 0.4f; y += 0.62f) ArchWindow(m, {x, y, 0}, {0.26f, 0.42f});
            }
        });
    };
    hall({0, 0.03f, 0.5f}, {1.5f, 1.9f, 1.5f}, 3);
    m.Paint(Leaf).Cylinder({0, 2.06f, 0.5f}, 0.66f, 0.06f, -1, 12);
    Lotus(m, {0, 2.1f, 0.5f});
    // Set 0.03 ahead of the wall at z -0.25, since the hall has already put a window in its middle
    // column there.
    Door(m, {0, 0.04f, -0.28f}, {0.36f, 0.54f}, Purple);
    Footpath(m, {0, 0, -0.4f}, 1.0f, 0.44f);
    for (const float side : {-1.0f, 1.0f}) {
        hall({side * 1.25f, 0.03f, 0.6f}, {1.05f, 1.28f, 1.15f}, 2);
        m.Bevel(0).Paint(Lilac, 0.15f).Dome({side * 1.25f, 1.45f, 0.6f}, 0.48f, 0.5f, 14);
        m.Paint(Gold, 0.25f).Ball({side * 1.25f, 1.92f, 0.6f}, Vector3(0.13f), 6);
        // This frame ends with each pass of the loop, so the second wing and bath are again
        // measured from the centre of the model.
        const auto bath = m.At({side * 1.05f, 0.04f, -0.72f});
        m.Bevel(0.03f).Paint(side < 0 ? Brown : Paper).Cylinder({0, 0, 0}, 0.6f, 0.2f, -1, 14);
        // The water reaches 0.1 + 0.115 = 0.215, just above the tub's own top at 0.2, which would
        // otherwise hide it.
        m.Paint(Shallows, 0.4f).Cylinder({0, 0.1f, 0}, 0.5f, 0.115f, -1, 14);
        m.Paint(Peach).Ball({side * 0.2f, 0.19f, 0.2f}, Vector3(0.17f), 7);
        m.Paint(Paper).Ball({side * 0.2f, 0.29f, 0.21f}, {0.18f, 0.14f, 0.18f}, 6);
        m.Ball({-0.2f, 0.15f, -0.1f}, Vector3(0.18f), 6).Ball({-0.08f, 0.16f, -0.2f}, Vector3(0.13f), 6);
    }
}

void Marina(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    // Leaves a stone quay 0.07 wide all round, as 3.9 - 3.76 = 0.14 is shared by two sides.
    Rounded(m.Paint(Water, 0.4f), {0, 0.02f, 0}, {3.76f, 0.05f, 2.76f}, 0.2f);
    Deck(m, {0, 0.08f, -1.2f}, {3.6f, 0.36f});
    Deck(m, {-0.3f, 0.08f, -0.8f}, {0.5f, 0.45f});
    Dinghy(m, {1.2f, 0.06f, -0.8f}, 0, Yellow);
    Dinghy(m, {-1.2f, 0.06f, -0.8f}, 180, Coral);
    // All that follows is placed relative to the ship, so moving this point moves hull, decks,
    // funnels and flag together.
    const auto liner = m.At({0, 0.04f, 0.35f});
    Hull(m.Paint(Red), {0, 0, 0}, {3.6f, 0.18f, 1.74f});
    Hull(m.Paint(Navy), {0, 0.18f, 0}, {3.7f, 0.56f, 1.8f});
    Hull(m.Paint(Paper), {0, 0.74f, 0}, {3.8f, 0.1f, 1.88f});
    Hull(m.Paint(Sand), {0, 0.8f, 0}, {3.6f, 0.05f, 1.72f});
    // Two turns of the ring put the same row on both flanks. The z of -0.9 is half the navy hull's
    // width of 1.8 and has to change with it.
    Ring(m, {-0.4f, 0, 0}, 2, [&](int) {
        for (const float x : Spread(6, 2.2f)) Porthole(m, {x, 0.5f, -0.9f}, 0.08f, Gold);
    });
    Door(m, {-0.3f, 0.1f, -0.93f}, {0.5f, 0.52f}, Red);
    Vector3 place(-0.35f, 0.84f, 0), size(2.6f, 0.44f, 1.45f);
    for (int deck = 0; deck < 3; ++deck) {
        Rounded(m.Paint(Paper), place, size, 0.3f);
        m.Bevel(0).Paint(Glass, 0.5f);
        // Each box spans the whole deck and sticks out 0.015 on both flanks, making two windows at
        // once. Higher decks are shorter and get fewer: 6, 5, then 4.
        for (const float x : Spread(6 - deck, size.x - 0.55f))
            m.Box(place + Vector3(x, 0.14f, 0), {0.24f, 0.2f, size.z + 0.03f});
        // The glass at the ends is 0.62 narrower than the deck, which keeps it clear of the two
        // rounded corners of 0.3.
        m.Box(place + Up * 0.14f, {size.x + 0.03f, 0.2f, size.z - 0.62f});
        Rounded(m.Paint(deck < 2 ? Blue : Paper), place + Up * size.y, {size.x + 0.2f, 0.07f, size.z + 0.2f},
                0.38f);
        // Moves up by a deck and its 0.07 roof. The step after the last deck matters too: place.y
        // ends at 0.84 + 3 * 0.51 = 2.37, the top of the upper roof, and the funnels are set from
        // it.
        place += Vector3(-0.04f, size.y + 0.07f, 0);
        size -= Vector3(0.36f, 0, 0.18f);
    }
    for (const float x : {-0.85f, -0.1f}) {
        const auto funnel = m.Tilted({x, place.y - 0.05f, 0}, {0, 0, 8});
        m.Paint(Red).Cylinder({0, 0, 0}, 0.27f, 0.55f, 0.25f, 12);
        m.Paint(Ink).Cylinder({0, 0.53f, 0}, 0.255f, 0.16f, -1, 12);
    }
    Parasol(m, {1.3f, 0.85f, 0}, Yellow);
    Flag(m, {-1.8f, 0.84f, 0}, 0.5f, Red);
}

void Resort(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Sand);
    const auto lodge = [&](const Vector3& place, const Vector3& size, int columns) {
        m.Paint(Coral).Box(place, size);
        EachWall(m, place, size, [&](int side, float width) {
            // A height of 2.4 gives four rows, from 0.12 to 1.86, and 1.8 gives three. The test on
            // y below keeps balconies off the ground floor.
            for (float y = 0.12f; y < size.y - 0.4f; y += 0.58f) {
                for (const float x : Spread(side % 2 ? 2 : columns, width - 0.1f))
                    ArchWindow(m, {x, y, 0}, {0.26f, 0.38f});
                if (side == 0 && y > 0.5f) Balcony(m, {0, y - 0.08f, 0}, width - 0.1f, Paper);
            }
        });
        m.Paint(Straw).Box(place + Up * size.y, {size.x + 0.34f, 0.26f, size.z + 0.34f}, 0.62f);
        m.Paint(Lightened(Straw, 0.15f))
            .HipRoof(place + Up * (size.y + 0.24f), {size.x * 0.9f, 0.48f, size.z * 0.9f}, 0.1f);
    };
    lodge({0, 0.03f, 1.1f}, {1.4f, 2.4f, 1.25f}, 3);
    for (const float side : {-1.0f, 1.0f}) {
        lodge({side * 1.22f, 0.03f, 1.0f}, {1.05f, 1.8f, 1.1f}, 2);
        CoconutPalm(m, {side * 1.5f, 0.04f, -0.25f}, 1.5f);
        for (const float z : {-0.7f, -1.0f})
            Lounger(m, {side * 1.52f, 0.04f, z}, side * 90, side < 0 ? Paper : Pink);
    }
    Pool(m, {0, 0.04f, -0.85f}, {2.4f, 1.7f}, 0.7f);
    m.Paint(Sand).Cylinder({-0.4f, 0.08f, -0.85f}, 0.3f, 0.08f, 0.22f, 10);
    CoconutPalm(m, {-0.4f, 0.14f, -0.85f}, 0.95f);
    Parasol(m, {1.52f, 0.04f, -1.55f}, Teal);
    Parasol(m, {-1.52f, 0.04f, -1.55f}, Red);
    // The slide's points run steadily downhill from 1.3 to 0.16, and the last one lies over the
    // pool, which spans z -1.7 to 0.
    Stalk(m.Paint(Yellow),
          {{0.45f, 1.3f, 0.3f}, {0.85f, 0.95f, -0.05f}, {0.8f, 0.6f, -0.45f}, {0.4f, 0.16f, -0.75f}}, 0.11f);
    const auto afloat = m.Tilted({0.45f, 0.11f, -1.25f}, {90, 0, 0});
    LifeRing(m, {0, 0, 0}, 0.17f);
}

}  // namespace

void RegisterSeasideHotelsModels() {
    // Each entry pairs a name with a footprint and the function that builds it. Every builder's
    // lawn is 0.1 smaller than its footprint, as 2.9 by 1.9 for {3, 2}, so the two have to be
    // changed together.
    AddModels({
        {"Motel", {3, 2}, Motel},
        {"Hostel", {3, 3}, Hostel},
        {"Spa", {4, 3}, Spa},
        {"Marina", {4, 3}, Marina},
        {"Resort", {4, 4}, Resort},
    });
}

}  // namespace Velmora
