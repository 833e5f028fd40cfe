#pragma once

#include <string_view>

#include "engine/graphics/texture.h"

namespace Velmora {

class TextNode;

// A picture by its name: a sprite among the assets, a picture file, or one of the icons and panels that are
// drawn in code. An unknown one is logged once, and a loud stand-in is shown.
Sprite FindSprite(std::string_view name);
Sprite FindSprite(const TextNode& name);  // tells the place of an unknown one

}  // namespace Velmora
