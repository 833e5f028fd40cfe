// What drives, floats, walks and lies about between the buildings.

#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

// Pointed at the front.
void Hull(ModelBuilder& m, const Vector3& size, const Color& color) {
    // Two rings of five corners, the keel as 0 to 4 and the deck as 5 to 9, each starting at the
    // bow, which lies at -z. The faces below count on this order.
    std::vector<Vector3> corners;
    for (const float level : {0.0f, 1.0f}) {
        // The keel is narrower and shorter than the deck: a hull of 0.7 by 1.8 measures about 0.5
        // by 1.58 at the bottom.
        const float width = 0.36f + 0.14f * level, length = 0.88f + 0.12f * level;
        for (const Vector2 corner : {Vector2(0, -0.5f), Vector2(-1, -0.15f), Vector2(-1, 0.5f),
                                     Vector2(1, 0.5f), Vector2(1, -0.15f)})
            corners.push_back(Vector3(corner.x * width, level, corner.y * length) * size);
    }
    // First the deck, then five sides, each joining two neighbours of the lower ring to the same
    // two of the upper one. No face spans the keel ring.
    m.Paint(color).Solid(
        corners, {{5, 6, 7, 8, 9}, {0, 1, 6, 5}, {1, 2, 7, 6}, {2, 3, 8, 7}, {3, 4, 9, 8}, {4, 0, 5, 9}});
}

void Sailboat(ModelBuilder& m) {
    Hull(m, {0.7f, 0.26f, 1.8f}, Paper);
    m.Paint(Earth).Box({0, 0.24f, 0.3f}, {0.48f, 0.04f, 0.9f});
    m.Paint(Wood).Cylinder({0, 0.2f, -0.1f}, 0.03f, 1.8f, -1, 6);
    // Full of wind, so some of it always faces the light.
    const auto sail = [&](float foot, float top, const Color& color) {
        // The belly hangs out to +x, at three tenths of the height. For the main sail that is 0.42
        // + 1.53 * 0.3 = 0.88 up and 0.34 behind the middle.
        const Vector3 head(0, top, -0.1f), tack(0, 0.42f, -0.1f), clew(0.2f, 0.42f, foot),
            belly(0.42f, 0.42f + (top - 0.42f) * 0.3f, foot * 0.4f);
        m.Paint(color, 0.4f);
        // Each edge of the sail makes a triangle with the belly, so the cloth is a flat pyramid
        // and not a plane.
        for (const auto& [a, b] : {std::pair(head, tack), std::pair(tack, clew), std::pair(clew, head)}) {
            const Vector3 corners[] = {a, b, belly};
            // Cloth has no thickness, so each triangle is laid once for either side.
            m.Face(corners, Right).Face(corners, -Right);
        }
    };
    sail(0.85f, 1.95f, Paper);
    // A negative foot sets this sail before the mast, towards the bow.
    sail(-0.85f, 1.65f, Coral);
}

void Ferry(ModelBuilder& m) {
    Hull(m, {1.2f, 0.36f, 3.8f}, Navy);
    // The cabin starts at 0.34, a little below the deck at 0.36, and its roof at 0.75 a little
    // below the top of the walls at 0.76, so no gaps show.
    Walls(m, {0, 0.34f, 0.5f}, {.size = {0.85f, 0.42f, 2.1f}, .wall = Paper, .columns = 2, .sideColumns = 6});
    m.Paint(Coral).Box({0, 0.75f, 0.5f}, {1.0f, 0.07f, 2.3f});
    m.Paint(Paper).Box({0, 0.8f, -0.1f}, {0.6f, 0.3f, 0.6f});
    m.Paint(Yellow).Cylinder({0, 0.8f, 0.7f}, 0.17f, 0.55f, -1, 10);
}

