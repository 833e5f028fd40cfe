/*
 * Draws the icons for goods, buildings, feelings and city services, and hands them to IconSheet
 * under the names that callers ask for. A drawing is a plain function that gets a Drawing and lays
 * shapes on it from back to front, so the order of calls decides what covers what. Coordinates run
 * over a field of about 100 by 100 with its middle at (50, 50), and y grows upwards. Shapes are
 * joined with |, cut with - and cropped with & before they are painted. The functions keep no
 * state between calls and can be reached from outside only through RegisterThingsIcons().
 */
#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/icons.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

// The lower side corners must stay inside the round lobes: (22, 48) lies about 17 from (34, 60),
// less than the radius of 20, so no corner pokes out where the lobe turns into the point.
Shape Heart() {
    return S::Circle({34, 60}, 20) | S::Circle({66, 60}, 20) |
           S::Polygon({{22, 48}, {50, 62}, {78, 48}, {50, 19}}, 3);
}
// Gives only the shackle, so that the caller can paint it in several layers and put the body over
// its legs. A lift moves the bow up while the left leg still reaches down to 45.
Shape Lock(float lift) {
    // The half circle of radius 18 about x = 50 ends at 32 and 68, which is where the legs must
    // start. With a lift above 0 the right leg shrinks to a point at the end of the bow, so the
    // shackle stands open on that side.
    return S::Arc({50, 58 + lift}, 18, 0, 180, 10) | S::Line({32, 58 + lift}, {32, 45}, 10) |
           S::Line({68, 58 + lift}, {68, lift > 0 ? 58 + lift : 45}, 10);
}

