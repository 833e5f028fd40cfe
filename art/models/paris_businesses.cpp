/*
 * Builds the shops, the theatres and the restaurant of a Paris street, each recognisable by a
 * large sign or figure. A building starts with its ground plate, then a Wing is stacked from the
 * street upwards, and last come the things on the roof and on the pavement at -z. Roof pieces
 * mostly take their height from Top(), so they follow when a storey changes. Paint and bevel stay
 * set in the shared builder from one call to the next, while a placement holds only as long as its
 * variable lives. The recipes at the end give each building its name and its cells.
 */
#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

void Bistro(ModelBuilder& m) {
    // The plate is 0.1 smaller than the cells of the recipe, here 2 by 2, which leaves a margin of
    // 0.05 on every side. The other buildings keep to the same rule.
    Lawn(m, 1.9f, 1.9f, Stone);
    Wing house(m, {0, 0.17f}, {1.35f, 1.05f}, {3, 2});
    // The order of the calls is the order of the parts from the ground up, so Top() is read only
    // after the roof is on.
    house.Shops(Wine, Red).Storey(Limestone, {}, 0.5f).Cornice().Mansard(Zinc, 0.42f);
    for (const float x : {-0.55f, 0.55f}) CafeTable(m, {x, 0.05f, -0.76f}, Red);
    // A croissant, thickest in its middle.
    const auto roof = m.Tilted(house.Top() + Up * 0.06f, {20, 0, 0});
    for (int i = -3; i <= 3; ++i) {
        // From 0.46 in the middle down to 0.46 - 3 * 0.095 = 0.175 at the two ends.
        const float step = static_cast<float>(i), size = 0.46f - std::abs(step) * 0.095f;
        // Seven pieces on an arc from -81 to 81 degrees. Each is pushed 0.44 outwards in its own
        // turned frame.
        const auto roll = m.Tilted({0, -0.08f, 0}, {0, 0, step * 27});
        // The remainder of a negative odd number is -1, which still counts as true, so both halves
        // get the same stripes.
        Blob(m.Paint(i % 2 ? Orange : Yellow), {0, 0.44f, 0}, {0.36f, size, size});
    }
}

void Patisserie(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Wing house(m, {0, 0.17f}, {1.35f, 1.1f}, {3, 2});
    house.Shops(Pink, Teal).Storey(Cream, {.frame = Pink, .arched = true}, 0.5f).Terrace(Mint);
    for (const float x : {-0.68f, 0.68f}) {  // macarons
        float y = 0.05f;
        for (const Color& color : {x < 0 ? Lilac : Yellow, x < 0 ? Mint : Pink}) {
            // Each macaron is 0.17 high but the next starts 0.15 above it, so they rest in each
            // other.
            m.Paint(color).Ball({x, y, -0.76f}, {0.3f, 0.17f, 0.3f}, 8);
            // The filling is a ring of radius 0.153 around a ball of 0.15, just enough to show.
            Spin(m.Paint(Paper), {x, y, -0.76f}, {{0.153f, 0.07f}, {0.153f, 0.1f}}, 8);
            y += 0.15f;
        }
    }
    // A running height: each tier adds 0.3, less than the 0.31 where its icing ends. After the
    // loop it marks the top of the cake, where the cherry goes.
    Vector3 tier = house.Top();
    for (const float radius : {0.46f, 0.3f}) {
        m.Paint(Pink).Cylinder(tier, radius, 0.26f, -1, 14);
        m.Paint(Paper).Cylinder(tier + Up * 0.22f, radius + 0.025f, 0.09f, -1, 14);
        tier.y += 0.3f;
    }
    for (int i = 0; i < 7; ++i) {
        // Measured from the roof and not from the tier, which has moved on by now. At 0.4 from the
        // middle the berries lie on the lower tier, outside the upper one of 0.3.
        const auto turned = m.At(house.Top(), 360 * static_cast<float>(i) / 7);
        Blob(m.Paint(Red), {0.4f, 0.34f, 0}, Vector3(0.11f), 5);
    }
    m.Paint(Red, 0.3f)
        .Ball(tier, Vector3(0.24f), 9)
        .Paint(DarkLeaf)
        .Beam(tier + Up * 0.2f, tier + Vector3(0.08f, 0.38f, 0), 0.03f);
}

