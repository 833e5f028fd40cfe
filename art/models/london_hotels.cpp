/*
 * Builds three hotels, each on a larger plot than the last, and registers them by name. Wings
 * stack their storeys through chained calls, and signs and the crown mostly hang on Top(). Doors,
 * gates, added wings and chimney stacks use fixed coordinates worked out from the wing sizes, so
 * they must be moved by hand when a wing changes.
 */
#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

void Lodge(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f);
    Wing house(m, {0, 0.28f}, {2.3f, 1.1f}, {3, 2});
    house.Entrance(YellowBrick).Cornice().Storey(YellowBrick, {.flowers = Red}).Gable(RacingGreen, 0.55f);
    house.Chimneys(Brick);
    HotelStars(m, house.Top(), 1, Navy);
    for (const float x : {-0.76f, 0.76f}) {
        // The bays reach z = -0.2 - 0.33 = -0.53, well before the house wall at 0.28 - 0.55 =
        // -0.27. Their inner edges, 0.41 from the middle, leave room for the door and its 0.7 wide
        // awning.
        Wing(m, {x, -0.2f}, {0.7f, 0.66f}, {2, 1})
            .Storey(Paper, {.frame = Cream}, 0.68f)
            .Cornice(RacingGreen)
            .Storey(Paper, {.frame = Cream, .flowers = Red})
            .FrontGable(RacingGreen, 0.4f);
        Hedge(m, {x * 1.1f, 0.04f, -0.8f}, {1.05f, 0.16f});
    }
    Door(m, {0, 0.04f, -0.28f}, {0.3f, 0.5f}, Red);
    Awning(m, {0, 0.78f, -0.28f}, 0.7f, Red);
    Footpath(m, {0, 0, -0.3f}, 0.63f, 0.4f);
}

void Stagecoach(ModelBuilder& m, const Vector3& place, float yaw) {
    const auto here = m.At(place, yaw);
    m.Paint(Yellow).Box({0, 0.18f, 0}, {0.52f, 0.4f, 0.32f}, 1.2f);
    m.Paint(Ink).Box({0, 0.57f, 0}, {0.68f, 0.06f, 0.42f}).Box({-0.38f, 0.3f, 0}, {0.2f, 0.14f, 0.3f});
    m.Paint(Brown)
        .Box({0.08f, 0.62f, 0}, {0.28f, 0.13f, 0.22f})
        .Beam({-0.3f, 0.2f, 0}, {-0.7f, 0.05f, 0}, 0.04f);
    // One glass box, 0.39 deep, runs right through the body, which is at most 0.32 * 1.2 = 0.384
    // deep, so it shows as a window on both sides. The final Paint is for the wheels.
    m.Bevel(0).Paint(Glass, 0.45f).Box({0, 0.38f, 0}, {0.3f, 0.14f, 0.39f}).Paint(Red);
    for (const float z : {-0.21f, 0.21f}) {
        // The centre height equals the radius for both wheel sizes, so all wheels touch the ground
        // at 0.
        Disc(m, {0.22f, 0.16f, z}, 0.16f, 0.04f);
        Disc(m, {-0.24f, 0.12f, z}, 0.12f, 0.04f);
    }
    m.Bevel(0.03f);
}

void Coachinn(ModelBuilder& m) {
    const WindowStyle lit{.frame = Ink, .glass = Lamplight};
    Lawn(m, 2.9f, 2.9f, Sand);
    Wing house(m, {0, 0.75f}, {2.5f, 1.0f}, {5, 2});
    house.Entrance(Brick, lit).Balcony(Wood, 0.16f).Storey(Cream, {.frame = Wood, .flowers = Red});
    house.Timbered(Paper, Ink).Gable(Red, 0.6f).Chimneys(Brick, 3);
    HotelStars(m, house.Top(), 3, Ink);
    Gate(m, {0.1f, 0.04f, 0.25f}, {0.5f, 0.56f}, Wood);
    // This wing reaches back to z = -0.42 + 0.75 = 0.33, which is 0.08 inside the main house with
    // its front at 0.25, so the two join without a gap.
    Wing(m, {-0.85f, -0.42f}, {0.82f, 1.5f}, {1, 3})
        .Entrance(Brick, lit)
        .Timbered(Paper, Ink)
        .FrontGable(Red, 0.52f);
    Door(m, {-0.85f, 0.04f, -1.18f}, {0.28f, 0.48f}, RacingGreen);
    Stagecoach(m, {0.6f, 0.05f, -0.7f}, 15);
    Barrel(m, {1.25f, 0.05f, -0.1f});
    StreetLantern(m, {1.28f, 0.04f, -1.25f}, Ink);
    Blossoms(m, {-0.2f, 0.04f, -1.2f}, 0.3f, Yellow);
}

void Crown(ModelBuilder& m, const Vector3& place) {
    const auto here = m.At(place);
    m.Paint(Red).Dome({0, 0.15f, 0}, 0.42f, 0.45f, 12);
    m.Paint(Gold, 0.25f).Cylinder({0, 0, 0}, 0.42f, 0.24f, 0.48f, 12).Ball({0, 0.62f, 0}, Vector3(0.2f), 8);
    // Two half hoops crossing at right angles give the four arms that arch over the red cap.
    for (const float yaw : {45.0f, 135.0f}) {
        const auto turned = m.At({0, 0.2f, 0}, yaw);
        Hoop(m, {0, 0, 0}, {0.44f, 0.44f}, {0, 180}, 0.09f);
    }
}

void Regent(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    Wing house(m, {0, 0.55f}, {2.8f, 2.0f}, {5, 3});
    house.Entrance(Paper, {.frame = Gold, .glass = Lamplight, .arched = true}, 0.85f).Cornice(Sand);
    house.Storey(Brick).Cornice().Storey(Brick).Cornice().Storey(Brick, {.arched = true}).Cornice();
    house.Mansard(Slate);
    Crown(m, house.Top());
    HotelStars(m, {0, 0.95f, -0.54f}, 5, Navy);
    Gate(m, {0, 0.04f, -0.45f}, {0.44f, 0.55f}, Gold);
    Canopy(m, {0, 0.03f, -0.47f}, 0.9f, Navy);
    for (const float side : {-1.0f, 1.0f}) {
        Cupola(m, RoundTower(m, {side * 1.42f, -0.42f}, 0.42f, 5, Brick), 0.42f, Verdigris);
        // The height is fixed at 3.1, unlike that of the crown, so it needs a new value if the
        // storeys change.
        ChimneyStack(m, {side * 1.0f, 3.1f, 1.0f}, 0.45f, Brick, 3);
        Topiary(m, {side * 0.72f, 0.04f, -0.8f}, 0.6f);
        Person(m, {side * 0.52f, 0.05f, -1.35f}, 0, Red, Ink);
        Flag(m, {side * 1.62f - 0.12f, 0.04f, -1.72f}, 1.3f, side < 0 ? Red : Navy);
    }
    Car(m, {1.15f, 0.05f, -1.35f}, 90, Ink);
    Flowers(m, {-1.2f, 0.04f, -1.35f}, {0.7f, 0.4f}, Red);
}

}  // namespace

void RegisterLondonHotelsModels() {
    AddModels({
        {"Lodge", {3, 2}, Lodge},
        {"Coachinn", {3, 3}, Coachinn},
        {"Regent", {4, 4}, Regent},
    });
}

}  // namespace Velmora
