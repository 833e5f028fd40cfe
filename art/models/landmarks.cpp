// What a city is known by. Parts that turn are models of their own, built around their hub.

#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

constexpr Color Slate = Color::FromHex(0x6F7FA3);
constexpr Color Limestone = Color::FromHex(0xF3DFB4);

// A point on an upright circle, counted from the top: 0 degrees is straight up, and 90 degrees
// with a radius of 2 gives (2, 0, z).
Vector3 Around(float degrees, float radius, float z = 0) {
    return {std::sin(glm::radians(degrees)) * radius, std::cos(glm::radians(degrees)) * radius, z};
}

// Its hub is at a height of 3.4.
void WheelStand(ModelBuilder& m) {
    m.Paint(Coral).Box({0, 0, 0}, {3.6f, 0.14f, 1.8f});
    // The legs lean inwards to z = 0.42 at the hub. That still leaves room for the wheel, whose
    // cabins reach 0.31 to either side, and the axle goes on to 0.55 to join both pairs.
    for (const float z : {-0.6f, 0.6f}) {
        for (const float x : {-1.4f, 1.4f}) m.Paint(Paper).Beam({x, 0.1f, z}, {0, 3.4f, z * 0.7f}, 0.15f);
    }
    m.Paint(Gold, 0.2f).Beam({0, 3.4f, -0.55f}, {0, 3.4f, 0.55f}, 0.32f);
}

void Wheel(ModelBuilder& m) {
    const Color cabins[] = {Red, Yellow, Teal, Pink, Blue, Orange};
    m.Bevel(0);
    // Each pass draws one spoke per face and the straight pieces of both rings up to the next
    // spoke; the last piece closes the ring at 360 degrees.
    for (int i = 0; i < 12; ++i) {
        const float angle = 30 * static_cast<float>(i);
        for (const float z : {-0.24f, 0.24f}) {
            m.Paint(Paper).Beam({0, 0, z}, Around(angle, 2.7f, z), 0.05f);
            m.Beam(Around(angle, 2.7f, z), Around(angle + 30, 2.7f, z), 0.09f);
            m.Paint(Coral).Beam(Around(angle, 1.7f, z), Around(angle + 30, 1.7f, z), 0.07f);
        }
        // Round, since they turn with the wheel.
        m.Paint(cabins[i % 6], 0.15f).Ball(Around(angle, 2.75f) - Up * 0.31f, Vector3(0.62f), 10);
    }
}

void Carousel(ModelBuilder& m) {
    m.Paint(Teal).Cylinder({0, 0, 0}, 1.3f, 0.14f, -1, 16);
    m.Paint(Gold, 0.2f).Cylinder({0, 0.1f, 0}, 0.25f, 1.0f, -1, 10).Ball({0, 1.72f, 0}, Vector3(0.2f), 8);
    for (int i = 0; i < 12; ++i) {
        const auto slice = m.At({0, 0, 0}, 30 * static_cast<float>(i));
        // One slice of the canopy: the tip, two upper corners and two lower ones for the hanging
        // edge. Half its width over its reach, 0.37 / 1.38, is the tangent of 15 degrees, so
        // twelve slices of 30 degrees close without gaps. The two faces run along their shared
        // edge in opposite directions, which keeps both facing outwards.
        const Vector3 corners[] = {{0, 1.8f, 0},
                                   {-0.37f, 1.15f, 1.38f},
                                   {0.37f, 1.15f, 1.38f},
                                   {-0.37f, 1.0f, 1.38f},
                                   {0.37f, 1.0f, 1.38f}};
        m.Bevel(0).Paint(i % 2 ? Paper : Red).Solid(corners, {{0, 1, 2}, {1, 3, 4, 2}}).Bevel(0.03f);
        // Every second slice carries a mount, six in all, in turns of yellow and white.
        if (i % 2) continue;
        m.Paint(Gold).Cylinder({0, 0.1f, 1.05f}, 0.02f, 1.0f, -1, 5);
        m.Paint(i % 4 ? Paper : Yellow).Box({0, 0.35f, 1.05f}, {0.4f, 0.18f, 0.14f});
        m.Box({0.2f, 0.48f, 1.05f}, {0.14f, 0.2f, 0.11f});
    }
}

