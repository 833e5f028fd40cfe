/*
 * Builds seven shop and entertainment models and registers them by name. A Wing takes a centre, a
 * size and front and side counts, and its chained calls stack storeys and trim from the ground up,
 * so call order is the order on the facade. Top() then gives the point for the roof sign, which
 * lets signs follow a change in storey height. Frames made by At or Tilted last as long as the
 * object that holds them and add to the frame already in force. Paint and bevel also persist, so
 * the book and present helpers set the bevel back to 0.03.
 */
#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

void Teahouse(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Wing house(m, {0, 0.17f}, {1.35f, 1.05f}, {3, 2});
    house.Shops(RacingGreen, Pink).Storey(Mint, {}, 0.5f).Terrace(RacingGreen);
    for (const float x : {-0.55f, 0.55f}) CafeTable(m, {x, 0.05f, -0.76f}, Pink);
    const auto pot = m.At(house.Top());
    m.Paint(Paper, 0.2f).Ball({0, -0.03f, 0}, {0.8f, 0.68f, 0.8f}, 14);
    {
        // The braces end the 45 degree tilt after the spout; without them the handle, lid and knob
        // would lean too.
        const auto spout = m.Tilted({-0.28f, 0.2f, 0}, {0, 0, 45});
        m.Cylinder({0, 0, 0}, 0.14f, 0.52f, 0.06f, 8);
    }
    // The arc runs 108 rather than 90 degrees to either side, so its ends curl back from x = 0.4
    // to about 0.4 - 0.22 * 0.31 = 0.33 and meet the pot.
    Hoop(m.Paint(Pink), {0.4f, 0.33f, 0}, {0.22f, 0.19f}, {-108, 108}, 0.08f);
    Spin(m, {0, 0, 0}, {{0.405f, 0.25f}, {0.405f, 0.37f}}, 14);
    m.Dome({0, 0.57f, 0}, 0.23f, 0.13f, 10).Paint(Gold).Ball({0, 0.68f, 0}, Vector3(0.12f), 7);
}

void Chippy(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Wing house(m, {0, 0.17f}, {1.35f, 1.05f}, {3, 2});
    house.Shops(Blue, Blue).Storey(Paper, {.frame = Blue}, 0.48f).Terrace(Sky, Navy);
    // A bag of chips by the door.
    m.Paint(Red).Box({0.64f, 0.05f, -0.76f}, {0.24f, 0.34f, 0.18f}, 1.5f).Bevel(0).Paint(Yellow);
    // The chips fan out: the further from the middle, the more they lean aside and forward and the
    // lower they end. For x = 0.1 the tip is 0.15 aside, 0.52 high and 0.05 forward.
    for (const float x : Spread(4, 0.28f))
        m.Beam({0.64f + x, 0.35f, -0.76f}, {0.64f + x * 1.5f, 0.62f - std::abs(x), -0.76f - x * x * 5},
               0.065f);
    m.Bevel(0.03f);
    Bench(m, {-0.55f, 0.05f, -0.78f});
    m.Paint(Navy).Cylinder(house.Top(), 0.05f, 0.3f, -1, 6);
    const auto fish = m.Tilted(house.Top() + Vector3(-0.1f, 0.48f, 0), {0, 0, -14});
    Blob(m.Paint(Orange, 0.15f), {0, 0, 0}, {1.05f, 0.58f, 0.36f}, 12);
    Slab(m.Paint(Coral), {0.4f, 0, 0}, {{0, 0}, {0.42f, 0.3f}, {0.42f, -0.3f}}, 0.1f);
    Slab(m, {0, 0.2f, 0}, {{-0.22f, 0}, {0.1f, 0.26f}, {0.28f, 0}}, 0.08f);
    for (const float side : {-1.0f, 1.0f}) {
        Blob(m.Paint(Paper), {-0.3f, 0.06f, side * 0.12f}, {0.16f, 0.16f, 0.08f}, 7);
        Blob(m.Paint(Ink), {-0.31f, 0.06f, side * 0.15f}, {0.08f, 0.08f, 0.05f}, 6);
    }
}

