// The seaside town's houses of four and five stars.

#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

void Lofts(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    // The roof bays take their position and the width they spread over from these two values. The
    // cornices, door, balconies and hoist use fixed numbers that match them.
    const Vector3 place(-0.2f, 0.03f, 0.25f), size(3.0f, 2.0f, 1.8f);
    m.Paint(Terracotta).Box(place, size);
    EachWall(m, place, size, [&](int side, float width) {
        for (const float x : Spread(side % 2 ? 3 : 6, width - 0.1f)) {
            for (const float y : {0.14f, 0.8f, 1.42f}) ArchWindow(m, {x, y, 0}, {0.28f, 0.42f}, Cream);
        }
    });
    // The bands are 0.08 larger than the walls both ways, so they stand out by 0.04. The lower one
    // fits between the window rows, which end at 0.59 and begin again at 0.83.
    for (const float y : {0.66f, 1.98f}) m.Paint(Cream).Box({-0.2f, y, 0.25f}, {3.08f, 0.08f, 1.88f});
    // Three saw-tooth bays, each 1.0 wide, fill the 3.0 of the building. A bay's frame ends with
    // its pass, so the next one starts from the model's centre again.
    for (const float x : Spread(3, size.x)) {
        const auto bay = m.At({place.x + x, 2.05f, place.z});
        // Outlines in x and y, which Slab gives a thickness along z. The tooth rises gently from
        // the left and falls steeply on the right; the slope covers the long side and the skylight
        // the steep one. All three list their points clockwise.
        const std::vector<Vector2> tooth = {{-0.5f, 0}, {0.32f, 0.55f}, {0.5f, 0}};
        const std::vector<Vector2> slope = {
            {-0.55f, -0.02f}, {-0.55f, 0.06f}, {0.36f, 0.66f}, {0.36f, 0.56f}};
        const std::vector<Vector2> skylight = {{0.3f, 0.5f}, {0.36f, 0.5f}, {0.51f, 0.05f}, {0.45f, 0.05f}};
        Slab(m.Bevel(0).Paint(Terracotta), {0, 0, 0}, tooth, 1.8f);
        Slab(m.Paint(Glass, 0.5f), {0, 0, 0}, skylight, 1.6f);
        // At 1.96 the roof is thicker than the tooth's 1.8 and overhangs it by 0.08 at each end,
        // while the skylight, at 1.6, stays 0.1 inside.
        Slab(m.Bevel(0.03f).Paint(Teal), {0, 0, 0}, slope, 1.96f);
        // Lies along the top of the slope: it climbs 0.66 - 0.06 = 0.6 over 0.91, which is 33.4
        // degrees, and at x -0.1 it is about 0.357 high. If the outline changes, both the angle
        // and the height have to be worked out again.
        const auto onSlope = m.Tilted({-0.1f, 0.365f, 0}, {0, 0, 33.4f});
        for (const float z : Spread(3, 1.7f)) {
            // The frame and its pane float 0.015 and 0.03 above the slope, so each layer shows
            // over the one below.
            m.Paint(Paper).Plate({0, 0.015f, z}, {0.62f, 0.4f});
            m.Paint(Glass, 0.5f).Plate({0, 0.03f, z}, {0.52f, 0.3f});
        }
    }
    m.Paint(Terracotta).Cylinder({1.6f, 0.03f, 0.9f}, 0.26f, 3.0f, 0.17f, 10);
    for (const float y : {2.55f, 2.95f}) m.Paint(Cream).Cylinder({1.6f, y, 0.9f}, 0.21f, 0.12f, -1, 10);
    Door(m, {-0.2f, 0.04f, -0.68f}, {0.76f, 0.54f}, Teal);
    for (const float x : {-1.17f, 0.77f}) {
        for (const float y : {0.72f, 1.32f}) Balcony(m, {x, y, -0.65f}, 0.9f, Navy);
    }
    // The hoist still holds a sack of coffee.
    m.Paint(Yellow).Beam({-0.2f, 1.92f, -0.6f}, {-0.2f, 2.1f, -1.3f}, 0.11f);
    // The rope hangs at z -1.22, near the beam's outer end at -1.3. The beam is about 2.08 high
    // there, so the rope's top at 2.05 is inside it.
    Stalk(m.Paint(Ink), {{-0.2f, 1.4f, -1.22f}, {-0.2f, 2.05f, -1.22f}}, 0.015f);
    m.Paint(Sand).Ball({-0.2f, 1.05f, -1.22f}, {0.32f, 0.4f, 0.32f}, 8);
    m.Paint(Brown).Box({1.55f, 0.04f, -0.4f}, Vector3(0.36f)).Box({1.6f, 0.04f, 0.05f}, Vector3(0.28f));
    Car(m, {1.1f, 0.05f, -1.18f}, 90, Yellow);
    Hedge(m, {-1.25f, 0.04f, -1.25f}, {1.0f, 0.2f}, 0.22f);
}

