#pragma once

#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/atlas.h"

namespace Velmora {

class Drawing;

struct IconRecipe {
    std::string name;
    std::function<void(Drawing&)> draw;
    float border = 0;      // how much of each side keeps its size when stretched, in units of the interface
    bool isPanel = false;  // drawn on a field in units of the interface; icons on a field of 100
    Vector2Int field{64, 64};  // of a panel
    bool isStrip = false;      // has its border at the left and right only
};

// The icons and panels of the interface, drawn in code (by the BackgroundPainter) when they are first asked for
// and packed together.
//
// Coloured ones ("Coin", "House" ...) are drawn in white; signs ("Close", "Plus" ...), panels and buttons are
// white themselves and take the colour they are drawn in. A panel stretches to any size and keeps its
// corners. One unit of the interface is two pixels of them, which keeps them sharp on fine screens.
class IconSheet {
public:
    // An unknown name is logged once and gives a question mark.
    const Sprite& Get(std::string_view name);

    // Signs and panels are built in. Each file in art/icons/ adds a family in its one function: things.cpp in
    // RegisterThingsIcons(), which the build finds. Throws for a name that is taken.
    static void Add(std::vector<IconRecipe> recipes);

    // An icon by itself, as fine as it is wanted.
    static Bitmap Draw(std::string_view name, int pixels);

    static bool IsPanel(std::string_view name);
    static bool Has(std::string_view name);
    static std::vector<std::string_view> Names();

private:
    Atlas atlas{"Icons"};
    std::deque<std::pair<std::string, Sprite>> sprites;
};

}  // namespace Velmora
