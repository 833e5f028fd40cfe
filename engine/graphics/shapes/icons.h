#pragma once

#include <deque>
#include <string_view>
#include <vector>

#include "engine/graphics/atlas.h"

namespace Velmora {

// The icons and panels of the interface, drawn in code when they are first asked for and packed together.
//
// Coloured ones ("Coin", "House" ...) are drawn in white; signs ("Close", "Plus" ...), panels and buttons are
// white themselves and take the colour they are drawn in. A panel stretches to any size and keeps its
// corners. One unit of the interface is two pixels of them, which keeps them sharp on fine screens.
class IconSheet {
public:
    // An unknown name is logged once and gives a question mark.
    const Sprite& Get(std::string_view name);

    static std::vector<std::string_view> Names();

private:
    Atlas atlas{"Icons"};
    std::deque<std::pair<std::string, Sprite>> sprites;
};

}  // namespace Velmora