// Steps back from the sea, so that every floor has a terrace.
void Condo(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Sand);
    // All three values carry over from floor to floor. Five passes take the depth from 2.2 down to
    // 1.0 and the width from 2.4 to 1.84.
    float y = 0.04f, depth = 2.2f, width = 2.4f;
    for (const Color& shade : {Coral, Yellow, Coral, Yellow, Coral}) {
        // Half the depth is taken off 1.2, so the back wall stays at z 1.2 while the front
        // retreats from -1.0 to 0.2.
        const Vector3 place(0, y, 1.2f - depth / 2);
        Rounded(m.Paint(Teal, 0.4f), place, {width, 0.42f, depth}, 0.35f);
        m.Bevel(0).Paint(Paper);
        EachWall(m, place, {width, 0, depth}, [&](int, float length) {
            // The posts keep 0.35 away from both ends of the wall, which is the radius of the
            // rounded corners.
            for (const float x : {0.35f - length / 2, length / 2 - 0.35f})
                m.Box({x, 0, 0}, {0.08f, 0.42f, 0.05f});
        });
        Rounded(m, place + Up * 0.42f, {width + 0.24f, 0.16f, depth + 0.24f}, 0.45f);
        // One storey is 0.42 of glass and 0.16 of slab. Raising y here, before the furniture is
        // placed, puts that furniture on top of the slab just built.
        y += 0.58f;
        for (const float x : {-0.3f, 0.3f}) {
            // The top floor, with a depth of 1.0, is left out, because no floor stands behind it
            // and its roof holds the pool. On the others z is 0.12 behind the front wall, well
            // before the next floor's wall, which is 0.3 back.
            if (depth > 1.1f) Lounger(m, {x * width, y - 0.02f, 1.32f - depth}, x < 0 ? -90 : 90, shade);
        }
        if (depth > 1.1f) Hedge(m, {0, y - 0.02f, 1.24f - depth}, {0.5f, 0.16f}, 0.14f);
        depth -= 0.3f;
        width -= 0.14f;
    }
    // After the loop y is 0.04 + 5 * 0.58 = 2.94, the level of the top roof, so the pool and
    // parasol follow if the number of floors changes.
    Pool(m, {-0.25f, y, 0.7f}, {1.3f, 0.95f}, 0.35f);
    Parasol(m, {0.68f, y, 0.7f}, Coral);
    Door(m, {0, 0.04f, -1.0f}, {0.4f, 0.36f}, Coral);
    for (const float x : {-1.12f, 1.06f}) CoconutPalm(m, {x, 0.04f, -1.16f}, 0.95f);
}

