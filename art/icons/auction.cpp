#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// Curtain and wallpaper are stretched upwards, valance and floor repeated.

void Curtain(Drawing& d) {
    d.Fill(S::Box({400, 4}, {900, 120}), Shaded(Red, 0.4f));
    for (float x = 40; x < 800; x += 80)
        d.Blur(S::Box({x, 4}, {50, 200}), Red, 14)
            .Blur(S::Box({x - 7, 4}, {10, 200}), Coral.WithAlpha(0.8f), 10);
}

void Valance(Drawing& d) {
    const Shape swag = S::Circle({80, 112}, 100) | S::Box({80, 90}, {200, 70});
    d.Blur(swag.Moved({0, -3}), Ink.WithAlpha(0.35f), 4).Fill(swag, Gold, Shaded(Gold, 0.15f));
    d.Fill(swag.Moved({0, 7}), Shaded(Red, 0.25f), Red);
    for (const float radius : {76.0f, 58.0f})
        d.Blur(S::Circle({80, 112}, radius).Outline(4), Shaded(Red, 0.45f).WithAlpha(0.7f), 3);
}

void Wallpaper(Drawing& d) {
    d.Fill(S::Box({400, 4}, {900, 120}), Navy);
    for (float x = 20; x < 800; x += 40)
        d.Fill(S::Box({x, 4}, {20, 120}), Lightened(Navy, 0.06f))
            .Fill(S::Box({x, 4}, {1.5f, 120}), Gold.WithAlpha(0.18f));
}

void Floorboards(Drawing& d) {
    d.Fill(S::Box({120, 32}, {300, 100}), Shaded(Earth, 0.25f));
    d.Fill(S::Box({120, 48}, {237, 29}, 2), Earth);
    d.Fill(S::Box({0, 16}, {237, 29}, 2) | S::Box({240, 16}, {237, 29}, 2), Lightened(Earth, 0.08f));
}

// With the hand that holds it. Its disc is left empty for a playing piece.
void Paddle(Drawing& d) {
    d.Sticker(S::Line({44, 78}, {44, 132}, 12), Brown, 3);
    d.Sticker(S::Circle({44, 148}, 39), Gold, 3).Fill(S::Circle({44, 148}, 32), Paper, PaperShade);
    d.Sticker(S::Box({44, 26}, {30, 90}, 10), Cream, 3);
    d.Sticker(S::Circle({44, 82}, 17) | S::Circle({33, 92}, 7), Color::FromHex(0xFFD2AE), 3);
}

IconRecipe Piece(std::string name, std::function<void(Drawing&)> draw, Vector2Int field) {
    return {std::move(name), std::move(draw), 0, true, field};
}

}  // namespace

void RegisterAuctionIcons() {
    IconSheet::Add({
        Piece("Curtain", Curtain, {800, 8}),
        Piece("Valance", Valance, {160, 80}),
        Piece("Wallpaper", Wallpaper, {800, 8}),
        Piece("Floorboards", Floorboards, {240, 64}),
        Piece("Paddle", Paddle, {88, 192}),
    });
}

}  // namespace Velmora