// The Velmora of the story: an old lady with two funnels.
void Steamer(ModelBuilder& m) {
    Hull(m, {1.3f, 0.5f, 4.2f}, Navy);
    m.Paint(Coral).Box({0, 0.46f, 0.15f}, {1.34f, 0.07f, 3.1f});
    Walls(m, {0, 0.52f, 0.35f},
          {.size = {0.95f, 0.42f, 2.4f}, .wall = Paper, .columns = 2, .sideColumns = 7});
    m.Paint(Cream).Box({0, 0.94f, 0.35f}, {1.1f, 0.06f, 2.6f});
    m.Paint(Earth).Box({0, 1.0f, -0.6f}, {0.66f, 0.34f, 0.5f});
    m.Paint(Paper).Box({0, 1.34f, -0.6f}, {0.78f, 0.05f, 0.62f});
    for (const float z : {0.2f, 1.05f}) {
        // The three parts of a funnel are stacked by hand: 1.0 + 0.62 = 1.62, and 1.62 + 0.12 =
        // 1.74. A new height for one moves all those above it.
        m.Paint(Red).Cylinder({0, 1.0f, z}, 0.21f, 0.62f, -1, 12);
        m.Paint(Yellow).Cylinder({0, 1.62f, z}, 0.22f, 0.12f, -1, 12);
        m.Paint(Navy).Cylinder({0, 1.74f, z}, 0.21f, 0.14f, -1, 12);
    }
    m.Paint(Earth).Beam({0, 0.5f, -1.45f}, {0, 1.9f, -1.4f}, 0.06f);
}

void Barge(ModelBuilder& m) {
    Hull(m, {1.0f, 0.28f, 3.6f}, DarkLeaf);
    // Crates of 0.52 at steps of 0.57 leave gaps of 0.05. The last one ends at 0.85, clear of the
    // cabin, which begins at 1.075.
    float z = -0.55f;
    for (const Color& color : {Orange, Sky, Red}) {
        m.Paint(color).Box({0, 0.26f, z}, {0.7f, 0.3f, 0.52f});
        z += 0.57f;
    }
    m.Paint(Cream).Box({0, 0.26f, 1.35f}, {0.7f, 0.5f, 0.55f});
    m.Paint(Red).Box({0, 0.75f, 1.35f}, {0.82f, 0.06f, 0.68f});
}

void Buoy(ModelBuilder& m) {
    m.Paint(Red).Cylinder({0, 0, 0}, 0.22f, 0.2f, 0.16f, 8);
    m.Paint(Paper).Cylinder({0, 0.2f, 0}, 0.13f, 0.3f, 0.04f, 8);
}

void Sunbathers(ModelBuilder& m, const Color& shade, const Color& towel) {
    // The bevel stays set in the builder from call to call. The thin things here need a small one,
    // and 0.03 is put back before the person is drawn.
    m.Bevel(0.01f).Paint(Paper).Cylinder({0, 0, 0.2f}, 0.02f, 0.7f, -1, 5);
    for (int i = 0; i < 8; ++i) {
        // Turned anew in each pass, as the placement ends with the pass. Eight slices of 45
        // degrees close the circle, and an even number keeps the two colours alternating all the
        // way round.
        const auto slice = m.At({0, 0, 0.2f}, 45 * static_cast<float>(i));
        // Half a slice is 22.5 degrees, which at 0.5 from the pole asks for a half width of 0.207.
        // With 0.21 the slices just overlap.
        const Vector3 corners[] = {{0, 0.82f, 0}, {-0.21f, 0.62f, 0.5f}, {0.21f, 0.62f, 0.5f}};
        m.Paint(i % 2 ? Paper : shade).Face(corners, Up);
    }
    m.Paint(towel).Box({-0.35f, 0, -0.3f}, {0.32f, 0.04f, 0.66f});
    m.Paint(Paper).Box({0.3f, 0, -0.35f}, {0.32f, 0.04f, 0.66f}).Bevel(0.03f);
    // A quarter turn lays the person down, feet at the front end of the towel and head towards the
    // sunshade. The height of 0.11 keeps the back from sinking through the towel, which is 0.04
    // thick.
    const auto lying = m.Tilted({-0.35f, 0.11f, -0.56f}, {90, 0, 0});
    Person(m, {0, 0, 0}, 0, shade, Brown);
}

