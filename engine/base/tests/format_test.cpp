/*
 * Checks Format, which fills numbered items with values, and ToText, which writes one number in a
 * given form. A wrong format text must throw instead of giving a partial result. The number cases
 * sit in a table of finished texts, each next to what it should read.
 */
#include "engine/base/format.h"

#include <gtest/gtest.h>

namespace Velmora {
namespace {

struct Place {
    std::string name;
    // The form is what follows the colon in an item: {1:loud} gives "Here!", a plain {4} gives
    // "There".
    std::string ToString(std::string_view form) const { return form == "loud" ? name + "!" : name; }
};

enum class Side { Left, Right };
std::string ToString(Side side) {
    return side == Side::Left ? "Left" : "Right";
}

TEST(Format, PutsValuesIntoTheirItems) {
    EXPECT_EQ(Format("no items"), "no items");
    EXPECT_EQ(Format("{1}, {0} and {1} in {{0}}", "b", std::string("a")), "a, b and a in {0}");
    EXPECT_EQ(Format("{0}{1:loud}{2}{3}{4}", true, Place{"Here"}, Side::Right, 'x', Place{"There"}),
              "TrueHere!RightxThere");
    // A positive width pads on the left, a negative one on the right; 2.25 lies halfway and rounds
    // away from zero.
    EXPECT_EQ(Format("[{0,5}|{0,-5}|{1,4:F1}]", "ab", 2.25), "[   ab|ab   | 2.3]");
    // With 1 as the single argument, "{0} {1}" lacks a value, and the last index doesn't fit into
    // 32 bits.
    for (const char* wrong :
         {"{0} {1}", "{", "}", "{x}", "{0", "{-1}", "{0!}", "{0,x}", "{0:Q}", "{99999999999}"}) {
        EXPECT_THROW(Format(wrong, 1), FormatError) << wrong;
    }
}

TEST(Format, WritesNumbersInTheirForms) {
    // Rounding goes by the decimal digits: 2.675 is stored slightly below that value and still
    // gives 2.68. A result rounded to zero loses its minus, so -0.001 gives 0.00.
    const struct {
        std::string text;
        const char* expected;
    } cases[] = {
        {ToText(-1, "X8"), "FFFFFFFF"},
        {ToText(std::int64_t{-1}, "x"), "ffffffffffffffff"},
        {ToText(std::uint8_t{10}, "X4"), "000A"},
        {ToText(-7, "D3"), "-007"},
        {ToText(std::numeric_limits<std::int64_t>::min()), "-9223372036854775808"},
        {ToText(std::numeric_limits<std::uint64_t>::max(), "N0"), "18,446,744,073,709,551,615"},
        {ToText(1234.5, "N1"), "1,234.5"},
        {ToText(999.995, "F2"), "1000.00"},
        {ToText(2.675, "F2"), "2.68"},
        {ToText(-0.001, "F2"), "0.00"},
        {ToText(0.0004, "F2"), "0.00"},
        {ToText(0.006, "F2"), "0.01"},
        {ToText(5, "F2"), "5.00"},
        {ToText(0.125, "P2"), "12.50 %"},
        {ToText(0.1f), "0.1"},
        {ToText(0.1 + 0.2), "0.3"},
        {ToText(0.1 + 0.2, "R"), "0.30000000000000004"},
        {ToText(16777216.0f), "1.677722E+07"},
        {ToText(12.5, "0.00"), "12.50"},
        {ToText(7, "00000"), "00007"},
        {ToText(1234, "00"), "1234"},
        {ToText(12.5, "#.##"), "12.5"},
        {ToText(10, "#.##"), "10"},
        {ToText(0, "#.##"), ""},
        {ToText(0.5, "#.##"), ".5"},
        {ToText(10.04, "0.0##"), "10.04"},
        {ToText(10, "0.0##"), "10.0"},
        {ToText(1.09996, "0.0##"), "1.1"},
        {ToText(1234567.891, "#,##0.0"), "1,234,567.9"},
        {ToText(0.256, "0%"), "26%"},
        {ToText(1e-20, "0." + std::string(339, '#')), "0.00000000000000000001"},
        {ToText(1e20, "0." + std::string(339, '#')), "100000000000000000000"},
        {ToText(std::numeric_limits<double>::infinity(), "F2"), "Infinity"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

}  // namespace
}  // namespace Velmora
