/*
 * Draws signs and panels in code and hands them out by name, as sprites or as plain bitmaps.
 * Recipes holds one list for the whole program, which starts with the built-in ones and grows
 * through Add, while a sheet remembers the sprites it has made. Get looks among those first, then
 * reserves room in the atlas and passes the painting on; Draw paints at once. A recipe has to be
 * added before its name is first asked for, or that sheet keeps the question mark under this name.
 */
#include "engine/graphics/shapes/icons.h"

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/background_painter.h"
#include "engine/graphics/shapes/drawing.h"
#include "engine/graphics/shapes/palette.h"

namespace Velmora {

using namespace Palette;

namespace {

using S = Shape;

constexpr int IconPixels = 128;
// Panels are painted at this scale. Icons are not: they fit their field of 100 and its margin into
// IconPixels, at 128 / 108 pixels per unit, and use this number only for the finished sprite.
constexpr float PixelsPerUnit = 2;

// A sign: one white shape.
void Sign(Drawing& d, const Shape& shape) {
    d.Fill(shape, White);
}

// The box keeps only the upper half of the big circle, which makes shoulders with a flat base. At
// size 1 they reach up to 10 above the given point and the head begins at 7, so the two overlap.
Shape Person(const Vector2& at, float size) {
    return S::Circle(at + Vector2(0, 24) * size, 17 * size) |
           (S::Circle(at - Vector2(0, 22) * size, 32 * size) &
            S::Box(at - Vector2(0, 6) * size, Vector2(80, 32) * size, 8 * size));
}
Shape Gear() {
    // Teeth start at a height of 71 while the disc reaches 77, so they join without a gap as they
    // are turned about the middle of the field. The hole is cut last, from the whole.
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
Shape Speaker() {
    return S::Box({24, 50}, {20, 26}, 3) | S::Polygon({{28, 40}, {28, 60}, {50, 78}, {50, 22}}, 3);
}

// --- Panels: white, so that they take any colour ---

void Panel(Drawing& d, float radius) {
    // The box runs from 1 to 63, which leaves room for its smoothed edge.
    d.Fill(S::Box({32, 32}, {62, 62}, radius), White);
}

// A dark edge, and a face that stands on a lip.
void Button(Drawing& d, float radius) {
    // Three layers, each over the last. The second is 2.5 smaller on every side, and so is its
    // radius, which keeps the dark edge equally wide round the corners. The face begins at 9.5
    // instead of 3.5, so 6 units of the layer below show as the lip.
    d.Fill(S::Box({32, 32}, {62, 62}, radius), Shaded(White, 0.62f))
        .Fill(S::Box({32, 32}, {57, 57}, radius - 2.5f), Shaded(White, 0.3f))
        .Fill(S::Box({32, 35}, {57, 51}, radius - 2.5f), White, Shaded(White, 0.07f));
}

std::vector<IconRecipe> Signs() {
    return {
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
             // The hook is open at the lower left, from 190 to 290 degrees, and the short line
             // carries on from its lower end.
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
             // Angles may pass 360: this leaves a gap from 30 to 110 degrees, with the arrowhead
             // at the 110 end, pointing clockwise.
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
             // Only a ring is cut out, so a disc of radius 14.5 remains in the middle as the lens.
             Sign(d, (S::Box({50, 46}, {80, 54}, 9) | S::Box({50, 74}, {32, 14}, 4)) -
                         S::Circle({50, 46}, 18).Outline(7));
         }},
        {"Key",
         [](Drawing& d) {
             Sign(d, S::Circle({30, 50}, 16).Outline(11) | S::Line({48, 50}, {86, 50}, 11) |
                         S::Line({78, 48}, {78, 34}, 10) | S::Line({64, 48}, {64, 38}, 10));
         }},
    };
}

std::vector<IconRecipe> Panels() {
    // The number behind a panel is its border in units, large enough for the corner. Panel has its
    // edge at 1 and a radius of 16, so 18 covers it; the face of Button starts at 9.5 with a
    // radius of 13.5, hence 23. Borders of 31.5 leave one unit between them on a field of 64.
    // Shadow and Glow fade out at 1 from the rim, and the box of Fade is larger than the field so
    // that its sides stay sharp.
    return {
        {"Panel", [](Drawing& d) { Panel(d, 16); }, 18},
        {"SmallPanel", [](Drawing& d) { Panel(d, 8); }, 10},
        {"Pill", [](Drawing& d) { Panel(d, 31); }, 31.5f},
        {"Button", [](Drawing& d) { Button(d, 16); }, 23},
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
}

std::deque<IconRecipe>& Recipes() {
    // Made on first use and deliberately never destroyed, so it can still be used while the
    // program shuts down. A deque, because adding at its end leaves references to earlier entries
    // valid; Get and Names both hand out such references.
    static std::deque<IconRecipe>& recipes = *new std::deque<IconRecipe>([] {
        std::deque<IconRecipe> all;
        std::ranges::move(Signs(), std::back_inserter(all));
        for (IconRecipe& panel : Panels()) {
            panel.isPanel = true;
            all.push_back(std::move(panel));
        }
        return all;
    }());
    return recipes;
}

}  // namespace

void IconSheet::Add(std::vector<IconRecipe> recipes) {
    for (IconRecipe& recipe : recipes) {
        // Each recipe is stored before the next is checked, so a name given twice in one list is
        // caught too. Those ahead of the duplicate stay added.
        if (Has(recipe.name)) throw ArgumentError("There are two icons \"" + recipe.name + "\"");
        Recipes().push_back(std::move(recipe));
    }
}

bool IconSheet::Has(std::string_view name) {
    return std::ranges::find(Recipes(), name, &IconRecipe::name) != Recipes().end();
}

const Sprite& IconSheet::Get(std::string_view name) {
    for (const auto& [known, sprite] : sprites) {
        if (known == name) return sprite;
    }
    const auto recipe = std::ranges::find(Recipes(), name, &IconRecipe::name);
    if (recipe == Recipes().end()) {
        WriteLog(LogSeverity::Error, "There is no icon \"" + std::string(name) + "\"");
        // Copied first, because the reference points into the container that is about to grow.
        // "Question" must remain a built-in icon, or this call would never end. The copy is kept
        // under the unknown name, so a sheet logs each such name once.
        const Sprite stand = Get("Question");
        return sprites.emplace_back(std::string(name), stand).second;
    }
    const Vector2Int size =
        recipe->isPanel ? Vector2Int(Vector2(recipe->field) * PixelsPerUnit) : Vector2Int(IconPixels);
    Sprite sprite = atlas.Reserve(size);
    // The painting may happen after this call has returned, so size is copied and recipe refers to
    // the entry itself, not to the iterator, which a later Add would make invalid.
    const auto paint = [size, &recipe = *recipe] {
        Drawing drawing = recipe.isPanel ? Drawing(size, PixelsPerUnit) : Drawing(IconPixels);
        recipe.draw(drawing);
        return drawing.Finish();
    };
    BackgroundPainter::Add(sprite.texture, paint, Vector2Int(sprite.position));
    sprite.pixelsPerUnit = PixelsPerUnit;
    // From units to pixels, the same on all four sides: 18 becomes 36. A strip then keeps only x
    // and z.
    sprite.border = Vector4(recipe->border * PixelsPerUnit);
    if (recipe->isStrip) sprite.border.y = sprite.border.w = 0;
    return sprites.emplace_back(std::string(name), std::move(sprite)).second;
}

// Paints before it returns and stores nothing. Unlike Get it throws for an unknown name, and it
// uses the icon field of 100 for every recipe.
Bitmap IconSheet::Draw(std::string_view name, int pixels) {
    const auto recipe = std::ranges::find(Recipes(), name, &IconRecipe::name);
    if (recipe == Recipes().end()) throw ArgumentError("There is no icon \"" + std::string(name) + "\"");
    Drawing drawing(pixels);
    recipe->draw(drawing);
    return drawing.Finish();
}

// An unknown name counts as no panel and is not logged.
bool IconSheet::IsPanel(std::string_view name) {
    const auto recipe = std::ranges::find(Recipes(), name, &IconRecipe::name);
    return recipe != Recipes().end() && recipe->isPanel;
}

// Signs come first, then panels, then added recipes in their order. The views point into the
// stored names, which stay valid because entries are neither moved nor removed here.
std::vector<std::string_view> IconSheet::Names() {
    std::vector<std::string_view> names;
    for (const IconRecipe& recipe : Recipes()) names.push_back(recipe.name);
    return names;
}

}  // namespace Velmora