void BeachHuts(ModelBuilder& m) {
    // Four huts at -1.5, -0.5, 0.5 and 1.5, centred on the four cells that the recipe claims.
    float x = -1.5f;
    for (const Color& color : {Coral, Sky, Yellow, Mint}) {
        m.Paint(color).Box({x, 0, 0}, {0.7f, 0.7f, 0.75f});
        m.Bevel(0).Paint(Paper).Box({x, 0.02f, -0.38f}, {0.28f, 0.52f, 0.04f}).Bevel(0.03f);
        // The quarter turn brings the gable to the front. It also swaps the sides of the roof:
        // 0.88 now runs along the row, which leaves 0.12 between neighbours, and 0.92 runs from
        // front to back.
        const auto turned = m.At({x, 0.68f, 0}, 90);
        m.Paint(Paper).GableRoof({0, 0, 0}, {0.92f, 0.34f, 0.88f});
        x += 1;
    }
}

void Lifeguard(ModelBuilder& m) {
    // The four posts run past the cabin, from the ground to 1.35, and so carry the roof that
    // starts at 1.33.
    for (const float x : {-0.28f, 0.28f}) {
        for (const float z : {-0.28f, 0.28f}) m.Paint(Paper).Box({x, 0, z}, {0.07f, 1.35f, 0.07f});
    }
    m.Paint(Red).Box({0, 0.65f, 0}, {0.75f, 0.28f, 0.75f}).HipRoof({0, 1.33f, 0}, {0.9f, 0.28f, 0.9f}, 0);
    Flag(m, {0, 1.55f, 0}, 0.5f, Yellow);
}

void Stall(ModelBuilder& m) {
    m.Paint(Paper).Box({0, 0, 0.05f}, {0.9f, 0.75f, 0.55f});
    // The front wall lies at 0.05 - 0.275 = -0.225 and this dark opening reaches -0.24, so it
    // shows just before the wall.
    m.Paint(Ink).Box({0, 0.32f, -0.21f}, {0.7f, 0.26f, 0.06f});
    Awning(m, {0, 0.8f, -0.2f}, 0.95f, Pink);
    // A cone standing on its narrow end, 0.03 wide below and 0.15 above. The scoop starts at 1.04,
    // inside the rim at 1.1.
    m.Paint(Earth).Cylinder({0, 0.75f, 0.1f}, 0.03f, 0.35f, 0.15f, 8);
    m.Paint(Pink).Ball({0, 1.04f, 0.1f}, Vector3(0.34f), 9);
}

void Rocks(ModelBuilder& m) {
    m.Bevel(0.1f).Paint(Grey).Box({0, 0, 0}, {0.8f, 0.55f, 0.7f}, 0.6f);
    // Only the smaller rock is turned, since the placement begins after the large one is drawn.
    const auto turned = m.At({0.45f, 0, -0.3f}, 35);
    m.Paint(Lightened(Grey)).Box({0, 0, 0}, {0.5f, 0.3f, 0.45f}, 0.6f).Bevel(0.03f);
}

void Hill(ModelBuilder& m) {
    m.Bevel(1).Paint(Lerp(Grass, Leaf, 0.3f));
    // Pairs of radius and height, from the foot to the summit. The foot of 6 fills the 12 by 12
    // cells, and the last radius of 0 closes the top.
    const Vector2 outline[] = {{6, 0}, {4.8f, 0.5f}, {3.4f, 1.5f}, {2, 2.2f}, {0.8f, 2.45f}, {0, 2.5f}};
    m.Turned({0, 0, 0}, outline, 20).Bevel(0.03f);
}

void Barn(ModelBuilder& m) {
    m.Paint(Red).Box({-0.4f, 0, 0}, {1.9f, 1.0f, 1.4f});
    m.Paint(Grey).GableRoof({-0.4f, 1.0f, 0}, {2.1f, 0.7f, 1.65f});
    // The door is centred on the front wall at -0.7, so half of its 0.06 stands out. The silo
    // beside it ends at 1.7, where its dome begins.
    m.Paint(Paper)
        .Box({-0.4f, 0, -0.7f}, {0.7f, 0.75f, 0.06f})
        .Cylinder({1.05f, 0, 0.1f}, 0.38f, 1.7f, -1, 10);
    m.Paint(Teal).Dome({1.05f, 1.7f, 0.1f}, 0.41f, 0.35f, 10);
}

