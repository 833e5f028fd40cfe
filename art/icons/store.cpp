/*
 * Paints the shop's pictures and adds them to the icon sheet: money, a capsule machine with its
 * separate parts, and grounds for offers, rays and ratings. The money scenes receive the function
 * that draws one coin or gem, so the same heap, sack or chest serves both. All pictures build up
 * from back to front, and much of the drawing order exists to hide the foot of one thing behind
 * the next. The functions that return a recipe put copies of their arguments into it, as the
 * drawing happens after they have returned.
 */
#include <cmath>

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// --- Money, from a handful to a cartload ---

using Valuable = void (*)(Drawing&, const Vector2& at, float radius);

void SmallCoin(Drawing& d, const Vector2& at, float radius) {
    d.Sticker(S::Circle(at, radius), Gold, 2.2f);
    d.Fill(S::Star(at, radius * 0.62f, 5, 0.52f, 1), Lightened(Gold, 0.75f), Lightened(Gold, 0.45f));
}
void SmallGem(Drawing& d, const Vector2& at, float radius) {
    // Turns corners given in radii into places on the field, so a gem scales as a whole. Its
    // corners reach 1.1 radii, slightly more than a coin of the same radius.
    const auto point = [=](float x, float y) { return at + Vector2(x, y) * radius; };
    d.Sticker(S::Polygon({point(-0.6f, 0.85f), point(0.6f, 0.85f), point(1.1f, 0.25f), point(0, -1.1f),
                          point(-1.1f, 0.25f)},
                         1),
              Gem, 2.2f);
    d.Fill(S::Polygon({point(-0.48f, 0.25f), point(0, 0.82f), point(0.48f, 0.25f), point(0, -1)}),
           Lightened(Gem, 0.6f));
}
// Rows that narrow towards the top; the lowest one is drawn last.
void Heap(Drawing& d, Valuable piece, const Vector2& foot, int width, int rows, float radius) {
    // The top row comes first, so that each lower row stands in front of it. A row has one piece
    // fewer than the one below; with more rows than the width, the upper ones would simply be
    // empty.
    for (int row = rows - 1; row >= 0; --row) {
        const int count = width - row;
        for (int i = 0; i < count; ++i)
            piece(d, foot + Vector2((i - (count - 1) / 2.0f) * 1.75f, row * 1.3f + i % 2 * 0.15f) * radius,
                  radius);
    }
}
void Pile(Drawing& d, Valuable piece) {
    Heap(d, piece, {50, 28}, 3, 3, 16);
}
void Sack(Drawing& d, Valuable piece, const Color& cloth) {
    // The heap comes before the cloth, so that the sack and its collar, which ends at 68.5, hide
    // the lower part of the coins.
    Heap(d, piece, {48, 71}, 3, 2, 10.5f);
    d.Sticker(S::Box({48, 31}, {66, 48}, 22) | S::Polygon({{34, 62}, {62, 62}, {74, 40}, {22, 40}}), cloth,
              3.5f);
    d.Sticker(S::Box({48, 63}, {56, 11}, 5.5f), Lightened(cloth, 0.35f), 3);
    piece(d, {46, 31}, 13);
    piece(d, {84, 17}, 10);
}
void OpenChest(Drawing& d, Valuable piece, const Color& wood) {
    d.Sticker(S::Box({50, 68}, {76, 44}, 13), wood, 3.5f)
        .Fill(S::Box({50, 66}, {64, 34}, 9), Shaded(wood, 0.55f));
    // Between lid and front: the pieces reach down to y 40.5, and the front, drawn next up to 45,
    // hides their feet.
    Heap(d, piece, {50, 50}, 4, 3, 9.5f);
    d.Sticker(S::Box({50, 27}, {80, 36}, 6), wood, 3.5f);
    d.Fill(S::Box({22, 27}, {9, 36}, 2) | S::Box({78, 27}, {9, 36}, 2) | S::Box({50, 42}, {80, 7}, 3), Yellow,
           Gold);
    d.Sticker(S::Box({50, 34}, {16, 19}, 5), Gold, 2.5f).Fill(S::Circle({50, 34}, 3.5f), Wood);
}
void Cart(Drawing& d, Valuable piece, const Color& paint) {
    // The rows hold 5, 4, 3 and 2 pieces. They start at y 55, low enough for the rim of the cart
    // to cover their undersides.
    Heap(d, piece, {50, 55}, 5, 4, 8.6f);
    d.Sticker(S::Polygon({{9, 48}, {91, 48}, {81, 18}, {19, 18}}, 3), paint, 3.5f);
    d.Sticker(S::Box({50, 47}, {90, 9}, 4), Lightened(paint, 0.4f), 2.5f);
    d.Fill(S::Star({50, 30}, 9, 5, 0.52f, 1), White);
    for (const float x : {28.0f, 72.0f})
        d.Sticker(S::Circle({x, 15}, 10), Asphalt, 3).Fill(S::Circle({x, 15}, 4), Paper);
}

