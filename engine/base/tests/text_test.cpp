#include "engine/base/text.h"

#include <gtest/gtest.h>

namespace Velmora {
namespace {

TEST(Text, ReadsCharactersAndSurvivesBrokenOnes) {
    const std::string text = "aß€😀";
    std::string copy;
    for (std::string_view rest = text; !rest.empty();) AppendCharacter(copy, TakeCharacter(rest));
    EXPECT_EQ(copy, text);
    EXPECT_EQ(CharacterCount(text), 4);
    EXPECT_EQ(Utf16Length(text), 5);

    // A stray byte, a character cut off by the end or by the next, one written too long, a surrogate, one
    // beyond the last: each counts as one character.
    for (const char* broken : {"\xFF", "\x80", "\xE2\x82", "\xC0\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80"}) {
        std::string_view rest = broken;
        EXPECT_EQ(TakeCharacter(rest), U'\uFFFD') << broken;
        EXPECT_TRUE(rest.empty()) << broken;
    }
    EXPECT_EQ(CharacterCount("\xC3x"), 2);
}

}  // namespace
}  // namespace Velmora
