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

}  // namespace

void RegisterMarkersIcons() {
    IconSheet::Add({{"MarkerSign", MarkerSign}});
}

}  // namespace Velmora