void Estate(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f);
    // Builds the main house and both wings. Front and side columns are given separately because
    // the wings are narrow and deep: 2 by 4, against 4 by 2 for the main house.
    const auto block = [&](const Vector3& place, const Vector3& size, int columns, int sideColumns) {
        m.Paint(Yellow).Box(place, size);
        m.Paint(Paper).Box(place + Up * size.y, {size.x + 0.12f, 0.09f, size.z + 0.12f});
        EachWall(m, place, size, [&](int side, float width) {
            for (const float x : Spread(side % 2 ? sideColumns : columns, width - 0.1f)) {
                // Rows are added while they fit below the cornice: three at a height of 2.0,
                // starting at 0.18, 0.83 and 1.48, and two at 1.35.
                for (float y = 0.18f; y < size.y - 0.4f; y += 0.65f) ArchWindow(m, {x, y, 0}, {0.22f, 0.4f});
            }
        });
    };
    block({0, 0.03f, 1.05f}, {1.9f, 2.0f, 1.3f}, 4, 2);
    m.Paint(Blue).Box({0, 2.12f, 1.05f}, {2.06f, 0.45f, 1.46f}, 0.62f);
    m.Paint(Paper).Cylinder({0, 2.55f, 1.05f}, 0.3f, 0.32f, -1, 8);
    // The bevel is switched off for the dome and set back to 0.03 afterwards, so the flag and
    // wings are built with the usual edges.
    m.Bevel(0).Paint(Gold, 0.25f).Dome({0, 2.86f, 1.05f}, 0.36f, 0.36f, 10).Bevel(0.03f);
    Flag(m, {0, 3.15f, 1.05f}, 0.5f, Red);
    for (const float side : {-1.0f, 1.0f}) {
        block({side * 1.35f, 0.03f, 0.7f}, {0.85f, 1.35f, 2.1f}, 2, 4);
        m.Paint(Blue).Box({side * 1.35f, 1.47f, 0.7f}, {1.0f, 0.42f, 2.25f}, 0.6f);
        Chimney(m, {side * 1.35f, 1.85f, 1.1f}, 0.25f);
        // Both passes together give four columns. They end at 1.4, inside the gable that starts at
        // 1.36, and leave the middle open for the door.
        for (const float x : {0.2f, 0.52f})
            Stalk(m.Paint(Paper), {{side * x, 0.05f, 0.02f}, {side * x, 1.35f, 0.02f}}, 0.07f);
        Hedge(m, {side * 1.2f, 0.04f, -1.78f}, {1.3f, 0.2f}, 0.24f);
        m.Paint(Paper).Box({side * 0.48f, 0.04f, -1.78f}, {0.2f, 0.45f, 0.2f});
        m.Paint(Gold, 0.25f).Ball({side * 0.48f, 0.48f, -1.78f}, Vector3(0.16f), 6);
        for (const float z : {-0.75f, -1.3f})
            m.Paint(DarkLeaf).Ball({side * 1.6f, 0.02f, z}, {0.32f, 0.85f, 0.32f}, 8);
    }
    FrontGable(m, {0, 1.36f, 0.2f}, {1.25f, 0.34f, 0.5f}, Paper, Blue);
    Door(m, {0, 0.06f, 0.37f}, {0.4f, 0.58f}, Red);
    // The round drive is 0.05 thick and the straight one 0.045, so their tops don't coincide where
    // they cross.
    m.Paint(Cream)
        .Cylinder({0, 0.02f, -0.65f}, 1.05f, 0.05f, -1, 18)
        .Box({0, 0.02f, -0.8f}, {0.76f, 0.045f, 2.25f});
    Pool(m, {0, 0.08f, -0.7f}, {0.9f, 0.9f}, 0.43f);
    m.Paint(Paper).Cylinder({0, 0.1f, -0.7f}, 0.05f, 0.3f, 0.2f, 8);
    m.Paint(Sky).Ball({0, 0.38f, -0.7f}, {0.14f, 0.34f, 0.14f}, 6);
    // Stands in the middle of the drive's ring, about 0.75 from its centre, between the pool's
    // edge and the rim at 1.05.
    Car(m, {0.74f, 0.07f, -0.75f}, 10, Red);
}

