/*
 * Builds a lectern and a gavel out of boxes and cylinders and hands both to AddModels, each with a
 * name, a size in cells and the function that draws it.
 */
#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Palette;

namespace {

void Lectern(ModelBuilder& m) {
    m.Paint(Wood).Box({0, 0, 0}, {1.3f, 0.08f, 0.5f}).Box({0, 0.42f, 0}, {1.45f, 0.09f, 0.56f});
    m.Paint(Brown).Box({0, 0.06f, 0}, {1.16f, 0.38f, 0.4f});
    m.Paint(Gold, 0.6f).Box({0, 0.14f, -0.2f}, {0.86f, 0.22f, 0.03f});
    m.Paint(Red).Box({0, 0.17f, -0.215f}, {0.8f, 0.16f, 0.03f});
    m.Paint(Sand).Cylinder({-0.55f, 0.5f, -0.05f}, 0.14f, 0.04f);
}

// Held at its origin, with the head upwards.
void Gavel(ModelBuilder& m) {
    m.Bevel(0.015f).Paint(Sand).Cylinder({0, -0.06f, 0}, 0.035f, 0.42f);
    // Turned by 90 degrees about z, the head runs from x = 0.16 to -0.16, centred on the handle,
    // whose end at -0.06 + 0.42 = 0.36 is buried in it.
    const auto across = m.Tilted({0.16f, 0.38f, 0}, {0, 0, 90});
    m.Paint(Wood).Cylinder({0, 0, 0}, 0.1f, 0.32f);
    m.Paint(Gold, 0.6f).Cylinder({0, 0.12f, 0}, 0.108f, 0.08f);
}

}  // namespace

void RegisterAuctionModels() {
    AddModels({{"Lectern", {2, 1}, Lectern}, {"Gavel", {1, 1}, Gavel, true}});
}

}  // namespace Velmora