void Pub(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    Wing house(m, {-0.5f, 0.17f}, {1.6f, 1.25f}, {3, 2});
    house.Shops(RacingGreen)
        .Cornice(Gold)
        .Storey(Brick, {.flowers = Pink})
        .Gable(Slate, 0.5f)
        .Chimneys(Brick);
    // The house ends at x = -0.5 + 0.8 = 0.3 and the bar begins at 0.82 - 0.5 = 0.32, so they
    // stand side by side with separate roofs.
    Wing bar(m, {0.82f, 0.22f}, {1.0f, 1.1f}, {2, 2});
    bar.Shops(RacingGreen).Terrace(Slate, Gold);
    for (const float x : {-1.3f, 0.3f}) Blossoms(m, {x, 0.5f, -0.56f}, 0.26f, Red);
    CafeTable(m, {0.62f, 0.05f, -0.7f}, Brown);
    for (const float x : {-1.22f, -0.95f, 1.22f}) Barrel(m, {x, 0.05f, -0.74f});
    const auto tankard = m.At(bar.Top() - Vector3(0.03f, 0, 0));
    m.Paint(Gold, 0.35f).Cylinder({0, 0, 0}, 0.32f, 0.8f, 0.3f, 12);
    Hoop(m.Paint(Cream, 0.3f), {0.3f, 0.42f, 0}, {0.24f, 0.24f}, {-90, 90}, 0.09f);
    m.Cylinder({0, 0, 0}, 0.35f, 0.1f, -1, 12).Paint(Paper);
    for (const Vector3 foam :
         {Vector3(-0.15f, 0.82f, 0.08f), {0.15f, 0.83f, 0.08f}, {0, 0.8f, -0.15f}, {0, 0.93f, 0}})
        Blob(m, foam, {0.42f, 0.28f, 0.42f});
    Blob(m, {0.1f, 0.66f, -0.28f}, {0.14f, 0.3f, 0.12f}, 6);
}

// Books stack in steps of 0.225: the upper cover starts at 0.18 and is 0.045 thick, and the spine
// has the same total height. A new thickness must also go into the heights of the pile on the
// bookshop roof.
void Book(ModelBuilder& m, const Vector3& place, float yaw, const Color& cover) {
    const auto here = m.At(place, yaw);
    m.Bevel(0).Paint(Paper).Box({0, 0.04f, 0}, {0.86f, 0.15f, 0.62f}).Bevel(0.015f).Paint(cover);
    for (const float y : {0.0f, 0.18f}) m.Box({0, y, 0}, {0.94f, 0.045f, 0.7f});
    m.Box({-0.45f, 0, 0}, {0.07f, 0.225f, 0.7f}).Bevel(0.03f);
}

void Bookshop(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    Wing house(m, {0, 0.2f}, {2.45f, 1.25f}, {5, 2});
    house.Shops(Navy).Cornice().Storey(YellowBrick, {.arched = true}).Terrace(Slate);
    const Color covers[] = {Red, Teal, Yellow, Purple, Blue};
    for (const float side : {-0.75f, 0.75f}) {
        Awning(m, {side, 0.76f, -0.45f}, 0.9f, Wine);
        m.Paint(Wood).Box({side, 0.04f, -0.72f}, {0.86f, 0.14f, 0.24f}).Bevel(0);
        // The counter picks both colour and height. Starting at 0, the left shelf runs from 1 to
        // 7: Teal, Yellow, Purple, Blue, Red, Teal, Yellow, with books 3 and 6 taller. The right
        // shelf starts at 2, so it opens with Purple and the two differ.
        int book = side < 0 ? 0 : 2;
        for (const float x : Spread(7, 0.77f)) {
            m.Paint(covers[++book % 5]);
            m.Box({side + x, 0.17f, -0.72f}, {0.095f, book % 3 ? 0.16f : 0.21f, 0.17f});
        }
        m.Bevel(0.03f);
    }
    const auto roof = m.At(house.Top());
    Book(m, {-0.6f, 0, 0}, 8, Teal);
    Book(m, {-0.62f, 0.225f, 0}, -14, Yellow);
    Book(m, {-0.58f, 0.45f, 0}, 12, Purple);
    const auto open = m.Tilted({0.55f, 0.02f, -0.28f}, {32, 0, 0});
    for (const float side : {-1.0f, 1.0f}) {
        // The halves meet at x = 0 and turn 16 degrees in opposite directions inside the tilted
        // frame, which opens the book. The frame ends with each pass, so the two turns don't add
        // up.
        const auto leaf = m.At({0, 0, 0}, side * 16);
        m.Paint(Red).Box({side * 0.28f, 0, 0.06f}, {0.6f, 0.92f, 0.07f});
        m.Paint(Paper).Box({side * 0.26f, 0.04f, 0}, {0.53f, 0.84f, 0.1f}).Paint(InkSoft);
        for (const float y : Spread(5, 0.65f)) Patch(m, {side * 0.27f, 0.44f + y, -0.062f}, {0.34f, 0.04f});
    }
}

