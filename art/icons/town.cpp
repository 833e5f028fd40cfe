// Figures of the city, what the HUD leads to, and what points at things.

#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

void Wealth(Drawing& d) {
    d.Sticker(S::Polygon({{34, 88}, {66, 88}, {56, 68}, {44, 68}}, 3) | S::Circle({50, 42}, 30) |
                  S::Box({50, 26}, {68, 34}, 16),
              Earth);
    d.Sticker(S::Line({38, 70}, {62, 70}, 6), Red, 3).Sticker(S::Circle({50, 37}, 16), Gold, 3);
    d.Fill(S::Star({50, 37}, 11, 5, 0.52f, 2), White);
}
void Rent(Drawing& d) {
    d.Sticker(S::Box({50, 56}, {74, 42}, 5).Turned(20), DarkLeaf).Sticker(S::Box({50, 42}, {78, 44}, 5), Go);
    d.Fill(S::Box({50, 42}, {64, 31}, 4).Outline(3), Lightened(Go, 0.6f))
        .Sticker(S::Circle({50, 42}, 12), Gold, 2.5f);
}
void Coins(Drawing& d) {
    // The taller stack on the right is drawn first because the left one overlaps it. Inside a
    // stack the coins go from the bottom up, so that each lies over the one beneath.
    for (const auto& [x, count] : {std::pair(66, 5), std::pair(34, 3)}) {
        // The sums are in whole numbers. Even coins sit at x - 1 and odd ones at x + 2, which
        // makes the stack uneven. The term x / 11 gives 6 for the right stack and 3 for the left,
        // so the front stack starts lower, at 20 instead of 23.
        for (int i = 0; i < count; ++i)
            d.Sticker(S::Box({x + i % 2 * 3 - 1, 17 + 15 * i + x / 11}, {44, 12}, 5), Gold, 3.5f);
    }
}
void Diamonds(Drawing& d) {
    for (const Vector2 at : {Vector2(50, 64), Vector2(29, 34), Vector2(71, 34)}) {
        // One gem is described by offsets from its middle, so the three are equal and only the
        // list of places differs. For the first gem the lower tip is at (50, 64 - 21), that is
        // (50, 43).
        const auto point = [at](float x, float y) { return at + Vector2(x, y); };
        d.Sticker(S::Polygon({point(-13, 19), point(13, 19), point(22, 6), point(0, -21), point(-22, 6)}, 2),
                  Gem, 4);
        d.Fill(S::Polygon({point(-10, 6), point(0, 18), point(10, 6), point(0, -19)}), Lightened(Gem, 0.6f));
    }
}
void Chest(Drawing& d) {
    d.Sticker(S::Box({50, 34}, {76, 44}, 6), Brown).Sticker(S::Box({50, 66}, {80, 32}, 13), Terracotta);
    // The bands run from 47 - 35 = 12 to 82, exactly from the bottom of the chest to the top of
    // the lid, so they have to change along with either.
    d.Fill(S::Box({25, 47}, {10, 70}, 2) | S::Box({75, 47}, {10, 70}, 2), Gold);
    d.Sticker(S::Box({50, 48}, {18, 22}, 5), Gold, 3).Fill(S::Circle({50, 48}, 4), Wood);
}
void Boost(Drawing& d) {
    // Both chevrons have the same outline, 32 apart, and y is the offset of the lower edge. The
    // test on y only picks the colour: 8 gives orange and 40 gives yellow.
    for (const float y : {8.0f, 40.0f}) {
        d.Sticker(
            S::Polygon({{50, y + 48}, {82, y + 20}, {82, y + 4}, {50, y + 24}, {18, y + 4}, {18, y + 20}}, 3),
            y > 20 ? Yellow : Orange);
    }
}
void Build(Drawing& d) {
    d.Sticker(S::Line({50, 6}, {50, 66}, 15).Turned(-38), Orange);
    // Head and handle turn by the same angle. The small move comes after the turn, so it shifts
    // the head along the axes of the picture and not along the handle.
    d.Sticker((S::Box({52, 74}, {46, 22}, 5) | S::Box({74, 74}, {16, 30}, 4) |
               S::Polygon({{34, 84}, {34, 66}, {14, 58}, {20, 76}}, 2))
                  .Turned(-38)
                  .Moved({-3, -1}),
              Color::FromHex(0xD5DDF0));
}
void Lot(Drawing& d) {
    // The slab of earth has the outline of the lawn but reaches 9 lower at its front corner, 8
    // against 17. What the lawn leaves uncovered looks like the thickness of the ground.
    d.Sticker(S::Polygon({{50, 50}, {90, 32}, {90, 26}, {50, 8}, {10, 26}, {10, 32}}, 3), Earth);
    d.Fill(S::Polygon({{50, 52}, {90, 34}, {50, 17}, {10, 34}}, 3), Grass, Leaf);
    d.Sticker(S::Line({50, 34}, {50, 70}, 6), Brown, 3).Sticker(S::Box({50, 74}, {46, 32}, 4), Paper, 4);
    d.Fill(S::Box({50, 84}, {46, 12}, 4), Coral).Fill(S::Line({36, 68}, {64, 68}, 4), InkSoft);
}
void Mission(Drawing& d) {
    d.Sticker(S::Box({50, 47}, {64, 78}, 8), Terracotta).Fill(S::Box({50, 45}, {50, 62}, 4), Paper);
    d.Sticker(S::Box({50, 84}, {30, 14}, 5), Gold, 3);
    // Tick and line are placed relative to y, so another entry on the list takes only another
    // number here.
    for (const float y : {58.0f, 32.0f}) {
        d.Fill(S::Line({31, y}, {37, y - 6}, 6) | S::Line({37, y - 6}, {47, y + 7}, 6), Go);
        d.Fill(S::Line({55, y}, {68, y}, 6), InkSoft);
    }
}
void Pin(Drawing& d) {
    // The upper corners of the point lie about 25.8 from the centre of the circle, inside its
    // radius of 27, so the outline runs on without a corner.
    d.Sticker(S::Circle({50, 63}, 27) | S::Polygon({{29, 48}, {71, 48}, {50, 10}}, 2), Stop)
        .Fill(S::Circle({50, 63}, 12), Paper);
}
// The tip of the finger is at (38, 92).
void Hand(Drawing& d) {
    // The first line is the stretched finger. It ends at 84 and is 17 wide, so its round end
    // reaches 84 + 8.5, about 92. Changing the line moves the tip that whoever places the hand
    // relies on.
    const Shape glove = S::Line({38, 84}, {38, 44}, 17) | S::Line({53, 58}, {53, 44}, 16) |
                        S::Line({66, 55}, {66, 40}, 15) | S::Line({78, 50}, {77, 38}, 14) |
                        S::Box({57, 34}, {52, 32}, 14) | S::Line({20, 48}, {36, 30}, 16);
    // Two fills stand in for a sticker here: the glove grown by 5 makes the dark edge, and the
    // second fill can then run between two colours. Mouse() does the same.
    d.Fill(glove.Grown(5), Ink).Fill(glove, White, Color::FromHex(0xDDD8EE));
    d.Fill(S::Line({46, 58}, {46, 48}, 2.5f) | S::Line({60, 57}, {60, 47}, 2.5f) |
               S::Line({72, 53}, {72, 45}, 2.5f),
           InkSoft);
    d.Sticker(S::Box({57, 13}, {44, 13}, 5), Choose, 4);
}
void Mouse(Drawing& d) {
    // The rounding of 27 is half the width of 54, so the body ends in half circles above and
    // below.
    const Shape body = S::Box({50, 46}, {54, 84}, 27);
    d.Fill(body.Grown(5), Ink).Fill(body, White, Color::FromHex(0xDDD8EE));
    d.Fill(S::Line({25, 46}, {75, 46}, 2.5f) | S::Line({50, 46}, {50, 86}, 2.5f), InkSoft);
    d.Fill(S::Line({50, 60}, {50, 74}, 13), Ink);
}
// Returned as a shape because two icons share it: Upgrade takes it as it is, pointing up, and
// Pointer turns it by 180 to point down.
Shape Arrow() {
    return S::Polygon({{50, 88}, {85, 50}, {64, 50}, {64, 14}, {36, 14}, {36, 50}, {15, 50}}, 5);
}
void Speech(Drawing& d) {
    d.Sticker(S::Box({50, 58}, {80, 56}, 22) | S::Polygon({{28, 36}, {50, 34}, {24, 12}}, 2), White);
    d.Fill(S::Circle({30, 58}, 6) | S::Circle({50, 58}, 6) | S::Circle({70, 58}, 6), Choose);
}
// Eight puffs, 45 degrees apart, sit 22 * scale from the middle and overlap the circle in the
// centre, so no holes are left. The cloud reaches 36 * scale: with 1.25 that is 45, which just
// fits a field of 100 around (50, 50).
Shape Cloud(const Vector2& middle, float scale) {
    Shape cloud = S::Circle(middle, 26 * scale);
    for (int i = 0; i < 8; ++i)
        cloud = cloud | S::Circle(middle + Vector2(0, 22 * scale), 14 * scale)
                            .Turned(45.0f * static_cast<float>(i), middle);
    return cloud;
}
void Thought(Drawing& d) {
    d.Sticker(S::Circle({14, 9}, 5), White, 3)
        .Sticker(S::Circle({26, 20}, 8), White, 3)
        .Sticker(Cloud({52, 58}, 1), White, 3.5f);
}
void People(Drawing& d) {
    const auto doll = [&](float x, float y, const Color& clothes) {
        // The crop cuts the round body flat at y + 6, so the figure ends in a straight line. The
        // head follows because it overlaps the shoulders.
        d.Sticker(S::Circle({x, y + 14}, 22) & S::Box({x, y + 22}, {50, 32}, 6), clothes, 4);
        d.Sticker(S::Circle({x, y + 48}, 15), Peach, 4);
        d.Fill(S::Circle({x - 5, y + 48}, 2.4f) | S::Circle({x + 5, y + 48}, 2.4f), Ink);
    };
    // The figure further back goes first, so that the one in front covers part of it.
    doll(67, 22, Coral);
    doll(35, 6, Choose);
}
void Gear(Drawing& d) {
    // The teeth start at 71.5, inside the wheel whose edge is at 79, so they grow out of it
    // without a gap. The hole is cut last, from the finished gear.
    Shape gear = S::Circle({50, 50}, 29);
    for (int i = 0; i < 8; ++i)
        gear = gear | S::Box({50, 81}, {17, 19}, 4).Turned(45.0f * static_cast<float>(i));
    d.Sticker(gear - S::Circle({50, 50}, 14), Blue);
}
void Services(Drawing& d) {
    // The slot reaches up to 103, past the top of the head at 97, so the jaw is open. Everything
    // is built upright and turned together, and the small hole below turns by the same -42 to stay
    // on the handle.
    d.Sticker(((S::Circle({50, 76}, 21) - S::Box({50, 88}, {16, 30}, 3)) | S::Line({50, 64}, {50, 6}, 18))
                  .Turned(-42),
              Teal);
    d.Fill(S::Circle({50, 8}, 4).Turned(-42), Shaded(Teal, 0.6f));
}
void Done(Drawing& d) {
    d.Sticker(S::Line({18, 50}, {41, 26}, 20) | S::Line({41, 26}, {82, 74}, 20), Go);
}
void Alert(Drawing& d) {
    d.Sticker(S::Polygon({{50, 84}, {86, 20}, {14, 20}}, 8), Yellow);
    d.Fill(S::Line({50, 64}, {50, 43}, 10) | S::Circle({50, 27}, 6), Wood);
}
void Wheel(Drawing& d) {
    const Shape disc = S::Circle({50, 47}, 33);
    d.Sticker(disc.Grown(6), Gold);
    // One colour for each of the eight sectors, with paper between the others. The loop below
    // counts to 8, so both have to change together.
    const Color colors[] = {Coral, Paper, Choose, Paper, Go, Paper, Purple, Paper};
    for (int i = 0; i < 8; ++i)
        d.Fill(disc & S::Polygon({{50, 47}, {33.4f, 87}, {66.6f, 87}})
                          .Turned(45.0f * static_cast<float>(i), {50, 47}),
               colors[i]);
    d.Sticker(S::Circle({50, 47}, 6), Gold, 3).Sticker(S::Polygon({{42, 93}, {58, 93}, {50, 76}}, 1), Red, 3);
}
void Dice(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {66, 66}, 15).Turned(14), Paper);
    // The four outer pips turn with the die. The fifth sits in the middle, where a turn changes
    // nothing.
    d.Fill((S::Circle({33, 33}, 7) | S::Circle({67, 67}, 7) | S::Circle({33, 67}, 7) | S::Circle({67, 33}, 7))
               .Turned(14),
           Ink)
        .Fill(S::Circle({50, 50}, 7), Red);
}
void Race(Drawing& d) {
    // The cloth is 60 by 45, which is four by three squares of 15. The squares below are turned by
    // the same 6 degrees, or they would not line up with it.
    const Shape cloth = S::Box({56, 63}, {60, 45}, 3).Turned(6);
    d.Sticker(S::Line({22, 10}, {20, 88}, 7), Brown, 4).Sticker(cloth, Paper, 4);
    for (int i = 0; i < 12; ++i) {
        // Column plus row decides the colour: square 1 is in column 1 and row 0, which is odd and
        // gets ink, while square 5 is in column 1 and row 1, which is even and stays paper.
        // Cropping with the cloth keeps the corners rounded.
        if ((i % 4 + i / 4) % 2)
            d.Fill(cloth & S::Box({33.5f + 15 * (i % 4), 48 + 15 * (i / 4)}, {15, 15}).Turned(6), Ink);
    }
}
// Builds a whole table entry, so tickets that differ only in colour share one drawing. The colour
// is captured by value because the function has long returned when the icon is drawn.
IconRecipe TicketOf(std::string name, Color color) {
    return {
        std::move(name), [color](Drawing& d) {
            d.Sticker(
                (S::Box({50, 50}, {80, 50}, 6) - S::Circle({10, 50}, 9) - S::Circle({90, 50}, 9)).Turned(18),
                color);
            d.Fill(S::Circle({50, 50}, 17), Shaded(color, 0.3f))
                .Fill(S::Star({50, 50}, 14, 4, 0.4f, 1), White);
        }};
}

