/*
 * Checks the measures, letters and pictures that a font gives without any window being opened.
 * Measures are compared with each other or with loose limits instead of exact values from the font
 * file. The last test covers a file that can't be read, where a usable font must still come back.
 */
#include "engine/graphics/font.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/graphics/texture.h"
#include "engine/testing/expect_log.h"

namespace Velmora {
namespace {

std::shared_ptr<Font> Bold() {
    return Font::Load("content/fonts/Quicksand-Bold.ttf");
}

TEST(Font, MeasuresWithoutAWindow) {
    const auto font = Bold();
    EXPECT_GT(font->Ascender(), 0.7f);
    EXPECT_LT(font->Descender(), 0);
    EXPECT_GE(font->LineHeight(), font->Ascender() - font->Descender());
    EXPECT_GT(font->Advance(U'W'), font->Advance(U'i'));
    EXPECT_LT(font->Kerning(U'A', U'V'), 0);
    EXPECT_NEAR(font->Width("AV"), font->Advance(U'A') + font->Advance(U'V') + font->Kerning(U'A', U'V'),
                1e-5f);
}

TEST(Font, KnowsTheLettersOfEurope) {
    const auto font = Bold();
    // TakeCharacter takes one whole character off the front of the text, which is what brings the
    // loop to its end.
    for (std::string_view text =
             "ÄÖÜäöüßẞÅÆØåæøÀÂÇÈÉÊËÎÏÔŒÙÛŸàâçèéêëîïôœùûÿÁÍÓÚÑáíóúñ¿¡ÃÕãõĄĆĘŁŃŚŹŻąćęłńśźżČĎĚŇŘŠŤŮŽčďěňřšťůžŐŰő"
             "űĂȘȚășț"
             "ĞİŞğışĐđĀĒĪŪāēīū€£«»„“”‘’–—…•0123456789%&+×";
         !text.empty();) {
        const char32_t letter = TakeCharacter(text);
        EXPECT_TRUE(font->Has(letter)) << static_cast<unsigned>(letter);
    }
    font->SetFallback(Font::Load("content/fonts/DejaVuSans-Bold.ttf"));
    for (const char32_t letter : {U'Ж', U'Ω', U'→', U'★'})
        EXPECT_TRUE(font->Has(letter)) << static_cast<unsigned>(letter);
}

TEST(Font, LettersFitTheirMeasures) {
    const auto font = Bold();
    const Glyph& letter = font->GetGlyph(U'H');
    ASSERT_TRUE(letter.texture);
    // The quad is larger than the letter by GlyphRim on each side, so the rim is taken off before
    // the edges are compared.
    EXPECT_NEAR(letter.quad.position.y + GlyphRim, 0, 0.03f);  // stands on the base line
    EXPECT_NEAR(letter.quad.Max().y - GlyphRim, 0.7f, 0.05f);
    // Halfway between the two corners, turned from shares of the texture into pixels.
    const Vector2 middle = (letter.uvMin + letter.uvMax) * 0.5f * letter.texture->Size();
    EXPECT_GT(letter.texture->Pixels().At(static_cast<int>(middle.x), static_cast<int>(middle.y)).a,
              128);  // the bar of the H
    EXPECT_FALSE(font->GetGlyph(U' ').texture);
}

TEST(Font, AMissingFileGivesBoxes) {
    ExpectLog("Can't read the font");
    std::vector<std::string> errors;
    // Has to listen before the font is loaded, or the entry would be missed.
    LogListener listener([&](const LogEntry& entry) { errors.push_back(entry.text); });
    const auto font = Font::Load("no/such/font.ttf");
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("no/such/font.ttf"), std::string::npos);
    EXPECT_GT(font->Width("abc"), 1);
    EXPECT_TRUE(font->GetGlyph(U'a').texture);
}

}  // namespace
}  // namespace Velmora
