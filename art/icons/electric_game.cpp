// The power station's switchboard.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// The terminal goes first, because its foot at y 81 has to vanish behind the body, which ends at
// 83. The band of charge is cut with the body to keep its rounded corners.
void Battery(Drawing& d) {
    const Shape body = S::Box({50, 45}, {58, 76}, 9);
    d.Sticker(S::Box({50, 87}, {24, 12}, 3), Stone, 4).Sticker(body, Red, 4);
    d.Fill(body & S::Box({50, 76}, {70, 18}), Lamplight, Gold);
    d.Fill(S::Polygon({{56, 62}, {35, 34}, {48, 34}, {44, 13}, {65, 42}, {52, 42}}), White);
}

// Both states of the bulb share this drawing, so they match when one replaces the other; the
// callers differ in the two colours.
void Bulb(Drawing& d, const Color& glass, const Color& filament) {
    d.Sticker(S::Box({50, 18}, {30, 26}, 7), Grey, 4);
    d.Fill(S::Line({37, 14}, {63, 16}, 3) | S::Line({37, 22}, {63, 24}, 3), Asphalt);
    d.Sticker(S::Circle({50, 64}, 30) | S::Polygon({{36, 32}, {64, 32}, {73, 50}, {27, 50}}), glass, 4);
    d.Fill(S::Line({45, 34}, {41, 58}, 3) | S::Line({55, 34}, {59, 58}, 3) |
               S::Circle({44, 62}, 6).Outline(3) | S::Circle({56, 62}, 6).Outline(3),
           filament);
}

void Screw(Drawing& d) {
    d.Sticker(S::Circle({50, 50}, 36), Stone, 8).Fill(S::Line({32, 34}, {68, 66}, 12), Asphalt);
}

// White, for the skyline.
void Pylon(Drawing& d) {
    Shape steel = S::Line({28, 3}, {50, 96}, 3) | S::Line({72, 3}, {50, 96}, 3) |
                  S::Line({22, 62}, {78, 62}, 3) | S::Line({30, 78}, {70, 78}, 3);
    for (const float y : {3.0f, 23.0f, 43.0f}) {
        // A leg moves in by 22 over a height of 93, about 0.236 for each unit. So low and high are
        // the half widths of the mast at y and at y + 20, and each brace runs from one leg to the
        // other: at y 3 from 50 - 21.9 to 50 + 17.2. The next pair starts where this one ends.
        const float low = (96 - y) * 0.236f, high = (76 - y) * 0.236f;
        steel = steel | S::Line({50 - low, y}, {50 + high, y + 20}, 2) |
                S::Line({50 + low, y}, {50 - high, y + 20}, 2);
    }
    d.Fill(steel | S::Line({23, 62}, {23, 54}, 4) | S::Line({77, 62}, {77, 54}, 4), White);
}

// White; repeated once for each cell.
void TileSocket(Drawing& d) {
    // The box leaves 12 free on each side of the 240 field, so repeated cells stand 24 apart. The
    // hole is subtracted, not painted, and stays see-through.
    d.Fill(S::Box({120, 120}, {216, 216}, 22) - S::Circle({120, 120}, 12), White);
}

}  // namespace

void RegisterElectricGameIcons() {
    IconSheet::Add({
        {"Battery", Battery},
        {"BulbOff", [](Drawing& d) { Bulb(d, Lightened(Grey, 0.3f), InkSoft); }},
        {"BulbOn", [](Drawing& d) { Bulb(d, Color::FromHex(0xFFE45C), White); }},
        {"Screw", Screw},
        {"Pylon", Pylon},
        {.name = "TileSocket", .draw = TileSocket, .isPanel = true, .field = {240, 240}},
    });
}

}  // namespace Velmora
