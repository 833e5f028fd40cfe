// The vehicles of the depot, seen from above. They drive to the right, and a slot is 88 wide.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

void Body(Drawing& d, float length, const Color& color, float rounding) {
    // The body keeps 8 free at both ends and runs from 12 to 78 across. The length has to match
    // the width of the field the vehicle is registered with.
    const Shape body = S::Box({length / 2, 45}, {length - 16, 66}, rounding);
    d.Blur(body.Moved({0, -3}), Ink.WithAlpha(0.45f), 4);
    // The wheels are 76 across against 66 for the body, so once it covers them 5 shows on either
    // side. A car of 176 has them at 38 and 136.
    for (const float x : {38.0f, length - 40}) d.Fill(S::Box({x, 45}, {28, 76}, 6), Ink);
    d.Sticker(body, color, 3);
    // Lamps go to the right end and red lights to the left, which fixes the driving direction.
    for (const float y : {26.0f, 64.0f})
        d.Fill(S::Box({length - 14, y}, {7, 14}, 3), Lamplight).Fill(S::Box({13, y}, {5, 13}, 2), Stop);
}

void Car(Drawing& d, const Color& color) {
    Body(d, 176, color, 22);
    // The roof is smaller than the glass under it, and the strip left uncovered becomes the
    // windows.
    d.Fill(S::Box({82, 45}, {98, 54}, 17), Lightened(Glass, 0.25f), Navy);
    d.Fill(S::Box({76, 45}, {54, 48}, 9), Lightened(color, 0.4f), color);
}

void BusFront(Drawing& d, const Color& color) {
    Body(d, 264, color, 13);
    d.Fill(S::Box({132, 45}, {224, 56}, 9), Lightened(Glass, 0.25f), Navy);
    d.Fill(S::Box({124, 45}, {200, 44}, 6), Lightened(color, 0.5f), Lightened(color, 0.1f));
    for (const float x : {62.0f, 124.0f, 186.0f}) d.Sticker(S::Box({x, 45}, {34, 22}, 4), Paper, 2);
}

void PlayersCar(Drawing& d) {
    Car(d, Red);
    d.Sticker(S::Star({76, 45}, 19, 5, 0.52f, 2), Gold, 2);
    d.Fill(S::Box({148, 38}, {24, 6}) | S::Box({148, 52}, {24, 6}), White);
}

void Bush(Drawing& d) {
    const Shape crown = S::Star({50, 50}, 40, 9, 0.86f, 6);
    d.Blur(crown.Moved({2, -4}), Ink.WithAlpha(0.3f), 3).Sticker(crown, DarkLeaf, 3);
    d.Fill(S::Star({46, 55}, 24, 7, 0.8f, 4), Grass, Leaf);
}

template <void (*draw)(Drawing&, const Color&), const Color& color>
void Painted(Drawing& d) {
    draw(d, color);
}

}  // namespace

void RegisterTransportGameIcons() {
    // Two and three slots of 88. These are the lengths that Car() and BusFront() pass to Body().
    const Vector2 car{176, 88}, bus{264, 88};
    IconSheet::Add({
        {.name = "PlayersCar", .draw = PlayersCar, .isPanel = true, .field = car},
        {.name = "BlueCar", .draw = Painted<Car, Sky>, .isPanel = true, .field = car},
        {.name = "GreenCar", .draw = Painted<Car, Mint>, .isPanel = true, .field = car},
        {.name = "LilacCar", .draw = Painted<Car, Lilac>, .isPanel = true, .field = car},
        {.name = "CreamCar", .draw = Painted<Car, Cream>, .isPanel = true, .field = car},
        {.name = "YellowBus", .draw = Painted<BusFront, Yellow>, .isPanel = true, .field = bus},
        {.name = "TealBus", .draw = Painted<BusFront, Teal>, .isPanel = true, .field = bus},
        {.name = "BlueBus", .draw = Painted<BusFront, Blue>, .isPanel = true, .field = bus},
        {"Bush", Bush},
    });
}

}  // namespace Velmora