// Slim on a wide foot, so that the lots behind it stay in sight. Each floor is turned a little further.
void Skytower(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    Rounded(m.Paint(Navy, 0.3f), {0, 0.04f, 0.15f}, {3.2f, 0.56f, 3.0f}, 0.6f);
    EachWall(m, {0, 0.04f, 0.15f}, {3.2f, 0, 3.0f}, [&](int, float) {
        // The windows spread over 1.8 and not over the whole wall: with corners rounded by 0.6,
        // the shorter sides of 3.0 are flat for just 1.8.
        for (const float x : Spread(4, 1.8f)) ArchWindow(m, {x, 0.04f, 0}, {0.28f, 0.42f}, Gold, Lamplight);
    });
    Rounded(m.Paint(Paper), {0, 0.6f, 0.15f}, {3.4f, 0.12f, 3.2f}, 0.7f);
    // The grass reaches 0.74, slightly above the slab's top at 0.72, and leaves a pale rim around
    // it.
    Rounded(m.Paint(Grass), {0, 0.66f, 0.15f}, {3.15f, 0.08f, 2.95f}, 0.6f);
    Pool(m, {0, 0.73f, -0.95f}, {1.9f, 0.6f}, 0.28f);
    for (const float x : {-1.25f, 1.25f}) {
        CoconutPalm(m, {x, 0.73f, -0.8f}, 0.85f);
        Bush(m, {x * 0.95f, 0.75f, 1.25f}, 0.36f);
        Hedge(m, {x * 0.9f, 0.04f, -1.72f}, {1.1f, 0.2f}, 0.2f);
    }
    m.Paint(Red).Box({0, 0.04f, -1.62f}, {0.7f, 0.03f, 0.56f});
    float y = 0.72f, width = 1.7f;
    // Eight yaws spread over 80 degrees around a middle of 35. Each floor gets a fresh frame from
    // its own yaw, so the turns don't add up.
    for (const float yaw : Spread(8, 80)) {
        const auto floor = m.At({0, y, 0.4f}, yaw + 35);
        // The glass grows paler with height, from no lightening at the bottom to 3.15 * 0.1 =
        // 0.315 on the eighth floor. The 0.72 has to equal the starting y, or the lowest floor is
        // no longer plain blue.
        Rounded(m.Paint(Lightened(Blue, (y - 0.72f) * 0.1f), 0.4f), {0, 0, 0}, {width, 0.36f, width}, 0.25f);
        Rounded(m.Paint(Paper), {0, 0.36f, 0}, {width + 0.16f, 0.09f, width + 0.16f}, 0.3f);
        // The glass of 0.36 and the slab of 0.09 make one storey of 0.45, so the next floor stands
        // right on the slab.
        y += 0.45f;
        width -= 0.06f;
    }
    // The crown is stacked from the y left by the loop, 0.72 + 8 * 0.45 = 4.32, and so rises with
    // the tower. The mast on top takes the gold of the cone below it.
    m.Paint(Gold, 0.25f).Cylinder({0, y, 0.4f}, 0.52f, 0.1f, -1, 12);
    m.Paint(Navy, 0.3f).Cylinder({0, y + 0.1f, 0.4f}, 0.4f, 0.2f, -1, 12);
    m.Paint(Gold, 0.25f).Cylinder({0, y + 0.3f, 0.4f}, 0.5f, 0.2f, 0.1f, 12);
    m.Cylinder({0, y + 0.48f, 0.4f}, 0.08f, 0.45f, 0.01f, 6);
}

}  // namespace

void RegisterSeasideResidencesModels() {
    AddModels({
        {"Lofts", {4, 3}, Lofts},
        {"Condo", {3, 3}, Condo},
        {"Estate", {4, 4}, Estate},
        {"Skytower", {4, 4}, Skytower},
    });
}

}  // namespace Velmora
