// What frames, cards and widgets are made of. White pieces take the colour that they are drawn in.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

constexpr Color Bark = Color::FromHex(0x5E3626), Oak = Color::FromHex(0xB56A32),
                Honey = Color::FromHex(0xFFCB78), Amber = Color::FromHex(0xE39A4A),
                Tan = Color::FromHex(0xE9CB9B);

// Greys rather than fixed colours, so that outline and lower lip darken along with whatever colour
// the piece is drawn in.
Color Edge() {
    return Shaded(White, 0.62f);
}
Color Lip() {
    return Shaded(White, 0.3f);
}

// The band of a shape that lies along its upper edge.
Shape UpperRim(const Shape& shape, float width) {
    // Takes away the same shape moved down, which leaves what lies within the width of the upper
    // edge. For a box from y 3 to 63 and a width of 4 that is the strip from 59 to 63; on round
    // corners it thins out, and upright sides get nothing.
    return shape - shape.Moved({0, -width});
}

// Paper in a wooden frame, with its shadow. The frame stands 20 inside of the field.
void Framed(Drawing& d, const Shape& outline, float rim) {
    // Cutting the wood with itself moved up by 5 takes a strip off the foot of the face. The oak
    // that stays visible there looks like the thickness of the frame; other pieces below use the
    // same trick with their own numbers.
    const Shape wood = outline.Grown(-3), face = wood & wood.Moved({0, 5});
    const Shape paper = face.Grown(-rim);
    // Each layer leaves a border of the one before in view, so the order matters. The 20 around
    // the outline is room for the shadow, which is moved down 7 and blurred by 11; with less, the
    // field would cut it off. For the window, the wood spans 23 to 137 and the paper 34 to 126 in
    // width.
    d.Blur(outline.Moved({0, -7}), Ink.WithAlpha(0.5f), 11)
        .Fill(outline, Bark)
        .Fill(wood, Oak)
        .Fill(face, Honey, Amber)
        .Fill(UpperRim(face.Grown(-1.5f), 2.5f), White.WithAlpha(0.6f))
        .Fill(paper.Grown(2), Oak, Shaded(Oak, 0.1f))
        .Fill(paper, Paper, Cream)
        .Fill(UpperRim(paper, 5), Oak.WithAlpha(0.2f));
}
void Window(Drawing& d) {
    Framed(d, S::Box({80, 80}, {120, 120}, 34), 11);
}
void Luggage(Drawing& d) {
    // The 16 widens the polygon on all sides: 36 - 16 is 20 and 140 + 16 is 156, which keeps the
    // margin of 20 in a field of 176. The two upper corners are cut like those of a luggage label.
    Framed(d, S::Polygon({{36, 36}, {36, 114}, {62, 140}, {114, 140}, {140, 114}, {140, 36}}, 16), 6);
}
void Eyelet(Drawing& d) {
    const Shape string = S::Line({30, 18}, {24, 58}, 4) | S::Line({34, 18}, {42, 58}, 4);
    d.Sticker(S::Circle({32, 17}, 12), Gold, 2.5f).Fill(S::Circle({32, 17}, 6.5f), Bark);
    // The string comes after the ring, so that it seems to leave through the hole.
    d.Fill(string.Grown(1.5f), Shaded(Red, 0.6f)).Fill(string, Coral);
}

// A field that is sunk into the paper.
void Well(Drawing& d) {
    const Shape field = S::Box({32, 33}, {62, 60}, 16);
    // The white copy, 2 lower, peeps out as a lit lower lip, and the tan rim is the shadow under
    // the upper edge. Together they make the field look sunk; the plate has its dark strip at the
    // foot instead and looks raised.
    d.Fill(field.Moved({0, -2}), White).Fill(field, Color::FromHex(0xF2DFBC)).Fill(UpperRim(field, 4), Tan);
}
// A row or an offer that stands on it.
void Plate(Drawing& d) {
    d.Fill(S::Box({32, 32}, {62, 62}, 14), Color::FromHex(0xD2AC78))
        .Fill(S::Box({32, 32}, {58, 58}, 12), Tan)
        .Fill(S::Box({32, 34}, {58, 54}, 12), White, Paper);
}
// What stands on the city: the same with a dark edge.
void Tile(Drawing& d, float radius, float lip) {
    // The Tile and Capsule entries both come from here. A radius of 31 is half of the 62, so the
    // capsule's ends are half circles, while 18 leaves straight sides.
    const Shape whole = S::Box({32, 32}, {62, 62}, radius), inner = whole.Grown(-2.6f);
    d.Fill(whole, Bark)
        .Fill(inner, Color::FromHex(0xE3B070))
        .Fill(inner & inner.Moved({0, lip}), White, Cream);
}
void Gloss(Drawing& d) {
    d.Fill(S::Box({32, 16}, {62, 30}, 10), White.WithAlpha(0.5f), White.WithAlpha(0.08f));
}
void Tab(Drawing& d) {
    // The tall box reaches down to y -37 and is cut at 0.5, so only the upper corners are round.
    // The white front is 2.5 smaller at the sides and top but runs through the foot, where the tab
    // stays open without an edge.
    const Shape whole = S::Box({32, 5}, {62, 84}, 16) & S::Box({32, 24}, {64, 47});
    d.Fill(whole, Edge()).Fill(S::Box({32, 5}, {57, 79}, 13.5f) & whole, White, Shaded(White, 0.14f));
}

