// Furniture for the rooms of the mini-games.

#include "art/modelling/models.h"
#include "art/modelling/parts.h"

namespace Velmora {

using namespace Parts;
using namespace Palette;

namespace {

// Its head is at the back.
void HospitalBed(ModelBuilder& m, const Color& blanket) {
    for (const float x : {-0.42f, 0.42f}) {
        for (const float z : {-0.85f, 0.85f}) m.Paint(Grey).Cylinder({x, 0, z}, 0.05f, 0.34f, -1, 6);
    }
    // The frame hides the tops of the legs, which end at 0.34. The head board rises to 1.05, the
    // foot board only to 0.7.
    m.Paint(Paper).Box({0, 0.28f, 0}, {1, 0.12f, 1.9f}).Box({0, 0.2f, 0.95f}, {1.04f, 0.85f, 0.1f});
    m.Box({0, 0.2f, -0.95f}, {1.04f, 0.5f, 0.1f});
    // Bedding is layered by small steps: the blanket is wider and higher than the mattress, and
    // the folded edge wider and higher than the blanket, so no two faces share a plane.
    m.Bevel(0.06f).Paint(Cream).Box({0, 0.38f, 0}, {0.94f, 0.18f, 1.8f});
    m.Paint(blanket).Box({0, 0.42f, -0.25f}, {0.98f, 0.2f, 1.24f});
    m.Paint(Lightened(blanket, 0.4f)).Box({0, 0.44f, 0.32f}, {0.99f, 0.2f, 0.18f});
    m.Bevel(0.1f).Paint(White).Box({0, 0.52f, 0.66f}, {0.66f, 0.2f, 0.4f}).Bevel(0.03f);
}

void PottedPlant(ModelBuilder& m) {
    m.Paint(Terracotta)
        .Cylinder({0, 0, 0}, 0.2f, 0.36f, 0.27f, 12)
        .Cylinder({0, 0.34f, 0}, 0.3f, 0.08f, -1, 12);
    m.Paint(Leaf).Ball({0, 0.4f, 0}, {0.72f, 0.62f, 0.72f}, 10);
    m.Paint(DarkLeaf).Ball({-0.2f, 0.36f, -0.14f}, {0.42f, 0.4f, 0.42f}, 8);
    m.Paint(Lightened(Leaf, 0.2f)).Ball({0.14f, 0.66f, -0.1f}, {0.44f, 0.42f, 0.44f}, 8);
}

void Desk(ModelBuilder& m) {
    for (const float x : {-0.5f, 0.5f}) m.Paint(Teal).Box({x, 0, 0}, {0.07f, 0.5f, 0.5f});
    m.Paint(Earth).Box({0, 0.5f, 0}, {1.2f, 0.09f, 0.64f});
    m.Paint(Coral).Box({-0.25f, 0.59f, 0}, {0.32f, 0.06f, 0.24f});
    m.Paint(Yellow).Box({-0.23f, 0.65f, 0.01f}, {0.3f, 0.05f, 0.22f});
    m.Paint(Red).Ball({0.32f, 0.58f, 0}, Vector3(0.16f), 8);
}

void Bookshelf(ModelBuilder& m) {
    m.Paint(Brown).Box({0, 0, 0.2f}, {1.6f, 2.2f, 0.08f});
    for (const float x : {-0.78f, 0.78f}) m.Box({x, 0, 0}, {0.09f, 2.2f, 0.46f});
    constexpr Color Covers[] = {Coral, Teal, Yellow, Blue, Mint, Purple, Orange};
    // The fourth board is the top and stays empty. The number of a book picks its gap, colour and
    // height without chance, so the shelf looks the same each time. Row 1, place 2 gives 11: no
    // gap, as 11 % 8 is 3, the fifth cover, and a height of 0.4 + 3 * 0.035 = 0.505, below the
    // 0.63 between boards.
    for (int row = 0; row < 4; ++row) {
        const float floor = 0.04f + 0.7f * static_cast<float>(row);
        m.Paint(Brown).Box({0, floor, 0}, {1.56f, 0.07f, 0.46f});
        for (int i = 0; i < 9 && row < 3; ++i) {
            const int book = row * 5 + i * 3;
            if (book % 8 == 5) continue;
            m.Paint(Covers[book % 7]);
            m.Box({-0.62f + 0.155f * static_cast<float>(i), floor + 0.07f, 0},
                  {0.13f, 0.4f + 0.035f * static_cast<float>(book % 4), 0.32f});
        }
    }
}

}  // namespace

void RegisterInteriorsModels() {
    // The table takes functions of the builder alone, so small lambdas supply the blanket's
    // colour.
    AddModels({{"BlueBed", {2, 2}, [](ModelBuilder& m) { HospitalBed(m, Sky); }},
               {"PinkBed", {2, 2}, [](ModelBuilder& m) { HospitalBed(m, Pink); }},
               {"PottedPlant", {1, 1}, PottedPlant},
               {"Desk", {2, 1}, Desk},
               {"Bookshelf", {2, 1}, Bookshelf}});
}

}  // namespace Velmora