void Coin(Drawing& d) {
    d.Sticker(S::Circle({50, 50}, 39), Gold);
    d.Fill(S::Circle({50, 50}, 28).Outline(4), Shaded(Gold, 0.3f));
    d.Fill(S::Star({50, 50}, 19, 5, 0.52f, 3), Lightened(Gold, 0.75f), Lightened(Gold, 0.45f));
}
void Diamond(Drawing& d) {
    const Shape body = S::Polygon({{26, 80}, {74, 80}, {92, 57}, {50, 13}, {8, 57}}, 3);
    d.Sticker(body, Gem);
    // The facets start a little inside the body, for example at 15 where the body's tip is at 13,
    // so a rim of the body's own colour stays around them. The outer right corner gets no facet
    // and keeps that colour too.
    d.Fill(S::Polygon({{32, 58}, {68, 58}, {50, 15}}), Lightened(Gem, 0.45f), Gem);
    d.Fill(S::Polygon({{27, 79}, {50, 79}, {32, 59}, {12, 58}}), Lightened(Gem, 0.65f));
    d.Fill(S::Polygon({{50, 79}, {73, 79}, {68, 59}, {32, 59}}), Lightened(Gem, 0.35f));
}
void Star(Drawing& d) {
    d.Sticker(S::Star({50, 47}, 42, 5, 0.54f, 6), Gold);
}
void Experience(Drawing& d) {
    d.Sticker(S::Polygon({{50, 91}, {86, 70}, {86, 30}, {50, 9}, {14, 30}, {14, 70}}, 4), Purple);
    d.Fill(S::Star({50, 49}, 25, 5, 0.52f, 3), White, Lightened(Purple, 0.7f));
}
void House(Drawing& d) {
    d.Sticker(S::Box({50, 32}, {58, 46}, 5), Cream);
    // The roof comes after the walls because it has to hide their top edge: the walls reach up to
    // 55 and the roof starts at 52.
    d.Sticker(S::Polygon({{50, 88}, {90, 52}, {10, 52}}, 5), Coral);
    d.Fill(S::Box({50, 24}, {17, 30}, 3), Teal)
        .Fill(S::Box({31, 36}, {12, 13}, 2), Blue)
        .Fill(S::Box({69, 36}, {12, 13}, 2), Blue);
}
void Hotel(Drawing& d) {
    d.Sticker(S::Box({50, 47}, {54, 76}, 5), Pink).Sticker(S::Box({50, 84}, {66, 12}, 4), Purple);
    // Whole-number division gives the row and the remainder gives the column, counted from the top
    // left. Window 4 is at 34 + 16 = 50 and 66 - 16 = 50, so the middle one is lit.
    for (int i = 0; i < 9; ++i)
        d.Fill(S::Box({34 + 16 * (i % 3), 66 - 16 * (i / 3)}, {10, 11}, 2), i == 4 ? Lamplight : Navy);
    d.Fill(S::Box({50, 17}, {16, 16}, 2), Paper);
}
void Business(Drawing& d) {
    d.Sticker(S::Box({50, 36}, {66, 52}, 5), Mint);
    d.Fill(S::Box({36, 30}, {26, 24}, 3), Blue).Fill(S::Box({66, 27}, {16, 34}, 3), Brown);
    const Shape awning = S::Box({50, 68}, {84, 26}, 6);
    d.Sticker(awning, Red);
    // The bars are 40 high but the awning only 26. Cropping them with the awning gives stripes
    // that end exactly at its edges, so its size can change without touching the stripes, as long
    // as it stays under 40 high.
    for (int i = 0; i < 2; ++i) d.Fill(awning & S::Box({34 + 32 * i, 68}, {14, 40}), Paper);
}
void Decoration(Drawing& d) {
    d.Sticker(S::Line({50, 10}, {50, 45}, 7) | S::Circle({36, 22}, 9) | S::Circle({64, 26}, 9), Leaf);
    Shape petals = S::Circle({50, 82}, 14);
    // The first petal is already there, so the loop adds the other four in steps of 72 degrees, a
    // fifth of a turn, about the heart of the flower at (50, 62). The petals are joined first so
    // that Sticker gets one flower and not five overlapping circles.
    for (int i = 1; i < 5; ++i)
        petals = petals | S::Circle({50, 82}, 14).Turned(72.0f * static_cast<float>(i), {50, 62});
    d.Sticker(petals, Pink);
    d.Fill(S::Circle({50, 62}, 11), Gold);
}
void Food(Drawing& d) {
    d.Sticker(S::Circle({39, 42}, 27) | S::Circle({61, 42}, 27), Red);
    d.Fill(S::Line({50, 64}, {54, 82}, 6), Wood);
    // The leaf is the lens that two circles share. Their centres are about 19.4 apart, so it is 15
    // + 17 - 19.4 = 12.6 thick; moving them apart makes it thinner.
    d.Sticker(S::Circle({62, 70}, 15) & S::Circle({73, 86}, 17), Leaf, 3);
}
void Fun(Drawing& d) {
    d.Sticker(S::Circle({50, 58}, 31) | S::Polygon({{42, 26}, {58, 26}, {50, 34}}, 2), Coral);
    d.Fill(S::Line({50, 24}, {46, 14}, 3) | S::Line({46, 14}, {54, 5}, 3), Shaded(Coral, 0.6f));
    d.Fill(S::Circle({39, 70}, 8), Color{1, 1, 1, 0.7f});
}
void Goods(Drawing& d) {
    // The same arc is painted twice, 12 wide and dark, then 5 wide and light, which leaves a dark
    // edge of 3.5 on both sides. The bag follows and hides the feet of the handle.
    d.Fill(S::Arc({50, 62}, 16, 0, 180, 12), Shaded(Orange, 0.6f))
        .Fill(S::Arc({50, 62}, 16, 0, 180, 5), Cream);
    d.Sticker(S::Polygon({{22, 62}, {78, 62}, {84, 14}, {16, 14}}, 4), Orange);
    d.Fill(S::Arc({50, 45}, 15, 180, 360, 5), White);
}
void Ticket(Drawing& d) {
    // The notches are circles centred right on the short edges at x = 10 and x = 90, so half of
    // each bites into the ticket. They are cut before the turn, and the star below turns by the
    // same 18 degrees to sit straight on the ticket.
    d.Sticker((S::Box({50, 50}, {80, 50}, 6) - S::Circle({10, 50}, 9) - S::Circle({90, 50}, 9)).Turned(18),
              Teal);
    d.Fill(S::Star({50, 50}, 17, 5, 0.52f, 2).Turned(18), White);
}
void Gift(Drawing& d) {
    d.Sticker(S::Box({50, 32}, {66, 46}, 5), Choose).Sticker(S::Box({50, 60}, {78, 18}, 5), Choose);
    // The ribbon covers 39 - 30 = 9 to 39 + 30 = 69, from the bottom of the box to the top of the
    // lid. If either of them changes size, the ribbon has to follow.
    d.Fill(S::Box({50, 39}, {14, 60}), Yellow);
    // The brackets around the two loops matter: - binds tighter than |, so without them both holes
    // would be cut from the right loop only and the left one would stay solid.
    d.Sticker(
        (S::Circle({36, 79}, 12) | S::Circle({64, 79}, 12)) - S::Circle({36, 79}, 4) - S::Circle({64, 79}, 4),
        Yellow, 3);
}
void Pack(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {56, 78}, 4), Choose);
    d.Fill(S::Box({50, 79}, {56, 5}) | S::Box({50, 21}, {56, 5}) | S::Circle({50, 50}, 23), Gold);
    d.Fill(S::Circle({50, 50}, 18), Cream);
    d.Fill(S::Box({50, 45}, {18, 14}, 1), Peach).Fill(S::Box({50, 43}, {6, 10}), Teal);
    d.Fill(S::Polygon({{36, 51}, {64, 51}, {50, 63}}, 1), Coral);
}
// Both cards turn about (50, 20), well below their middles, so they spread like a hand of cards
// held at the bottom. What is printed on the front card needs the same angle and pivot as that
// card, or it would slide off.
void Cards(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {44, 64}, 6).Turned(16, {50, 20}), Choose)
        .Sticker(S::Box({54, 48}, {44, 64}, 6).Turned(-10, {50, 20}), Paper);
    d.Fill((S::Box({54, 56}, {32, 30}, 3) | S::Box({54, 30}, {28, 5}, 2)).Turned(-10, {50, 20}), Coral);
}
// A building goes back among the cards.
void PutAway(Drawing& d) {
    // Front card and arrow are laid out upright and turned together by -8 about this point. The
    // gap around the front card uses the same turn, so the three stay aligned.
    const Vector2 middle{60, 47};
    const S front = S::Box(middle, {56, 76}, 8);
    // The shaft runs from 74 down to 48 and the head starts at 50, so they overlap by 2 and leave
    // no seam. The tip at 27 points down.
    const S arrow = S::Box({60, 61}, {14, 26}, 1) | S::Polygon({{40, 50}, {80, 50}, {60, 27}}, 1);
    // Both cards are white, so they would melt into one patch. Cutting the front card, grown by 6,
    // out of the back one leaves an empty gap of that width between them.
    d.Fill(S::Box({39, 52}, {54, 70}, 8).Turned(14, {39, 52}) - front.Grown(6).Turned(-8, middle), White);
    // The arrow is a hole and not a painted shape, so whatever lies behind the icon shows through
    // it.
    d.Fill((front - arrow).Turned(-8, middle), White);
}
void Trophy(Drawing& d) {
    // The handles come first so that the cup covers their inner halves. A wide dark ring under a
    // narrow gold one gives them their edge.
    d.Fill(S::Circle({24, 68}, 13).Outline(14) | S::Circle({76, 68}, 13).Outline(14), Shaded(Gold, 0.6f))
        .Fill(S::Circle({24, 68}, 13).Outline(6) | S::Circle({76, 68}, 13).Outline(6), Gold);
    d.Sticker(S::Box({50, 28}, {12, 26}) | S::Box({50, 14}, {40, 12}, 4), Brown);
    // The crop ends the round bowl at 85, just under the top of the rim at 86. Without it the
    // circle would bulge up to 95 above the rim.
    d.Sticker((S::Circle({50, 66}, 29) & S::Box({50, 55}, {60, 60})) | S::Box({50, 78}, {58, 16}, 4), Gold);
}
void Crown(Drawing& d) {
    d.Sticker(S::Polygon({{16, 24}, {84, 24}, {90, 72}, {67, 52}, {50, 82}, {33, 52}, {10, 72}}, 4), Gold);
    d.Fill(S::Circle({50, 37}, 7), Red).Fill(S::Circle({29, 36}, 5), Gem).Fill(S::Circle({71, 36}, 5), Gem);
}
void Calendar(Drawing& d) {
    d.Sticker(S::Box({50, 46}, {72, 68}, 8), Paper);
    d.Fill(S::Box({50, 71}, {72, 20}, 7), Red)
        .Fill(S::Line({32, 76}, {32, 88}, 7) | S::Line({68, 76}, {68, 88}, 7), Ink);
    // Two rows of three days, numbered like the windows of Hotel(). Day 4 lands at (50, 28), the
    // middle of the lower row, and is the one picked out in colour.
    for (int i = 0; i < 6; ++i)
        d.Fill(S::Box({30 + 20 * (i % 3), 47 - 19 * (i / 3)}, {11, 11}, 3),
               i == 4 ? Go : PaperShade * Color{0.85f, 0.85f, 0.85f, 1});
}
void Clock(Drawing& d) {
    d.Sticker(S::Circle({50, 50}, 38), Choose);
    d.Fill(S::Circle({50, 50}, 28), Paper)
        .Fill(S::Line({50, 50}, {50, 69}, 6) | S::Line({50, 50}, {64, 44}, 6), Ink);
}
void Letter(Drawing& d) {
    d.Sticker(S::Box({50, 48}, {80, 58}, 7), Paper);
    d.Fill(S::Line({16, 70}, {50, 44}, 5) | S::Line({50, 44}, {84, 70}, 5), Shaded(Sand, 0.35f));
    d.Fill(S::Circle({50, 42}, 9), Red);
}
void City(Drawing& d) {
    // The three houses differ in height but share the ground line: 36 - 26, 32 - 22 and 48 - 38
    // are all 10. The middle one is drawn last because it overlaps both neighbours.
    d.Sticker(S::Box({27, 36}, {26, 52}, 4), Orange)
        .Sticker(S::Box({75, 32}, {26, 44}, 4), Teal)
        .Sticker(S::Box({50, 48}, {28, 76}, 4), Choose);
    for (int i = 0; i < 8; ++i) d.Fill(S::Box({44 + 12 * (i % 2), 76 - 15 * (i / 2)}, {6, 8}, 1), Lamplight);
}
void Shop(Drawing& d) {
    d.Sticker(S::Polygon({{24, 72}, {88, 72}, {78, 34}, {32, 34}}, 4), Go);
    d.Fill(S::Line({8, 84}, {20, 84}, 8) | S::Line({20, 84}, {34, 28}, 8) | S::Line({34, 28}, {78, 28}, 8),
           Ink);
    d.Sticker(S::Circle({40, 14}, 6), Grey, 3).Sticker(S::Circle({72, 14}, 6), Grey, 3);
}
void Gavel(Drawing& d) {
    // The head is laid out level and turned by 45 about its own middle. The gold band uses the
    // same pivot, so it stays across the head, which also hides the upper end of the handle.
    d.Sticker(S::Line({40, 52}, {80, 14}, 11), Brown)
        .Sticker(S::Box({38, 60}, {34, 52}, 5).Turned(45, {38, 60}), Brown)
        .Fill(S::Box({38, 60}, {36, 8}).Turned(45, {38, 60}), Gold);
}
void Globe(Drawing& d) {
    const Shape ball = S::Circle({50, 50}, 39);
    d.Sticker(ball, Water);
    // The land is cropped with the ball because some patches run over its edge. The one at (78,
    // 78) even has its centre about 39.6 from the middle, just outside the radius of 39.
    d.Fill(ball & (S::Circle({30, 66}, 18) | S::Circle({42, 54}, 12) | S::Circle({72, 40}, 17) |
                   S::Circle({66, 24}, 11) | S::Circle({78, 78}, 9)),
           Leaf);
}
void Electricity(Drawing& d) {
    d.Sticker(S::Polygon({{60, 92}, {20, 44}, {46, 44}, {38, 8}, {80, 58}, {54, 58}}, 3), Yellow);
}
void WaterWorks(Drawing& d) {
    // At y = 50 the circle is about 24 wide to either side, the root of 27 * 27 - 12 * 12. The
    // triangle's corners are 24 from the middle as well, so the drop narrows without a step.
    d.Sticker(S::Circle({50, 38}, 27) | S::Polygon({{50, 90}, {26, 50}, {74, 50}}, 2), Water);
}
void School(Drawing& d) {
    d.Sticker(S::Box({50, 36}, {44, 26}, 6), Navy)
        .Sticker(S::Polygon({{50, 82}, {92, 60}, {50, 38}, {8, 60}}, 2), Navy);
    d.Fill(S::Line({50, 60}, {82, 54}, 4) | S::Line({82, 54}, {82, 30}, 4) | S::Circle({82, 28}, 6), Gold);
}
void Hospital(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {76, 76}, 14), Paper);
    d.Fill(S::Box({50, 50}, {17, 52}, 3) | S::Box({50, 50}, {52, 17}, 3), Red);
}
void FireStation(Drawing& d) {
    d.Sticker(S::Circle({50, 36}, 26) | S::Polygon({{54, 92}, {24, 42}, {76, 42}}, 3) |
                  S::Polygon({{28, 68}, {24, 34}, {50, 34}}, 3),
              Red);
    d.Fill(S::Circle({50, 28}, 14) | S::Polygon({{52, 56}, {37, 32}, {63, 32}}, 1), Yellow);
}
void PoliceStation(Drawing& d) {
    d.Sticker(S::Polygon({{50, 90}, {84, 76}, {80, 36}, {50, 10}, {20, 36}, {16, 76}}, 4), Blue);
    d.Fill(S::Star({50, 50}, 22, 5, 0.5f, 2), Gold);
}
void PublicTransport(Drawing& d) {
    // The wheels go first: they reach up to 23 while the body starts at 20, so the body hides
    // their tops.
    d.Sticker(S::Circle({30, 16}, 7) | S::Circle({70, 16}, 7), Asphalt, 3)
        .Sticker(S::Box({50, 52}, {66, 64}, 10), Orange);
    d.Fill(S::Box({50, 60}, {52, 28}, 4), Sky)
        .Fill(S::Circle({30, 32}, 6) | S::Circle({70, 32}, 6), Lamplight);
}
void WasteManagement(Drawing& d) {
    d.Sticker(S::Polygon({{24, 68}, {76, 68}, {70, 14}, {30, 14}}, 4), Leaf)
        .Sticker(S::Box({50, 76}, {66, 11}, 4) | S::Box({50, 84}, {20, 10}, 4), Leaf);
    d.Fill(S::Line({40, 58}, {42, 26}, 5) | S::Line({60, 58}, {58, 26}, 5) | S::Line({50, 58}, {50, 26}, 5),
           Shaded(Leaf, 0.4f));
}
void Railroad(Drawing& d) {
    d.Sticker(S::Line({34, 12}, {42, 26}, 7) | S::Line({66, 12}, {58, 26}, 7), Asphalt, 3)
        .Sticker(S::Box({50, 56}, {54, 60}, 14), Red);
    d.Fill(S::Box({50, 65}, {40, 20}, 5), Sky).Fill(S::Circle({50, 40}, 8), Lamplight);
}
void Airport(Drawing& d) {
    // The plane is built pointing straight up, which keeps its halves easy to mirror about x = 50.
    // Only the joined shape is turned, so fuselage, wings and tail keep together.
    d.Sticker((S::Line({50, 90}, {50, 14}, 14) |
               S::Polygon({{50, 66}, {92, 40}, {92, 32}, {50, 46}, {8, 32}, {8, 40}}, 2) |
               S::Polygon({{50, 28}, {70, 14}, {70, 9}, {50, 15}, {30, 9}, {30, 14}}, 2))
                  .Turned(-40),
              Sky);
}
void HeartIcon(Drawing& d) {
    d.Sticker(Heart(), Red);
}
void Happy(Drawing& d) {
    d.Sticker(S::Circle({50, 50}, 39), Yellow);
    d.Fill(S::Circle({36, 58}, 5) | S::Circle({64, 58}, 5) | S::Arc({50, 50}, 20, 200, 340, 6), Wood);
}
void Sad(Drawing& d) {
    d.Sticker(S::Circle({50, 50}, 39), Orange);
    // The mouth is the top of a circle centred far below, at y = 20: its middle is at 38 and its
    // ends near 33. Happy() uses the bottom of a circle instead, so the curve flips.
    d.Fill(S::Circle({36, 56}, 5) | S::Circle({64, 56}, 5) | S::Arc({50, 20}, 18, 45, 135, 6), Wood);
}
void Video(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {80, 60}, 9), Purple)
        .Fill(S::Polygon({{40, 66}, {68, 50}, {40, 34}}, 3), White);
}
void Locked(Drawing& d) {
    // The grown shackle makes a dark edge of 4 around the lighter one. The body comes last because
    // its top at 54 must cover the legs, which end at 45.
    d.Fill(Lock(0).Grown(4), Shaded(Grey, 0.6f))
        .Fill(Lock(0), Lightened(Grey, 0.3f))
        .Sticker(S::Box({50, 32}, {60, 44}, 8), Gold);
    d.Fill(S::Circle({50, 36}, 7) | S::Line({50, 34}, {50, 22}, 6), Wood);
}

}  // namespace

