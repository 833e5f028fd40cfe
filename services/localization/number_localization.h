#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Velmora {

enum class NumberFormatType {
    Full,            // 1,234,567
    CompactRoundUp,  // 1.235M
    CompactRoundDown
};

// Numbers as the player's language writes them.
namespace NumberLocalization {

// From a million on with a word for the size, and up to three decimals, or exactly three.
std::string CompactNumber(double number, bool roundUp, bool showAllDecimalNumbers = false);

std::string WithDecimals(double number, int decimals);  // 12.5 or 12,5

// An item for a text: with the decimals that it needs, two at most. A whole number is left to the text.
std::string Figure(double number);

// What is no number comes back as it is.
std::string FormatNumberInString(NumberFormatType type, bool showAllDecimalNumbers, const std::string& text);

// A text of the game with its items, in which every number of three digits or more is written that way,
// except those in the marks of rich text. Of a fraction the items are formatted themselves, in the caller's
// list.
std::string ApplyNumberFormatting(const std::string& key, bool applyNumberFormatting,
                                  bool showAllDecimalNumbers, NumberFormatType type,
                                  std::vector<std::string>& formatItems);

}  // namespace NumberLocalization

}  // namespace Velmora