// --- The arms of the cities ---

void Arms(Drawing& d, const Color& color) {
    // The circle is 72 across, as wide as the box, so the straight sides run on into the round
    // bottom.
    const Shape shield =
        S::Box({50, 66}, {72, 48}, 8) | (S::Circle({50, 46}, 36) & S::Box({50, 30}, {72, 44}));
    // Gold reaches 2 outside the outline and the colour stops 3 inside it, which leaves a golden
    // band 5 wide.
    d.Sticker(shield.Grown(2), Gold, 4).Fill(shield.Grown(-3), Lightened(color, 0.25f), color);
}
void SeasideArms(Drawing& d) {
    Arms(d, Choose);
    const Shape tower = S::Polygon({{44, 64}, {56, 64}, {61, 24}, {39, 24}}, 1);
    // The beams meet at (50, 70) and are drawn before the lamp, which hides that point. The
    // stripes on the tower are wider than it and take its slanting sides from the crop.
    d.Fill(S::Polygon({{50, 70}, {20, 80}, {20, 62}}) | S::Polygon({{50, 70}, {80, 80}, {80, 62}}),
           Lamplight.WithAlpha(0.7f));
    d.Sticker(tower, Paper, 2.5f).Fill(tower & (S::Box({50, 54}, {30, 9}) | S::Box({50, 35}, {30, 9})), Red);
    d.Sticker(S::Box({50, 70}, {12, 9}, 1), Yellow, 2.5f)
        .Sticker(S::Polygon({{42, 77}, {58, 77}, {50, 84}}, 1), Red, 2);
}
void LondonArms(Drawing& d) {
    Arms(d, Red);
    d.Sticker(S::Box({50, 38}, {17, 38}, 1) | S::Box({50, 58}, {24, 22}, 2), Sand, 2.5f);
    d.Sticker(S::Polygon({{39, 71}, {61, 71}, {50, 85}}, 1), Navy, 2)
        .Sticker(S::Circle({50, 58}, 7), White, 2);
    d.Fill(S::Line({50, 58}, {50, 63}, 2) | S::Line({50, 58}, {54, 56}, 2) | S::Line({50, 42}, {50, 24}, 3),
           Wood);
}
void ParisArms(Drawing& d) {
    Arms(d, Purple);
    // The circle cuts the arch between the feet and is taken from the tower alone. The two
    // crossbars are joined on afterwards.
    d.Sticker((S::Polygon({{50, 84}, {56, 52}, {70, 26}, {30, 26}, {44, 52}}, 1) - S::Circle({50, 24}, 11)) |
                  S::Line({38, 43}, {62, 43}, 4) | S::Line({43, 57}, {57, 57}, 4),
              Cream, 2.5f);
}

