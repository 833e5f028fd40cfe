#include "engine/graphics/shapes/icons.h"

#include "engine/base/log.h"
#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

constexpr int IconPixels = 128;
constexpr float PixelsPerUnit = 2;

// A sign: one white shape.
void Sign(Drawing& d, const Shape& shape) {
    d.Fill(shape, White);
}

Shape Heart() {
    return (S::Circle({33, 60}, 19) | S::Circle({67, 60}, 19) |
            S::Polygon({{18, 50}, {50, 84}, {82, 50}, {50, 18}}, 3) - S::Box({50, 84}, {30, 30})) -
           S::Polygon({{50, 62}, {30, 95}, {70, 95}});
}
Shape Person(const Vector2& at, float size) {
    return S::Circle(at + Vector2(0, 24) * size, 17 * size) |
           (S::Circle(at - Vector2(0, 22) * size, 32 * size) &
            S::Box(at - Vector2(0, 6) * size, Vector2(80, 32) * size, 8 * size));
}
Shape Gear() {
    Shape gear = S::Circle({50, 50}, 27);
    for (int i = 0; i < 8; ++i)
        gear = gear | S::Box({50, 80}, {16, 18}, 4).Turned(45.0f * static_cast<float>(i));
    return gear - S::Circle({50, 50}, 12);
}
Shape ArrowUp() {
    return S::Polygon({{50, 86}, {84, 50}, {64, 50}, {64, 16}, {36, 16}, {36, 50}, {16, 50}}, 4);
}
Shape Note() {
    return S::Circle({32, 26}, 13) | S::Circle({70, 32}, 13) | S::Line({42, 28}, {42, 76}, 8) |
           S::Line({79, 34}, {79, 84}, 8) | S::Polygon({{42, 66}, {42, 80}, {79, 88}, {79, 74}}, 3);
}
Shape Lock(float lift) {
    return S::Arc({50, 58 + lift}, 18, 0, 180, 10) | S::Line({32, 58 + lift}, {32, 45}, 10) |
           S::Line({68, 58 + lift}, {68, lift > 0 ? 58 + lift : 45}, 10);
}
Shape Speaker() {
    return S::Box({24, 50}, {20, 26}, 3) | S::Polygon({{28, 40}, {28, 60}, {50, 78}, {50, 22}}, 3);
}