void Crocodile(ModelBuilder& m, const Vector3& place) {
    const auto here = m.At(place);
    m.Paint(Leaf).Cylinder({0.25f, 0, 0}, 0.22f, 0.4f, 0.17f, 9).Ball({0.25f, 0.26f, 0}, Vector3(0.42f), 9);
    for (const float z : {-0.11f, 0.11f}) {
        Blob(m.Paint(Paper), {0.22f, 0.7f, z}, Vector3(0.17f), 7);
        // The pupils sit further out and nearer the snout than the whites, or they would vanish
        // inside them.
        Blob(m.Paint(Ink), {0.18f, 0.72f, z * 1.5f}, Vector3(0.08f), 5);
    }
    for (const float jaw : {-1.0f, 1.0f}) {
        // The snout points to -x, so a negative turn lifts the upper jaw and a positive one drops
        // the lower.
        const auto hinge = m.Tilted({0.2f, 0.42f, 0}, {0, 0, jaw > 0 ? -26 : 8});
        // The upper jaw fills 0 to 0.12 and the lower -0.12 to 0, so both meet at the hinge.
        m.Paint(Leaf).Box({-0.36f, jaw * 0.06f - 0.06f, 0}, {0.72f, 0.12f, 0.28f}).Bevel(0).Paint(Paper);
        // The sign of the jaw turns the teeth round: down from the upper one, up from the lower.
        for (const float x : {-0.64f, -0.5f, -0.36f})
            Slab(m, {x, 0, 0}, {{-0.05f, 0}, {0, -jaw * 0.09f}, {0.05f, 0}}, 0.24f);
        m.Bevel(0.03f);
    }
}

void Puppets(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Sand);
    Wing booth(m, {0, 0.35f}, {1.5f, 0.95f}, {2, 1});
    booth.Entrance(Yellow, {.frame = Red, .arched = true}, 1.25f).Cornice(Red).Hip(Red, 0.35f);
    // Sunk by 0.15, so that the animal comes out of the roof instead of standing on its tip.
    Crocodile(m, booth.Top() - Vector3(0, 0.15f, 0));
    m.Paint(Gold, 0.2f)
        .Box({0, 0.38f, -0.15f}, {1.3f, 0.82f, 0.1f})
        .Paint(Blue)
        .Box({0, 0.04f, -0.24f}, {1.36f, 0.38f, 0.3f});
    // The golden front ends at -0.2; the dark stage lies 0.012 before it to stay visible.
    Patch(m.Paint(Navy), {0, 0.44f, -0.212f}, {1.16f, 0.7f});
    for (const float side : {-1.0f, 1.0f}) {
        // The curtains nearly meet above, at 0.05 from the middle, and are drawn back to 0.46
        // below.
        Slab(m.Paint(Red), {0, 0.42f, -0.24f},
             {{side * 0.6f, 0}, {side * 0.6f, 0.74f}, {side * 0.05f, 0.74f}, {side * 0.46f, 0}}, 0.05f);
        Person(m, {side * 0.17f, 0.4f, -0.31f}, side * 30, side < 0 ? Pink : Mint, side < 0 ? Yellow : Red);
        const Vector3 turret = RoundTower(m, {side * 1.05f, 0.3f}, 0.3f, 2, Cream, Red);
        Spire(m, turret, 0.39f, 0.55f, Blue);
        m.Paint(Teal).Box({side * 0.68f, 0.04f, -0.74f}, {0.95f, 0.13f, 0.18f});
        // The audience is turned by 180 degrees to face the stage, with its back to the street.
        Person(m, {side * 0.68f + 0.2f, 0.08f, -0.74f}, 180, side < 0 ? Blue : Orange, Wood);
    }
}

