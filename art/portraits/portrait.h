#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/graphics/texture.h"

namespace Velmora {

class Mesh;

inline constexpr int PortraitPixels = 384;

// A square picture of a model on clear ground, as large as fits, seen from an angle in degrees (down, to the
// side). It is drawn once, in a later frame, in the default light. Where the game has nothing to draw into it
// is blank, and the model is never made.
Sprite DrawPortrait(std::string name, std::function<std::shared_ptr<Mesh>()> makeModel, const Vector2& angle);

// An icon for where it is shown large; likewise blank.
Sprite DrawLargeIcon(std::string name);

}  // namespace Velmora
