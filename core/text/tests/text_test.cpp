/*
 * Checks the text helpers on small examples: shared patterns, asset names, joining, line breaks in
 * JSON and the rewriting of names. Pattern results pass through Fetch, which joins them into one
 * string, so a single comparison covers their number, order and content.
 */
#include <gtest/gtest.h>

#include "core/ids/name_regex.h"
#include "core/text/regex_helper.h"
#include "core/text/string_extensions.h"

namespace Velmora {
namespace {

// Starts with an empty vector, so the returned flag has to agree with whether anything was added.
std::string Fetch(const Regex& regex, std::string_view text) {
    std::vector<std::string> matches;
    EXPECT_EQ(RegexHelper::TryFetchingMatches(text, regex, matches), !matches.empty());
    return StringExtensions::Concatenate(matches, "|");
}

TEST(RegexHelper, FetchesTheLastGroups) {
    EXPECT_EQ(Fetch(RegexHelper::UniqueIdTag(), "Building_Residential_House01"),
              "Building|Residential|House01");
    EXPECT_EQ(Fetch(RegexHelper::FolderSplit(), "a/b/c"), "a|b");
    EXPECT_EQ(Fetch(RegexHelper::UpperCase(), "City Game HUD"), "C|G|HUD");
    EXPECT_EQ(Fetch(RegexHelper::LogTags(), "none"), "");
    // 99 is too short. In 123456 the first digit follows a # and each later one follows a digit,
    // so no match can start inside the colour.
    EXPECT_EQ(Fetch(RegexHelper::UnformattedNumber(), "12345 of 99, <color=#123456> 1000."), "12345|1000");
    // The number 4 is matched without a group, which leaves the field's name as the last one.
    EXPECT_EQ(Fetch(RegexHelper::ProtocolField(), "repeated string names = 4;"), "names");
    EXPECT_TRUE(RegexHelper::PlayerNameValidationRegex().IsMatch("Mayor_1"));
    // In many regex engines $ also matches before a closing line break; the last name makes sure
    // that it doesn't here.
    for (const char* name : {"", "Two words", "Jürgen", "Line\n"}) {
        EXPECT_FALSE(RegexHelper::PlayerNameValidationRegex().IsMatch(name)) << name;
    }
}

TEST(TextHelpers, ReadNamesOfAssets) {
    EXPECT_EQ(MeshRegex::GetLODIndex("Tree_LOD2"), 2);
    EXPECT_EQ(MeshRegex::GetLODIndex("Tree_lod10_final"), 10);
    EXPECT_EQ(MeshRegex::GetLODIndex("Tree"), -1);
    EXPECT_EQ(PathRegex::DetectFolderAfterRoot("Art", "Assets/Art/Buildings/House.fbx"), "Buildings");
    EXPECT_EQ(PathRegex::DetectFolderAfterRoot("Art", "Assets/Arts/Buildings/House.fbx"), "");
}

TEST(TextHelpers, JoinTexts) {
    const std::vector<std::string> texts = {"a", "", "b", "c"};
    const auto isEmpty = [](const std::string& text) { return text.empty(); };
    EXPECT_EQ(StringExtensions::Concatenate(texts), "abc");
    EXPECT_EQ(StringExtensions::Concatenate(texts, ","), "a,,b,c");
    // Each text goes in front with the separator behind it: a, then b, a, then c, b, a. An ignored
    // text adds no separator, unlike the empty one above.
    EXPECT_EQ(StringExtensions::Concatenate(texts, ", ", true, isEmpty), "c, b, a");
}

TEST(TextHelpers, BreakJsonIntoLines) {
    // Each break takes the place of one space, so the way back restores the text exactly. It needs
    // that single space after the commas and the bracket.
    const std::string joined = R"({"a": [ {"b": 1}, {"c": "x", "d": 2}]})";
    const std::string readable = StringExtensions::MakeJsonReadable(joined);
    EXPECT_EQ(readable, "{\"a\": [\n{\"b\": 1},\n{\"c\": \"x\",\n\"d\": 2}]}");
    EXPECT_EQ(StringExtensions::MakeJsonUnreadable(readable), joined);
}

TEST(NameRegex, RewritesNames) {
    EXPECT_EQ(NameRegex::UnderscoreSeparateWords("ShopFreeTimedItem"), "Shop_Free_Timed_Item");
    EXPECT_EQ(NameRegex::UnderscoreSeparateWords("ShopTimedShop"), "_Shop_Timed_Shop");
    // The underscore at index 1 stays, those at 3 and 5 go. In the next line, 9 lies beyond the
    // end and nothing changes.
    EXPECT_EQ(NameRegex::RemoveUnderscores("a_b_c_d", 3), "a_bcd");
    EXPECT_EQ(NameRegex::RemoveUnderscores("a_b", 9), "a_b");
    EXPECT_EQ(NameRegex::CleanUnderscores("__a___b__"), "_a_b");
    EXPECT_EQ(NameRegex::RemoveNumberPrefix("01__Bar_01__x"), "Bar_x");
    EXPECT_EQ(NameRegex::RemoveNumberPrefix("Bar01"), "Bar01");
}

}  // namespace
}  // namespace Velmora
