#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

void Pension(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    Wing house(m, {0, 0.2f}, {2.35f, 1.2f}, {5, 2});
    house.Entrance(Limestone, {.flowers = Pink})
        .Balcony(Navy)
        .Storey(Limestone, {.shutters = Lilac}, 0.66f)
        .Cornice();
    house.Mansard(Purple).Chimneys(Limestone);
    HotelStars(m, house.Top(), 1, Navy);
    Door(m, {0, 0.04f, -0.41f}, {0.3f, 0.46f}, Purple);
    Awning(m, {0, 0.7f, -0.52f}, 0.8f, Purple);
    CafeTable(m, {0.9f, 0.05f, -0.74f}, Purple);
    StreetLantern(m, {-1.28f, 0.04f, -0.76f}, Navy);
    m.Paint(Brown).Box({-0.62f, 0.04f, -0.72f}, {0.3f, 0.2f, 0.12f});
    m.Paint(Red).Box({-0.62f, 0.23f, -0.72f}, {0.22f, 0.14f, 0.1f});
}

void SoupPot(ModelBuilder& m, const Vector3& place) {
    const auto here = m.At(place);
    m.Paint(Orange).Cylinder({0, 0, 0}, 0.17f, 0.12f, 0.1f, 7);
    Spin(m.Paint(Terracotta, 0.3f), {0, 0.08f, 0},
         {{0.12f, 0}, {0.27f, 0.14f}, {0.24f, 0.33f}, {0.2f, 0.33f}}, 10);
    m.Paint(Yellow).Cylinder({0, 0.36f, 0}, 0.215f, 0.04f, -1, 10);
    m.Paint(Wood).Beam({0.05f, 0.38f, 0}, {0.25f, 0.66f, 0.05f}, 0.045f);
}

void Auberge(ModelBuilder& m) {
    const WindowStyle shuttered{.shutters = RacingGreen, .flowers = Red};
    Lawn(m, 2.9f, 2.9f);
    Wing house(m, {0.22f, 0.62f}, {2.15f, 1.35f}, {3, 2});
    house.Entrance(Sand, shuttered)
        .Cornice()
        .Storey(Yellow, shuttered)
        .Storey(Yellow, {.shutters = RacingGreen});
    house.Cornice().Hip(Terracotta, 0.68f);
    HotelStars(m, house.Top() - Up * 0.05f, 3, RacingGreen);
    ChimneyStack(m, {1.0f, 2.1f, 0.62f}, 0.55f, Sand);
    Gate(m, {0.22f, 0.04f, -0.055f}, {0.38f, 0.54f}, Wood);
    Spire(m, RoundTower(m, {-0.9f, -0.05f}, 0.42f, 4, Cream, Sand), 0.54f, 0.85f, Terracotta);
    for (const float y : {0.04f, 0.3f, 0.55f})
        Blossoms(m, {-0.62f - y * 0.1f, y, -0.38f}, 0.4f - y * 0.2f, Lilac);
    Patio(m, {0.45f, 0, -0.72f}, {1.85f, 1.3f}, Stone);
    SoupPot(m, {-0.1f, 0.06f, -1.0f});
    CafeTable(m, {0.95f, 0.06f, -0.45f}, Red);
    CafeTable(m, {0.85f, 0.06f, -1.05f}, Red);
    Parasol(m, {0.85f, 0.06f, -1.05f}, Red);
    Flowers(m, {-0.95f, 0.04f, -1.1f}, {0.7f, 0.45f}, Purple);
}

void Palais(ModelBuilder& m) {
    Lawn(m, 3.9f, 3.9f, Stone);
    Wing house(m, {0, 0.65f}, {2.3f, 2.0f}, {5, 0});
    house.Entrance(Sand, {.glass = Lamplight, .arched = true}, 0.85f).Balcony(Gold);
    house.Storey(Cream, {.flowers = Red})
        .Storey(Cream, {.flowers = Red})
        .Storey(Cream)
        .Cornice()
        .Mansard(Navy, 0.45f);
    for (const float side : {-1.0f, 1.0f}) {
        Wing wing(m, {side * 1.38f, 0.45f}, {0.85f, 2.55f}, {2, 4});
        wing.Storey(Sand, {.glass = Lamplight, .arched = true}, 0.85f).Cornice(Gold);
        wing.Storey(Limestone).Storey(Limestone).Cornice().Mansard(Navy, 0.6f);
        Flag(m, wing.Top() - Vector3(0, 0.05f, 0.85f), 0.6f, Red);
        Awning(m, {side * 1.38f, 0.84f, -0.84f}, 0.8f, Red);
        Basin(m, {side * 1.25f, 0.04f, -1.5f}, 0.36f);
        Topiary(m, {side * 0.6f, 0.04f, -1.55f}, 0.6f);
    }
    Gate(m, {0, 0.04f, -0.35f}, {0.44f, 0.55f}, Gold);
    Canopy(m, {0, 0.03f, -0.37f}, 1.1f, Red);
    HotelStars(m, {0, 2.42f, -0.46f}, 5, Wine);
    // The dome is the cover of a dish.
    const auto dish = m.At(house.Top() - Up * 0.08f);
    Spin(m.Paint(Gold, 0.3f), {0, 0, 0}, {{0.7f, 0}, {0.9f, 0.14f}, {0, 0.14f}}, 18);
    m.Paint(Silver, 0.5f)
        .Dome({0, 0.14f, 0}, 0.76f, 0.7f, 18)
        .Paint(Gold, 0.3f)
        .Ball({0, 0.8f, 0}, Vector3(0.22f), 8);
}

}  // namespace

void RegisterParisHotelsModels() {
    AddModels({
        {"Pension", {3, 2}, Pension},
        {"Auberge", {3, 3}, Auberge},
        {"Palais", {4, 4}, Palais},
    });
}

}  // namespace Velmora
