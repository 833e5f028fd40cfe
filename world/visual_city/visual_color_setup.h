#pragma once

#include "engine/maths/color.h"

namespace Velmora {

class Description;

struct VisualColorSetup {
    Color mainColor = White;
    Color overlayColor = Black;  // while the player places or selects buildings

    static void Describe(Description& colors);
};

}  // namespace Velmora
