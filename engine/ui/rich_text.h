#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/texture.h"
#include "engine/maths/color.h"

namespace Velmora {

struct LabelStyle;

// A text taken apart into letters and how they differ from the rest:
//
//   <color=#FF8800>, <#FF8800>   until </color>; with opacity as #RRGGBBAA
//   <size=80%>, <size=30>        until </size>
//   <s>                          struck through
//   <material="Price">           the letters of another label style
//   <link="shop">                can be found under a finger
//   <nobr>                       stays on one line
//   <sprite="Coin">, <sprite name="Coin">   a picture as high as a line
//
// Anything else in angle brackets is shown as it stands.
struct RichText {
    struct Format {
        std::optional<Color> color;
        float sizeShare = 1;    // of the text's size
        float sizeInUnits = 0;  // wins if set
        bool isStruck = false;
        bool staysTogether = false;
        std::shared_ptr<const LabelStyle> style;
        int link = -1;
        int sprite = -1;
    };
    struct Letter {
        char32_t character;
        int format;
    };

    RichText() = default;
    RichText(std::string_view text, bool readsTags);

    std::string Plain(int count) const;  // the first letters, without pictures

    std::vector<Letter> letters;
    std::vector<Format> formats;
    std::vector<std::string> links;
    std::vector<Sprite> sprites;
};

}  // namespace Velmora
