/*
 * Loads fonts with FreeType and draws letters into shared texture pages as distance fields. Find
 * is the way in for measuring and drawing: it remembers a letter under its code or hands the
 * question to the fallback font, and the letter's owner says whose face it belongs to. Measuring
 * reads metrics alone; GetGlyph has the owner's Face draw the picture and place it in the atlas. A
 * font that can't be read stands in with hollow boxes and fixed advances where no fallback helps.
 * Lengths are in units of the font size.
 */
#include "engine/graphics/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H
#include FT_TRUETYPE_TABLES_H
#include FT_TRUETYPE_TAGS_H

#include <unordered_map>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/graphics/atlas.h"
#include "engine/graphics/kerning.h"

namespace Velmora {

namespace {

constexpr int LetterSize = 48;  // pixels per unit of font size in the atlas
constexpr int Rim = static_cast<int>(LetterSize * GlyphRim);
constexpr int PageSize = 1024;  // the interface shader counts on it

// All fonts share pages, so that a screen with several of them still is one batch.
struct GlyphAtlas {
    GlyphAtlas() {
        if (FT_Init_FreeType(&library) != 0) throw Error("The font library doesn't start");
        const FT_Int spread = Rim;
        // "sdf" works from outlines, "bsdf" from pictures, the way Draw takes. Both get the same
        // rim.
        FT_Property_Set(library, "sdf", "spread", &spread);
        FT_Property_Set(library, "bsdf", "spread", &spread);
    }
    ~GlyphAtlas() { FT_Done_FreeType(library); }

    static std::shared_ptr<GlyphAtlas> Shared() {
        // The atlas lives as long as some font's Face holds it; the next font after that starts a
        // new one.
        static std::weak_ptr<GlyphAtlas> shared;
        auto atlas = shared.lock();
        if (!atlas) shared = atlas = std::make_shared<GlyphAtlas>();
        return atlas;
    }

    void Place(const Bitmap& picture, Glyph& glyph) {
        const Sprite sprite = pages.Add(picture);
        glyph.texture = sprite.texture;
        glyph.uvMin = sprite.UvMin();
        glyph.uvMax = sprite.UvMax();
    }

    FT_Library library = nullptr;
    Atlas pages{"Letters", PageSize};
};

// What stands in for letters of a font that isn't there: a hollow box.
Bitmap HollowBox() {
    const int width = LetterSize * 2 / 5 + 2 * Rim, height = LetterSize * 7 / 10 + 2 * Rim;
    Bitmap box(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Pixels inwards from the box's outer edge, negative outside. The line is 4 wide: at 2
            // the distance is 2, its highest, and at 10 it is -6, inside the hollow.
            const int inside = std::min({x - Rim, width - 1 - Rim - x, y - Rim, height - 1 - Rim - y});
            const int distance = std::min(inside, 4 - inside);  // to the nearer side of the line
            box.At(x, y) = {255, 255, 255,
                            static_cast<std::uint8_t>(std::clamp(128 + distance * 128 / Rim, 0, 255))};
        }
    }
    return box;
}

}  // namespace

struct Font::Letter {
    const Font* owner = nullptr;
    FT_UInt index = 0;
    float advance = 0.5f;
    float overhang = 0;  // how far it stands out to the left, as a j does
    bool drawn = false;
    Glyph glyph;
};

struct Font::Face {
    std::shared_ptr<GlyphAtlas> atlas = GlyphAtlas::Shared();
    FT_Face face = nullptr;  // none for a stand-in
    float unit = 1;
    Velmora::Kerning kerning;
    // References into this map stay valid when it grows, which Kerning needs while it holds two
    // letters.
    std::unordered_map<char32_t, Letter> letters;
    std::unordered_map<std::uint64_t, float> pairs;  // kerning of pairs that were asked for

    // The face is freed here, before the atlas member lets go of the library, which the face still
    // needs.
    ~Face() {
        if (face) FT_Done_Face(face);
    }

