/*
 * Chooses which look a control is drawn with and measures how much room its text needs.
 */
#include "engine/gui/gui_style.h"

#include <algorithm>

#include "engine/graphics/font.h"
#include "engine/ui/rich_text.h"

namespace Velmora {

// Being pressed wins over focus, and focus over the pointer. A look without a background gives way
// to plain, not to its switched-off twin: a pressed toggle that is on but has no onActive
// background gets onNormal, or normal if that has none either.
const GuiStyle::Look& GuiStyle::LookFor(bool isOn, bool isUnderPointer, bool isPressed,
                                        bool isFocused) const {
    const Look& plain = isOn && onNormal.background ? onNormal : normal;
    const auto orPlain = [&](const Look& off, const Look& on) -> const Look& {
        const Look& look = isOn ? on : off;
        return look.background ? look : plain;
    };
    if (isPressed) return orPlain(active, onActive);
    if (isFocused) return orPlain(focused, onFocused);
    if (isUnderPointer) return orPlain(hover, onHover);
    return plain;
}

Vector2 GuiStyle::SizeOf(std::string_view text) const {
    const std::string plain = readsTags ? RichText(text, true).Plain(INT_MAX) : std::string(text);
    float width = 0, height = 0;
    if (font) {
        // Running up to and including the size counts the line after a last newline, so "ab\n" is
        // two lines high and an empty text one.
        for (std::size_t begin = 0; begin <= plain.size();) {
            const std::size_t end = std::min(plain.find('\n', begin), plain.size());
            width = std::max(width, font->Width(std::string_view(plain).substr(begin, end - begin)));
            height += font->LineHeight();
            begin = end + 1;
        }
    }
    // Whole pixels keep neighbours sharp.
    return {fixedWidth > 0 ? fixedWidth : std::ceil(width * fontSize) + padding.left + padding.right,
            fixedHeight > 0 ? fixedHeight : std::ceil(height * fontSize) + padding.top + padding.bottom};
}

}  // namespace Velmora