void MarketStall(ModelBuilder& m, const Vector3& place, const Color& awning, const Color& goods) {
    const auto here = m.At(place);
    Awning(m, {0, 0.72f, 0.2f}, 0.85f, awning);
    m.Paint(Brown).Box({0, 0, -0.08f}, {0.8f, 0.2f, 0.36f});
    for (const float x : Spread(4, 0.74f)) Blob(m.Paint(goods), {x, 0.24f, -0.14f}, Vector3(0.18f), 6);
}

void Coveredmarket(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    for (const float side : {-1.0f, 1.0f}) {
        Wing(m, {side * 1.3f, 0.3f}, {1.0f, 2.0f}, {0, 4})
            .Storey(Brick, {.arched = true}, 0.9f)
            .Cornice()
            .FrontGable(RacingGreen, 0.32f);
        MarketStall(m, {side * 1.3f, 0.04f, -0.92f}, side < 0 ? Red : Yellow, side < 0 ? Pink : Orange);
    }
    m.Paint(Brick).Box({0, 0.03f, 0.25f}, {1.8f, 1.2f, 2.2f});
    m.Paint(RacingGreen).Box({0, 1.18f, 0.25f}, {1.92f, 0.1f, 2.3f});
    // The glass is 1.74 wide, so its half width matches the 0.87 radius of the hoops below. Both
    // start at 1.27, sunk 0.01 into the green band that ends at 1.28.
    Vault(m.Paint(Sky, 0.4f), {0, 1.27f, 0.25f}, {1.74f, 0.85f, 2.14f});
    for (const float z : Spread(5, 2.68f))
        Hoop(m.Paint(RacingGreen), {0, 1.27f, 0.25f + z}, {0.87f, 0.85f}, {0, 180}, 0.09f);
    m.Box({0, 2.1f, 0.25f}, {0.14f, 0.09f, 2.2f});
    // Both ends come from one set of coordinates. The frame sits at the hall's centre, z = 0.25,
    // and half the hall's depth of 2.2 puts the end wall at -1.1 in either direction.
    for (const float end : {0.0f, 180.0f}) {
        const auto facing = m.At({0, 0, 0.25f}, end);
        Gate(m, {0, 0.04f, -1.1f}, {0.95f, 1.0f}, RacingGreen);
        ArchedPatch(m.Paint(Lamplight), {0, 0.04f, -1.16f}, {0.7f, 0.86f});
        ClockFace(m, {0, 1.64f, -1.08f}, 0.25f, true);
    }
    // A wedge of cheese on the ridge.
    const auto cheese = m.At({0, 2.17f, -0.2f}, -15);
    Slab(m.Paint(Yellow), {0, 0, 0}, {{-0.55f, 0}, {-0.55f, 0.12f}, {0.45f, 0.58f}, {0.45f, 0}}, 0.5f);
    m.Bevel(0).Paint(Orange);
    // Here z holds the radius, not a position. Each disc is 0.52 thick against the slab's 0.5, so
    // it sticks out 0.01 on both sides and marks both faces of the cheese.
    for (const Vector3 hole : {Vector3(0.24f, 0.3f, 0.095f), {-0.02f, 0.15f, 0.075f}, {-0.3f, 0.11f, 0.05f}})
        Disc(m, {hole.x, hole.y, 0}, hole.z, 0.52f);
}

void Note(ModelBuilder& m, const Vector3& place) {
    const auto here = m.At(place);
    Blob(m.Paint(Gold, 0.2f), {0, 0.12f, 0}, {0.32f, 0.25f, 0.18f});
    m.Box({0.12f, 0.12f, 0}, {0.07f, 0.55f, 0.07f}).Beam({0.11f, 0.64f, 0}, {0.34f, 0.48f, 0}, 0.1f);
}

