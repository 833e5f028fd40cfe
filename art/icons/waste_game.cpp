// What lies about in the recycling yard, and its bins. No two kinds share both colour and outline.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

void Apple(Drawing& d) {
    // Stalk and leaf go first, so the fruit covers the foot of the stalk.
    d.Fill(S::Line({50, 72}, {46, 93}, 6), Wood).Sticker(S::Line({58, 88}, {70, 91}, 10), Leaf, 3);
    d.Sticker(S::Circle({38, 46}, 30) | S::Circle({62, 46}, 30) | S::Circle({50, 34}, 27), Red, 4);
    d.Fill(S::Circle({60, 34}, 8), Wood).Sticker(S::Arc({70, 35}, 10, 40, 180, 8), Grass, 2);
}

void Banana(Drawing& d) {
    d.Sticker(S::Line({24, 74}, {24, 88}, 9), Wood, 3);
    // A crescent is left when the second circle is cut from the first. The centres are about 23.4
    // apart, so it is 41 + 23.4 - 42 = 22.4 thick in the middle. Growing it by 2 afterwards gives
    // the thin ends some body.
    d.Sticker((S::Circle({55, 54}, 41) - S::Circle({70, 72}, 42)).Grown(2), Yellow, 4);
    d.Fill(S::Arc({60, 60}, 38, 185, 275, 2.5f) | S::Circle({34, 28}, 2.5f) | S::Circle({62, 21}, 2), Brown);
}

void Chicken(Drawing& d) {
    // The bone comes first, and the meat hides its inner end.
    d.Sticker(S::Line({46, 46}, {20, 20}, 12) | S::Circle({13, 23}, 8) | S::Circle({23, 13}, 8), Paper, 4);
    d.Sticker(S::Circle({65, 65}, 28) | S::Polygon({{34, 44}, {44, 34}, {74, 40}, {40, 74}}, 2), Terracotta,
              4);
    d.Fill(S::Circle({70, 58}, 3) | S::Circle({58, 52}, 2.5f) | S::Circle({76, 70}, 2.5f), Wood);
}

void Fish(Drawing& d) {
    Shape bones = S::Line({30, 50}, {80, 50}, 7);
    for (const float x : {44.0f, 56.0f, 68.0f}) {
        // The ribs get shorter towards the tail on the right: 24.4 at x = 44, 19.6 at 56 and 14.8
        // at 68. Head and tail are drawn over the ends of the spine.
        const float reach = 42 - x * 0.4f;
        bones = bones | S::Line({x, 50}, {x + 5, 50 + reach}, 5) | S::Line({x, 50}, {x + 5, 50 - reach}, 5);
    }
    d.Sticker(bones, Paper, 3).Sticker(S::Polygon({{80, 50}, {93, 67}, {93, 33}}, 2), Sky, 3);
    d.Sticker(S::Polygon({{7, 50}, {33, 73}, {33, 27}}, 3), Sky, 3).Fill(S::Circle({24, 54}, 4), Ink);
}

void Leaves(Drawing& d) {
    // Two circles of 48 with centres 56 apart share a lens 40 wide that runs from about 15 to 93.
    // The turns below use (50, 14), next to its lower tip, so both leaves spread from one stalk,
    // and the vein takes the same turn as its leaf.
    const Shape leaf = S::Circle({22, 54}, 48) & S::Circle({78, 54}, 48);
    const Shape vein = S::Line({50, 10}, {50, 78}, 3) | S::Line({50, 40}, {61, 54}, 2.5f) |
                       S::Line({50, 50}, {40, 63}, 2.5f);
    for (const auto& [angle, color] : {std::pair(24.0f, Orange), std::pair(-22.0f, Leaf)})
        d.Sticker(leaf.Turned(angle, {50, 14}), color, 4)
            .Fill(vein.Turned(angle, {50, 14}), Shaded(color, 0.45f));
}

void Bag(Drawing& d) {
    d.Sticker(S::Arc({50, 70}, 17, 0, 180, 6), Pink, 3);
    d.Sticker(S::Polygon({{16, 10}, {84, 10}, {78, 68}, {22, 68}}, 3), Pink, 4);
    d.Fill(S::Star({50, 37}, 17, 5, 0.5f, 2), White);
}