// --- The machine that packs come out of. Its white parts take the image's colour. ---

void SmallCapsule(Drawing& d, const Vector2& at, float angle, const Color& color) {
    const Shape ball = S::Circle(at, 17);
    // The box reaches from the middle of the ball downwards, so turning it around that middle
    // still colours exactly one half. At 40 by 24 it is larger than the half ball of radius 17 at
    // any angle.
    d.Sticker(ball, Paper, 2)
        .Fill(ball & S::Box(at - Vector2(0, 12), {40, 24}).Turned(angle, at), color, Shaded(color, 0.15f));
}
void DispenserGlobe(Drawing& d) {
    const Shape globe = S::Circle({80, 80}, 73);
    d.Fill(globe.Grown(4), Shaded(Glass, 0.55f)).Fill(globe, Lightened(Sky, 0.75f), Lightened(Sky, 0.2f));
    const struct {
        Vector2 at;
        float angle;
        Color color;
    } capsules[] = {{{64, 102}, 30, Teal},  {{101, 98}, -50, Orange}, {{31, 74}, -30, Purple},
                    {{128, 70}, 60, Pink},  {{62, 68}, 160, Gold},    {{95, 64}, 10, Coral},
                    {{47, 41}, 40, Choose}, {{112, 40}, -20, Go},     {{79, 31}, -70, Red}};
    // Nothing cuts the capsules to the globe. A middle has to stay within 73 - 17 = 56 of {80,
    // 80}; the farthest here are about 51 away. They run from the upper ones to the lower, which
    // lie in front.
    for (const auto& capsule : capsules) SmallCapsule(d, capsule.at, capsule.angle, capsule.color);
    d.Fill(S::Arc({80, 80}, 60, 108, 152, 9) | S::Circle({88, 140}, 4.5f), White.WithAlpha(0.9f));
}
void DispenserBody(Drawing& d) {
    d.Sticker(S::Polygon({{32, 92}, {128, 92}, {142, 16}, {18, 16}}, 6), White, 4);
    d.Sticker(S::Box({80, 93}, {112, 14}, 7), White, 3.5f)
        .Sticker(S::Box({80, 13}, {146, 16}, 7), White, 3.5f);
    d.Fill(S::Box({108, 44}, {36, 44}, 14), Shaded(White, 0.8f), Shaded(White, 0.6f));
}
void DispenserLid(Drawing& d) {
    d.Sticker(S::Circle({48, 38}, 7), White, 3);
    // A shallow dome: the circle's middle is below the field, so just its top, from y 6 to 32, is
    // left. It comes after the knob to cover the knob's foot.
    d.Sticker(S::Circle({48, -22}, 54) & S::Box({48, 26}, {84, 40}, 5), White, 3.5f);
}
void DispenserHandle(Drawing& d) {
    // Knob and bar are centred in the field of 56, so the picture can turn around its middle
    // without wandering.
    d.Sticker(S::Circle({28, 28}, 20), Cream, 3).Sticker(S::Box({28, 28}, {46, 12}, 6), Gold, 3);
}
// The whole machine as an icon.
void CapsuleMachine(Drawing& d) {
    d.Sticker(S::Polygon({{32, 44}, {68, 44}, {82, 7}, {18, 7}}, 4), Coral, 4);
    d.Sticker(S::Circle({38, 22}, 9), Gold, 2.5f).Fill(S::Box({38, 22}, {14, 4}, 2), Wood);
    d.Fill(S::Box({63, 20}, {17, 18}, 5), Shaded(Coral, 0.75f));
    const Shape globe = S::Circle({50, 64}, 30);
    d.Sticker(globe, Lightened(Sky, 0.6f), 4);
    const std::pair<Vector2, Color> capsules[] = {{{36, 67}, Purple}, {{51, 72}, Gold}, {{65, 66}, Pink},
                                                  {{38, 51}, Coral},  {{54, 55}, Go},   {{66, 50}, Choose}};
    for (const auto& [at, color] : capsules) d.Sticker(S::Circle(at, 8), color, 1.8f);
    d.Fill(S::Arc({50, 64}, 24, 105, 150, 5), White.WithAlpha(0.9f));
    d.Sticker(S::Box({50, 93}, {34, 10}, 5), Coral, 3.5f);
}
void CapsuleTop(Drawing& d) {
    // The box cuts the circle at y 6, just below its middle, which leaves the upper half. The
    // outline follows the cut edge too.
    const Shape dome = S::Circle({120, 8}, 108) & S::Box({120, 68}, {240, 124});
    d.Fill(dome, White.WithAlpha(0.75f), Sky.WithAlpha(0.5f)).Fill(dome.Outline(7), Shaded(Glass, 0.5f));
    d.Fill(S::Arc({120, 8}, 86, 108, 150, 14) | S::Circle({128, 95}, 7), White);
}
void CapsuleBottom(Drawing& d) {
    // The lower half is cut at y 111, and the rim drawn next, from 99 to 121, covers that cut.
    d.Sticker(S::Circle({120, 116}, 106) & S::Box({120, 56}, {240, 110}), White, 6);
    d.Sticker(S::Box({120, 110}, {224, 22}, 10), White, 5);
}