// --- Playing pieces, in one metal ---

Shape Quillhound() {
    return S::Box({46, 44}, {56, 24}, 11) | S::Line({27, 40}, {25, 22}, 11) |
           S::Line({64, 40}, {66, 22}, 11) | S::Circle({68, 64}, 14) | S::Line({72, 61}, {85, 59}, 13) |
           S::Polygon({{58, 70}, {60, 87}, {70, 76}}, 2) | S::Line({22, 50}, {13, 68}, 7) |
           S::Polygon({{28, 54}, {30, 68}, {38, 56}, {42, 68}, {50, 54}}, 1);
}
Shape Kettle() {
    return (S::Circle({47, 38}, 29) & S::Box({47, 46}, {60, 50}, 5)) | S::Line({68, 36}, {86, 60}, 11) |
           S::Arc({47, 62}, 22, 0, 180, 6) | S::Circle({47, 69}, 5);
}
Shape Lantern() {
    // The opening is cut from the body before the roof and the ring are added, so it can't bite
    // into them.
    return (S::Polygon({{31, 62}, {69, 62}, {64, 22}, {36, 22}}, 3) - S::Box({50, 42}, {17, 28}, 6)) |
           S::Polygon({{26, 63}, {74, 63}, {50, 78}}, 2) | S::Circle({50, 84}, 7).Outline(4);
}
Shape Paperboat() {
    return S::Polygon({{10, 50}, {50, 40}, {90, 50}, {72, 22}, {28, 22}}, 2) |
           S::Polygon({{30, 53}, {50, 84}, {70, 53}, {50, 49}}, 2);
}

}  // namespace