void Ribbon(Drawing& d) {
    for (const float side : {-1.0f, 1.0f}) {
        // Mirrors a point around x 96, the middle of the field, so both tails come from one set of
        // numbers: 40 becomes 136 on the right and 56 on the left.
        const auto at = [side](float x, float y) { return Vector2(96 + side * x, y); };
        const Shape tail = S::Polygon({at(40, 58), at(90, 58), at(74, 32), at(90, 6), at(40, 6)}, 1.5f);
        d.Fill(tail.Grown(2.8f), Edge()).Fill(tail, Shaded(White, 0.16f), Shaded(White, 0.3f));
        // The dark triangle hangs from the foot of the band at y 20 and looks like the cloth
        // folding back to the tail.
        d.Fill(S::Polygon({at(56, 20), at(38, 20), at(38, 4)}, 1), Edge());
    }
    // The band comes last and covers the inner ends of the tails. The folds stay within 38 of the
    // middle or farther out, so the border of 64 at registration takes them in whole and leaves
    // plain band between.
    const Shape band = S::Box({96, 48}, {114, 56}, 7);
    d.Fill(band.Grown(2.8f), Edge())
        .Fill(band, Lip())
        .Fill(band & band.Moved({0, 5}), White, Shaded(White, 0.1f));
}
// The sign over an entrance, for the names of places.
void Marquee(Drawing& d) {
    // Grown by 2.5, the board spans 1.5 to 338.5 and just fits the field of 340. The panel lies 10
    // inside the face; the ring left around it is where MarqueeLights puts its lamps, so the two
    // have to change together.
    const Shape board = S::Box({170, 30}, {332, 52}, 17), face = board & board.Moved({0, 4});
    d.Fill(board.Grown(2.5f), Edge()).Fill(board, Lip()).Fill(face, White, Shaded(White, 0.1f));
    d.Fill(face.Grown(-10), Shaded(White, 0.14f), Shaded(White, 0.06f));
}
void MarqueeLights(Drawing& d) {
    // The lamps are a picture of their own with the same field as the board, so they keep their
    // glow when the board is coloured.
    const auto lamp = [&d](const Vector2& at) {
        d.Blur(S::Circle(at, 3.5f), Lamplight.WithAlpha(0.8f), 2.5f)
            .Fill(S::Circle(at, 2.6f), White, Lamplight);
    };
    // The last lamp is at 26 + 16 * 18 = 314, as far from the right end as the first is from the
    // left.
    for (int i = 0; i < 19; ++i) {
        for (const float y : {11.5f, 50.5f}) lamp({26 + 16.0f * static_cast<float>(i), y});
    }
    for (const float x : {11.5f, 328.5f}) {
        for (const float y : {22.0f, 40.0f}) lamp({x, y});
    }
}
void Flag(Drawing& d) {
    const Shape cloth = S::Polygon({{5, 28}, {59, 28}, {59, 4}, {5, 4}, {13, 16}}, 1);
    d.Fill(cloth.Grown(2), Edge()).Fill(cloth, White, Shaded(White, 0.1f));
}
void Medal(Drawing& d) {
    const Shape rosette = S::Star({64, 64}, 58, 12, 0.84f, 6), disc = S::Circle({64, 64}, 42);
    d.Fill(rosette.Grown(4.5f), Edge()).Fill(rosette, White, Shaded(White, 0.14f));
    // The disc runs from darker to white, against the rosette's white to darker, which makes it
    // look pressed in.
    d.Fill(disc.Grown(3), Lip()).Fill(disc, Shaded(White, 0.06f), White);
}
void Badge(Drawing& d) {
    const Shape disc = S::Circle({32, 32}, 31);
    // The discs have radii of 31, 28 and 23.5, which leaves a dark ring of 3 and a white one of
    // 4.5.
    d.Fill(disc, Shaded(Stop, 0.62f)).Fill(disc.Grown(-3), White).Fill(disc.Grown(-7.5f), Coral, Red);
}
void Groove(Drawing& d) {
    const Shape whole = S::Box({32, 32}, {62, 62}, 31), inner = whole.Grown(-4);
    d.Fill(whole, Shaded(Ink, 0.3f)).Fill(inner, Color::FromHex(0x5B5380)).Fill(UpperRim(inner, 9), Ink);
}
void Bar(Drawing& d) {
    const Shape whole = S::Box({32, 32}, {62, 62}, 31);
    d.Fill(whole, Shaded(White, 0.22f)).Fill(whole & whole.Moved({0, 13}), White, Shaded(White, 0.04f));
}