// --- Grounds ---

void Awning(Drawing& d) {
    // All shadows come before the first strip, since otherwise a shadow would fall on the
    // neighbouring strip.
    for (const float x : {0.0f, 64.0f, 128.0f})
        d.Blur(S::Box({x, 68}, {64, 120}, 24), Ink.WithAlpha(0.35f), 4);
    // The field of 128 shows one whole strip and a half at either side. Both halves are teal, so
    // cells set side by side join into whole strips. The strips are 65 wide at steps of 64, and
    // that overlap closes the seams; the paper one lies on top of both.
    for (const auto& [x, color] : {std::pair(0.0f, Teal), std::pair(128.0f, Teal), std::pair(64.0f, Paper)}) {
        const Shape strip = S::Box({x, 76}, {65, 120}, 24);
        d.Fill(strip.Moved({0, -4}), Shaded(color, 0.35f)).Fill(strip, Shaded(color, 0.3f), color);
    }
}
IconRecipe Ground(const std::string& name, Color top, Color bottom) {
    const auto draw = [=](Drawing& d) {
        const Shape whole = S::Box({32, 48}, {62, 94}, 16), inner = whole.Grown(-2.5f);
        const Shape face = inner & inner.Moved({0, 6});
        d.Fill(whole, Shaded(bottom, 0.6f)).Fill(inner, Shaded(bottom, 0.28f)).Fill(face, top, bottom);
        // The outline is centred on an edge drawn in by 1.2, half of its width, so the light line
        // fills the outermost 2.4 of the face without leaving it.
        d.Fill(face.Grown(-1.2f).Outline(2.4f), White.WithAlpha(0.55f), White.WithAlpha(0.1f));
    };
    // The given name is just the ending: "Blue" is registered as "OfferBlue".
    return {"Offer" + name, draw, 24, true, {64, 96}};
}
IconRecipe RaysOf(std::string name, float count) {
    const auto draw = [count](Drawing& d) {
        // No outline, but the wanted opacity in the form of a distance, which the blur turns back.
        const Shape rays([count](const Vector2& point) {
            const Vector2 from = point - Vector2(64, 64);
            // The cosine peaks count times in a turn. The factor of 2.5 makes the sides steep:
            // full from a cosine of 0.2, nothing from -0.2. A count that is not whole would spoil
            // the ray on the left, where atan2 jumps from pi to -pi.
            const float wedge =
                std::clamp(0.5f + 2.5f * std::cos(count * std::atan2(from.y, from.x)), 0.0f, 1.0f);
            // Rays are full up to 11 from the middle and fade to nothing at 63. Opacity 1 becomes
            // -1 and 0 becomes 1: at 37 from the middle, half opacity gives 0, as on an edge. This
            // range belongs with the blur of 1 below.
            return 1 - 2 * wedge * std::clamp((63 - glm::length(from)) / 52, 0.0f, 1.0f);
        });
        d.Blur(rays, White, 1);
    };
    return {std::move(name), draw, 0, true, {128, 128}};
}
// For the running text, where a row of stars would be too wide.
IconRecipe Rating(int stars) {
    return {"Store/Rating" + std::to_string(stars), [stars](Drawing& d) {
                // More stars are smaller: 26 for two, 20 for five. A single star gets 42 and the
                // middle of the field.
                const float radius = stars == 1 ? 42 : 30 - 2.0f * stars;
                for (int i = 0; i < stars; ++i) {
                    // Sine for x and cosine for y start the ring at the top and go clockwise. Two
                    // stars would stand one above the other, so they are turned by 60 degrees to
                    // lie on a slant.
                    const float angle = glm::radians(360.0f * i / stars + (stars == 2 ? 60 : 0));
                    const Vector2 at = Vector2(std::sin(angle), std::cos(angle)) * (48 - radius);
                    d.Sticker(S::Star(Vector2(50, 47) + (stars == 1 ? Vector2(0) : at), radius, 5, 0.54f, 3),
                              Gold, 4);
                }
            }};
}
IconRecipe Part(std::string name, void (*draw)(Drawing&), Vector2Int field) {
    return {std::move(name), draw, 0, true, field};
}

}  // namespace