void Sheep(ModelBuilder& m) {
    m.Paint(Paper).Ball({0, 0.06f, 0}, {0.32f, 0.28f, 0.44f}, 8);
    // One dark box serves for all the legs. It is 0.1 high and the body starts at 0.06, so the two
    // join.
    m.Paint(Ink).Ball({0, 0.18f, -0.24f}, Vector3(0.16f), 6).Box({0, 0, 0}, {0.14f, 0.1f, 0.24f});
}

// Drives along z.
void Train(ModelBuilder& m) {
    for (int i = 0; i < 3; ++i) {
        // The engine is first, at -1.9, with the coaches at 0 and 1.9. Frames of 1.88 leave a slit
        // of 0.02 between them, and the whole train of 5.68 stays within its 6 cells.
        const auto wagon = m.At({0, 0, static_cast<float>(i - 1) * 1.9f});
        m.Paint(Ink).Box({0, 0, 0}, {0.5f, 0.2f, 1.88f});
        if (i > 0) {
            Walls(m, {0, 0.16f, 0},
                  {.size = {0.62f, 0.56f, 1.7f},
                   .wall = i == 1 ? Yellow : Coral,
                   .columns = 1,
                   .sideColumns = 4});
            m.Bevel(0.05f).Paint(Paper).Box({0, 0.7f, 0}, {0.7f, 0.11f, 1.8f}).Bevel(0.03f);
            // Coaches are finished here; what follows belongs to the engine alone.
            continue;
        }
        m.Paint(DarkLeaf).Box({0, 0.16f, 0.55f}, {0.64f, 0.66f, 0.62f});
        // The boiler keeps the paint of the cab but gets a far rounder edge, which is taken back
        // at once for the parts after it.
        m.Bevel(0.13f).Box({0, 0.18f, -0.3f}, {0.52f, 0.48f, 1.15f}).Bevel(0.03f);
        m.Paint(Red)
            .Box({0, 0.8f, 0.55f}, {0.74f, 0.09f, 0.76f})
            .Box({0, 0.02f, -0.85f}, {0.62f, 0.18f, 0.2f});
        m.Paint(Gold, 0.3f)
            .Cylinder({0, 0.62f, -0.6f}, 0.08f, 0.32f, 0.14f, 8)
            .Dome({0, 0.64f, -0.1f}, 0.12f, 0.14f, 8);
    }
}

void Airplane(ModelBuilder& m) {
    m.Paint(Paper, 0.15f).Ball({0, 0.15f, 0}, {0.62f, 0.62f, 3.2f}, 12);
    m.Paint(Glass, 0.5f).Ball({0, 0.52f, -0.95f}, {0.36f, 0.2f, 0.5f}, 8);
    m.Paint(Coral).Box({0, 0.36f, -0.1f}, {3.3f, 0.07f, 0.62f}).Box({0, 0.48f, 1.3f}, {1.25f, 0.05f, 0.34f});
    // The fin is still painted like the wings, as no new paint is set.
    m.Box({0, 0.5f, 1.3f}, {0.08f, 0.62f, 0.55f}, 0.55f);
    // Engines reach up to 0.4 and so touch the wing, which starts at 0.36. The legs stand further
    // in, at 0.75 * 0.4 = 0.3, and end inside the body.
    for (const float x : {-0.75f, 0.75f}) {
        m.Paint(Grey).Ball({x, 0.14f, -0.3f}, {0.26f, 0.26f, 0.6f}, 8);
        m.Paint(Ink).Box({x * 0.4f, 0, 0}, {0.08f, 0.25f, 0.16f});
    }
}

void DoubleDecker(ModelBuilder& m) {
    Bus(m, {0, 0, 0}, 0, Red, 2);
}

void PhoneBox(ModelBuilder& m) {
    m.Paint(Red).Box({0, 0, 0}, {0.3f, 0.66f, 0.3f}).Dome({0, 0.64f, 0}, 0.17f, 0.08f, 8);
    // Two crossed boxes make the windows of all four sides. Each is 0.31 long in a box of 0.3, so
    // the glass shows by 0.005 at both its ends.
    m.Bevel(0)
        .Paint(Glass, 0.5f)
        .Box({0, 0.2f, 0}, {0.2f, 0.34f, 0.31f})
        .Box({0, 0.2f, 0}, {0.31f, 0.34f, 0.2f});
}

