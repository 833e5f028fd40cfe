#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/ref.h"
#include "engine/maths/shapes.h"

namespace Velmora {

class Texture;

// A letter's picture, as a distance field: sharp at every size. Places are in units of the font size, from
// the letter's origin on the base line.
struct Glyph {
    Rect quad;  // includes a rim of GlyphRim for outlines and soft shadows
    Vector2 uvMin{0, 0}, uvMax{0, 0};
    std::shared_ptr<Texture> texture;  // none for blanks
};

inline constexpr float GlyphRim = 0.125f;  // how far the distance field reaches, in units of the font size

// Letters of one typeface. Measures need no window and are in units of the font size: multiply by it.
class Font : public Tracked {
public:
    // A missing or broken file is logged once; its letters are then empty boxes half as wide as high.
    static std::shared_ptr<Font> Load(const std::string& path);
    ~Font() override;

    const std::string& Name() const { return name; }
    float Ascender() const { return ascender; }      // above the base line
    float Descender() const { return descender; }    // below it, negative
    float LineHeight() const { return lineHeight; }  // from one base line to the next

    // Letters that this font lacks come from the fall-back, then from a box.
    void SetFallback(std::shared_ptr<Font> font) { fallback = std::move(font); }
    bool Has(char32_t letter) const;

    float Advance(char32_t letter) const;                // from this letter's origin to the next one's
    float Kerning(char32_t left, char32_t right) const;  // correction between two letters
    float Width(std::string_view text) const;            // of one line of UTF-8, kerning included

    const Glyph& GetGlyph(char32_t letter) const;

private:
    Font() = default;
    struct Face;
    struct Letter;
    const Letter& Find(char32_t letter) const;

    std::string name;
    std::unique_ptr<Face> face;
    std::shared_ptr<Font> fallback;
    float ascender = 0.8f, descender = -0.2f, lineHeight = 1.2f;
};

}  // namespace Velmora
