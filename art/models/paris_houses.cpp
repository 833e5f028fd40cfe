#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

void Cat(ModelBuilder& m, const Vector3& place) {
    const auto here = m.At(place);
    m.Paint(Orange).Ball({0, 0, 0}, {0.2f, 0.26f, 0.2f}, 7).Ball({0, 0.2f, -0.02f}, {0.19f, 0.16f, 0.16f}, 7);
    for (const float x : {-0.055f, 0.055f}) m.Bevel(0).Box({x, 0.32f, -0.02f}, {0.07f, 0.1f, 0.05f}, 0.1f);
    Hoop(m, {0.08f, 0.15f, 0.03f}, {0.11f, 0.11f}, {-90, 40}, 0.045f);
}

void Attic(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Wing house(m, {0, 0.17f}, {1.35f, 1.15f}, {3, 2});
    house.Entrance(Limestone, {}, 0.62f).Balcony(Navy).Storey(Limestone).Cornice().Mansard(Zinc, 0.58f);
    Door(m, {0, 0.04f, -0.41f}, {0.26f, 0.46f}, Red);
    ChimneyStack(m, house.Top() + Vector3(0.36f, -0.2f, 0.05f), 0.3f, Limestone, 3);
    Cat(m, house.Top() + Vector3(-0.15f, -0.02f, -0.1f));
    for (const float x : {-0.62f, 0.62f}) Blossoms(m, {x, 0.04f, -0.72f}, 0.3f, Pink);
}

void Atelier(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f);
    Wing(m, {0, 0.25f}, {1.45f, 1.15f}, {3, 2})
        .Entrance(Peach, {.shutters = Teal}, 0.85f)
        .Gable(Teal, 0.72f)
        .Chimneys(Cream, 1);
    Door(m, {0, 0.04f, -0.33f}, {0.26f, 0.5f}, Yellow);
    Footpath(m, {0, 0, -0.35f}, 0.58f);
    Blossoms(m, {-0.62f, 0.04f, -0.65f}, 0.36f, Yellow);
    for (const float side : {0.0f, 180.0f}) {
        const auto facing = m.At({0, 0, 0.25f}, side);
        const auto slope = m.Tilted({0, 1.03f, -0.55f}, {38.6f, 0, 0});
        m.Paint(Paper).Box({0, 0, 0}, {0.92f, 0.72f, 0.09f}).Paint(Sky, 0.5f);
        for (const float x : Spread(3, 0.84f)) {
            for (const float y : {0.06f, 0.38f}) Patch(m, {x, y, -0.057f}, {0.23f, 0.28f});
        }
    }
    const auto easel = m.At({0.55f, 0.05f, -0.68f}, -15);
    m.Bevel(0).Paint(Wood);
    for (const Vector3 foot : {Vector3(-0.17f, 0, -0.08f), {0.17f, 0, -0.08f}, {0, 0, 0.2f}})
        m.Beam(foot, {0, 0.78f, 0.03f}, 0.04f);
    m.Paint(Paper).Box({0, 0.28f, -0.08f}, {0.5f, 0.4f, 0.04f});
    Patch(m.Paint(Blue), {0, 0.32f, -0.11f}, {0.42f, 0.32f});
    Patch(m.Paint(Grass), {0, 0.32f, -0.12f}, {0.42f, 0.12f});
    Disc(m.Paint(Yellow), {0.09f, 0.54f, -0.12f}, 0.065f, 0.02f);
}

void Maisonette(ModelBuilder& m) {
    const WindowStyle shuttered{.shutters = Blue, .flowers = Red};
    Lawn(m, 2.9f, 1.9f);
    Wing(m, {-0.4f, 0.2f}, {1.8f, 1.2f}, {3, 2})
        .Entrance(Cream, shuttered)
        .Storey(Cream, shuttered)
        .Cornice()
        .Mansard(Coral)
        .Chimneys(Cream);
    Wing annex(m, {0.9f, 0.28f}, {0.85f, 0.95f}, {1, 1});
    annex.Storey(Pink, shuttered, 0.72f).Balcony(Navy, 0.02f);
    Parasol(m, annex.Top() + Up * 0.03f, Blue);
    Gate(m, {-0.4f, 0.04f, -0.4f}, {0.32f, 0.54f}, Blue);
    Footpath(m, {-0.4f, 0, -0.42f}, 0.51f);
    for (const float x : {-1.0f, 0.2f}) Railing(m, {x, 0.05f, -0.86f}, 0.8f, Navy);
    RoundTree(m, {1.1f, 0.04f, -0.62f}, 0.85f, Pink);
}

void Boulevard(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    Wing(m, {-0.08f, 0.25f}, {2.3f, 1.95f}, {5, 4})
        .Entrance(Sand, {.arched = true}, 0.62f)
        .Balcony(Navy)
        .Storey(Limestone, {}, 0.62f)
        .Storey(Limestone, {.flowers = Red}, 0.62f)
        .Cornice()
        .Mansard(Zinc, 0.6f)
        .Chimneys(Limestone, 4);
    Gate(m, {-0.08f, 0.04f, -0.725f}, {0.38f, 0.5f}, RacingGreen);
    const Vector3 rotunda = RoundTower(m, {0.92f, -0.62f}, 0.46f, 4, Limestone);
    Cupola(m, rotunda, 0.46f, Navy);
    RoundTree(m, {-1.1f, 0.04f, -1.15f}, 0.9f, Pink);
    StreetLantern(m, {0.3f, 0.04f, -1.25f}, RacingGreen);
    Bench(m, {-0.55f, 0.05f, -1.25f});
}

