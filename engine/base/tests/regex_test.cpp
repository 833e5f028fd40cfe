/*
 * Checks searching and replacing with Regex, where positions count bytes.
 */
#include "engine/base/regex.h"

#include <gtest/gtest.h>

#include "engine/base/error.h"

namespace Velmora {
namespace {

// Writes each match as its start and last group, such as "1:One "; a pattern without groups gives
// the whole match.
std::string Found(const char* pattern, std::string_view text) {
    std::string found;
    for (const auto& match : Regex(pattern).Matches(text)) {
        found += std::to_string(match.start) + ":" + std::string(match.LastGroup()) + " ";
    }
    return found;
}

TEST(Regex, FindsMatchAfterMatch) {
    EXPECT_EQ(Found("([A-Z][a-z]+)", "aOneTwoX"), "1:One 4:Two ");
    EXPECT_EQ(Found("([a-z])+(1)?", "abc1de"), "0:1 4: ");  // an absent group is empty
    // A match can't start at 2 either, since a digit stands before it.
    EXPECT_EQ(Found("(?<![#0-9])\\d{3,}", "#1234 1234 12"), "6:1234 ");
    // The two bytes of ä are stepped over together, so empty matches come at 0 and 3 but not at 1.
    EXPECT_EQ(Found("x*", "äx"), "0: 2:x 3: ");
    EXPECT_EQ(Found("^a$", "a\n"), "");
    EXPECT_EQ(Found("b",
                    "\xff"
                    "b"),
              "1:b ");
    EXPECT_THROW(Regex("(a"), ArgumentError);
}

TEST(Regex, ReplacesMatches) {
    const auto brackets = [](const RegexMatch& match) { return "[" + std::string(match.Text()) + "]"; };
    EXPECT_EQ(Regex("[0-9]+").Replace("a12b3c", brackets), "a[12]b[3]c");
    EXPECT_EQ(Regex("[0-9]+").Replace("abc", brackets), "abc");
}

}  // namespace
}  // namespace Velmora