    void Draw(Letter& letter) {
        // Set before the attempt, so a blank or a failed letter isn't tried again; its glyph keeps
        // no texture and AddLetter skips it.
        letter.drawn = true;
        if (!face) {
            const Bitmap box = HollowBox();
            atlas->Place(box, letter.glyph);
            const float scale = 1.0f / LetterSize;
            letter.glyph.quad = {Vector2(0.05f, 0) - GlyphRim, Vector2(box.Width(), box.Height()) * scale};
            return;
        }
        if (FT_Load_Glyph(face, letter.index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return;
        FT_GlyphSlot slot = face->glyph;
        if (slot->format == FT_GLYPH_FORMAT_OUTLINE && slot->outline.n_points == 0) return;
        // By way of a plain picture: letters put together from overlapping strokes come out whole that way.
        if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0 ||
            FT_Render_Glyph(slot, FT_RENDER_MODE_SDF) != 0)
            return;
        const FT_Bitmap& source = slot->bitmap;
        if (source.width == 0 || source.rows == 0) return;
        Bitmap picture(static_cast<int>(source.width), static_cast<int>(source.rows));
        for (int y = 0; y < picture.Height(); ++y) {
            // FreeType's rows run from the top while a Bitmap's run from the bottom, so the rows
            // are read in reverse.
            const unsigned char* row =
                source.buffer + static_cast<std::ptrdiff_t>(picture.Height() - 1 - y) * source.pitch;
            for (int x = 0; x < picture.Width(); ++x) picture.At(x, y) = {255, 255, 255, row[x]};
        }
        atlas->Place(picture, letter.glyph);
        // bitmap_top is the height of the upper edge over the base line: 40 with 50 rows puts the
        // lower edge at -10, under the line.
        const Vector2 corner(slot->bitmap_left, slot->bitmap_top - picture.Height());
        letter.glyph.quad = {corner / static_cast<float>(LetterSize),
                             Vector2(picture.Width(), picture.Height()) / static_cast<float>(LetterSize)};
    }
};

Font::~Font() = default;

std::shared_ptr<Font> Font::Load(const std::string& path) {
    std::shared_ptr<Font> font(new Font);
    font->name = path;
    font->face = std::make_unique<Face>();
    FT_Face face = nullptr;
    if (FT_New_Face(font->face->atlas->library, path.c_str(), 0, &face) != 0) {
        WriteLog(LogSeverity::Error, "Can't read the font " + path);
        return font;
    }
    // From here the Face frees it. The branch below frees it early and must clear the pointer, or
    // the destructor would free it again.
    font->face->face = face;
    if (!FT_IS_SCALABLE(face) || FT_Set_Pixel_Sizes(face, 0, LetterSize) != 0) {
        WriteLog(LogSeverity::Error, "The font " + path + " has no outlines");
        FT_Done_Face(face);
        font->face->face = nullptr;
        return font;
    }
    // Turns font units into shares of the font size: with 2048 units per em, an advance of 1024 is
    // 0.5.
    const float unit = 1.0f / static_cast<float>(face->units_per_EM);
    font->face->unit = unit;
    FT_ULong length = 0;
    // Without a buffer the call reports only the length; the second one reads the table.
    if (FT_Load_Sfnt_Table(face, TTAG_GPOS, 0, nullptr, &length) == 0) {
        std::vector<std::uint8_t> table(length);
        if (FT_Load_Sfnt_Table(face, TTAG_GPOS, 0, table.data(), &length) == 0)
            font->face->kerning = Velmora::Kerning(std::move(table));
    }
    font->ascender = static_cast<float>(face->ascender) * unit;
    font->descender = static_cast<float>(face->descender) * unit;
    font->lineHeight = static_cast<float>(face->height) * unit;
    return font;
}

bool Font::Has(char32_t letter) const {
    return (face->face && FT_Get_Char_Index(face->face, letter) != 0) || (fallback && fallback->Has(letter));
}

const Font::Letter& Font::Find(char32_t code) const {
    if (const auto known = face->letters.find(code); known != face->letters.end()) return known->second;
    const FT_UInt index = face->face ? FT_Get_Char_Index(face->face, code) : 0;
    // The fallback stores the letter in its own map. If it lacks the letter too, this font's sign
    // for a missing one is used.
    if (index == 0 && fallback && fallback->Has(code)) return fallback->Find(code);
    Letter& letter = face->letters[code];
    letter.owner = this;
    letter.index = index;  // 0 is the font's own sign for a missing letter
    if (face->face && FT_Load_Glyph(face->face, index, FT_LOAD_NO_SCALE) == 0) {
        const FT_Glyph_Metrics& metrics = face->face->glyph->metrics;
        letter.advance = static_cast<float>(metrics.horiAdvance) * face->unit;
        letter.overhang = std::max(0.0f, static_cast<float>(-metrics.horiBearingX) * face->unit);
    }
    return letter;
}

float Font::Advance(char32_t letter) const {
    return Find(letter).advance;
}

float Font::Kerning(char32_t left, char32_t right) const {
    const Letter &a = Find(left), &b = Find(right);
    // Glyph indices mean something only within one font.
    if (a.owner != b.owner) return 0;
    // Some fonts pull a V so far over the blank before it that two words become one, and a j covers half of it.
    const auto isBlank = [](char32_t letter) { return letter == U' ' || letter == 0xA0; };
    if (isBlank(left)) return isBlank(right) ? 0 : b.overhang;
    if (isBlank(right)) return 0;
    Face& common = *a.owner->face;
    // The left index fills the upper 32 bits, so left and right aren't interchangeable. A result
    // of 0 is stored as well, so the table is searched once per pair.
    const auto [pair, isNew] = common.pairs.try_emplace(std::uint64_t{a.index} << 32 | b.index, 0.0f);
    if (isNew) pair->second = static_cast<float>(common.kerning.Find(a.index, b.index)) * common.unit;
    return pair->second;
}

// The same sum as in AddText at size 1; the two must stay alike, or measured and drawn widths
// would differ.
float Font::Width(std::string_view text) const {
    float width = 0;
    char32_t last = 0;
    while (!text.empty()) {
        const char32_t letter = TakeCharacter(text);
        if (last) width += Kerning(last, letter);
        width += Advance(letter);
        last = letter;
    }
    return width;
}

const Glyph& Font::GetGlyph(char32_t code) const {
    const Letter& letter = Find(code);
    // Drawn on first use: headless runs measure thousands of letters and draw none.
    if (!letter.drawn) letter.owner->face->Draw(const_cast<Letter&>(letter));
    return letter.glyph;
}

}  // namespace Velmora