void Coin(Drawing& d) {
    d.Sticker(S::Circle({50, 50}, 39), Gold);
    d.Fill(S::Circle({50, 50}, 28).Outline(4), Shaded(Gold, 0.3f));
    d.Fill(S::Star({50, 50}, 19, 5, 0.52f, 3), Lightened(Gold, 0.75f), Lightened(Gold, 0.45f));
}
void Diamond(Drawing& d) {
    const Shape body = S::Polygon({{26, 80}, {74, 80}, {92, 57}, {50, 13}, {8, 57}}, 3);
    d.Sticker(body, Gem);
    d.Fill(S::Polygon({{32, 58}, {68, 58}, {50, 15}}), Lightened(Gem, 0.45f), Gem);
    d.Fill(S::Polygon({{27, 79}, {50, 79}, {32, 59}, {12, 58}}), Lightened(Gem, 0.65f));
    d.Fill(S::Polygon({{50, 79}, {73, 79}, {68, 59}, {32, 59}}), Lightened(Gem, 0.35f));
}
void Star(Drawing& d) {
    d.Sticker(S::Star({50, 47}, 42, 5, 0.54f, 6), Gold);
}
void EmptyStar(Drawing& d) {
    d.Sticker(S::Star({50, 47}, 42, 5, 0.54f, 6), Color::FromHex(0xB9B3CB));
}
void Experience(Drawing& d) {
    d.Sticker(S::Polygon({{50, 91}, {86, 70}, {86, 30}, {50, 9}, {14, 30}, {14, 70}}, 4), Purple);
    d.Fill(S::Star({50, 49}, 25, 5, 0.52f, 3), White, Lightened(Purple, 0.7f));
}
void House(Drawing& d) {
    d.Sticker(S::Box({50, 32}, {58, 46}, 5), Cream);
    d.Sticker(S::Polygon({{50, 88}, {90, 52}, {10, 52}}, 5), Coral);
    d.Fill(S::Box({50, 24}, {17, 30}, 3), Teal)
        .Fill(S::Box({31, 36}, {12, 13}, 2), Blue)
        .Fill(S::Box({69, 36}, {12, 13}, 2), Blue);
}
void Hotel(Drawing& d) {
    d.Sticker(S::Box({50, 47}, {54, 76}, 5), Pink).Sticker(S::Box({50, 84}, {66, 12}, 4), Purple);
    for (int i = 0; i < 9; ++i)
        d.Fill(S::Box({34 + 16 * (i % 3), 66 - 16 * (i / 3)}, {10, 11}, 2), i == 4 ? Lamplight : Navy);
    d.Fill(S::Box({50, 17}, {16, 16}, 2), Paper);
}
void Business(Drawing& d) {
    d.Sticker(S::Box({50, 36}, {66, 52}, 5), Mint);
    d.Fill(S::Box({36, 30}, {26, 24}, 3), Blue).Fill(S::Box({66, 27}, {16, 34}, 3), Brown);
    const Shape awning = S::Box({50, 68}, {84, 26}, 6);
    d.Sticker(awning, Red);
    for (int i = 0; i < 2; ++i) d.Fill(awning & S::Box({34 + 32 * i, 68}, {14, 40}), Paper);
}
void Decoration(Drawing& d) {
    d.Sticker(S::Line({50, 10}, {50, 45}, 7) | S::Circle({36, 22}, 9) | S::Circle({64, 26}, 9), Leaf);
    Shape petals = S::Circle({50, 82}, 14);
    for (int i = 1; i < 5; ++i)
        petals = petals | S::Circle({50, 82}, 14).Turned(72.0f * static_cast<float>(i), {50, 62});
    d.Sticker(petals, Pink);
    d.Fill(S::Circle({50, 62}, 11), Gold);
}
void Food(Drawing& d) {
    d.Sticker(S::Circle({39, 42}, 27) | S::Circle({61, 42}, 27), Red);
    d.Fill(S::Line({50, 64}, {54, 82}, 6), Wood);
    d.Sticker(S::Circle({62, 70}, 15) & S::Circle({73, 86}, 17), Leaf, 3);
}
void Fun(Drawing& d) {
    d.Sticker(S::Circle({50, 58}, 31) | S::Polygon({{42, 26}, {58, 26}, {50, 34}}, 2), Coral);
    d.Fill(S::Line({50, 24}, {46, 14}, 3) | S::Line({46, 14}, {54, 5}, 3), Shaded(Coral, 0.6f));
    d.Fill(S::Circle({39, 70}, 8), Color{1, 1, 1, 0.7f});
}
void Goods(Drawing& d) {
    d.Fill(S::Arc({50, 62}, 16, 0, 180, 12), Shaded(Orange, 0.6f))
        .Fill(S::Arc({50, 62}, 16, 0, 180, 5), Cream);
    d.Sticker(S::Polygon({{22, 62}, {78, 62}, {84, 14}, {16, 14}}, 4), Orange);
    d.Fill(S::Arc({50, 45}, 15, 180, 360, 5), White);
}
void Ticket(Drawing& d) {
    d.Sticker((S::Box({50, 50}, {80, 50}, 6) - S::Circle({10, 50}, 9) - S::Circle({90, 50}, 9)).Turned(18),
              Teal);
    d.Fill(S::Star({50, 50}, 17, 5, 0.52f, 2).Turned(18), White);
}
void Gift(Drawing& d) {
    d.Sticker(S::Box({50, 32}, {66, 46}, 5), Choose).Sticker(S::Box({50, 60}, {78, 18}, 5), Choose);
    d.Fill(S::Box({50, 39}, {14, 60}), Yellow);
    d.Sticker(
        (S::Circle({36, 79}, 12) | S::Circle({64, 79}, 12)) - S::Circle({36, 79}, 4) - S::Circle({64, 79}, 4),
        Yellow, 3);
}
void Pack(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {56, 78}, 4), Purple);
    d.Fill(S::Box({50, 84}, {56, 8}), Lightened(Purple, 0.5f))
        .Fill(S::Box({50, 16}, {56, 8}), Lightened(Purple, 0.5f));
    d.Fill(S::Circle({50, 50}, 20), Gold).Fill(S::Star({50, 49}, 15, 5, 0.52f, 2), White);
}
void Cards(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {44, 64}, 6).Turned(16, {50, 20}), Choose)
        .Sticker(S::Box({54, 48}, {44, 64}, 6).Turned(-10, {50, 20}), Paper);
    d.Fill((S::Box({54, 56}, {32, 30}, 3) | S::Box({54, 30}, {28, 5}, 2)).Turned(-10, {50, 20}), Coral);
}
void Trophy(Drawing& d) {
    d.Fill(S::Circle({24, 68}, 13).Outline(14) | S::Circle({76, 68}, 13).Outline(14), Shaded(Gold, 0.6f))
        .Fill(S::Circle({24, 68}, 13).Outline(6) | S::Circle({76, 68}, 13).Outline(6), Gold);
    d.Sticker(S::Box({50, 28}, {12, 26}) | S::Box({50, 14}, {40, 12}, 4), Brown);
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
    d.Sticker(S::Line({40, 52}, {80, 14}, 11), Brown)
        .Sticker(S::Box({38, 60}, {34, 52}, 5).Turned(45, {38, 60}), Brown)
        .Fill(S::Box({38, 60}, {36, 8}).Turned(45, {38, 60}), Gold);
}
void Globe(Drawing& d) {
    const Shape ball = S::Circle({50, 50}, 39);
    d.Sticker(ball, Water);
    d.Fill(ball & (S::Circle({30, 66}, 18) | S::Circle({42, 54}, 12) | S::Circle({72, 40}, 17) |
                   S::Circle({66, 24}, 11) | S::Circle({78, 78}, 9)),
           Leaf);
}
void Electricity(Drawing& d) {
    d.Sticker(S::Polygon({{60, 92}, {20, 44}, {46, 44}, {38, 8}, {80, 58}, {54, 58}}, 3), Yellow);
}
void WaterWorks(Drawing& d) {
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
    d.Fill(S::Circle({36, 56}, 5) | S::Circle({64, 56}, 5) | S::Arc({50, 20}, 18, 45, 135, 6), Wood);
}
void Video(Drawing& d) {
    d.Sticker(S::Box({50, 50}, {80, 60}, 9), Purple)
        .Fill(S::Polygon({{40, 66}, {68, 50}, {40, 34}}, 3), White);
}
void Locked(Drawing& d) {
    d.Fill(Lock(0).Grown(4), Shaded(Grey, 0.6f))
        .Fill(Lock(0), Lightened(Grey, 0.3f))
        .Sticker(S::Box({50, 32}, {60, 44}, 8), Gold);
    d.Fill(S::Circle({50, 36}, 7) | S::Line({50, 34}, {50, 22}, 6), Wood);
}

