/*
 * Draws the buildings in which a town does its business and registers them by name with their size
 * in cells. Each building starts with a stone plot, gets its body and roof and then the ornaments
 * that tell its trade, with the front towards -z. Everything goes through one builder, whose paint
 * and bevel stay set until the next change, so the order of calls matters and a changed bevel is
 * put back to 0.03. At, Tilted, Ring and EachWall move or turn that builder, and what is drawn
 * within them uses local coordinates.
 */
#include "art/modelling/models.h"
#include "art/modelling/seaside_parts.h"

namespace Velmora {

using namespace Parts;
using namespace SeasideParts;
using namespace Palette;

namespace {

void Bakery(ModelBuilder& m) {
    Lawn(m, 1.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.15f},
          {.size = {1.5f, 1.15f, 1.2f},
           .wall = Peach,
           .columns = 2,
           .sideColumns = 2,
           .frame = Paper,
           .groundFloor = 0.6f});
    // Stands 0.01 before the wall, whose face is at 0.15 - 1.2 / 2 = -0.45. Whoever changes the
    // depth of the walls has to move the shop front and the awning too.
    ShopFront(m, {0, 0.04f, -0.46f}, 1.25f, 0.52f, Brown);
    Awning(m, {0, 0.74f, -0.46f}, 1.35f, Coral);
    // The walls end at 0.03 + 1.15 = 1.18, so the roof starts slightly below their top and leaves
    // no gap. The other flat roofs here do the same.
    FlatRoof(m, {0, 1.15f, 0.15f}, {1.6f, 1.3f}, Cream);
    // A loaf on the roof says what is sold here.
    m.Paint(Orange).Ball({0, 1.24f, 0}, {0.95f, 0.5f, 0.48f}, 12);
    m.Bevel(0.02f).Paint(Sand);
    // Scores in the crust: the loaf's top is at 1.24 + 0.5 = 1.74 and these begin at 1.62, so they
    // are sunk into it.
    for (const float x : {-0.22f, 0.0f, 0.22f}) m.Ball({x, 1.62f, -0.02f}, {0.1f, 0.12f, 0.3f}, 8);
    m.Bevel(0.03f);
    Bush(m, {0.74f, 0.05f, -0.7f}, 0.26f);
    Bench(m, {-0.5f, 0.05f, -0.76f});
}

void Grocery(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.2f},
          {.size = {2.3f, 1.2f, 1.2f},
           .wall = Mint,
           .columns = 4,
           .sideColumns = 2,
           .frame = Paper,
           .groundFloor = 0.62f});
    ShopFront(m, {0, 0.04f, -0.41f}, 2.0f, 0.54f, Paper);
    Awning(m, {0, 0.76f, -0.41f}, 2.1f, Leaf);
    FlatRoof(m, {0, 1.2f, 0.2f}, {2.4f, 1.3f}, Paper);
    m.Paint(Red).Ball({0, 1.28f, 0.1f}, {0.62f, 0.56f, 0.62f}, 14);
    m.Paint(Wood).Cylinder({0, 1.8f, 0.1f}, 0.03f, 0.14f, -1, 6);
    m.Paint(Leaf).Ball({0.12f, 1.86f, 0.1f}, {0.24f, 0.07f, 0.14f}, 8);
    for (int i = 0; i < 3; ++i) {
        const float x = -0.9f + 0.42f * static_cast<float>(i);
        m.Bevel(0.02f).Paint(Brown).Box({x, 0.04f, -0.72f}, {0.36f, 0.16f, 0.24f}).Bevel(0.03f);
        m.Paint(i == 0 ? Red : i == 1 ? Orange : Leaf);
        // Three columns and two rows: k = 4 is the middle of the second row. The crate ends at 0.2
        // and the fruit reaches from 0.15 to 0.27, so it looks heaped.
        for (int k = 0; k < 6; ++k)
            m.Ball({x - 0.1f + 0.1f * static_cast<float>(k % 3), 0.15f,
                    -0.77f + 0.1f * static_cast<float>(k / 3)},
                   Vector3(0.12f), 6);
    }
}