// A hall of pleasures with a dome, for the end of a pier or the middle of a square.
void Pavilion(ModelBuilder& m) {
    Walls(m, {0, 0, 0},
          {.size = {3.6f, 1.1f, 2.2f}, .wall = Paper, .columns = 7, .sideColumns = 4, .frame = Pink});
    FlatRoof(m, {0, 1.1f, 0}, {3.8f, 2.4f}, Pink);
    m.Paint(Paper).Cylinder({0, 1.2f, 0}, 0.85f, 0.4f, -1, 16);
    m.Paint(Teal, 0.15f).Dome({0, 1.6f, 0}, 0.92f, 0.85f, 16);
    Flag(m, {0, 2.4f, 0}, 0.7f, Red);
    // The corner towers are centred just inside the corners of the hall and swallow its edges,
    // with domes a little wider than their shafts.
    for (const float x : {-1.65f, 1.65f}) {
        for (const float z : {-0.95f, 0.95f}) {
            m.Paint(Paper).Cylinder({x, 0, z}, 0.28f, 1.55f, -1, 10);
            m.Paint(Teal, 0.15f).Dome({x, 1.55f, z}, 0.33f, 0.42f, 10);
        }
    }
    Awning(m, {0, 0.8f, -1.12f}, 1.2f, Red);
}

// Its dials are at a height of 5.3, 0.78 from the middle.
void ClockTower(ModelBuilder& m) {
    Walls(
        m, {0, 0, 0},
        {.size = {1.25f, 4.6f, 1.25f}, .wall = Limestone, .floors = 5, .frame = Sand, .windowShare = 0.35f});
    m.Paint(Sand).Box({0, 0, 0}, {1.45f, 0.3f, 1.45f}).Box({0, 4.55f, 0}, {1.5f, 1.5f, 1.5f});
    m.Paint(Gold, 0.2f).Box({0, 4.5f, 0}, {1.62f, 0.12f, 1.62f}).Box({0, 6.0f, 0}, {1.66f, 0.12f, 1.66f});
    // One description serves four sides: each quarter turn sets a dial and one corner spike. The
    // dial's 5.3 is the middle of the upper block, 4.55 + 1.5 / 2, so the two have to change
    // together.
    for (int i = 0; i < 4; ++i) {
        const auto side = m.At({0, 0, 0}, 90 * static_cast<float>(i));
        ClockFace(m, {0, 5.3f, -0.74f}, 0.56f, false);
        m.Paint(Gold, 0.2f).Cylinder({0.74f, 6.1f, 0.74f}, 0.09f, 0.5f, 0.01f, 6);
    }
    // The roof narrows to half its width, 0.725, just enough to carry the gold block of 0.7. Each
    // stage starts slightly below the top of the one before.
    m.Paint(Slate).Box({0, 6.1f, 0}, {1.45f, 0.75f, 1.45f}, 0.5f);
    m.Paint(Gold, 0.2f).Box({0, 6.83f, 0}, {0.7f, 0.35f, 0.7f});
    m.Paint(Slate).Box({0, 7.15f, 0}, {0.85f, 1.2f, 0.85f}, 0.05f);
}

void Palace(ModelBuilder& m) {
    Walls(m, {0, 0, 0},
          {.size = {7.0f, 1.7f, 2.0f},
           .wall = Limestone,
           .floors = 2,
           .columns = 12,
           .sideColumns = 3,
           .frame = Sand,
           .windowShare = 0.45f});
    m.Paint(Slate).HipRoof({0, 1.7f, 0}, {7.1f, 0.75f, 2.15f}, 0.85f);
    // The towers are centred on the long walls, at z = -1 and 1, so half of each stands out. The
    // inner pair frames the door.
    for (const float x : {-3.4f, -1.15f, 1.15f, 3.4f}) {
        for (const float z : {-1.0f, 1.0f}) {
            m.Paint(Sand).Box({x, 0, z}, {0.5f, 2.35f, 0.5f});
            m.Paint(Slate).Box({x, 2.35f, z}, {0.58f, 0.7f, 0.58f}, 0.08f);
        }
    }
    Door(m, {0, 0, -1.03f}, {0.5f, 0.75f}, Red);
    Flag(m, {0, 2.4f, 0}, 1.0f, Red);
}

