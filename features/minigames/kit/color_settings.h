#pragma once

#include <vector>

#include "engine/maths/color.h"

namespace Velmora {

class Description;

// Level texts hold these numbers.
enum class Colors { NoColor, Red, Blue, Green, Orange, Purple, Grey, Yellow, LightBlue, Brown, Dark };

inline bool IsKnown(Colors color) {
    return color >= Colors::NoColor && color <= Colors::Dark;
}

struct ColorMatching {
    Colors name = Colors::NoColor;
    Color color;

    static void Describe(Description& matching);
};

// "<name>.gamecolors.yaml"; Minigames/Kit/Colors has all.
struct ColorSettings {
    std::vector<ColorMatching> colors;

    // Logs a name that it lacks, and gives transparent black.
    bool TryGetColorOf(Colors name, Color& color) const;
    Color ColorOf(Colors name) const;

    static void Describe(Description& settings);
};

}  // namespace Velmora