void Arcade(ModelBuilder& m) {
    Lawn(m, 2.9f, 1.9f, Stone);
    Walls(m, {0, 0.03f, 0.2f},
          {.size = {2.3f, 1.35f, 1.25f},
           .wall = Purple,
           .columns = 4,
           .sideColumns = 2,
           .frame = Gem,
           .groundFloor = 0.66f});
    ShopFront(m, {0, 0.04f, -0.43f}, 1.9f, 0.58f, Navy);
    FlatRoof(m, {0, 1.35f, 0.2f}, {2.4f, 1.35f}, Gem);
    m.Bevel(0.06f).Paint(Yellow).Box({0, 1.48f, -0.25f}, {1.3f, 0.62f, 0.22f}).Bevel(0.03f);
    // Two rounds, half a turn apart, put the same picture on the front and the back of the sign.
    // The two bars share their middle at a height of 0.17, which makes them a cross.
    Ring(m, {0, 1.62f, -0.25f}, 2, [&](int) {
        m.Paint(Ink)
            .Box({-0.34f, 0.11f, -0.09f}, {0.34f, 0.12f, 0.1f})
            .Box({-0.34f, 0, -0.09f}, {0.12f, 0.34f, 0.1f});
        m.Paint(Red).Ball({0.22f, 0, -0.13f}, {0.17f, 0.17f, 0.1f}, 8);
        m.Paint(Blue).Ball({0.43f, 0.16f, -0.13f}, {0.17f, 0.17f, 0.1f}, 8);
    });
    Lamp(m, {-1.25f, 0.04f, -0.7f});
    Lamp(m, {1.25f, 0.04f, -0.7f});
}

void Diner(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    const Vector3 place(0, 0.03f, 0.45f), size(2.5f, 0.95f, 1.5f);
    Rounded(m.Paint(Paper), place, size, 0.25f);
    for (const float y : {0.13f, 0.79f}) Rounded(m.Paint(Red), place + Up * y, {2.56f, 0.13f, 1.56f}, 0.28f);
    EachWall(m, place, size, [&](int side, float width) {
        for (const float x : Spread(side % 2 ? 2 : 5, width - 0.5f)) {
            // The front is side 0. Its middle window, at x = 0, is left out because the door
            // stands there.
            if (side > 0 || std::abs(x) > 0.1f) WallWindow(m, {x, 0.39f, 0}, {0.3f, 0.3f}, Paper);
        }
    });
    // The red bands reach to 0.45 - 1.56 / 2 = -0.33, so at -0.34 the door is just before the
    // lower one, which would otherwise run across it.
    Door(m, {0, 0.04f, -0.34f}, {0.32f, 0.6f}, Teal);
    m.Bevel(0.1f).Paint(Teal).Box({0, 0.96f, 0.45f}, {2.3f, 0.16f, 1.3f}).Bevel(0.03f);
    Parasol(m, {-0.9f, 0.04f, -0.85f}, Red);
    Parasol(m, {0.9f, 0.04f, -0.85f}, Teal);
    Footpath(m, {0, 0.01f, -0.35f}, 1.05f, 0.4f);
    // A milk shake and a hot dog.
    m.Paint(Pink).Cylinder({0.75f, 1.1f, 0.5f}, 0.2f, 0.68f, 0.3f, 10);
    // As wide as the cup's rim, which has a radius of 0.3, and sunk into it: the cup ends at 1.78,
    // the cream starts at 1.62.
    m.Paint(Paper).Ball({0.75f, 1.62f, 0.5f}, {0.6f, 0.4f, 0.6f}, 9);
    Stalk(m.Paint(Red), {{0.8f, 1.9f, 0.5f}, {0.86f, 2.25f, 0.5f}, {1.05f, 2.33f, 0.5f}}, 0.035f);
    // The sausage, still in the red of the straw above.
    m.Ball({-0.35f, 1.3f, 0.45f}, {1.55f, 0.32f, 0.3f}, 10);
    for (const float z : {0.27f, 0.63f}) m.Paint(Straw).Ball({-0.35f, 1.08f, z}, {1.25f, 0.44f, 0.34f}, 10);
    Stalk(m.Paint(Yellow),
          {{-0.75f, 1.58f, 0.42f},
           {-0.55f, 1.61f, 0.5f},
           {-0.35f, 1.62f, 0.4f},
           {-0.15f, 1.61f, 0.5f},
           {0.05f, 1.58f, 0.42f}},
          0.03f);
}

