#pragma once

#include <vector>

#include "engine/graphics/font.h"
#include "engine/ui/rich_text.h"

namespace Velmora {

inline constexpr float InlinePicture = 1.2f;  // height of a picture between letters, in font sizes

// The letters of a text in their places. It starts at the top left, so heights are negative.
struct TextLayout {
    struct Letter {
        int index;  // in the text
        const Font* font;
        Vector2 origin;
        float size;
        float advance;
    };
    struct Line {
        int first, end;  // letters
        float width;     // without blanks at the end
        float top, baseline, bottom;
    };

    std::vector<Letter> letters;  // blanks and line breaks included
    std::vector<Line> lines;
    Vector2 size{0, 0};
};

struct TextMeasures {
    const Font* font;
    float size;
    float lineHeight = 1;
    float width = std::numeric_limits<float>::infinity();  // lines break before this
};

TextLayout LayOut(const RichText& text, const TextMeasures& measures);

}  // namespace Velmora