// --- Panels: white, so that they take any colour ---

void Panel(Drawing& d, float radius) {
    d.Fill(S::Box({32, 32}, {62, 62}, radius), White);
}

// The body with a darker lip below and a gleam above.
void Button(Drawing& d, float radius) {
    const Shape whole = S::Box({32, 32}, {62, 62}, radius), face = S::Box({32, 34.5f}, {62, 57}, radius);
    d.Fill(whole, Color{0.70f, 0.66f, 0.74f, 1}).Fill(face, White, Color{0.93f, 0.93f, 0.95f, 1});
    d.Fill(face.Grown(-2.2f) - face.Grown(-2.2f).Moved({0, -2}), White);
}

struct Recipe {
    std::string_view name;
    std::function<void(Drawing&)> draw;
    float border = 0;  // above 0 for panels: how much of each side keeps its size, in units
};

const std::vector<Recipe>& Recipes() {
    static const std::vector<Recipe>& recipes = *new std::vector<Recipe>{
        // What things are
        {"Coin", Coin},
        {"Diamond", Diamond},
        {"Experience", Experience},
        {"Ticket", Ticket},
        {"Star", Star},
        {"EmptyStar", EmptyStar},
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
        // Signs
        {"Close",
         [](Drawing& d) { Sign(d, S::Line({26, 26}, {74, 74}, 16) | S::Line({26, 74}, {74, 26}, 16)); }},
        {"Plus",
         [](Drawing& d) { Sign(d, S::Line({50, 20}, {50, 80}, 17) | S::Line({20, 50}, {80, 50}, 17)); }},
        {"Minus", [](Drawing& d) { Sign(d, S::Line({20, 50}, {80, 50}, 17)); }},
        {"Check",
         [](Drawing& d) { Sign(d, S::Line({20, 50}, {42, 27}, 16) | S::Line({42, 27}, {80, 72}, 16)); }},
        {"Back",
         [](Drawing& d) { Sign(d, S::Line({62, 82}, {32, 50}, 16) | S::Line({32, 50}, {62, 18}, 16)); }},
        {"Forward",
         [](Drawing& d) { Sign(d, S::Line({38, 82}, {68, 50}, 16) | S::Line({68, 50}, {38, 18}, 16)); }},
        {"Up", [](Drawing& d) { Sign(d, ArrowUp()); }},
        {"Down", [](Drawing& d) { Sign(d, ArrowUp().Turned(180)); }},
        {"Menu",
         [](Drawing& d) {
             Sign(d, S::Line({22, 74}, {78, 74}, 13) | S::Line({22, 50}, {78, 50}, 13) |
                         S::Line({22, 26}, {78, 26}, 13));
         }},
        {"Settings", [](Drawing& d) { Sign(d, Gear()); }},
        {"Info", [](Drawing& d) { Sign(d, S::Circle({50, 80}, 10) | S::Line({50, 54}, {50, 20}, 17)); }},
        {"Question",
         [](Drawing& d) {
             Sign(d, S::Arc({50, 66}, 18, -70, 190, 13) | S::Line({53, 46}, {50, 36}, 13) |
                         S::Circle({50, 15}, 8));
         }},
        {"Warning",
         [](Drawing& d) {
             Sign(d, S::Polygon({{41, 86}, {59, 86}, {55, 40}, {45, 40}}, 3) | S::Circle({50, 20}, 10));
         }},
        {"Search",
         [](Drawing& d) { Sign(d, S::Circle({43, 57}, 23).Outline(12) | S::Line({62, 38}, {80, 20}, 15)); }},
        {"Turn",
         [](Drawing& d) {
             Sign(d, S::Arc({50, 48}, 28, 110, 390, 12) | S::Polygon({{44, 92}, {44, 60}, {68, 76}}, 3));
         }},
        {"Move",
         [](Drawing& d) {
             Shape arrows = S::Box({50, 50}, {60, 10}) | S::Box({50, 50}, {10, 60});
             for (int i = 0; i < 4; ++i)
                 arrows = arrows |
                          S::Polygon({{50, 92}, {66, 74}, {34, 74}}, 2).Turned(90.0f * static_cast<float>(i));
             Sign(d, arrows);
         }},
        {"Remove",
         [](Drawing& d) {
             Sign(d, (S::Polygon({{26, 64}, {74, 64}, {68, 12}, {32, 12}}, 4) |
                      S::Box({50, 76}, {62, 11}, 4) | S::Box({50, 85}, {22, 12}, 4)) -
                         S::Line({41, 54}, {42, 24}, 6) - S::Line({59, 54}, {58, 24}, 6));
         }},
        {"Play", [](Drawing& d) { Sign(d, S::Polygon({{32, 80}, {82, 50}, {32, 20}}, 6)); }},
        {"Pause", [](Drawing& d) { Sign(d, S::Box({33, 50}, {18, 60}, 5) | S::Box({67, 50}, {18, 60}, 5)); }},
        {"Player", [](Drawing& d) { Sign(d, Person({50, 46}, 1)); }},
        {"Players",
         [](Drawing& d) {
             Sign(d, Person({28, 50}, 0.68f) | Person({72, 50}, 0.68f) |
                         (Person({50, 42}, 0.85f) - Person({50, 42}, 0.85f).Outline(5)));
         }},
        {"Music", [](Drawing& d) { Sign(d, Note()); }},
        {"Sound",
         [](Drawing& d) {
             Sign(d, Speaker() | S::Arc({50, 50}, 18, -45, 45, 7) | S::Arc({50, 50}, 33, -45, 45, 7));
         }},
        {"Silent",
         [](Drawing& d) {
             Sign(d, Speaker() | S::Line({62, 38}, {86, 62}, 9) | S::Line({62, 62}, {86, 38}, 9));
         }},
        {"Camera",
         [](Drawing& d) {
             Sign(d, (S::Box({50, 46}, {80, 54}, 9) | S::Box({50, 74}, {32, 14}, 4)) -
                         S::Circle({50, 46}, 18).Outline(7));
         }},
        {"Key",
         [](Drawing& d) {
             Sign(d, S::Circle({30, 50}, 16).Outline(11) | S::Line({48, 50}, {86, 50}, 11) |
                         S::Line({78, 48}, {78, 34}, 10) | S::Line({64, 48}, {64, 38}, 10));
         }},
        // Panels
        {"Panel", [](Drawing& d) { Panel(d, 16); }, 18},
        {"SmallPanel", [](Drawing& d) { Panel(d, 8); }, 10},
        {"Pill", [](Drawing& d) { Panel(d, 31); }, 31.5f},
        {"Button", [](Drawing& d) { Button(d, 14); }, 20},
        {"RoundButton", [](Drawing& d) { Button(d, 31); }, 31.5f},
        {"Frame", [](Drawing& d) { d.Fill(S::Box({32, 32}, {58, 58}, 14).Outline(4), White); }, 18},
        {"Circle", [](Drawing& d) { d.Fill(S::Circle({32, 32}, 31), White); }},
        {"Ring", [](Drawing& d) { d.Fill(S::Circle({32, 32}, 27).Outline(7), White); }},
        {"Shadow", [](Drawing& d) { d.Blur(S::Box({32, 32}, {42, 42}, 14), White, 10); }, 30},
        {"Glow", [](Drawing& d) { d.Blur(S::Circle({32, 32}, 16), White, 15); }},
        {"Fade", [](Drawing& d) { d.Fill(S::Box({32, 32}, {80, 80}), White, Color{1, 1, 1, 0}); }},
        // Pieces of effects
        {"Puff",
         [](Drawing& d) {
             d.Fill(S::Circle({32, 30}, 20) | S::Circle({16, 26}, 14) | S::Circle({48, 25}, 15) |
                        S::Circle({24, 44}, 15) | S::Circle({43, 43}, 14),
                    White, Color::FromHex(0xD9DDEE));
         }},
        {"Sparkle",
         [](Drawing& d) { d.Fill(S::Star({32, 32}, 31, 4, 0.3f, 2) | S::Circle({32, 32}, 9), White); }},
    };
    return recipes;
}