void Cinema(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    m.Paint(Navy).Box({0, 0.03f, 0.4f}, {2.4f, 1.5f, 1.8f});
    m.Bevel(0.05f).Paint(Red).Box({0, 0.03f, -0.42f}, {2.0f, 2.05f, 0.3f}).Bevel(0.03f);
    FlatRoof(m, {0, 1.5f, 0.45f}, {2.5f, 1.8f}, Lilac);
    ShopFront(m, {0, 0.04f, -0.58f}, 1.7f, 0.6f, Paper);
    m.Paint(Yellow).Box({0, 0.74f, -0.75f}, {2.3f, 0.3f, 0.65f});
    m.Bevel(0.015f).Paint(Paper).Box({0, 0.8f, -1.06f}, {2.1f, 0.18f, 0.08f});
    m.Bevel(0.03f).Paint(Lamplight);
    // Spaced by 0.3 from -1.05 to 1.05, which keeps the row centred; another count needs another
    // start.
    for (int i = 0; i < 8; ++i)
        m.Ball({-1.05f + 0.3f * static_cast<float>(i), 1.02f, -1.03f}, Vector3(0.09f), 7);
    StarSign(m, {0, 1.55f, -0.56f}, 0.36f, Gold);
    const Color posters[] = {Coral, Teal, Yellow, Pink};
    // Counts on from wall to wall, so that the seven posters, two on each narrow side and three at
    // the back, take the colours in turn.
    int shown = 0;
    EachWall(m, {0, 0.03f, 0.4f}, {2.4f, 0, 1.8f}, [&](int side, float width) {
        if (side == 0) return;
        // The bevel stays at 0 from here through the popcorn tub, whose last call sets it back.
        m.Bevel(0).Paint(Red).Box({0, 1.22f, 0}, {width, 0.1f, 0.04f});
        for (const float x : Spread(side % 2 ? 2 : 3, width - 0.4f)) {
            m.Paint(Paper).Box({x, 0.3f, 0}, {0.52f, 0.74f, 0.04f});
            m.Paint(posters[shown++ % 4]).Box({x, 0.35f, 0}, {0.42f, 0.64f, 0.07f});
            // The poster's face is at -0.035, half its depth, so the patches at -0.05 lie before
            // it instead of vanishing inside.
            RoundPatch(m.Paint(Paper), {x + 0.06f, 0.8f, -0.05f}, 0.1f);
            ArchedPatch(m.Paint(Ink), {x - 0.05f, 0.35f, -0.05f}, {0.22f, 0.28f});
        }
    });
    // A tub of popcorn.
    Ring(m, {0, 1.62f, 0.55f}, 12, [&](int i) {
        // The half widths belong to twelve sides: 0.3 * tan(15°) = 0.08 at the foot and 0.44 *
        // tan(15°) = 0.118 at the rim, so neighbouring stripes meet without a gap.
        const Vector3 stripe[] = {
            {-0.08f, 0, -0.3f}, {-0.118f, 0.72f, -0.44f}, {0.118f, 0.72f, -0.44f}, {0.08f, 0, -0.3f}};
        m.Paint(i % 2 ? Paper : Red).Face(stripe, {0, 0, -1});
        if (i % 2) m.Paint(Lamplight).Ball({0, 0.6f, -0.29f}, Vector3(0.36f), 6);
    });
    m.Paint(Cream).Ball({0, 2.28f, 0.55f}, Vector3(0.44f), 7).Bevel(0.03f);
    Footpath(m, {0, 0.01f, -0.7f}, 0.72f, 0.6f);
}