// Spans twelve cells along z; a road of two cells passes through it.
void TowerBridge(ModelBuilder& m) {
    // The shift puts the origin at the foot of a tower. Multiplying z by the side makes the chains
    // run away from the middle on both halves; they end at 2.4 + 3.5 = 5.9, just within the twelve
    // cells.
    for (const float side : {-1.0f, 1.0f}) {
        const auto tower = m.At({0, 0, side * 2.4f});
        for (const float x : {-1.45f, 1.45f}) {
            // The inner faces of the legs are at 1.45 - 0.3 = 1.15, which leaves 2.3 for the road.
            // The walls above start at 1.6 and set the height of the passage.
            m.Paint(Limestone).Box({x, 0, 0}, {0.6f, 1.7f, 1.3f});
            for (const float z : {-0.6f, 0.6f}) {
                m.Paint(Sand).Cylinder({x * 1.1f, 0, z}, 0.26f, 3.9f, -1, 8);
                m.Paint(Slate).Cylinder({x * 1.1f, 3.9f, z}, 0.32f, 0.7f, 0.02f, 8);
            }
            m.Paint(Sky).Beam({x, 3.0f, side * 0.6f}, {x, 1.3f, side * 1.9f}, 0.13f);
            m.Beam({x, 1.3f, side * 1.9f}, {x, 0.5f, side * 3.5f}, 0.13f);
        }
        Walls(m, {0, 1.6f, 0}, {.size = {3.1f, 2.0f, 1.2f}, .wall = Limestone, .floors = 2, .columns = 4});
        m.Paint(Slate).HipRoof({0, 3.6f, 0}, {2.9f, 1.2f, 1.3f}, 0.3f);
    }
    // The walkways are placed after the loop, from the middle of the bridge. They reach to 1.85, a
    // little into the towers, whose inner walls are at 1.8.
    for (const float x : {-0.9f, 0.9f}) m.Paint(Sky).Box({x, 2.9f, 0}, {0.5f, 0.4f, 3.7f});
}

void IronTower(ModelBuilder& m) {
    constexpr Color Iron = Color::FromHex(0xB98A62);
    // Half the width of the tower and the height at each level. Nine levels make eight sections,
    // as each pass below also reads the next entry.
    const Vector2 levels[] = {{2.1f, 0},     {1.55f, 1.1f}, {1.15f, 2.2f}, {0.85f, 3.2f}, {0.62f, 4.2f},
                              {0.42f, 5.5f}, {0.28f, 6.8f}, {0.19f, 8.1f}, {0.14f, 9.3f}};
    // Each quarter turn adds one leg, the lattice of one face and one arch, so four passes
    // complete the tower. The leg gets thinner with height, from 0.46 down to about 0.13.
    for (int side = 0; side < 4; ++side) {
        const auto turned = m.At({0, 0, 0}, 90 * static_cast<float>(side));
        m.Paint(Stone).Box({2.1f, 0, 2.1f}, {0.75f, 0.25f, 0.75f});
        for (int i = 0; i < 8; ++i) {
            const Vector2 a = levels[i], b = levels[i + 1];
            m.Paint(Iron).Beam({a.x, a.y + 0.16f, a.x}, {b.x, b.y + 0.2f, b.x},
                               0.46f - 0.047f * static_cast<float>(i));
            // The two lowest sections stay open for the arch. Above them, two thin beams cross
            // from corner to corner on each face, without a bevel, which is put back afterwards.
            if (i < 2) continue;
            m.Bevel(0).Paint(Lightened(Iron, 0.2f));
            m.Beam({-a.x, a.y, a.x}, {b.x, b.y, b.x}, 0.07f).Beam({a.x, a.y, a.x}, {-b.x, b.y, b.x}, 0.07f);
            m.Bevel(0.03f);
        }
        // Steps 0 to 8 go over a half circle from -90 to 90 degrees, stretched to the opening. The
        // arch leans in with the legs: its feet are at z = 1.8 for a height of 0.6 and its top at
        // 1.25 for 1.95, close to where the legs stand at those heights.
        const auto arch = [](int step) {
            const Vector3 point = Around(static_cast<float>(step) * 22.5f - 90, 1);
            return Vector3(point.x * 1.6f, 0.6f + point.y * 1.35f, 1.8f - point.y * 0.55f);
        };
        for (int i = 0; i < 8; ++i) m.Paint(Lightened(Iron, 0.2f)).Beam(arch(i), arch(i + 1), 0.14f);
    }
    m.Paint(Brown).Box({0, 2.1f, 0}, {2.9f, 0.32f, 2.9f}).Box({0, 4.15f, 0}, {1.7f, 0.26f, 1.7f});
    m.Box({0, 9.3f, 0}, {0.6f, 0.3f, 0.6f});
    m.Paint(Gold, 0.3f).Dome({0, 9.6f, 0}, 0.22f, 0.3f, 8).Cylinder({0, 9.8f, 0}, 0.04f, 0.8f, 0.01f, 6);
}

