// The fire station's flames and drops, and the symbols on the hospital's doors.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// A circle with a pointed top. The triangle starts at 0.97 of the radius from the middle, just
// inside the circle, so no gap opens between them. The height counts from the middle, not from the
// foot, and has to exceed the radius for a tip to show: radius 32 and height 58 at y 36 reach from
// 4 to 94.
Shape Drop(const Vector2& middle, float radius, float height) {
    return S::Circle(middle, radius) |
           S::Polygon({middle + Vector2(-0.86f, 0.45f) * radius, middle + Vector2(0.86f, 0.45f) * radius,
                       middle + Vector2(0, height)},
                      1);
}

void Flame(Drawing& d) {
    // The three tongues are joined first, so they share one edge. The inner flames end lower and
    // lower, at 74 and 47, which keeps each inside the one before.
    d.Sticker(Drop({50, 36}, 32, 58) | Drop({26, 40}, 15, 36) | Drop({75, 38}, 14, 32), Red, 3);
    d.Fill(Drop({50, 32}, 23, 42), Orange, Yellow).Fill(Drop({50, 24}, 12, 23), Lamplight, White);
}

void WaterDrop(Drawing& d) {
    d.Sticker(Drop({50, 36}, 30, 56), Water, 4);
}

// Shared by the cat and the dog, whose faces are both centred on x 50; only the height differs.
void Eyes(Drawing& d, float y) {
    d.Fill(S::Circle({37, y}, 5) | S::Circle({63, y}, 5), Ink);
}

void CarSymbol(Drawing& d) {
    d.Sticker(S::Box({50, 42}, {88, 28}, 11) | S::Box({48, 62}, {52, 30}, 13), Red, 4);
    d.Fill(S::Box({48, 64}, {38, 14}, 5), Glass);
    for (const float x : {28.0f, 72.0f})
        d.Fill(S::Circle({x, 27}, 13), Ink).Fill(S::Circle({x, 27}, 5), Paper);
}

void CatSymbol(Drawing& d) {
    // The ears are part of the head's shape here, so no edge runs between them. The dog's ears are
    // a sticker of their own, laid over its head.
    d.Sticker(S::Box({50, 42}, {78, 62}, 29) | S::Polygon({{16, 54}, {44, 68}, {17, 90}}, 3) |
                  S::Polygon({{56, 68}, {84, 54}, {83, 90}}, 3),
              Lilac, 4);
    Eyes(d, 48);
    d.Fill(S::Polygon({{45, 38}, {50, 32}, {55, 38}}, 1), Pink);
    // The side mirrors the whiskers around x 50: 16 * side starts them at 34 or 66.
    for (const float side : {-1.0f, 1.0f})
        d.Fill(S::Line({50 + 16 * side, 34}, {50 + 42 * side, 38}, 2.5f) |
                   S::Line({50 + 16 * side, 29}, {50 + 40 * side, 24}, 2.5f),
               Ink);
}

void DogSymbol(Drawing& d) {
    d.Sticker(S::Box({50, 48}, {60, 72}, 27), Wood, 4);
    d.Sticker(S::Line({22, 72}, {13, 40}, 20) | S::Line({78, 72}, {87, 40}, 20), Brown, 3);
    d.Fill(S::Circle({50, 32}, 17), Cream)
        .Fill(S::Box({50, 38}, {17, 12}, 6), Ink)
        .Fill(S::Box({50, 19}, {11, 13}, 5), Coral);
    Eyes(d, 58);
}

void DuckSymbol(Drawing& d) {
    // The beak begins at x 75 and the head reaches 82, so the head has to come later to cover its
    // root.
    d.Sticker(S::Box({86, 64}, {22, 12}, 6), Orange, 3);
    d.Sticker(S::Box({48, 32}, {72, 42}, 21) | S::Circle({62, 68}, 20) |
                  S::Polygon({{16, 30}, {36, 48}, {8, 60}}, 3),
              Yellow, 4);
    d.Fill(S::Circle({68, 72}, 4), Ink).Fill(S::Arc({44, 40}, 16, 200, 330, 4), Orange);
}

void HatSymbol(Drawing& d) {
    d.Sticker(S::Box({50, 22}, {90, 16}, 8) | S::Box({50, 54}, {56, 64}, 8), Teal, 4);
    // The band is 1 narrower than the crown, which leaves half a unit of teal at either end.
    d.Fill(S::Box({50, 38}, {55, 14}), Paper);
}

void CrossedOut(Drawing& d) {
    // Nothing is painted between ring and slash, so a symbol underneath stays visible. The slash
    // ends 42 from the middle, within the ring's band of 40.5 to 49.5.
    d.Fill(S::Circle({50, 50}, 45).Outline(9) | S::Line({20, 80}, {80, 20}, 9), Stop);
}

}  // namespace

void RegisterRescueGamesIcons() {
    IconSheet::Add({
        {"BigFlame", Flame},
        {"FireHoseDrop", WaterDrop},
        {"CarSymbol", CarSymbol},
        {"CatSymbol", CatSymbol},
        {"DogSymbol", DogSymbol},
        {"DuckSymbol", DuckSymbol},
        {"HatSymbol", HatSymbol},
        {"CrossedOut", CrossedOut},
    });
}

}  // namespace Velmora