void Perfumery(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    Wing house(m, {0, 0.17f}, {2.3f, 1.15f}, {5, 2});
    house.Shops(Purple, Lilac).Storey(Cream, {.frame = Gold, .arched = true}).Cornice().Mansard(Lilac, 0.42f);
    for (const float x : {-0.88f, 0.88f}) Flowers(m, {x, 0.04f, -0.79f}, {0.85f, 0.22f}, Purple);
    const auto flask = m.At(house.Top() - Vector3(0.1f, 0.05f, 0));
    Slab(m.Bevel(0.05f).Paint(Pink, 0.45f), {0, 0, 0},
         {{-0.26f, 0}, {-0.44f, 0.42f}, {-0.24f, 0.68f}, {0.24f, 0.68f}, {0.44f, 0.42f}, {0.26f, 0}}, 0.36f);
    // At 0.39 the label is deeper than the flask of 0.36, so it shows on the front and on the
    // back.
    Disc(m.Bevel(0).Paint(Paper), {0, 0.36f, 0}, 0.16f, 0.39f);
    m.Bevel(0.03f)
        .Paint(Gold, 0.3f)
        .Cylinder({0, 0.66f, 0}, 0.12f, 0.28f, -1, 8)
        .Beam({-0.22f, 0.86f, 0}, {0.4f, 0.86f, 0}, 0.07f);
    Blob(m.Paint(Purple), {0.56f, 0.84f, 0}, {0.42f, 0.3f, 0.3f}, 9);
    // The puffs grow as they drift away from the nozzle and up: the first is at -0.34, the last at
    // -0.64.
    for (const float puff : {0.1f, 0.15f, 0.2f})
        Blob(m.Paint(Paper), {-0.04f - puff * 3, 0.8f + puff * 0.7f, 0}, Vector3(puff), 6);
}

void Brasserie(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    Wing house(m, {0, 0.42f}, {3.3f, 1.55f}, {7, 3});
    house.Shops(RacingGreen, Orange)
        .Balcony(Ink, 0.06f)
        .Storey(Limestone, {.arched = true}, 0.72f)
        .Cornice()
        .Mansard(Wine);
    house.Chimneys(Limestone, 3);
    for (const float side : {-1.0f, 1.0f}) {
        for (const float x : {0.68f, 1.4f}) CafeTable(m, {side * x, 0.05f, -0.95f}, Orange);
        // Shares its place with the outer table, so the two must move together.
        Parasol(m, {side * 1.4f, 0.05f, -0.95f}, Orange);
        Hedge(m, {side * 1.12f, 0.04f, -1.34f}, {1.5f, 0.14f});
    }
    Person(m, {0.1f, 0.05f, -0.9f}, 20, Paper, Ink);
    // A cook's hat between fork and spoon.
    const auto sign = m.At(house.Top() - Up * 0.05f);
    m.Paint(Paper).Cylinder({0, 0, 0}, 0.36f, 0.6f, 0.4f, 12);
    for (int i = 0; i < 5; ++i) {
        // Five puffs, 72 degrees apart. They are 0.6 wide and only about 0.29 from each other, so
        // they melt into one crown.
        const auto turned = m.At({0, 0.72f, 0}, 72 * static_cast<float>(i));
        Blob(m, {0.25f, 0, 0}, {0.6f, 0.48f, 0.6f});
    }
    // The hat widens from 0.36 to 0.4, and the band widens with it to stay just outside.
    Spin(m.Paint(Red), {0, 0, 0}, {{0.385f, 0.1f}, {0.395f, 0.22f}});
    m.Paint(Gold, 0.3f);
    // Two equal handles; the one at +x then gets the bowl of a spoon, the one at -x a bar and
    // three prongs.
    for (const float x : {-0.82f, 0.82f}) m.Box({x, -0.05f, 0}, {0.1f, 0.7f, 0.08f});
    Blob(m, {0.82f, 0.8f, 0}, {0.32f, 0.46f, 0.12f});
    m.Box({-0.82f, 0.6f, 0}, {0.32f, 0.12f, 0.08f});
    for (const float x : Spread(3, 0.37f)) m.Box({x - 0.82f, 0.66f, 0}, {0.07f, 0.36f, 0.08f});
}