void Bubble(Drawing& d) {
    // The bubble keeps 8 free on all sides for its shadow, which is moved down 3 and blurred by
    // 4.5.
    const Shape whole = S::Box({48, 48}, {80, 80}, 26), inner = whole.Grown(-3);
    d.Blur(whole.Moved({0, -3}), Ink.WithAlpha(0.4f), 4.5f)
        .Fill(whole, Ink)
        .Fill(inner, Color::FromHex(0xDDD8EE));
    d.Fill(inner & inner.Moved({0, 5}), White);
}
// Points left; its right end covers the edge of a bubble.
void BubbleTail(Drawing& d) {
    const Shape tail = S::Polygon({{7, 12}, {44, 40}, {44, 10}}, 1);
    // The dark part stops at x 34 but the white goes on to 40. Those 6 units wipe out the bubble's
    // dark edge, 3 wide, where the tail joins it.
    d.Fill(tail.Grown(3) & S::Box({17, 24}, {34, 48}), Ink).Fill(tail & S::Box({20, 24}, {40, 48}), White);
}
void Tip(Drawing& d) {
    d.Fill(S::Polygon({{5, 4}, {24, 26}, {43, 4}}, 2), White);
}

void Gable(Drawing& d) {
    const Shape roof = S::Polygon({{9, 8}, {9, 16}, {84, 48}, {159, 16}, {159, 8}}, 4);
    const Shape face = roof & roof.Moved({0, 5});
    d.Fill(roof.Grown(2.6f), Edge()).Fill(roof, Lip()).Fill(face, White, Shaded(White, 0.06f));
    // Every second row is shifted by 9, half of the 18 between scales, as on a real roof. The
    // scales run past the slopes, so each is cut with the face.
    for (int row = 0; row < 3; ++row) {
        for (int i = 0; i < 9; ++i) {
            const Vector2 middle(12 + 18 * i + 9 * (row % 2), 23 + 10 * row);
            d.Fill(S::Arc(middle, 9, 205, 335, 1.6f) & face.Grown(-1), Shaded(White, 0.2f));
        }
    }
}
void Wrapper(Drawing& d) {
    // The teeth of both ends join the foil before it is outlined, so a single edge follows them.
    // They stand 14.5 apart with a radius of 8, which is more than half of that, so no gap opens
    // between them.
    Shape foil = S::Box({80, 108}, {132, 190}, 6);
    for (int i = 0; i < 9; ++i)
        foil = foil | S::Circle({22 + 14.5f * i, 203}, 8) | S::Circle({22 + 14.5f * i, 13}, 8);
    d.Fill(foil.Grown(3.5f), Edge()).Fill(foil, Shaded(White, 0.2f));
    const Shape belly = S::Box({80, 108}, {132, 156}, 8);
    d.Fill(belly, White, Shaded(White, 0.14f));
    // Each step turns a pair of opposite rays by 30 degrees, so six steps make twelve rays all
    // round. A ray is about 14 degrees wide, near half of the step. The rays reach 112 from the
    // middle, beyond the belly's corners at 102, and are cut to it.
    for (int i = 0; i < 6; ++i) {
        const Shape rays =
            S::Polygon({{80, 108}, {66, 220}, {94, 220}}) | S::Polygon({{80, 108}, {66, -4}, {94, -4}});
        d.Fill(belly & rays.Turned(30.0f * i, {80, 108}), Lip().WithAlpha(0.3f));
    }
    d.Fill(S::Line({18, 192}, {142, 192}, 2.5f) | S::Line({18, 24}, {142, 24}, 2.5f), Edge().WithAlpha(0.6f));
}