void RegisterTownIcons() {
    IconSheet::Add({
        {"Wealth", Wealth},
        {"Rent", Rent},
        {"Coins", Coins},
        {"Diamonds", Diamonds},
        {"Chest", Chest},
        {"Boost", Boost},
        {"Build", Build},
        {"Lot", Lot},
        {"Mission", Mission},
        {"Pin", Pin},
        {"Hand", Hand},
        {"Mouse", Mouse},
        {"Pointer", [](Drawing& d) { d.Sticker(Arrow().Turned(180), Yellow); }},
        {"Upgrade", [](Drawing& d) { d.Sticker(Arrow(), Go); }},
        {"Speech", Speech},
        {"Thought", Thought},
        // The same in parts, for a thought whose circles lead to its place in the city.
        {"ThoughtCloud", [](Drawing& d) { d.Sticker(Cloud({50, 50}, 1.25f), White, 4); }},
        {"ThoughtCircle", [](Drawing& d) { d.Sticker(S::Circle({50, 50}, 35), White, 13); }},
        {"People", People},
        {"Gear", Gear},
        {"Services", Services},
        {"Done", Done},
        {"Alert", Alert},
        {"Wheel", Wheel},
        {"Dice", Dice},
        {"Race", Race},
        TicketOf("BronzeTicket", Terracotta),
        TicketOf("SilverTicket", Grey),
        TicketOf("GoldTicket", Gold),
        TicketOf("PremiumTicket", Purple),
        {"SeasideArms", SeasideArms},
        {"LondonArms", LondonArms},
        {"ParisArms", ParisArms},
    });
    // Each metal is combined with each piece, and the two names are put together: "Silver" and
    // "Kettle" give "SilverKettle". Two metals and four pieces make eight icons.
    const std::pair<std::string, Color> metals[] = {{"Silver", Color::FromHex(0xCBD5EA)}, {"Gold", Gold}};
    const std::pair<std::string, Shape (*)()> pieces[] = {
        {"Quillhound", Quillhound}, {"Kettle", Kettle}, {"Lantern", Lantern}, {"Paperboat", Paperboat}};
    for (const auto& metal : metals) {
        for (const auto& piece : pieces) {
            IconSheet::Add(
                {{metal.first + piece.first, [color = metal.second, shape = piece.second](Drawing& d) {
                      d.Sticker(S::Box({50, 13}, {66, 11}, 5), Shaded(color, 0.15f), 4)
                          .Sticker(shape(), color, 4);
                  }}});
        }
    }
}

}  // namespace Velmora
