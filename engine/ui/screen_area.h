#pragma once

#include <optional>

#include "engine/maths/shapes.h"

namespace Velmora {

class SceneObject;

// Around all that is drawn of a thing of the world, with its signs and all that lies below it, in pixels. Of a mark
// that shows nothing itself it is the thing above it. None when there is nothing to see.
std::optional<Rect> ScreenAreaOf(const SceneObject& thing);

}  // namespace Velmora