void Newspaper(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {70, 80}, 4).Turned(-9), Stone, 3)
        .Sticker(S::Box({50, 50}, {70, 80}, 4), White, 3);
    d.Fill(S::Box({50, 76}, {54, 10}, 2), Ink).Fill(S::Box({36, 53}, {26, 22}, 2), Sky);
    d.Fill(S::Line({56, 60}, {76, 60}, 4) | S::Line({56, 48}, {76, 48}, 4) | S::Line({24, 32}, {76, 32}, 4) |
               S::Line({24, 21}, {64, 21}, 4),
           Grey);
}

void Bottle(Drawing& d) {
    // The circle makes the shoulders between the wide body and the narrow neck. The label is 40
    // wide like the body, so it goes right across.
    const Shape glass = S::Box({50, 34}, {40, 58}, 9) | S::Circle({50, 56}, 20) | S::Box({50, 78}, {16, 24});
    d.Sticker(glass, DarkLeaf, 4)
        .Fill(S::Box({50, 34}, {40, 24}), Cream)
        .Fill(S::Circle({50, 34}, 7), Orange);
    d.Sticker(S::Box({50, 91}, {20, 8}, 2), Gold, 3);
}

void Carton(Drawing& d) {
    // The open flaps are drawn before the box, which covers the edge where they are joined to it.
    d.Sticker(S::Polygon({{18, 64}, {6, 82}, {38, 86}, {50, 64}}, 1) |
                  S::Polygon({{82, 64}, {94, 82}, {62, 86}, {50, 64}}, 1),
              Sand, 3);
    d.Sticker(S::Box({50, 38}, {70, 56}, 3), Earth, 4).Fill(S::Box({50, 54}, {14, 24}), Cream);
    d.Fill(S::Line({24, 20}, {40, 20}, 3) | S::Line({24, 27}, {34, 27}, 3), Wood);
}

void Can(Drawing& d) {
    const Shape body = S::Box({50, 50}, {50, 72}, 7);
    // The box at the back is narrower but higher than the body, 86 against 72, so 7 of it shows
    // above and below as the metal ends.
    d.Sticker(S::Box({50, 50}, {42, 86}, 3), Stone, 3).Sticker(body, Blue, 3);
    d.Fill(body & S::Line({20, 38}, {80, 62}, 20), White).Fill(S::Star({50, 50}, 8, 5, 0.5f, 1), Orange);
}

void Shoe(Drawing& d) {
    d.Sticker(S::Box({32, 54}, {40, 60}, 7) | S::Line({30, 37}, {74, 37}, 34), Purple, 4);
    d.Sticker(S::Box({51, 20}, {86, 13}, 5), Paper, 3);
    d.Fill(S::Line({38, 74}, {51, 74}, 4) | S::Line({38, 64}, {51, 64}, 4) | S::Line({42, 51}, {53, 55}, 4),
           White);
}

void Tire(Drawing& d) {
    Shape rubber = S::Circle({50, 50}, 40);
    // The bars run right through the middle, so six of them make twelve treads, and 30 degrees a
    // step covers the half turn that is needed. At 87 long they stand 3.5 out of the circle of
    // radius 40.
    for (int tread = 0; tread < 6; ++tread)
        rubber = rubber | S::Box({50, 50}, {87, 13}, 3).Turned(30.0f * static_cast<float>(tread));
    d.Sticker(rubber, Shaded(Asphalt, 0.45f), 3).Sticker(S::Circle({50, 50}, 19), Stone, 4);
    d.Fill(S::Star({50, 50}, 13, 5, 0.4f, 1), Asphalt);
}

void Toothbrush(Drawing& d) {
    // The brush is laid out level, and its parts are turned by 40 one by one as they are painted.
    // The angle has to be the same in all four places.
    const Shape head = S::Box({78, 63}, {32, 20}, 3);
    const Shape gaps = S::Box({72, 65}, {2, 16}) | S::Box({84, 65}, {2, 16});
    d.Sticker(head.Turned(40), White, 3).Fill(gaps.Turned(40), Sky);
    d.Sticker((S::Line({6, 48}, {42, 48}, 19) | S::Line({42, 48}, {94, 48}, 11)).Turned(40), Teal, 4);
    d.Fill(S::Line({12, 48}, {34, 48}, 6).Turned(40), White);
}