// An icon exists for the rest of the program only once this has run. Names and functions need not
// match: Auction is drawn by Gavel() and World by Globe(). Coin() and Diamond() are listed under
// two names each, so a change to either shows under both.
void RegisterThingsIcons() {
    IconSheet::Add({
        {"Coin", Coin},
        {"Diamond", Diamond},
        {"Experience", Experience},
        {"Ticket", Ticket},
        {"Star", Star},
        {"House", House},
        {"Hotel", Hotel},
        {"Business", Business},
        {"Decoration", Decoration},
        {"Food", Food},
        {"Fun", Fun},
        {"Goods", Goods},
        {"Gift", Gift},
        {"Pack", Pack},
        {"Cards", Cards},
        {"PutAway", PutAway},
        {"Trophy", Trophy},
        {"Crown", Crown},
        {"Calendar", Calendar},
        {"Clock", Clock},
        {"Letter", Letter},
        {"City", City},
        {"Shop", Shop},
        {"Auction", Gavel},
        {"World", Globe},
        {"Heart", HeartIcon},
        {"Happy", Happy},
        {"Sad", Sad},
        {"Video", Video},
        {"Locked", Locked},
        {"Electricity", Electricity},
        {"WaterWorks", WaterWorks},
        {"School", School},
        {"Hospital", Hospital},
        {"FireStation", FireStation},
        {"PoliceStation", PoliceStation},
        {"PublicTransport", PublicTransport},
        {"WasteManagement", WasteManagement},
        {"Railroad", Railroad},
        {"Airport", Airport},
        // As texts from the backend call them
        {"SoftCurrency", Coin},
        {"HardCurrency", Diamond},
    });
}

}  // namespace Velmora
