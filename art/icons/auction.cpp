#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// Curtain and wallpaper are stretched over the hall.

void Curtain(Drawing& d) {
    const Shape cloth = S::Box({240, 16}, {478, 30});
    d.Fill(cloth, Shaded(Red, 0.4f));
    // Each fold is bands that get narrower and lighter.
    for (float x = 24; x < 480; x += 48) {
        for (float width = 44; width > 12; width -= 3)
            d.Fill(cloth & S::Box({x, 16}, {width, 40}), Red.WithAlpha(0.22f));
        for (float width = 18; width > 0; width -= 3)
            d.Fill(cloth & S::Box({x - 4, 16}, {width, 40}), Coral.WithAlpha(0.12f));
    }
}

void Wallpaper(Drawing& d) {
    const Shape wall = S::Box({240, 16}, {478, 30});
    d.Fill(wall, Navy);
    for (float x = 12; x < 480; x += 24) d.Fill(wall & S::Box({x, 16}, {12, 40}), Lightened(Navy, 0.06f));
}

// One swag, 160 from the next.
void Valance(Drawing& d) {
    const Shape cloth = S::Box({83, 40}, {164, 78}), swag = S::Circle({83, 108}, 100);
    d.Fill(cloth & swag.Moved({0, -5}), Ink.WithAlpha(0.2f)).Fill(cloth & swag, Gold, Shaded(Gold, 0.15f));
    d.Fill(cloth & swag.Moved({0, 7}), Shaded(Red, 0.25f), Red);
    for (const float radius : {76.0f, 58.0f})
        d.Fill(cloth & S::Circle({83, 108}, radius).Outline(4), Shaded(Red, 0.45f).WithAlpha(0.35f));
}

// Repeated over a darker colour, which shows in the joints.
void Floorboards(Drawing& d) {
    d.Fill(S::Box({120, 48}, {237, 29}, 2), Earth);
    d.Fill(S::Box({50, 16}, {97, 29}, 2) | S::Box({170, 16}, {137, 29}, 2), Lightened(Earth, 0.08f));
}

// With the hand that holds it. Its disc is left empty for a playing piece.
void Paddle(Drawing& d) {
    d.Sticker(S::Line({44, 78}, {44, 132}, 12), Brown, 3);
    d.Sticker(S::Circle({44, 148}, 39), Gold, 3).Fill(S::Circle({44, 148}, 32), Paper, PaperShade);
    d.Sticker(S::Box({44, 38}, {30, 66}, 10), Cream, 3);
    d.Sticker(S::Circle({44, 82}, 17) | S::Circle({33, 92}, 7), Color::FromHex(0xFFD2AE), 3);
}

IconRecipe Piece(std::string name, std::function<void(Drawing&)> draw, Vector2Int field, float border = 0) {
    return {std::move(name), std::move(draw), border, true, field};
}

}  // namespace

void RegisterAuctionIcons() {
    IconSheet::Add({
        Piece("Curtain", Curtain, {480, 32}, 4),
        Piece("Valance", Valance, {166, 80}),
        Piece("Wallpaper", Wallpaper, {480, 32}, 4),
        Piece("Floorboards", Floorboards, {240, 64}),
        Piece("Paddle", Paddle, {88, 192}),
    });
}

}  // namespace Velmora