void Arch(ModelBuilder& m) {
    for (const float x : {-1.0f, 1.0f}) {
        m.Paint(Limestone).Box({x, 0, 0}, {0.9f, 2.0f, 1.4f});
        m.Paint(Sand).Box({x, 0, 0}, {1.02f, 0.3f, 1.52f}).Box({x, 1.35f, 0}, {1.0f, 0.1f, 1.5f});
        // A single panel goes right through the pier and stands out by 0.05 at the front and the
        // back.
        m.Paint(Paper).Box({x, 0.5f, 0}, {0.45f, 0.65f, 1.5f});
        // A square block turned by 45 degrees around the upper inner edge of the pier cuts the
        // corner of the opening. Starting it at -0.28, half its height, centres it on the pivot.
        // It is 0.02 less deep than the pier, so their faces don't coincide.
        const auto corner = m.Tilted({x * 0.55f, 2.0f, 0}, {0, 0, 45});
        m.Paint(Limestone).Box({0, -0.28f, 0}, {0.56f, 0.56f, 1.38f});
    }
    m.Paint(Limestone).Box({0, 1.95f, 0}, {2.9f, 1.0f, 1.4f});
    m.Paint(Sand).Box({0, 2.4f, 0}, {3.1f, 0.14f, 1.6f});
    FlatRoof(m, {0, 2.93f, 0}, {3.0f, 1.5f}, Sand);
}

void Basilica(ModelBuilder& m) {
    m.Paint(Stone).Box({0, 0, 0}, {4.8f, 0.2f, 3.8f});
    Walls(m, {0, 0.2f, 0.2f},
          {.size = {3.8f, 1.6f, 2.6f}, .wall = Paper, .columns = 6, .sideColumns = 4, .windowShare = 0.35f});
    // All measures follow from the radius, so one description serves the large dome and the small
    // ones. The drum is 1.1 radii high and the dome 1.6, which puts the top at 2.7; the spike
    // starts at 2.65 to be rooted in it.
    const auto dome = [&](const Vector3& place, float radius) {
        m.Paint(Paper).Cylinder(place, radius, radius * 1.1f, -1, 16);
        m.Paint(Cream).Dome(place + Up * radius * 1.1f, radius * 1.08f, radius * 1.6f, 16);
        m.Paint(Gold, 0.3f).Cylinder(place + Up * radius * 2.65f, radius * 0.16f, radius * 0.7f, 0.01f, 6);
    };
    dome({0, 1.8f, 0.3f}, 0.9f);
    for (const float x : {-1.45f, 1.45f}) dome({x, 1.8f, -0.6f}, 0.42f);
    for (const float x : {-0.66f, -0.22f, 0.22f, 0.66f})
        m.Paint(Paper).Cylinder({x, 0.2f, -1.55f}, 0.09f, 1.1f, -1, 8);
    // Turned so that the gable's 1.8 spans the four columns, which end at 1.3. The turn lasts to
    // the end of the function, so parts meant for the building's own axes belong above this line.
    const auto porch = m.At({0, 1.3f, -1.35f}, 90);
    m.Paint(Cream).GableRoof({0, 0, 0}, {0.8f, 0.5f, 1.8f});
}

// Its sails turn around (0, 2.3, -0.7).
void Windmill(ModelBuilder& m) {
    m.Paint(Red).Cylinder({0, 0, 0}, 0.8f, 2.2f, 0.52f, 12);
    m.Paint(Navy).Cylinder({0, 2.2f, 0}, 0.64f, 0.7f, 0.03f, 12);
    Door(m, {0, 0, -0.77f}, {0.3f, 0.5f}, Cream);
    // The axle goes on to -0.8, a little past the point where the sails turn, so that they sit on
    // it.
    m.Paint(Wood).Beam({0, 2.3f, 0}, {0, 2.3f, -0.8f}, 0.14f);
}

void Sails(ModelBuilder& m) {
    for (int i = 0; i < 4; ++i) {
        // Tilted around z, since At would turn the arms around the upright axis. Each cloth lies
        // on the same side of its arm, as on a pinwheel.
        const auto sail = m.Tilted({0, 0, 0}, {0, 0, 90 * static_cast<float>(i)});
        m.Paint(Wood).Box({0, 0, 0}, {0.07f, 1.6f, 0.07f});
        m.Paint(Paper).Box({0.2f, 0.4f, 0}, {0.36f, 1.15f, 0.04f});
    }
}

