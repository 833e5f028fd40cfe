#pragma once

#include "engine/scene/component.h"

namespace Velmora {

// Beside a nested canvas: what that canvas draws is seen beyond the rectangles of the masks above it. A mask
// that cuts by a picture still holds.
class Unclipped : public Component {};

}  // namespace Velmora
