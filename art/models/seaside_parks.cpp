// The seaside town's places to play and to stroll.

#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

void Playground(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f);
    Rounded(m.Paint(Sand), {0, 0.02f, 0}, {2.7f, 0.05f, 1.7f}, 0.4f);
    {
        // The tower has a frame of its own inside these braces. One corner post is described, and
        // the ring repeats it at the other three corners.
        const auto tower = m.At({-0.8f, 0.06f, 0.42f});
        Ring(m, {0, 0, 0}, 4,
             [&](int) { Stalk(m.Paint(Blue), {{0.25f, 0, 0.25f}, {0.25f, 1.05f, 0.25f}}, 0.04f); });
        m.Paint(Orange).Box({0, 0.5f, 0}, {0.6f, 0.08f, 0.6f}).Box({0, 0.56f, 0.26f}, {0.5f, 0.2f, 0.05f});
        m.Paint(Red).HipRoof({0, 1.02f, 0}, {0.78f, 0.42f, 0.78f}, 0);
        for (const float y : {0.16f, 0.33f})
            Stalk(m.Paint(Paper), {{-0.25f, y, -0.25f}, {-0.25f, y, 0.25f}}, 0.025f);
        // Turning by -30 about x lowers whatever lies towards negative z. The chute starts at the
        // platform and is 0.97 long on that side, so it drops 0.97 * 0.5 = 0.49 and ends just
        // above the sand. The side boards share the tilt.
        const auto slide = m.Tilted({0, 0.52f, -0.28f}, {-30, 0, 0});
        m.Paint(Yellow).Box({0, 0, -0.48f}, {0.36f, 0.05f, 0.98f});
        for (const float x : {-0.18f, 0.18f}) m.Paint(Orange).Box({x, 0, -0.48f}, {0.05f, 0.12f, 0.98f});
    }
    for (const float x : {0.0f, 1.15f}) {
        // Front and back legs start apart, at z 0.1 and 0.75, and meet at the height of the bar, z
        // 0.42.
        for (const float z : {0.1f, 0.75f}) Stalk(m.Paint(Teal), {{x, 0.05f, z}, {x, 1.0f, 0.42f}}, 0.04f);
    }
    Stalk(m.Paint(Red), {{-0.06f, 1.0f, 0.42f}, {1.2f, 1.0f, 0.42f}}, 0.05f);
    for (const float x : {0.32f, 0.83f}) {
        // The frame's origin lies on the bar and the ropes hang down from it, so the tilt swings
        // rope and seat about the bar as in real motion. One swing is at 25 degrees and the other
        // at -10.
        const auto swing = m.Tilted({x, 1.0f, 0.42f}, {x < 0.5f ? 25 : -10, 0, 0});
        for (const float rope : {-0.11f, 0.11f})
            Stalk(m.Paint(Paper), {{rope, -0.7f, 0}, {rope, 0, 0}}, 0.015f);
        m.Paint(x < 0.5f ? Purple : Blue).Box({0, -0.73f, 0}, {0.3f, 0.05f, 0.16f});
    }
    m.Paint(Navy).Box({0.55f, 0.06f, -0.5f}, {0.2f, 0.2f, 0.2f}, 0.4f);
    // Tilts the plank about its middle. Half its length is 0.575, which at 14 degrees drops 0.14,
    // so the low end is at 0.10, above the sand's top at 0.07.
    const auto seesaw = m.Tilted({0.55f, 0.24f, -0.5f}, {0, 0, 14});
    m.Paint(Pink).Box({0, 0, 0}, {1.15f, 0.05f, 0.17f});
    for (const float x : {-0.36f, 0.36f}) m.Paint(Purple).Box({x, 0.04f, 0}, {0.05f, 0.14f, 0.15f});
}