void Gown(ModelBuilder& m, const Vector3& place, float size, const Color& color) {
    // All measures below are for a gown of size 1 and are scaled by this placement.
    const auto here = m.At(place, 0, size);
    // Only the large gown on the roof gets the finer round; the small ones in the street make do
    // with half the sides.
    const int sides = size > 1 ? 14 : 7;
    Spin(m.Bevel(0).Paint(color), {0, 0, 0},
         {{0.42f, 0.05f}, {0.33f, 0.34f}, {0.09f, 0.6f}, {0.17f, 0.84f}, {0, 0.9f}}, sides);
    Blob(m, {0, 0.82f, 0}, {0.5f, 0.15f, 0.18f}, 6);
    Spin(m.Paint(Paper), {0, 0, 0}, {{0.47f, 0}, {0.39f, 0.16f}}, sides);
    m.Paint(Gold, 0.3f)
        .Cylinder({0, 0.55f, 0}, 0.15f, 0.07f, 0.12f, sides)
        .Ball({0, 0.89f, 0}, {0.12f, 0.17f, 0.12f}, 6)
        .Bevel(0.03f);
}

void Couture(ModelBuilder& m) {
    const WindowStyle tall{.frame = Ink, .arched = true};
    Lawn(m, 2.9f, 2.9f, Stone);
    Wing house(m, {0, 0.32f}, {2.3f, 1.8f}, {5, 3});
    house.Shops(Ink, Ink)
        .Storey(Paper, tall, 0.7f)
        .Balcony(Gold)
        .Storey(Paper, {.frame = Ink})
        .Cornice(Pink)
        .Mansard(Slate, 0.45f);
    Gown(m, house.Top() - Up * 0.03f, 1.35f, Wine);
    m.Paint(Pink).Box({0, 0.03f, -1.0f}, {0.55f, 0.09f, 0.84f});
    // The gowns stand at 0.12, the top of the carpet at 0.03 + 0.09 and of the pedestals at 0.04 +
    // 0.08.
    Gown(m, {0, 0.12f, -1.15f}, 0.5f, Teal);
    for (const float side : {-1.0f, 1.0f}) {
        m.Paint(Gold, 0.2f).Cylinder({side * 0.72f, 0.04f, -1.12f}, 0.24f, 0.08f, -1, 10);
        Gown(m, {side * 0.72f, 0.12f, -1.12f}, 0.45f, side < 0 ? Yellow : Lilac);
        Topiary(m, {side * 1.25f, 0.04f, -1.2f}, 0.6f);
    }
}

void Lyre(ModelBuilder& m, const Vector3& place) {
    const auto here = m.At(place);
    m.Paint(Gold, 0.3f).Cylinder({0, 0, 0}, 0.2f, 0.14f, 0.08f, 8);
    // The arc runs through the bottom and leaves 30 to 150 degrees open. Its ends lie near 0.225
    // out and 0.62 up, where the two arms take over.
    Hoop(m, {0, 0.46f, 0}, {0.26f, 0.32f}, {150, 390}, 0.1f);
    for (const float side : {-1.0f, 1.0f}) m.Beam({side * 0.22f, 0.58f, 0}, {side * 0.3f, 0.86f, 0}, 0.1f);
    m.Bevel(0).Box({0, 0.7f, 0}, {0.5f, 0.06f, 0.06f});
    // The strings reach from the bottom of the arc to 0.72, inside the crossbar that starts at
    // 0.7.
    for (const float x : Spread(3, 0.3f)) m.Box({x, 0.16f, 0}, {0.03f, 0.56f, 0.03f});
    m.Bevel(0.03f);
}

