// Where the waterworks' pipes begin and end.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// The drop is a circle joined to a triangle whose base corners lie 12 from the middle at y 50. The
// circle is 12.1 wide to either side there, so no notch shows.
void WaterTank(Drawing& d) {
    d.Sticker(S::Circle({50, 50}, 44), Orange, 3).Fill(S::Circle({50, 50}, 35), Navy);
    d.Fill(S::Circle({50, 50}, 32), Water, Blue);
    d.Fill(S::Circle({50, 43}, 14) | S::Polygon({{38, 50}, {62, 50}, {50, 73}}), White);
    // Eight steps of 45 degrees close the ring. A bolt lies 39.5 from the middle, halfway between
    // the navy disc's edge at 35 and the orange one's at 44.
    for (int bolt = 0; bolt < 8; ++bolt)
        d.Fill(S::Circle({89.5f, 50}, 2.4f).Turned(45.0f * static_cast<float>(bolt) + 22), Wood);
}

void Faucet(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {86, 86}, 18), Paper, 3);
    d.Sticker(S::Box({50, 18}, {62, 14}, 6), Sky, 3);
    // The quarter arc about (50, 50) ends at (50, 60), where the pipe's line stops, and at (60,
    // 50), inside the box of the mouth.
    d.Sticker(S::Line({22, 60}, {50, 60}, 15) | S::Arc({50, 50}, 10, 0, 90, 15) |
                  S::Box({60, 45}, {17, 12}, 2) | S::Box({42, 70}, {7, 14}) | S::Box({19, 60}, {7, 26}, 2),
              Gold, 3);
    d.Sticker(S::Line({32, 80}, {52, 80}, 8), Red, 3);
}

}  // namespace

void RegisterWaterworksGameIcons() {
    IconSheet::Add({{"WaterTank", WaterTank}, {"Faucet", Faucet}});
}

}  // namespace Velmora
