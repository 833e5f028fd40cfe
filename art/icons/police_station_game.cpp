// The police station's street map.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// The two lamps come first, so that the dark rim of the roof, 4 above its top at 74, covers their
// feet at 76. The wheels likewise show just below the body.
void PatrolCar(Drawing& d) {
    d.Sticker(S::Box({41, 82}, {16, 12}, 4), Stop, 3).Sticker(S::Box({59, 82}, {16, 12}, 4), Choose, 3);
    d.Fill(S::Box({24, 18}, {18, 24}, 5) | S::Box({76, 18}, {18, 24}, 5), Ink);
    const Shape body =
        S::Box({50, 37}, {88, 34}, 11) | S::Polygon({{20, 50}, {80, 50}, {69, 74}, {31, 74}}, 3);
    d.Fill(body.Grown(4), Ink).Fill(body, White, Stone);
    d.Fill(S::Polygon({{27, 54}, {73, 54}, {66, 70}, {34, 70}}, 1), Sky, Blue);
    d.Fill(S::Box({50, 35}, {34, 20}, 4), Navy).Fill(S::Star({50, 35}, 8, 5, 0.5f, 1), Gold);
    d.Fill(S::Circle({20, 38}, 7) | S::Circle({80, 38}, 7), Gold, Orange);
}

void Robber(Drawing& d) {
    const Shape head = S::Circle({50, 46}, 38);
    d.Fill(head.Grown(4), Ink).Fill(head, Lightened(Peach, 0.3f), Peach);
    // The cap is the head grown by 5, one more than the dark rim around the face, so it hides that
    // rim. The box keeps what lies above y 67.
    d.Fill((head.Grown(5) & S::Box({50, 84}, {100, 34})) | S::Circle({50, 92}, 7), Asphalt, Ink);
    d.Fill(head & (S::Line({30, 48}, {70, 48}, 24) | S::Box({50, 50}, {100, 10})), Ink);
    d.Fill(S::Circle({35, 48}, 8) | S::Circle({65, 48}, 8), White);
    // The pupils sit 3 to the right of the whites, which gives the sidelong look. Angles run
    // anticlockwise from the right, so 235 to 325 is the lower part of a circle, a smile.
    d.Fill(S::Circle({38, 48}, 4) | S::Circle({68, 48}, 4) | S::Arc({52, 36}, 14, 235, 325, 4), Ink);
}

void CaughtRobber(Drawing& d) {
    Robber(d);
    // All bars are joined into one shape before it is grown. Outlined one by one, they would show
    // dark lines where they cross.
    Shape bars = S::Line({10, 92}, {90, 92}, 6) | S::Line({10, 8}, {90, 8}, 6);
    for (const float x : {18.0f, 50.0f, 82.0f}) bars = bars | S::Line({x, 8}, {x, 92}, 6);
    d.Fill(bars.Grown(2.5f), Ink).Fill(bars, White, Grey);
}

void PoliceBadge(Drawing& d) {
    d.Sticker(S::Star({50, 50}, 42, 6, 0.6f, 3), Gold, 4).Fill(S::Circle({50, 50}, 13), Navy);
}

// White, to be tinted.
void MapRoof(Drawing& d) {
    // The lower half is grey so that it stays the darker slope in whatever colour the roof takes.
    const Shape roof = S::Box({50, 50}, {88, 80}, 8);
    d.Fill(roof, White)
        .Fill(roof & S::Box({50, 25}, {100, 50}), Grey)
        .Fill(S::Box({72, 70}, {16, 18}, 3), Asphalt);
}

void MapPark(Drawing& d) {
    d.Fill(S::Circle({66, 34}, 27), Grey).Fill(S::Circle({38, 60}, 33), White, Stone);
}

// Repeated over a house.
void NightWindows(Drawing& d) {
    // The windows are 28 apart, half of the field's height of 56. Stacked cells therefore give
    // evenly spaced rows, lit and dark in turn.
    d.Fill(S::Box({20, 40}, {12, 18}, 2), Lamplight.WithAlpha(0.85f))
        .Fill(S::Box({20, 12}, {12, 18}, 2), Navy);
}

}  // namespace

void RegisterPoliceStationGameIcons() {
    IconSheet::Add({
        {"PatrolCar", PatrolCar},
        {"Robber", Robber},
        {"CaughtRobber", CaughtRobber},
        {"PoliceBadge", PoliceBadge},
        {"MapRoof", MapRoof},
        {"MapPark", MapPark},
        {.name = "NightWindows", .draw = NightWindows, .isPanel = true, .field = {40, 56}},
    });
}

}  // namespace Velmora