void Market(ModelBuilder& m) {
    Lawn(m, 2.9f, 2.9f, Stone);
    const Color roofs[] = {Red, Yellow, Teal, Orange};
    for (int i = 0; i < 4; ++i) {
        // Odd stalls are on the right, the last two at the back: i = 2 is at the back left. The
        // local keeps the builder there for this round only, so the next stall and the lamp are
        // placed from the middle again.
        const auto stall = m.At({i % 2 ? 0.7f : -0.7f, 0.04f, i / 2 ? 0.65f : -0.6f});
        m.Bevel(0.02f).Paint(Wood);
        for (const float x : {-0.45f, 0.45f}) {
            for (const float z : {-0.3f, 0.3f}) m.Box({x, 0, z}, {0.06f, 0.72f, 0.06f});
        }
        m.Paint(Brown).Box({0, 0, -0.12f}, {0.95f, 0.28f, 0.5f}).Bevel(0.03f);
        for (int k = 0; k < 10; ++k) {
            m.Paint(k % 5 < 2   ? Red
                    : k % 5 < 4 ? Leaf
                                : Yellow)
                .Ball({-0.36f + 0.18f * static_cast<float>(k % 5), 0.26f,
                       -0.24f + 0.18f * static_cast<float>(k / 5)},
                      Vector3(0.15f), 7);
        }
        m.Paint(roofs[i]).GableRoof({0, 0.72f, 0}, {1.15f, 0.34f, 0.95f});
        // A white stripe over the middle: narrower than the coloured roof, but ending at 1.08
        // instead of 1.06 and slightly longer, so that it lies on top.
        m.Paint(Paper).GableRoof({0, 0.73f, 0}, {0.4f, 0.35f, 0.97f});
    }
    Lamp(m, {0, 0.04f, 0}, 1.1f);
}

void Mall(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    Walls(m, {-0.75f, 0.03f, 0.3f},
          {.size = {2.0f, 1.6f, 1.9f},
           .wall = Cream,
           .floors = 2,
           .columns = 3,
           .sideColumns = 3,
           .frame = Orange,
           .windowShare = 0.7f,
           .groundFloor = 0.6f});
    Walls(m, {1.05f, 0.03f, 0.35f},
          {.size = {1.3f, 1.2f, 1.8f},
           .wall = Orange,
           .columns = 2,
           .sideColumns = 3,
           .frame = Paper,
           .windowShare = 0.7f,
           .groundFloor = 0.6f});
    FlatRoof(m, {-0.75f, 1.6f, 0.3f}, {2.1f, 2.0f}, Orange);
    FlatRoof(m, {1.05f, 1.2f, 0.35f}, {1.4f, 1.9f}, Paper);
    // Covers the gap between the blocks at the front: the left one ends at x = 0.25, the right one
    // starts at 0.4, and the glass spans -0.25 to 0.75.
    m.Paint(Glass, 0.5f).Cylinder({0.25f, 0.03f, -0.55f}, 0.5f, 1.75f, -1, 16);
    m.Paint(Paper)
        .Cylinder({0.25f, 0.64f, -0.55f}, 0.53f, 0.07f, -1, 16)
        .Cylinder({0.25f, 1.2f, -0.55f}, 0.53f, 0.07f, -1, 16);
    m.Paint(Coral).Dome({0.25f, 1.76f, -0.55f}, 0.56f, 0.32f, 16);
    ShopFront(m, {-1.05f, 0.04f, -0.66f}, 1.2f, 0.54f, Navy);
    Awning(m, {-1.05f, 0.74f, -0.66f}, 1.25f, Orange);
    ShopFront(m, {1.2f, 0.04f, -0.56f}, 0.9f, 0.54f, Navy);
    // The measures are those of size 1 and scale with the builder: at 1.15 the width of 0.8
    // becomes 0.92.
    const auto bag = [&](const Vector3& place, float size, const Color& color) {
        const auto placed = m.At(place, -15, size);
        m.Paint(color).Box({0, 0, 0}, {0.8f, 0.75f, 0.4f}, 0.88f).Paint(Paper);
        for (const float z : {-0.13f, 0.13f})
            Stalk(m, {{-0.19f, 0.7f, z}, {-0.13f, 1.0f, z}, {0.13f, 1.0f, z}, {0.19f, 0.7f, z}}, 0.03f);
    };
    bag({-0.95f, 1.74f, 0.45f}, 1.15f, Teal);
    bag({1.1f, 1.34f, 0.6f}, 0.9f, Purple);
    RoundTree(m, {1.55f, 0.04f, -1.1f}, 0.95f);
    Bench(m, {-0.9f, 0.05f, -1.15f});
    Car(m, {0.9f, 0.04f, -1.1f}, 90, Sky);
}

