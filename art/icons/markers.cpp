#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

namespace {

// What the pictures over the airport and other places of a city stand on.
void MarkerSign(Drawing& d) {
    d.Sticker(Shape::Circle({50, 56}, 40) | Shape::Polygon({{36, 22}, {64, 22}, {50, 5}}, 2), Palette::Paper,
              4);
}

void Bars(Drawing& d) {
    d.Sticker(Shape::Box({50, 50}, {72, 72}, 12), Palette::Grey);
    d.Fill(Shape::Box({50, 50}, {52, 52}, 6), Palette::Ink);
    for (const float x : {35.0f, 50.0f, 65.0f}) d.Fill(Shape::Box({x, 50}, {6, 54}), Palette::Paper);
}

}  // namespace

void RegisterMarkersIcons() {
    IconSheet::Add({{"MarkerSign", MarkerSign}, {"Bars", Bars}});
}

}  // namespace Velmora