void Poplar(ModelBuilder& m) {
    // The trunk ends at 0.4, well inside the crown that starts at 0.22.
    m.Paint(Wood).Cylinder({0, 0, 0}, 0.06f, 0.4f, -1, 6);
    m.Paint(Color::FromHex(0x8CC152)).Ball({0, 0.22f, 0}, {0.55f, 1.5f, 0.55f}, 10);
}

// These grow between the cells of an empty lot.
void Blossoms(ModelBuilder& m, const Color& most, const Color& few) {
    constexpr Vector2 Places[] = {{-0.33f, 0.02f}, {-0.14f, 0.19f}, {-0.1f, -0.1f}, {0.08f, 0.05f},
                                  {0.17f, 0.24f},  {0.23f, -0.16f}, {0.36f, 0.07f}};
    m.Bevel(0);
    for (std::size_t i = 0; i < std::size(Places); ++i) {
        const Vector3 place(Places[i].x, 0, Places[i].y);
        m.Paint(Leaf).Cylinder(place, 0.1f, 0.07f, 0.04f, 5);
        // The rarer colour falls on places 1 and 4, so two blossoms of the seven have it.
        m.Paint(i % 3 == 1 ? few : most).Ball(place + Up * 0.05f, {0.15f, 0.1f, 0.15f}, 5);
    }
}

void BlossomBush(ModelBuilder& m) {
    Bush(m, {0, 0.02f, 0}, 0.46f, Leaf);
    m.Bevel(0).Paint(Pink);
    for (const Vector3 place :
         {Vector3(-0.12f, 0.26f, -0.12f), Vector3(0.05f, 0.32f, 0.02f), Vector3(0.2f, 0.2f, -0.16f),
          Vector3(-0.16f, 0.2f, 0.12f), Vector3(0.02f, 0.14f, -0.24f), Vector3(0.3f, 0.22f, 0.02f)})
        m.Ball(place, Vector3(0.11f), 5);
}

// A bench, and flowers to look at.
void Resting(ModelBuilder& m) {
    Bench(m, {0, 0, 0.15f}, 0);
    m.Bevel(0.02f).Paint(Stone).Cylinder({0.02f, 0, -0.16f}, 0.15f, 0.035f, 0.13f, 8);
    for (const float x : {-0.4f, 0.42f}) Bush(m, {x, 0, 0.18f}, 0.24f, x < 0 ? DarkLeaf : Leaf);
}

void Tuft(ModelBuilder& m) {
    m.Bevel(0).Paint(Leaf);
    for (int i = 0; i < 5; ++i) {
        // Five blades lean out by 20 degrees, 72 apart, which makes 360. The tilt ends with each
        // pass, so the blades do not add up their turns.
        const auto blade = m.Tilted({0, 0, 0}, {20, 72 * static_cast<float>(i), 0});
        m.Cylinder({0, 0, 0.05f}, 0.035f, 0.17f, 0.004f, 5);
    }
}

void Stones(ModelBuilder& m) {
    m.Bevel(0.02f).Paint(Stone);
    m.Cylinder({-0.2f, 0, -0.08f}, 0.15f, 0.035f, 0.13f, 8)
        .Cylinder({0.14f, 0, 0.06f}, 0.17f, 0.04f, 0.15f, 8);
    m.Cylinder({0.08f, 0, -0.28f}, 0.1f, 0.03f, 0.08f, 7);
}

// Its wings rise to both sides, so that a change of height beats them.
void Gull(ModelBuilder& m) {
    m.Bevel(0).Paint(Paper).Ball({0, 0, 0}, {0.17f, 0.14f, 0.42f}, 8);
    m.Paint(Orange).Box({0, 0.05f, -0.22f}, {0.04f, 0.03f, 0.08f});
    for (const float side : {-1.0f, 1.0f}) {
        // Wing and tip share the edge at 0.3 out and 0.17 up. Move it in both lists, or a slit
        // opens between them.
        const Vector3 wing[] = {{side * 0.05f, 0.08f, -0.13f},
                                {side * 0.05f, 0.08f, 0.15f},
                                {side * 0.3f, 0.17f, 0.1f},
                                {side * 0.3f, 0.17f, -0.13f}};
        const Vector3 tip[] = {
            {side * 0.3f, 0.17f, -0.13f}, {side * 0.3f, 0.17f, 0.1f}, {side * 0.5f, 0.14f, 0.12f}};
        // Laid for both sides, because a flying bird is seen from above and from below.
        m.Paint(Paper).Face(wing, Up).Face(wing, -Up);
        m.Paint(Grey).Face(tip, Up).Face(tip, -Up);
    }
    m.Bevel(0.03f);
}