void Mask(ModelBuilder& m, const Color& color, bool laughs) {
    m.Paint(color, 0.15f).Ball({0, 0, 0}, {0.74f, 0.92f, 0.16f}, 12);
    Ring(m, {0, 0, 0}, 2, [&](int) {
        for (const float x : {-0.14f, 0.14f}) RoundPatch(m.Paint(Ink), {x, 0.58f, -0.085f}, 0.075f);
        // Turned over, the arch hangs down from its foot and becomes a smile. Hence the higher
        // foot: laughing, the mouth spans 0.38 down to 0.19, otherwise 0.22 up to 0.41.
        const auto mouth = m.Tilted({0, laughs ? 0.38f : 0.22f, -0.085f}, {0, 0, laughs ? 180 : 0});
        ArchedPatch(m, {0, 0, 0}, {0.34f, 0.19f});
    });
}

void Theatre(ModelBuilder& m) {
    Lawn(m, 3.9f, 2.9f, Stone);
    m.Paint(Sand).Box({0, 0.03f, 0.05f}, {3.5f, 0.12f, 2.6f}).Box({0, 0.1f, 0.1f}, {3.3f, 0.12f, 2.35f});
    const Vector3 place(0, 0.2f, 0.35f), size(3.0f, 1.6f, 1.65f);
    m.Paint(Red).Box(place, size);
    EachWall(m, place, size, [&](int side, float width) {
        for (const float x : Spread(side % 2 ? 3 : 5, width - 0.1f)) {
            ArchWindow(m, {x, 0.1f, 0}, {0.3f, 0.68f}, Gold, Lamplight);
            Porthole(m, {x, 1.15f, 0}, 0.12f, Gold);
        }
    });
    m.Paint(Paper);
    // The columns end at 1.8, slightly inside the beam that starts at 1.78.
    for (const float x : Spread(6, 3.3f)) m.Cylinder({x, 0.2f, -0.85f}, 0.11f, 1.6f, 0.09f, 8);
    m.Box({0, 1.78f, 0.1f}, {3.2f, 0.16f, 2.3f});
    FrontGable(m, {0, 1.95f, 0.1f}, {3.1f, 0.55f, 2.2f}, Cream, Teal);
    Ring(m, {0, 2.16f, 0.1f}, 2, [&](int) { StarSign(m, {0, 0, -1.06f}, 0.2f, Gold); });
    m.Paint(Red).Box({0, 0.04f, -1.15f}, {0.5f, 0.19f, 0.3f});
    for (const float x : {-1.7f, 1.7f}) Lamp(m, {x, 0.04f, -1.28f});
    m.Paint(Gold, 0.25f).Box({0, 2.4f, -0.2f}, {1.0f, 0.26f, 0.36f});
    for (const float side : {-1.0f, 1.0f}) {
        // The masks are 0.74 wide but only 0.52 apart, so they are staggered by 0.16 in depth, the
        // laughing one in front. Each leans outwards.
        const auto leaning = m.Tilted({side * 0.26f, 2.6f, -0.2f + side * 0.08f}, {0, 0, -side * 14});
        Mask(m, side < 0 ? Gold : Paper, side < 0);
    }
}

}  // namespace

// The cells have to fit the plots, which are 0.1 smaller both ways: 2.9 by 1.9 for {3, 2}.
void RegisterBusinessesModels() {
    AddModels({
        {"Bakery", {2, 2}, Bakery},
        {"Grocery", {3, 2}, Grocery},
        {"Arcade", {3, 2}, Arcade},
        {"Diner", {3, 3}, Diner},
        {"Cinema", {3, 3}, Cinema},
        {"Market", {3, 3}, Market},
        {"Mall", {4, 3}, Mall},
        {"Theatre", {4, 3}, Theatre},
    });
}

}  // namespace Velmora