// Its dials are at a height of 1.7, 0.16 from the middle.
void StreetClock(ModelBuilder& m) {
    m.Paint(DarkLeaf).Cylinder({0, 0, 0}, 0.2f, 0.3f, 0.1f, 8).Cylinder({0, 0, 0}, 0.06f, 1.4f, -1, 8);
    m.Box({0, 1.33f, 0}, {0.74f, 0.74f, 0.24f});
    m.Paint(Gold, 0.3f).Ball({0, 2.05f, 0}, Vector3(0.18f), 8);
    // The same dial twice, turned by half a circle for the back. Its height is the middle of the
    // case, 1.33 + 0.74 / 2 = 1.7.
    for (const float yaw : {0.0f, 180.0f}) {
        const auto side = m.At({0, 0, 0}, yaw);
        ClockFace(m, {0, 1.7f, -0.11f}, 0.3f, false);
    }
}

void Terminal(ModelBuilder& m) {
    Walls(m, {-0.7f, 0, 0},
          {.size = {4.2f, 1.0f, 1.8f}, .wall = Paper, .columns = 7, .sideColumns = 3, .windowShare = 0.8f});
    m.Bevel(0.12f).Paint(Blue).Box({-0.7f, 1.0f, 0}, {4.5f, 0.28f, 2.2f}).Bevel(0.03f);
    m.Paint(Paper).Cylinder({2.2f, 0, 0}, 0.42f, 2.2f, 0.32f, 12);
    // The band narrows along with the tower and stays about 0.015 outside it: at 1.2 the tower's
    // radius is near 0.366, the band's 0.38.
    m.Paint(Red).Cylinder({2.2f, 1.2f, 0}, 0.38f, 0.35f, 0.365f, 12);
    m.Paint(Glass, 0.5f).Cylinder({2.2f, 2.2f, 0}, 0.45f, 0.45f, 0.62f, 12);
    m.Paint(Blue).Dome({2.2f, 2.65f, 0}, 0.68f, 0.22f, 12);
}

void Prison(ModelBuilder& m) {
    m.Paint(Sand).Box({0, 0, 0}, {4.6f, 0.04f, 3.6f});
    Walls(m, {0, 0, 0.4f},
          {.size = {2.8f, 1.4f, 1.3f},
           .wall = Grey,
           .floors = 2,
           .columns = 6,
           .frame = Ink,
           .windowShare = 0.35f});
    FlatRoof(m, {0, 1.4f, 0.4f}, {2.95f, 1.45f}, Orange);
    // Each pass draws one long wall, one short wall and the two corner towers on its side. The
    // towers stand where the walls meet and cover their ends.
    for (const float side : {-1.0f, 1.0f}) {
        m.Paint(Stone)
            .Box({0, 0, side * 1.6f}, {4.2f, 0.7f, 0.18f})
            .Box({side * 2.1f, 0, 0}, {0.18f, 0.7f, 3.2f});
        for (const float z : {-1.6f, 1.6f}) {
            m.Paint(Grey).Cylinder({side * 2.1f, 0, z}, 0.28f, 1.2f, -1, 8);
            m.Paint(Orange).Cylinder({side * 2.1f, 1.2f, z}, 0.38f, 0.4f, 0.02f, 8);
        }
    }
    Door(m, {0, 0, -1.7f}, {0.6f, 0.58f}, Ink);
}

}  // namespace

void RegisterLandmarksModels() {
    // The pairs are the width along x and the depth along z. Wheel and Sails have their origin at
    // the hub and reach below it, unlike the others, which stand on the ground.
    AddModels({{"WheelStand", {4, 2}, WheelStand},
               {"Wheel", {7, 1}, Wheel, true},
               {"Carousel", {3, 3}, Carousel},
               {"Pavilion", {4, 3}, Pavilion},
               {"ClockTower", {2, 2}, ClockTower},
               {"Palace", {8, 3}, Palace},
               {"TowerBridge", {4, 12}, TowerBridge},
               {"IronTower", {5, 5}, IronTower},
               {"Arch", {4, 2}, Arch},
               {"Basilica", {5, 4}, Basilica},
               {"Windmill", {2, 2}, Windmill},
               {"Sails", {4, 1}, Sails, true},
               {"StreetClock", {1, 1}, StreetClock},
               {"Terminal", {6, 3}, Terminal},
               {"Prison", {5, 4}, Prison}});
}

}  // namespace Velmora