// A view of any shape, with clouds that stay round. All but the smallest are shown at twice their size.
IconRecipe Meadow(std::string name, const Vector2Int& field, float rim = 4) {
    // The recipe runs this after Meadow has returned, so field and rim have to be copied in, not
    // referred to.
    const auto draw = [=](Drawing& d) {
        const Vector2 size(field);
        // Right and top are what the field has beyond the smallest one, 136 by 104. They move
        // things instead of stretching them. For 150 by 230 they are 14 and 126, so the hills rise
        // by 50.4 and the near one gets a radius of 176.
        const float right = size.x - 136, top = size.y - 104, hill = top * 0.4f, radius = 162 + right;
        const Shape pane = S::Box(size / 2.0f, size - Vector2(2), 10);
        d.Fill(pane, Color::FromHex(0x62B8F5), Color::FromHex(0xE8F8FF));
        d.Fill(S::Box({24, top + 68}, {34, 10}, 5) | S::Circle({22, top + 73}, 8) |
                   S::Box({right + 114, top + 80}, {26, 8}, 4) | S::Circle({right + 116, top + 84}, 6),
               White.WithAlpha(0.8f));
        // The near hill's middle lies a whole radius below hill + 44, so its crown stays at that
        // height however wide the field makes it.
        d.Fill(pane & S::Circle({right + 118, hill - 42}, 92), Lightened(Grass, 0.35f))
            .Fill(pane & S::Circle({44, hill + 44 - radius}, radius), Lightened(Grass, 0.3f), Leaf);
        d.Fill(UpperRim(pane, rim), Navy.WithAlpha(0.25f));
    };
    return {std::move(name), draw, 0, true, field};
}
IconRecipe Piece(std::string name, std::function<void(Drawing&)> draw, Vector2Int field, float border = 0) {
    return {std::move(name), std::move(draw), border, true, field};
}
// Like Piece, but with the last flag set and no default for the border, so a caller has to choose
// one.
IconRecipe Strip(std::string name, std::function<void(Drawing&)> draw, Vector2Int field, float border) {
    return {std::move(name), std::move(draw), border, true, field, true};
}

}  // namespace

void RegisterSkinIcons() {
    IconSheet::Add({
        Piece("Window", Window, {160, 160}, 66),
        Piece("Luggage", Luggage, {176, 176}, 76),
        Piece("Eyelet", Eyelet, {64, 64}),
        Piece("Well", Well, {64, 64}, 22),
        Piece("Plate", Plate, {64, 64}, 20),
        Piece(
            "Tile", [](Drawing& d) { Tile(d, 18, 6); }, {64, 64}, 26),
        Piece(
            "Capsule", [](Drawing& d) { Tile(d, 31, 5); }, {64, 64}, 31.5f),
        Strip("Gloss", Gloss, {64, 32}, 12),
        Piece("Tab", Tab, {64, 48}, 20),
        Strip("Ribbon", Ribbon, {192, 80}, 64),
        Piece("Marquee", Marquee, {340, 60}),
        Piece("MarqueeLights", MarqueeLights, {340, 60}),
        Strip("Flag", Flag, {64, 32}, 16),
        Piece("Medal", Medal, {128, 128}),
        Piece("Badge", Badge, {64, 64}, 31.5f),
        Piece("Groove", Groove, {64, 64}, 31.5f),
        Piece("Bar", Bar, {64, 64}, 31.5f),
        Piece("Bubble", Bubble, {96, 96}, 42),
        Piece("BubbleTail", BubbleTail, {48, 48}),
        Piece("Tip", Tip, {48, 32}),
        Piece("Gable", Gable, {168, 56}),
        Meadow("Meadow", {136, 104}, 8),
        Meadow("SquareMeadow", {160, 170}),
        Meadow("TallMeadow", {150, 230}),
        Meadow("WideMeadow", {244, 110}),
        Piece("Wrapper", Wrapper, {160, 216}),
    });
}

}  // namespace Velmora
