#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Palette;

namespace {

// A pack of cards stands upright and faces -z. Wrapper and strip are white, to take the colour of the pack.

void Crimp(ModelBuilder& m, float height) {
    m.Bevel(0.02f).Paint(White, 0.5f).Box({0, height, 0}, {1.36f, 0.2f, 0.08f});
    for (int rib = -6; rib <= 6; ++rib)
        m.Box({static_cast<float>(rib) * 0.104f, height - 0.015f, 0}, {0.06f, 0.23f, 0.13f});
}

void Wrapper(ModelBuilder& m) {
    m.Bevel(0.12f).Paint(White, 0.5f).Box({0, 0.17f, 0}, {1.32f, 1.5f, 0.36f});
    Crimp(m, 0.02f);
}

void Strip(ModelBuilder& m) {
    Crimp(m, 0.02f);
}

// What keeps its own colours: two bands, a gold seal with a house, and the edges of the cards within.
void Seal(ModelBuilder& m) {
    m.Bevel(0.015f).Paint(Gold, 0.6f);
    for (const float height : {0.33f, 1.44f}) m.Box({0, height, 0}, {1.335f, 0.06f, 0.375f});
    m.Paint(Paper).Box({0, 1.2f, 0}, {1.05f, 0.56f, 0.05f});
    {
        const auto lying = m.Tilted({0, 0.92f, -0.16f}, {-90, 0, 0});
        m.Paint(Gold, 0.6f).Cylinder({0, 0, 0}, 0.43f, 0.07f, -1, 24);
        for (int petal = 0; petal < 12; ++petal) {
            const auto turned = m.At({0, 0, 0}, static_cast<float>(petal) * 30);
            m.Cylinder({0.4f, 0, 0}, 0.09f, 0.055f, -1, 8);
        }
        m.Paint(Cream).Cylinder({0, 0.05f, 0}, 0.35f, 0.04f, -1, 24);
    }
    m.Paint(Peach).Box({0, 0.69f, -0.27f}, {0.36f, 0.27f, 0.1f});
    m.Paint(Teal).Box({0, 0.69f, -0.32f}, {0.11f, 0.17f, 0.03f});
    const auto gableInFront = m.At({0, 0.95f, -0.28f}, 90);
    m.Paint(Coral).GableRoof({0, 0, 0}, {0.1f, 0.22f, 0.42f}, 0.03f);
}

}  // namespace

void RegisterPacksModels() {
    AddModels(
        {{"PackWrapper", {2, 1}, Wrapper}, {"PackStrip", {2, 1}, Strip}, {"PackSeal", {2, 1}, Seal, true}});
}

}  // namespace Velmora