bool IsPanel(std::string_view name) {
    const auto& recipes = Recipes();
    const auto first = std::ranges::find(recipes, std::string_view("Panel"), &Recipe::name);
    return std::ranges::find(recipes, name, &Recipe::name) >= first;
}

}  // namespace

const Sprite& IconSheet::Get(std::string_view name) {
    for (const auto& [known, sprite] : sprites) {
        if (known == name) return sprite;
    }
    const auto recipe = std::ranges::find(Recipes(), name, &Recipe::name);
    if (recipe == Recipes().end()) {
        WriteLog(LogSeverity::Error, "There is no icon \"" + std::string(name) + "\"");
        const Sprite stand = Get("Question");
        return sprites.emplace_back(std::string(name), stand).second;
    }
    // Panels are measured in units of the interface, icons on a field of 100.
    Drawing drawing = IsPanel(name) ? Drawing({IconPixels, IconPixels}, PixelsPerUnit) : Drawing(IconPixels);
    recipe->draw(drawing);
    Sprite sprite = atlas.Add(drawing.Finish());
    sprite.pixelsPerUnit = PixelsPerUnit;
    sprite.border = Vector4(recipe->border * PixelsPerUnit);
    return sprites.emplace_back(std::string(name), std::move(sprite)).second;
}

std::vector<std::string_view> IconSheet::Names() {
    std::vector<std::string_view> names;
    for (const Recipe& recipe : Recipes()) names.push_back(recipe.name);
    return names;
}

}  // namespace Velmora