// Seen nearer than the people of the cities, so it has eyes.
void FilmActor(ModelBuilder& m, const Color& shirt, const Color& hair) {
    Person(m, {0, 0, 0}, 0, shirt, hair);
    m.Bevel(0).Paint(Ink);
    // The eyes sit on the -z side of the head, where a person with a turn of 0 looks. They are
    // placed by hand, so they must follow if the size of Person changes.
    for (const float x : {-0.034f, 0.034f}) m.Ball({x, 0.388f, -0.08f}, {0.022f, 0.032f, 0.02f}, 6);
    m.Bevel(0.03f);
}

}  // namespace

void RegisterOutdoorsModels() {
    using M = ModelBuilder;
    // Other recipes find models by these names: the blue lot asks for the PhoneBox. The cells are
    // the ground a model takes, and a lot also derives its scale from them. Models that need
    // colours or more arguments are wrapped in a lambda to fit the common signature.
    AddModels({
        {"Sailboat", {1, 2}, Sailboat},
        {"Ferry", {2, 4}, Ferry},
        {"Barge", {1, 4}, Barge},
        {"Steamer", {2, 5}, Steamer},
        {"Buoy", {1, 1}, Buoy},
        {"RedSunshade", {2, 2}, [](M& m) { Sunbathers(m, Red, Sky); }},
        {"BlueSunshade", {2, 2}, [](M& m) { Sunbathers(m, Blue, Yellow); }},
        {"YellowSunshade", {2, 2}, [](M& m) { Sunbathers(m, Orange, Teal); }},
        {"BeachHuts", {4, 1}, BeachHuts},
        {"Lifeguard", {1, 1}, Lifeguard},
        {"Stall", {1, 1}, Stall},
        {"Rocks", {2, 2}, Rocks},
        {"Hill", {12, 12}, Hill},
        {"Barn", {3, 2}, Barn},
        {"Sheep", {1, 1}, Sheep},
        {"Train", {1, 6}, Train},
        {"Airplane", {4, 4}, Airplane},
        {"Bus", {1, 2}, [](M& m) { Bus(m, {0, 0, 0}, 0, Teal); }},
        {"DoubleDecker", {1, 2}, DoubleDecker},
        {"GreenCar", {1, 1}, [](M& m) { Car(m, {0, 0, 0}, 0, Mint); }},
        {"Cab", {1, 1}, [](M& m) { Car(m, {0, 0, 0}, 0, Navy); }},
        {"PhoneBox", {1, 1}, PhoneBox},
        {"Poplar", {1, 1}, Poplar},
        {"AutumnTree", {1, 1}, [](M& m) { RoundTree(m, {0, 0, 0}, 1.15f, Color::FromHex(0xF5B342)); }},
        {"Daisies", {1, 1}, [](M& m) { Blossoms(m, Paper, Yellow); }},
        {"Poppies", {1, 1}, [](M& m) { Blossoms(m, Coral, Yellow); }},
        {"Bellflowers", {1, 1}, [](M& m) { Blossoms(m, Lilac, Paper); }},
        {"BlossomBush", {1, 1}, BlossomBush},
        {"Resting", {1, 1}, Resting},
        {"Tuft", {1, 1}, Tuft},
        {"Stones", {1, 1}, Stones},
        {"Gull", {2, 1}, Gull},
        {"RedCitizen", {1, 1}, [](M& m) { FilmActor(m, Red, Wood); }},
        {"BlueCitizen", {1, 1}, [](M& m) { FilmActor(m, Blue, Yellow); }},
        {"YellowCitizen", {1, 1}, [](M& m) { FilmActor(m, Yellow, Ink); }},
    });
}

}  // namespace Velmora