void Bandstand(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    m.Paint(Cream).Cylinder({0, 0.03f, 0}, 0.8f, 0.22f, -1, 16).Box({0, 0.03f, -0.8f}, {0.45f, 0.12f, 0.24f});
    // Each of the eight turns adds one corner post and one side of the octagon. At 0.66 from the
    // centre a side is about 0.55 long, which puts its corner at the post's x of 0.27.
    Ring(m, {0, 0.25f, 0}, 8, [&](int i) {
        Stalk(m.Paint(Paper), {{0.27f, 0, -0.66f}, {0.27f, 0.95f, -0.66f}}, 0.035f);
        // The first side has no railing because the steps are there. The bevel is put back to 0.03
        // at the end, since it would otherwise stay at 0 for everything built later.
        if (i > 0) m.Bevel(0).Paint(Teal).Box({0, 0.04f, -0.66f}, {0.5f, 0.13f, 0.03f}).Bevel(0.03f);
    });
    // Half of the roof's outline, as distance from the axis and height, to be spun around. It
    // begins and ends at distance 0, so the shape is closed below and above.
    const Vector2 roof[] = {{0, 0},         {0.88f, 0},     {0.88f, 0.06f}, {0.48f, 0.24f},
                            {0.36f, 0.46f}, {0.14f, 0.58f}, {0, 0.6f}};
    m.Paint(Teal).Turned({0, 1.2f, 0}, roof, 16);
    // The ceiling spans 1.12 to 1.22 and hides the tops of the posts, which end at 0.25 + 0.95 =
    // 1.2.
    m.Paint(Paper).Cylinder({0, 1.12f, 0}, 0.78f, 0.1f, -1, 16);
    m.Paint(Gold, 0.25f)
        .Ball({0, 1.77f, 0}, Vector3(0.16f), 7)
        .Cylinder({0, 1.9f, 0}, 0.03f, 0.2f, 0.005f, 5);
    // The players stand at 0.25, the top of the floor: 0.03 + 0.22.
    for (const float x : {-0.25f, 0.28f}) Person(m, {x, 0.25f, -0.15f}, 0, Red, Navy);
    m.Paint(Paper).Cylinder({-0.25f, 0.25f, -0.38f}, 0.13f, 0.18f, -1, 8);
    Ring(m, {0, 0.05f, 0}, 4,
         [&](int i) { m.Paint(i % 2 ? Pink : Leaf).Ball({0.74f, -0.02f, 0.74f}, Vector3(0.28f), 7); });
    const auto tuba = m.Tilted({0.3f, 0.4f, -0.28f}, {-30, 0, -15});
    m.Paint(Gold, 0.3f).Cylinder({0, 0, 0}, 0.03f, 0.34f, 0.14f, 8);
}

// The part of the carousel that turns, as a prop.
void GallopersHorses(ModelBuilder& m) {
    // One coat for each of the six horses, indexed by the ring's counter, so a seventh horse needs
    // a seventh colour.
    const Color coats[] = {Paper, Yellow, Sky, Brown, Pink, Mint};
    // Everything here is built around the origin, the same axis the tent uses, so the platform can
    // turn inside it without shifting. There is no lawn, as the ground belongs to the tent.
    m.Paint(Cream).Cylinder({0, 0, 0}, 1.18f, 0.24f, -1, 18);
    Ring(m, {0, 0.24f, 0}, 6, [&](int i) {
        // The poles reach 0.24 + 1.25 = 1.49 and so end within the tent's golden band, which spans
        // 1.42 to 1.58.
        Stalk(m.Paint(Gold, 0.25f), {{0, 0, -0.92f}, {0, 1.25f, -0.92f}}, 0.022f);
        // Odd horses ride 0.16 higher than even ones. The frame also enlarges the horse by 1.15,
        // so the sizes below are before scaling.
        const auto horse = m.At({0, i % 2 ? 0.4f : 0.24f, -0.92f}, 180, 1.15f);
        m.Paint(coats[i]).Ball({0, 0, 0}, {0.46f, 0.22f, 0.2f}, 7).Bevel(0);
        m.Beam({0.14f, 0.12f, 0}, {0.22f, 0.36f, 0}, 0.1f).Beam({0.17f, 0.36f, 0}, {0.37f, 0.29f, 0}, 0.1f);
        // The legs slant away from the body at both ends, from 0.13 to 0.27, which gives the
        // gallop. Four legs are drawn as two beams.
        for (const float end : {-1.0f, 1.0f})
            m.Beam({end * 0.13f, 0.08f, 0}, {end * 0.27f, -0.12f, 0}, 0.07f);
        m.Paint(Red).Box({-0.02f, 0.13f, 0}, {0.15f, 0.1f, 0.21f});
        m.Paint(Wood).Beam({-0.2f, 0.16f, 0}, {-0.34f, 0.05f, 0}, 0.05f);
        m.Beam({0.08f, 0.2f, 0}, {0.16f, 0.42f, 0}, 0.05f).Bevel(0.03f);
    });
}

void GallopersTent(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    // The base has a radius of 1.34 and its top is at 0.15, so the turning platform, with a radius
    // of 1.18 and a top at 0.24, rises out of it.
    m.Paint(Red).Cylinder({0, 0.03f, 0}, 1.34f, 0.12f, -1, 20);
    m.Paint(Teal).Cylinder({0, 0.1f, 0}, 0.3f, 1.5f, -1, 12);
    m.Paint(Gold, 0.25f).Cylinder({0, 1.42f, 0}, 1.18f, 0.16f, -1, 16);
    Canopy(m, {0, 1.5f, 0}, 1.24f, 0.8f, Blue, 16);
    Ring(m, {0, 1.62f, 0}, 8, [&](int) { m.Paint(Gold, 0.25f).Ball({0, 0, -1.22f}, Vector3(0.14f), 6); });
    // Takes its gold from the last lamp in the ring above; a different paint between them would
    // recolour it.
    m.Ball({0, 2.2f, 0}, Vector3(0.24f), 8);
    Flag(m, {0, 2.35f, 0}, 0.45f, Red);
    Ring(m, {0, 0.04f, 0}, 4, [&](int) { m.Paint(Leaf).Ball({1.18f, 0, 1.18f}, Vector3(0.36f), 7); });
}

