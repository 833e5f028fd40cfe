/*
 * Builds six houses, from a small terrace to a manor, and registers them by name. Each stacks one
 * or more wings through chained calls and then dresses them with doors, paths, plants and a
 * playful detail or two. The larger ones repeat a house or wing in a loop, either at mirrored
 * positions or in frames that are turned and moved. Details that use Top() follow the wing, while
 * chimney stacks, balconies and the ghost have fixed heights and must be adjusted by hand.
 */
#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

void Terrace(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    Wing(m, {0, 0.15f}, {1.64f, 1.1f}, {3, 2})
        .Storey(Cream)
        .Cornice()
        .Storey(Brick, {.flowers = Pink})
        .Gable(Slate, 0.45f)
        .Chimneys(Brick, 3);
    for (const auto& [x, color] : {std::pair(-0.51f, Blue), {0.0f, Red}, {0.51f, Yellow}}) {
        Door(m, {x, 0.04f, -0.46f}, {0.3f, 0.48f}, color);
        Footpath(m, {x, 0, -0.45f}, 0.48f, 0.26f);
    }
    // The quarter turn makes the railings run front to back. The inner two stand at 0.255, half of
    // the 0.51 between doors, so each door gets its own strip.
    for (const float x : {-0.8f, -0.255f, 0.255f, 0.8f}) Railing(m, {x, 0.05f, -0.68f}, 0.44f, Ink, 90);
}

void Mews(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Wing(m, {0, 0.17f}, {1.4f, 1.25f}, {2, 2})
        .Entrance(Sky)
        .Cornice()
        .Storey(Sky, {.flowers = Yellow}, 0.52f)
        .FrontGable(Terracotta, 0.5f);
    Gate(m, {-0.25f, 0.04f, -0.455f}, {0.58f, 0.56f}, RacingGreen);
    Door(m, {0.38f, 0.04f, -0.455f}, {0.24f, 0.46f}, Red);
    for (const float y : {0.2f, 0.5f, 0.8f}) Blossoms(m, {0.72f, y - 0.16f, -0.44f}, 0.3f, Lilac);
    Barrel(m, {-0.75f, 0.05f, -0.7f});
    // A golden horse on the ridge.
    const auto vane = m.At({0, 1.85f, -0.1f});
    // The horse is drawn side on, head towards positive x. Its legs start at 0.2, inside the body
    // that begins at 0.17, and end at 0, so the frame's origin is where the hooves stand.
    m.Bevel(0.02f).Paint(Gold, 0.2f).Box({0, 0.17f, 0}, {0.4f, 0.16f, 0.12f});
    for (const float x : {-0.15f, 0.15f}) m.Beam({x, 0.2f, 0}, {x * 0.9f, 0, 0}, 0.07f);
    m.Beam({0.13f, 0.25f, 0}, {0.24f, 0.5f, 0}, 0.11f).Beam({0.19f, 0.5f, 0}, {0.38f, 0.41f, 0}, 0.1f);
    m.Beam({-0.18f, 0.31f, 0}, {-0.31f, 0.15f, 0}, 0.06f);
}

void Tudor(ModelBuilder& m) {
    const Color thatch = Color::FromHex(0xE9B457);
    const WindowStyle leaded{.frame = Wood, .glass = Lamplight};
    Lawn(m, 2.9f, 1.9f);
    Wing(m, {-0.35f, 0.25f}, {1.7f, 0.95f}, {3, 1})
        .Entrance(Brick, leaded)
        .Timbered(Paper, Wood)
        .Gable(thatch, 0.6f);
    Door(m, {-0.35f, 0.04f, -0.23f}, {0.28f, 0.48f}, Wood);
    Footpath(m, {-0.35f, 0, -0.25f}, 0.68f);
    ChimneyStack(m, {-0.8f, 1.6f, 0.25f}, 0.68f, Brick, 3);
    for (const float x : {-1.15f, -0.78f, 0.03f}) Blossoms(m, {x, 0.04f, -0.66f}, 0.32f, x < -1 ? Pink : Red);
    // The tilt lasts to the end of the function, so the leaning house has to come last. Its wing
    // is centred on 0, 0 because the frame already holds its place.
    const auto leaning = m.Tilted({0.72f, 0, 0.05f}, {0, 0, -2});
    Wing(m, {0, 0}, {0.85f, 1.25f}, {3, 3})
        .Storey(Brick, leaded)
        .Timbered(Paper, Wood)
        .Timbered(Paper, Wood)
        .FrontGable(thatch, 0.62f);
}