void Trashbag(Drawing& d) {
    d.Sticker(S::Box({50, 34}, {78, 54}, 24) | S::Circle({50, 44}, 29) |
                  S::Polygon({{50, 64}, {33, 92}, {50, 86}, {67, 92}}, 2),
              Navy, 4);
    d.Fill(S::Line({41, 74}, {59, 74}, 7), Yellow);
    d.Fill(S::Line({42, 62}, {32, 42}, 3) | S::Line({57, 62}, {64, 46}, 3), Blue);
}

void Wrapper(Drawing& d) {
    const Shape middle = S::Box({50, 50}, {50, 42}, 18);
    d.Sticker(S::Polygon({{34, 50}, {7, 70}, {7, 30}}, 2) | S::Polygon({{66, 50}, {93, 70}, {93, 30}}, 2),
              Lamplight, 3);
    // The middle covers the inner tips of the twisted ends. The stripes are longer than it is high
    // and are cropped to its round outline.
    d.Sticker(middle, Orange, 4)
        .Fill(middle & (S::Line({34, 28}, {48, 72}, 6) | S::Line({52, 28}, {66, 72}, 6)), White);
}

// The three bins differ only in colour and sign. The sign is painted last and isn't cropped, so it
// has to fit on the body below the lid, which starts at 74.
void Bin(Drawing& d, const Color& color, const Shape& sign) {
    d.Sticker(S::Polygon({{22, 8}, {78, 8}, {85, 78}, {15, 78}}, 4), color, 3);
    d.Sticker(S::Box({50, 83}, {86, 18}, 7), color, 3).Fill(S::Line({20, 85}, {80, 85}, 8), Ink);
    d.Fill(sign, White);
}

Shape ChasingArrows() {
    const Vector2 middle(50, 39);
    // The arc climbs from 20 to 80 degrees, where it ends near (53, 56), and the head carries on
    // from there to its tip at (40, 56). Three copies 120 degrees apart close the ring, and the 60
    // degrees without an arc leave room for the heads.
    const Shape arrow = S::Arc(middle, 17, 20, 80, 6) | S::Polygon({{52, 47}, {52, 65}, {40, 56}});
    return arrow | arrow.Turned(120, middle) | arrow.Turned(240, middle);
}

Shape Sprout() {
    // The lens ends at about 29.5, next to the pivot (50, 30), so both leaves spread from the top
    // of the stem.
    const Shape leaf = S::Circle({37, 46}, 21) & S::Circle({63, 46}, 21);
    return leaf.Turned(42, {50, 30}) | leaf.Turned(-42, {50, 30}) | S::Line({50, 18}, {50, 32}, 5);
}

Shape Ribs() {
    // The outer ribs lean out by 2 towards the top, following the sides of the bin.
    return S::Line({36, 22}, {34, 58}, 6) | S::Line({50, 22}, {50, 58}, 6) | S::Line({64, 22}, {66, 58}, 6);
}

void FencePlank(Drawing& d) {
    // Drawn for a field of 44 by 160 and not the usual square. The point is at x = 22, the middle
    // of that width, so the field given below has to fit these numbers.
    d.Sticker(S::Polygon({{6, 5}, {38, 5}, {38, 138}, {22, 153}, {6, 138}}, 1), Earth, 2);
    d.Fill(S::Circle({22, 40}, 2.5f) | S::Circle({22, 116}, 2.5f), Brown);
}

}  // namespace

void RegisterWasteGameIcons() {
    // The bins get their colour and sign here, through small lambdas that fit Bin() to the form
    // the table expects.
    IconSheet::Add({
        {"WasteApple", Apple},
        {"WasteBanana", Banana},
        {"WasteChicken", Chicken},
        {"WasteFish", Fish},
        {"WasteLeaves", Leaves},
        {"WasteBag", Bag},
        {"WastePaper", Newspaper},
        {"WasteBottle", Bottle},
        {"WasteBox", Carton},
        {"WasteCan", Can},
        {"WasteShoe", Shoe},
        {"WasteTire", Tire},
        {"WasteToothbrush", Toothbrush},
        {"WasteTrashbag", Trashbag},
        {"WasteWrapper", Wrapper},
        {"TrashBin", [](Drawing& d) { Bin(d, Asphalt, Ribs()); }},
        {"RecycleBin", [](Drawing& d) { Bin(d, Blue, ChasingArrows()); }},
        {"CompostBin", [](Drawing& d) { Bin(d, Leaf, Sprout()); }},
        {.name = "FencePlank", .draw = FencePlank, .isPanel = true, .field = {44, 160}},
    });
}

}  // namespace Velmora