void Courtyard(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Sand);
    Wing hall(m, {0, 0.85f}, {2.0f, 1.0f}, {5, 0});
    hall.Entrance(Limestone, {.arched = true})
        .Cornice()
        .Storey(Limestone)
        .Storey(Limestone, {}, 0.52f)
        .Cornice();
    hall.Mansard(Navy, 0.6f).Chimneys(Brick);
    Portico(m, {0, 0.04f, 0.22f}, {0.85f, 0.68f, 0.3f}, 2, Navy);
    Gate(m, {0, 0.04f, 0.35f}, {0.34f, 0.54f}, Wine);
    for (const float side : {-1.0f, 1.0f}) {
        Wing(m, {side * 1.36f, 0.1f}, {0.88f, 2.4f}, {2, 4})
            .Storey(Pink, {.arched = true}, 0.68f)
            .Cornice()
            .Storey(Pink)
            .Corners(Paper)
            .Cornice()
            .Mansard(Navy);
        Railing(m, {side * 0.72f, 0.25f, -1.2f}, 0.55f, Gold);
        m.Paint(Limestone).Box({side * 0.72f, 0.03f, -1.2f}, {0.6f, 0.24f, 0.12f});
        m.Box({side * 0.42f, 0.03f, -1.2f}, {0.2f, 0.72f, 0.24f});
        Topiary(m, {side * 0.7f, 0.04f, 0.08f}, 0.55f);
    }
    Hoop(m.Paint(Limestone), {0, 0.68f, -1.2f}, {0.41f, 0.34f}, {0, 180}, 0.18f);
    Blob(m.Paint(Gold, 0.2f), {0, 1.17f, -1.2f}, Vector3(0.18f));
    for (const float side : {0.0f, 180.0f}) {
        const auto facing = m.At({0, 0.04f, -1.2f}, side);
        Gate(m, {0, 0, 0}, {0.62f, 0.88f}, Blue);
    }
    m.Paint(Grass).Cylinder({0, 0.04f, -0.45f}, 0.52f, 0.04f);
    Basin(m, {0, 0.07f, -0.45f}, 0.34f);
}

void Chateau(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f);
    m.Paint(Paper)
        .Box({0, 0.02f, 0.3f}, {3.8f, 0.07f, 3.2f})
        .Paint(Water, 0.4f)
        .Plate({0, 0.1f, 0.3f}, {3.64f, 3.04f});
    m.Paint(Sand).Box({0, 0.03f, 0.4f}, {2.6f, 0.13f, 2.1f}).Box({0, 0.06f, -1.05f}, {0.66f, 0.1f, 0.9f});
    Patio(m, {0, 0, -1.7f}, {0.66f, 0.46f}, Sand);
    Wing(m, {0, 0.45f}, {2.3f, 1.6f}, {4, 2})
        .Entrance(Cream, {.frame = Sand, .arched = true}, 0.75f)
        .Cornice()
        .Storey(Cream, {.frame = Sand})
        .Storey(Cream, {.frame = Sand})
        .Cornice()
        .Mansard(Blue, 0.8f)
        .Chimneys(Cream);
    Wing keep(m, {0, -0.2f}, {0.85f, 0.7f}, {1, 0});
    keep.Entrance(Limestone, {}, 0.85f).Balcony(Gold).Storey(Limestone, {.arched = true}, 0.9f).Cornice();
    keep.Storey(Limestone, {.arched = true}, 0.9f).Cornice().Hip(Blue, 1.0f);
    Flag(m, keep.Top() - Up * 0.1f, 0.55f, Red);
    Gate(m, {0, 0.16f, -0.55f}, {0.42f, 0.58f}, Wood);
    for (const float side : {-1.0f, 1.0f}) {
        for (const float z : {-0.38f, 1.25f})
            Spire(m, RoundTower(m, {side * 1.22f, z}, 0.38f, 4, Cream, Sand), 0.5f, 1.0f, Blue);
        Railing(m, {side * 0.3f, 0.16f, -1.08f}, 0.8f, Paper, 90);
        for (const float x : {0.6f, 1.15f, 1.7f}) Topiary(m, {side * x, 0.04f, -1.65f}, 0.5f);
    }
}

}  // namespace

void RegisterParisHousesModels() {
    AddModels({
        {"Attic", {2, 2}, Attic},
        {"Atelier", {2, 2}, Atelier},
        {"Maisonette", {3, 2}, Maisonette},
        {"Boulevard", {3, 3}, Boulevard},
        {"Courtyard", {4, 3}, Courtyard},
        {"Chateau", {4, 4}, Chateau},
    });
}

}  // namespace Velmora
