#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/maths/color.h"
#include "engine/maths/vector.h"
#include "engine/ui/alignment.h"

namespace Velmora {

class Font;
class Texture;

// How a control of the developers' interface (Gui) looks. Sizes are pixels.
struct GuiStyle {
    struct Look {
        std::shared_ptr<Texture> background;
        Color textColor = Black;
    };

    std::string name;
    // A look without a background is passed over in favour of the normal one. The second four are for what is
    // switched on.
    Look normal, hover, active, focused;
    Look onNormal, onHover, onActive, onFocused;
    const Look& LookFor(bool isOn, bool isUnderPointer, bool isPressed, bool isFocused) const;

    Edges border;    // of the background, which keeps its size there when the rest is stretched
    Edges padding;   // between the control's sides and its text
    Edges overflow;  // how far the background reaches beyond the control
    Alignment alignment = Alignment::UpperLeft;
    std::shared_ptr<Font> font;  // none shows no text
    float fontSize = 16;
    bool isBold = false;
    bool readsTags = false;  // <color=#FF8800>, see RichText
    float fixedWidth = 0, fixedHeight = 0;

    Vector2 SizeOf(std::string_view text) const;  // with its padding
};

}  // namespace Velmora