void Crescent(ModelBuilder& m) {
    Lawn(m, 3.9f, 1.9f);
    const Color doors[] = {Red, Navy, Yellow, RacingGreen, Red};
    for (int i = 0; i < 5; ++i) {
        // The houses stand on an arc: turn about a point in front of the plot, then move out 2.45.
        // The middle one lands at z = -2.05 + 2.45 = 0.4. The end ones, turned 32 degrees, land
        // about 1.30 to the side and at z = 0.03, so the row curves forward.
        const auto bend = m.At({0, 0, -2.05f}, 16 * static_cast<float>(i - 2));
        // Neighbours overlap towards the front, where the arc is tighter. Raising every second
        // house by 0.002 keeps their level surfaces from lying in the same plane.
        const auto house = m.At({0, 0.002f * static_cast<float>(i % 2), 2.45f});
        // Only houses 0 and 4 get a side count, as the flanks of the other three face their
        // neighbours.
        Wing wing(m, {0, 0}, {0.8f, 0.85f}, {2, i % 4 == 0 ? 2 : 0});
        wing.Entrance(Sand).Storey(Peach).Storey(Peach, {}, 0.52f).Cornice().Gable(Slate, 0.32f);
        Door(m, {0, 0.04f, -0.43f}, {0.26f, 0.48f}, doors[i]);
        m.Bevel(0)
            .Paint(Paper)
            .Box({0, 0.68f, -0.48f}, {0.6f, 0.07f, 0.2f})
            .Box({0, 1.76f, -0.48f}, {0.6f, 0.1f, 0.22f});
        // A house draws its left and middle pillars and leaves the right one to the next house,
        // whose left pillar falls on the same spot. The last house has no neighbour to supply it,
        // so it adds its own.
        for (const float x : {-0.27f, 0.0f}) Pillar(m, {x, 0.74f, -0.51f}, 1.04f, 0.05f);
        if (i == 4) Pillar(m, {0.27f, 0.74f, -0.51f}, 1.04f, 0.05f);
        Patio(m, {0, 0, -0.57f}, {0.6f, 0.3f}, Stone);
        ChimneyStack(m, {0, 2.1f, 0}, 0.28f, YellowBrick);
    }
    Flowers(m, {0, 0.04f, -0.68f}, {0.9f, 0.28f}, Red);
    for (const float side : {-1.0f, 1.0f}) {
        StreetLantern(m, {side * 0.66f, 0.04f, -0.78f}, Ink);
        Bush(m, {side * 1.68f, 0.05f, 0.72f}, 0.34f);
    }
}

void Crane(ModelBuilder& m) {
    m.Paint(Red).Box({0, 0, 0}, {0.42f, 0.3f, 0.42f}, 0.7f).Box({0, 0.25f, 0}, {0.17f, 2.15f, 0.17f});
    m.Beam({0.25f, 2.25f, 0}, {-1.15f, 2.6f, 0}, 0.13f).Beam({0, 1.6f, 0}, {-0.65f, 2.45f, 0}, 0.08f);
    Disc(m.Paint(Gold), {-1.1f, 2.58f, 0}, 0.12f, 0.17f);
    // The rope runs from 1.7 to 2.55. The piano's top at 1.25 + 0.48 = 1.73 and the wheel centred
    // at 2.58 hide its two ends.
    m.Bevel(0).Paint(Ink).Box({-1.1f, 1.7f, 0}, {0.03f, 0.85f, 0.03f}).Bevel(0.03f);
    // The piano on its hook.
    m.Paint(Ink, 0.3f)
        .Box({-1.1f, 1.25f, 0}, {0.6f, 0.48f, 0.22f})
        .Box({-1.1f, 1.38f, -0.15f}, {0.6f, 0.08f, 0.18f});
    m.Paint(Paper).Plate({-1.1f, 1.47f, -0.17f}, {0.52f, 0.11f});
}

void Wharf(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    const WindowStyle arched{.frame = Navy, .arched = true};
    // The centres are 1.2 apart and each warehouse is 1.19 wide, which leaves a gap of 0.01
    // between the walls.
    for (const float x : {-1.13f, 0.07f}) {
        Wing(m, {x, 0.5f}, {1.19f, 1.6f}, {2, 3})
            .Entrance(Brick, arched)
            .Cornice()
            .Storey(YellowBrick, arched)
            .Storey(YellowBrick, arched)
            .Storey(YellowBrick, arched)
            .FrontGable(Navy, 0.5f);
        Gate(m, {x, 0.04f, -0.3f}, {0.56f, 0.56f}, Navy);
        for (const float y : {1.28f, 1.88f}) {
            m.Paint(Red).Box({x, y, -0.4f}, {0.9f, 0.06f, 0.24f});
            Railing(m, {x, y + 0.05f, -0.5f}, 0.88f, Red);
        }
    }
    Wing annex(m, {1.22f, 0.6f}, {1.1f, 1.3f}, {2, 2});
    annex.Storey(Brick, arched).Storey(Brick, arched).Terrace(Grass);
    Parasol(m, annex.Top(), Yellow);
    m.Paint(Wood).Box({-0.55f, 0.02f, -1.05f}, {2.7f, 0.07f, 0.74f});
    // The water lies at 0.1, just above the wooden basin's top at 0.09, and is 0.14 smaller each
    // way, so a rim of 0.07 shows all round.
    m.Paint(Water, 0.4f).Plate({-0.55f, 0.1f, -1.05f}, {2.56f, 0.6f});
    m.Bevel(0.07f).Paint(RacingGreen).Box({-0.95f, 0.08f, -1.05f}, {1.3f, 0.15f, 0.34f}, 1.1f).Bevel(0.03f);
    m.Paint(Red).Box({-1.0f, 0.2f, -1.05f}, {0.8f, 0.17f, 0.26f});
    m.Paint(Cream).Box({-1.0f, 0.36f, -1.05f}, {0.86f, 0.05f, 0.3f});
    for (const float z : {-0.35f, -0.64f}) Barrel(m, {1.72f, 0.05f, z});
    // The crane is drawn around its own foot, so this frame places it. Its load hangs 1.1 to the
    // left, at x = 0.25, over the water that ends at x = 0.73.
    const auto quay = m.At({1.35f, 0.04f, -0.95f});
    Crane(m);
}