void Opera(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    Wing hall(m, {0, 0.35f}, {3.2f, 2.6f}, {0, 5});
    hall.Storey(Sand, {.glass = Lamplight, .arched = true}, 0.9f).Cornice();
    // Goes on where the last call stopped, as the wing keeps its height between statements.
    hall.Storey(Limestone, {.arched = true}, 1.0f).Terrace(Verdigris, Gold);
    Wing(m, {0, 1.3f}, {2.2f, 0.9f}, {4, 1})
        .Storey(Sand, {.arched = true}, 0.9f)
        .Storey(Limestone, {.arched = true}, 1.0f)
        .Storey(Limestone, {}, 0.75f)
        .Cornice(Gold)
        .FrontGable(Verdigris, 0.5f);
    // Drum, ring, dome and lyre each start slightly below the top of the one before. These heights
    // are written out and not taken from Top(), so a change to the storeys has to be repeated
    // here.
    m.Paint(Limestone).Cylinder({0, 1.95f, 0.05f}, 0.92f, 0.4f, -1, 18);
    m.Paint(Gold, 0.3f).Cylinder({0, 2.32f, 0.05f}, 0.98f, 0.1f, -1, 18);
    m.Paint(Verdigris, 0.15f).Dome({0, 2.4f, 0.05f}, 0.9f, 0.68f, 18);
    Lyre(m, {0, 3.04f, 0.05f});
    m.Paint(Paper).Box({0, 0.03f, -1.1f}, {2.3f, 0.2f, 0.36f}).Box({0, 0.88f, -1.06f}, {2.3f, 0.09f, 0.3f});
    m.Paint(Gold, 0.2f).Box({0, 1.8f, -1.06f}, {2.3f, 0.2f, 0.3f});
    Steps(m, {0, 0.03f, -1.28f}, 2.0f, 4);
    for (int step = 0; step < 4; ++step) {
        const float down = static_cast<float>(step);
        // The carpet goes down with the stairs, 0.05 lower and 0.12 further out each time. Pieces
        // of 0.14 overlap, so no stair shows between them.
        m.Bevel(0)
            .Paint(Red)
            .Box({0, 0.03f, -1.35f - down * 0.12f}, {0.6f, 0.21f - down * 0.05f, 0.14f})
            .Bevel(0.03f);
    }
    for (const float x : Spread(5, 2.15f)) {
        // Doors and windows are set on the front of the hall, at 0.35 - 1.3 = -0.95.
        Gate(m, {x, 0.23f, -0.95f}, {0.27f, 0.52f}, Wine);
        StyledWindow(m, {x, 1.1f, -0.95f}, {0.22f, 0.55f},
                     {.frame = Wine, .glass = Lamplight, .arched = true});
    }
    // 2.58 / 6 and 2.15 / 5 are both 0.43, which keeps the pillars between the openings. Change
    // the two widths together.
    for (const float x : Spread(6, 2.58f)) Pillar(m, {x, 0.96f, -1.12f}, 0.85f);
    for (const float side : {-1.0f, 1.0f}) {
        Wing corner(m, {side * 1.46f, -0.9f}, {0.68f, 0.68f}, {1, 1});
        corner.Storey(Sand, {.glass = Lamplight, .arched = true}, 0.9f).Cornice();
        corner.Storey(Limestone, {.frame = Wine, .arched = true}, 1.15f).Cornice(Gold).Hip(Verdigris, 0.22f);
        Statue(m, corner.Top() - Up * 0.1f, 0.7f, Gold);
        StreetLantern(m, {side * 1.25f, 0.04f, -1.7f}, RacingGreen);
    }
}

}  // namespace

void RegisterParisBusinessesModels() {
    // Bistro and Patisserie are also looked up by name for the lots, which scale them by the cells
    // given here.
    AddModels({
        {"Bistro", {2, 2}, Bistro},
        {"Patisserie", {2, 2}, Patisserie},
        {"Puppets", {3, 2}, Puppets},
        {"Perfumery", {3, 2}, Perfumery},
        {"Brasserie", {4, 3}, Brasserie},
        {"Couture", {3, 3}, Couture},
        {"Opera", {4, 4}, Opera},
    });
}

}  // namespace Velmora