// Whole, for its card.
void Gallopers(ModelBuilder& m) {
    // Both parts share one origin and need no offset. Building the card from the same two
    // functions keeps it in step with the parts that are also registered on their own.
    GallopersTent(m);
    GallopersHorses(m);
}

void Flamingo(ModelBuilder& m, const Vector3& place, float yaw, float size) {
    constexpr Color Plumage = Color::FromHex(0xFF7FA8);
    // The bird is modelled standing at the origin and looking along positive x. This frame then
    // moves, turns and scales it as a whole, and ends with the call.
    const auto turned = m.At(place, yaw, size);
    Stalk(m.Paint(Coral), {{0, 0, 0}, {0, 0.42f, 0}}, 0.018f);
    // The second leg is folded: from the hip it goes back to a knee at 0.28 and forward again to a
    // foot at 0.22, clear of the water.
    Stalk(m, {{0, 0.42f, 0}, {-0.14f, 0.28f, 0}, {0.02f, 0.22f, 0}}, 0.016f);
    m.Paint(Plumage).Ball({-0.03f, 0.38f, 0}, {0.44f, 0.25f, 0.25f}, 8);
    Stalk(m, {{0.13f, 0.52f, 0}, {0.24f, 0.64f, 0}, {0.13f, 0.8f, 0}, {0.16f, 0.94f, 0}}, 0.035f);
    m.Ball({0.2f, 0.89f, 0}, {0.17f, 0.13f, 0.12f}, 6);
    Stalk(m.Paint(Ink), {{0.27f, 0.95f, 0}, {0.34f, 0.86f, 0}}, 0.024f);
}

void Lagoon(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f);
    Rounded(m.Paint(Sand), {0, 0.02f, -0.05f}, {3.7f, 0.05f, 2.6f}, 0.9f);
    // The water's top is at 0.04 + 0.045 = 0.085, slightly above the sand at 0.07, so it isn't
    // buried by the beach it lies in.
    Rounded(m.Paint(Shallows, 0.4f), {0, 0.04f, -0.1f}, {3.3f, 0.045f, 2.15f}, 0.85f);
    // The large bevel rounds the rocks and the greenery on them. It stays in force until it is set
    // back to 0.03 after the leaves, where the paint for the waterfall is chosen as well.
    m.Bevel(0.1f).Paint(Grey).Box({-0.9f, 0.04f, 0.95f}, {1.3f, 0.7f, 0.85f}, 0.8f);
    m.Box({-0.95f, 0.7f, 1.05f}, {0.9f, 0.55f, 0.6f}, 0.75f)
        .Box({-0.15f, 0.04f, 1.05f}, {0.6f, 0.42f, 0.6f}, 0.7f);
    m.Paint(Leaf).Ball({-1.0f, 1.1f, 1.08f}, {0.7f, 0.36f, 0.5f}, 8).Bevel(0.03f).Paint(Water, 0.3f);
    // The fall comes down in two steps, as the rocks do. Each box stands about 0.03 in front of
    // the foot of the rock behind it, and the lower one ends at 0.77, overlapping the upper one
    // that starts at 0.7.
    m.Box({-0.9f, 0.7f, 0.8f}, {0.3f, 0.52f, 0.16f}).Box({-0.9f, 0.06f, 0.66f}, {0.42f, 0.71f, 0.32f});
    for (const float x : Spread(3, 0.54f)) m.Paint(Paper).Ball({x - 0.9f, 0.02f, 0.45f}, Vector3(0.24f), 6);
    CoconutPalm(m, {1.4f, 0.04f, 0.95f}, 1.9f);
    CoconutPalm(m, {0.7f, 0.04f, 1.05f}, 1.35f);
    Flamingo(m, {0.15f, 0.08f, -0.15f}, -10, 1.5f);
    Flamingo(m, {1.15f, 0.08f, -0.05f}, 175, 1.35f);
    Flamingo(m, {-1.05f, 0.08f, -0.45f}, 10, 1.1f);
    Flamingo(m, {0.6f, 0.08f, -0.85f}, 200, 0.75f);
    for (const Vector3 pad : {Vector3(-0.45f, 0.08f, -0.85f), Vector3(-0.4f, 0.08f, 0.1f)}) {
        m.Paint(Leaf).Cylinder(pad, 0.16f, 0.02f, -1, 8);
        m.Paint(Paper).Ball(pad, Vector3(0.12f), 5);
    }
    for (const float x : {-1.65f, 1.6f}) Bush(m, {x, 0.06f, -1.18f}, 0.34f, x < 0 ? Coral : Yellow);
}

}  // namespace

void RegisterSeasideParksModels() {
    // The carousel is listed whole and as its two parts, all with the same footprint, so that the
    // parts are laid out around the same centre.
    AddModels({
        {"Playground", {3, 2}, Playground},
        {"Bandstand", {2, 2}, Bandstand},
        {"Gallopers", {3, 3}, Gallopers},
        {"GallopersTent", {3, 3}, GallopersTent},
        {"GallopersHorses", {3, 3}, GallopersHorses},
        {"Lagoon", {4, 3}, Lagoon},
    });
}

}  // namespace Velmora