void Ghost(ModelBuilder& m, const Vector3& place) {
    const auto here = m.At(place, -20);
    Spin(m.Paint(Paper), {0, 0, 0}, {{0.03f, 0}, {0.17f, 0.14f}, {0.15f, 0.34f}}, 9);
    Blob(m, {0, 0.34f, 0}, Vector3(0.31f), 9);
    Blob(m, {0, 0.24f, 0}, {0.54f, 0.1f, 0.1f}, 6);
    for (const float x : {-0.055f, 0.055f}) Blob(m.Paint(Ink), {x, 0.37f, -0.135f}, {0.05f, 0.08f, 0.04f}, 5);
}

void Manor(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f);
    Wing hall(m, {0, 0.95f}, {1.9f, 1.4f}, {4, 0});
    hall.Entrance(Brick).Cornice().Storey(Brick).Storey(Brick).Cornice().Hip(Slate, 0.6f);
    // The box starts 0.25 below the roof's top so that the slopes hide its foot. It ends at 0.43
    // above, just over the 0.42 where the cupola is set.
    m.Paint(Paper).Box(hall.Top() - Up * 0.25f, {0.56f, 0.68f, 0.56f});
    for (int side = 0; side < 4; ++side) {
        const auto turned = m.At(hall.Top(), 90 * static_cast<float>(side));
        StyledWindow(m, {0, 0.07f, -0.28f}, {0.2f, 0.28f}, {.frame = Sand, .arched = true});
    }
    Cupola(m, hall.Top() + Up * 0.42f, 0.33f, Verdigris);
    Portico(m, {0, 0.14f, 0.08f}, {1.3f, 1.3f, 0.5f}, 4, Slate);
    m.Paint(Paper).Box({0, 0.03f, 0.05f}, {1.4f, 0.13f, 0.5f});
    Gate(m, {0, 0.15f, 0.25f}, {0.36f, 0.52f}, RacingGreen);
    Steps(m, {0, 0.04f, -0.2f}, 0.9f, 2);
    Patio(m, {0, 0, -1.05f}, {1.5f, 1.75f}, Sand);
    Basin(m, {0, 0.06f, -1.1f}, 0.42f);
    for (const float side : {-1.0f, 1.0f}) {
        // The inner walls are at 1.32 - 0.45 = 0.87 from the middle, 0.08 inside the hall's half
        // width of 0.95, which ties the side wings to it.
        Wing(m, {side * 1.32f, 0.7f}, {0.9f, 2.1f}, {2, 3})
            .Storey(Brick, {}, 0.68f)
            .Cornice()
            .Storey(Brick)
            .Corners(Paper)
            .FrontGable(Slate, 0.52f);
        for (const float z : {0.2f, 1.3f}) ChimneyStack(m, {side * 1.32f, 1.75f, z}, 0.55f, Brick);
        Hedge(m, {side * 1.32f, 0.04f, -1.8f}, {1.1f, 0.18f});
        Hedge(m, {side * 1.79f, 0.04f, -1.15f}, {0.18f, 1.2f});
        Blossoms(m, {side * 1.25f, 0.04f, -1.15f}, 0.5f, Pink);
        Topiary(m, {side * 0.9f, 0.04f, -0.6f}, 0.65f);
    }
    Ghost(m, {1.32f, 2.45f, 0.2f});
}

}  // namespace

void RegisterLondonHousesModels() {
    AddModels({
        {"Terrace", {2, 2}, Terrace},
        {"Mews", {2, 2}, Mews},
        {"Tudor", {3, 2}, Tudor},
        {"Crescent", {4, 2}, Crescent},
        {"Wharf", {4, 3}, Wharf},
        {"Manor", {4, 4}, Manor},
    });
}

}  // namespace Velmora
