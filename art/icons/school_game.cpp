// The school's laboratory.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// On a field of 88 by 240 the inside is 60 by 216, and begins 10 above the lower edge.
Shape InsideOfTube() {
    // The line runs on to y 300 so that its upper round end falls outside the box; the cut at 226
    // leaves the mouth flat. Back and glass are both grown from this shape, so a change here keeps
    // them fitting each other.
    return S::Line({44, 40}, {44, 300}, 60) & S::Box({44, 113}, {88, 226});
}

void TubeBack(Drawing& d) {
    d.Fill(InsideOfTube().Grown(2), Sky.WithAlpha(0.4f), Sky);
}

void TubeGlass(Drawing& d) {
    const Color glass = Lightened(Sky, 0.7f);
    // The wall reaches 1 into the inside and 4 beyond it, and so covers the border of the back,
    // which is grown by 2. It also closes across the mouth, from 225 to 230; the rim drawn last
    // hides that.
    const Shape wall = InsideOfTube().Grown(4) - InsideOfTube().Grown(-1);
    d.Fill(wall, glass, Lightened(Sky, 0.3f))
        .Fill(S::Line({26, 52}, {26, 170}, 7) | S::Line({26, 186}, {26, 198}, 7), White.WithAlpha(0.5f))
        .Fill(S::Arc({44, 40}, 22, 290, 350, 4) | S::Line({66, 48}, {66, 200}, 3), White.WithAlpha(0.22f))
        .Fill(S::Box({44, 226}, {80, 13}, 6.5f), White, Lightened(Sky, 0.3f));
}

void Cork(Drawing& d) {
    d.Sticker(S::Polygon({{20, 26}, {80, 26}, {88, 74}, {12, 74}}, 5), Earth, 4);
    d.Fill(S::Star({50, 52}, 17, 5, 0.52f, 2), Lamplight);
}

void UndoArrow(Drawing& d) {
    // The sweep from 240 to 100 degrees passes zero, so it is written as two arcs that meet there.
    // The head sits on the end at 100 degrees, near {47, 71}.
    d.Sticker(S::Arc({52, 44}, 27, 240, 360, 16) | S::Arc({52, 44}, 27, 0, 100, 16) |
                  S::Polygon({{12, 70}, {44, 92}, {44, 48}}, 3),
              Choose);
}

// White, like chalk.
void Atom(Drawing& d) {
    // An ellipse with half axes of 46.8 and 18, as x is divided by 2.6. The result is no true
    // distance: it grows by 1.3 a unit upwards but by 0.5 sideways. An outline of 2.6 thus comes
    // out 2 thick on the flat sides and 5.2 at the ends.
    const Shape orbit(
        [](const Vector2& p) { return (glm::length((p - 50.0f) / Vector2(2.6f, 1)) - 18) * 1.3f; });
    const Shape ring = orbit.Outline(2.6f);
    d.Fill(ring | ring.Turned(60) | ring.Turned(120) | S::Circle({50, 50}, 6), White);
}

}  // namespace

void RegisterSchoolGameIcons() {
    IconSheet::Add({
        {.name = "TubeBack", .draw = TubeBack, .isPanel = true, .field = {88, 240}},
        {.name = "TubeGlass", .draw = TubeGlass, .isPanel = true, .field = {88, 240}},
        {"Cork", Cork},
        {"UndoArrow", UndoArrow},
        {"Atom", Atom},
    });
}

}  // namespace Velmora