void RegisterStoreIcons() {
    // The entries without a helper give the draw function directly; those that need a coin or gem,
    // or colours, wrap the call in a lambda.
    IconSheet::Add({
        {"CoinPile", [](Drawing& d) { Pile(d, SmallCoin); }},
        {"CoinSack", [](Drawing& d) { Sack(d, SmallCoin, Earth); }},
        {"CoinChest", [](Drawing& d) { OpenChest(d, SmallCoin, Terracotta); }},
        {"CoinCart", [](Drawing& d) { Cart(d, SmallCoin, Coral); }},
        {"GemPile", [](Drawing& d) { Pile(d, SmallGem); }},
        {"GemSack", [](Drawing& d) { Sack(d, SmallGem, Purple); }},
        {"GemChest", [](Drawing& d) { OpenChest(d, SmallGem, Purple); }},
        {"CapsuleMachine", CapsuleMachine},
        {"Burst", [](Drawing& d) { d.Sticker(S::Star({50, 50}, 46, 14, 0.82f, 2), Red, 3); }},
        Part("DispenserGlobe", DispenserGlobe, {160, 160}),
        Part("DispenserBody", DispenserBody, {160, 106}),
        Part("DispenserLid", DispenserLid, {96, 50}),
        Part("DispenserHandle", DispenserHandle, {56, 56}),
        Part("CapsuleTop", CapsuleTop, {240, 124}),
        Part("CapsuleBottom", CapsuleBottom, {240, 128}),
        {"GoldBar", [](Drawing& d) { d.Sticker(S::Box({32, 32}, {62, 62}, 31), Gold, 0); }, 31.5f, true},
        Part("Awning", Awning, {128, 88}),
        RaysOf("Rays", 9),
        RaysOf("ManyRays", 16),
        Ground("Blue", Sky, Blue),
        Ground("Gold", Lamplight, Orange),
        Ground("Green", Mint, Leaf),
        Ground("Teal", Mint, Teal),
        Ground("Coral", Peach, Coral),
        Ground("Purple", Lilac, Purple),
        Ground("Night", Purple, Navy),
        Ground("Grey", Stone, Grey),
        Rating(1),
        Rating(2),
        Rating(3),
        Rating(4),
        Rating(5),
    });
}

}  // namespace Velmora
