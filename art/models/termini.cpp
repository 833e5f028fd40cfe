/*
 * Builds two railway stations that share one glass hall and differ in the house before it. The
 * hall comes first and lays the ground for the whole model. The house is then stacked from wings,
 * whose storeys rise in the order of the calls, and decorated at fixed heights that have to follow
 * when a storey changes.
 */
#include "art/modelling/models.h"
#include "art/modelling/wing.h"

namespace Velmora {

using namespace Ornaments;
using namespace Palette;
using namespace Parts;

namespace {

// The glass hall over the platform, which lies behind the house, towards the rails.
void TrainShed(ModelBuilder& m, const Color& iron) {
    Lawn(m, 4.9f, 3.9f, Stone);
    // Turned by 90 degrees, so lengths along z here run along the model's x.
    const auto shed = m.At({0, 0.04f, 1.15f}, 90);
    m.Paint(Sand).Box({0, 0, 0}, {1.5f, 0.1f, 4.7f});
    Vault(m.Paint(Sky, 0.4f), {0, 0.85f, 0}, {1.4f, 0.62f, 4.5f});
    m.Paint(iron).Box({0, 0.8f, 0}, {1.52f, 0.08f, 4.62f}).Box({0, 1.45f, 0}, {0.12f, 0.08f, 4.6f});
    // Six hoops over 5.4 stand 0.9 apart, which puts the outer ones at 2.25, the very ends of the
    // 4.5 long vault. They keep the iron paint set above.
    for (const float z : Spread(6, 5.4f)) {
        Hoop(m, {0, 0.85f, z}, {0.7f, 0.62f}, {0, 180}, 0.08f);
        for (const float x : {-0.68f, 0.68f})
            m.Bevel(0).Box({x, 0.1f, z}, {0.08f, 0.72f, 0.08f}).Bevel(0.03f);
    }
}

void LondonTerminus(ModelBuilder& m) {
    const WindowStyle arched{.arched = true};
    TrainShed(m, RacingGreen);
    for (const float side : {-1.0f, 1.0f}) {
        Wing(m, {side * 1.35f, -0.25f}, {1.8f, 1.2f}, {4, 2})
            .Storey(Brick, arched, 0.7f)
            .Cornice()
            .Storey(Brick, arched)
            .Gable(Slate, 0.5f)
            .Chimneys(Brick);
        StreetLantern(m, {side * 0.75f, 0.04f, -1.6f}, Ink);
    }
    // The tower is named because its top is needed later, once all its storeys are on.
    Wing tower(m, {0, -0.45f}, {1.05f, 1.05f}, {1, 0});
    tower.Entrance(Brick, arched, 0.9f).Cornice().Storey(Brick, arched, 0.9f).Cornice();
    Gate(m, {0, 0.04f, -0.975f}, {0.62f, 0.74f}, RacingGreen);
    m.Paint(Cream).Box(tower.Top(), {0.98f, 0.85f, 0.98f});
    m.Paint(Slate).Box(tower.Top() + Up * 0.83f, {1.2f, 0.85f, 1.2f}, 0.08f);
    for (const float yaw : {0.0f, 90.0f, 180.0f, 270.0f}) {
        const auto side = m.At(tower.Top(), yaw);
        // Half of the block's 0.98 is 0.49, so each turn puts a clock flat on another face.
        ClockFace(m, {0, 0.43f, -0.49f}, 0.3f, true);
    }
    Car(m, {1.6f, 0.05f, -1.45f}, 90, Ink);
    Flowers(m, {-1.6f, 0.04f, -1.45f}, {1.0f, 0.4f}, Red);
}

void ParisTerminus(ModelBuilder& m) {
    const WindowStyle arched{.arched = true};
    TrainShed(m, Navy);
    for (const float side : {-1.0f, 1.0f}) {
        Wing(m, {side * 1.55f, -0.25f}, {1.4f, 1.2f}, {3, 2})
            .Storey(Sand, arched, 0.7f)
            .Cornice()
            .Storey(Limestone)
            .Cornice()
            .Mansard(Zinc);
        m.Paint(Paper).Box({side * 0.88f, 0.03f, -0.92f}, {0.26f, 1.55f, 0.26f});
        Statue(m, {side * 0.88f, 1.57f, -0.92f}, 0.55f, Gold);
        StreetLantern(m, {side * 0.8f, 0.04f, -1.65f}, RacingGreen);
        Flowers(m, {side * 1.65f, 0.04f, -1.45f}, {1.0f, 0.4f}, Purple);
    }
    m.Paint(Limestone).Box({0, 0.03f, -0.3f}, {1.75f, 1.45f, 1.4f});
    Vault(m, {0, 1.4f, -0.3f}, {1.7f, 0.8f, 1.39f});
    // The zinc is wider and higher than the stone vault but shorter, 1.25 against 1.39, so the
    // stone shows as a rim at the front.
    Vault(m.Paint(Zinc), {0, 1.42f, -0.3f}, {1.86f, 0.88f, 1.25f});
    ArchedPatch(m.Paint(Glass, 0.45f), {0, 0.85f, -1.015f}, {1.3f, 1.2f});
    ClockFace(m, {0, 1.5f, -1.02f}, 0.36f, true);
    for (const float x : Spread(3, 1.44f)) Gate(m, {x, 0.04f, -1.0f}, {0.32f, 0.56f}, Navy);
    Awning(m, {0, 0.88f, -1.02f}, 1.45f, Navy);
}

}  // namespace

void RegisterTerminiModels() {
    AddModels({
        {"LondonTerminus", {5, 4}, LondonTerminus},
        {"ParisTerminus", {5, 4}, ParisTerminus},
    });
}

}  // namespace Velmora
