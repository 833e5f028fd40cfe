/*
 * Paints four small pictures for a game board as layers, the later over the earlier, and adds them
 * to the icon sheet by name.
 */
#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

void Flipper(Drawing& d) {
    d.Sticker(Shape::Polygon({{50, 90}, {70, 32}, {30, 32}}, 3) | Shape::Circle({50, 30}, 22), Red);
    d.Sticker(Shape::Circle({50, 30}, 9), Gold, 3);
}
void Disc(Drawing& d) {
    d.Fill(Shape::Circle({50, 50}, 49), White);
}
void ArrowHead(Drawing& d) {
    d.Sticker(Shape::Polygon({{14, 88}, {88, 50}, {14, 12}}, 4), Coral, 3);
}
void ChanceMark(Drawing& d) {
    // The box takes the lower left quarter out of the ring, which leaves the bow of a question
    // mark. The circle rounds the cut end: x 32 is 50 - 18, the middle of the band, and 7.5 is
    // half its width of 15.
    const Shape bow = Shape::Circle({50, 66}, 18).Outline(15) - Shape::Box({32, 46}, {36, 40}, 0);
    d.Sticker(bow | Shape::Line({50, 48}, {50, 38}, 15) | Shape::Circle({32, 66}, 7.5f), Paper);
    d.Sticker(Shape::Circle({50, 14}, 8), Paper);
}

}  // namespace

void RegisterBoardIcons() {
    IconSheet::Add(
        {{"Flipper", Flipper}, {"Disc", Disc}, {"ArrowHead", ArrowHead}, {"ChanceMark", ChanceMark}});
}

}  // namespace Velmora
