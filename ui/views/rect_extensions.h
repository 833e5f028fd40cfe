#pragma once

#include "engine/ui/ui_rect.h"

namespace Velmora {

enum class AnchorModes { Center, Stretch };

// Unturned and unscaled: 100 by 100 in the middle of its parent, or filling it.
void Reset(UiRect& rect, AnchorModes mode);

// A new object of the interface that fills its parent, as its last child.
SceneObject& CreateStretched(std::string_view name, SceneObject& parent);

}  // namespace Velmora
