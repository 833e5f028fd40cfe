/*
 * Trims and splits the text of table cells and reads numbers from it. Both number readers go
 * through Read, which gives no value rather than a partial or clamped one.
 */
#include "store/database/table_text.h"

#include <charconv>

namespace Velmora::TableText {
namespace {

template <class Number>
std::optional<Number> Read(std::string_view text) {
    const std::string digits = Trim(text);
    const char* end = digits.data() + digits.size();
    Number number{};
    // from_chars takes no leading '+', so that is skipped. " +7 " gives 7, while "7x" stops short
    // of the end and 99999999999999999999 is out of range for an int, so both give nothing.
    const auto result = std::from_chars(digits.data() + (digits.starts_with('+') ? 1 : 0), end, number);
    return result.ec == std::errc() && result.ptr == end ? std::optional(number) : std::nullopt;
}

}  // namespace

std::string Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    const std::size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(blanks) - first + 1));
}

std::vector<std::string> Split(std::string_view text, std::string_view separators) {
    // Starting with one empty piece, "a::b" split at ':' gives "a", "" and "b".
    std::vector<std::string> pieces(1);
    for (const char character : text) {
        if (separators.find(character) == std::string_view::npos)
            pieces.back() += character;
        else
            pieces.emplace_back();
    }
    return pieces;
}

std::optional<int> ReadInt(std::string_view text) {
    return Read<int>(text);
}

std::optional<float> ReadFloat(std::string_view text) {
    return Read<float>(text);
}

}  // namespace Velmora::TableText