void Musichall(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    Wing house(m, {0, 0.35f}, {2.7f, 1.9f}, {5, 3});
    house.Shops(Ink).Cornice(Gold).Storey(Wine, {.glass = Lamplight, .arched = true}, 0.95f).Terrace(Purple);
    m.Paint(Red).Box({0, 0.7f, -0.9f}, {2.0f, 0.24f, 0.62f}).Plate({0, 0.07f, -1.02f}, {0.7f, 0.82f});
    m.Paint(Paper).Box({0, 0.92f, -0.9f}, {2.06f, 0.05f, 0.68f});
    for (const float x : Spread(9, 1.95f)) Blob(m.Paint(Lamplight), {x, 0.81f, -1.22f}, Vector3(0.11f), 5);
    for (const float side : {-1.0f, 1.0f}) {
        Wing tower(m, {side * 1.45f, -0.42f}, {0.72f, 0.72f}, {1, 1});
        tower.Storey(Cream, {.frame = Wine, .glass = Yellow}, 0.76f).Cornice(Gold);
        tower.Storey(Cream, {.frame = Wine, .arched = true}, 0.8f)
            .Storey(Cream, {.frame = Wine}, 0.5f)
            .Cornice(Wine);
        Cupola(m, tower.Top(), 0.33f, Purple);
        Pillar(m, {side * 0.9f, 0.04f, -1.1f}, 0.68f, 0.045f);
        Note(m, {side * 0.68f - 0.08f, 0.97f, -1.0f});
        StreetLantern(m, {side * 1.6f, 0.04f, -1.2f}, Ink);
    }
    m.Paint(Paper).Cylinder(house.Top(), 0.6f, 0.2f, 0.5f, 14);
    const auto hat = m.Tilted(house.Top() + Up * 0.27f, {0, 0, 10});
    // Each pair is a radius and a height, turned about the upright axis: out along the brim to
    // 0.77, back in to 0.44, up to a slightly wider top and closed at radius 0. The red band is
    // about 0.02 wider than the hat where it wraps it.
    Spin(m.Paint(Ink, 0.2f), {0, 0, 0},
         {{0, 0}, {0.75f, 0.02f}, {0.77f, 0.1f}, {0.44f, 0.09f}, {0.52f, 0.95f}, {0, 0.95f}}, 16);
    Spin(m.Paint(Red), {0, 0, 0}, {{0.46f, 0.1f}, {0.48f, 0.32f}}, 16);
}

// The box is drawn one unit wide and scaled by the frame, so size is its final width, and lid,
// ribbon and bow keep their proportions.
void Present(ModelBuilder& m, const Vector3& place, float yaw, float size, const Color& paper,
             const Color& ribbon) {
    const auto here = m.At(place, yaw, size);
    m.Paint(paper).Box({0, 0, 0}, {1, 0.7f, 1}).Box({0, 0.6f, 0}, {1.08f, 0.18f, 1.08f});
    // The ribbons are 0.8 and 0.81 high, so their tops don't share a plane where they cross, and
    // both rise above the lid's top at 0.78.
    m.Bevel(0).Paint(ribbon, 0.2f).Box({0, 0, 0}, {0.2f, 0.8f, 1.11f}).Box({0, 0, 0}, {1.11f, 0.81f, 0.2f});
    for (const float side : {-1.0f, 1.0f})
        Slab(m.Bevel(0.04f), {0, 0.8f, 0}, {{0, 0}, {side * 0.28f, 0.38f}, {side * 0.48f, 0.12f}}, 0.22f);
    m.Bevel(0.03f);
}

void Emporium(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    Wing house(m, {0, 0.2f}, {3.0f, 2.7f}, {5, 4});
    house.Shops(Red, Red).Cornice().Storey(Cream, {.frame = RacingGreen, .arched = true}, 0.7f).Cornice();
    house.Storey(Cream, {.frame = RacingGreen}).Storey(Cream, {.frame = RacingGreen}).Terrace(RacingGreen);
    for (const float side : {-1.0f, 1.0f}) {
        // RoundTower draws the tower and returns the point for its cap, so one expression builds
        // both. The radius of 0.38 is given twice and has to match.
        Cupola(m, RoundTower(m, {side * 1.48f, -1.12f}, 0.38f, 5, Brick), 0.38f, Gold);
        Flag(m, house.Top() + Vector3(side * 1.3f - 0.05f, 0, 1.15f), 0.9f, Red);
        Topiary(m, {side * 0.7f, 0.04f, -1.65f}, 0.55f);
    }
    Canopy(m, {0, 0.03f, -1.17f}, 0.55f, RacingGreen);
    Present(m, house.Top() + Vector3(-0.15f, 0, 0.15f), 20, 1.1f, Red, Gold);
    Present(m, house.Top() + Vector3(0.82f, 0, -0.45f), -15, 0.55f, Sky, Paper);
    Present(m, house.Top() + Vector3(-0.72f, 0, -0.8f), 5, 0.45f, Yellow, Purple);
}

}  // namespace

void RegisterLondonBusinessesModels() {
    AddModels({
        {"Teahouse", {2, 2}, Teahouse},
        {"Chippy", {2, 2}, Chippy},
        {"Pub", {3, 2}, Pub},
        {"Bookshop", {3, 2}, Bookshop},
        {"Coveredmarket", {4, 3}, Coveredmarket},
        {"Musichall", {4, 3}, Musichall},
        {"Emporium", {4, 4}, Emporium},
    });
}

}  // namespace Velmora
