/*
 * Writes bytes as Base64 with padding, and reads it back with or without.
 */
#include "schema/message/base64.h"

#include <cstdint>

namespace Velmora {

constexpr std::string_view Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string ToBase64(std::string_view bytes) {
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        const auto byte = [&](std::size_t at) { return at < bytes.size() ? std::uint8_t(bytes[at]) : 0u; };
        // A lone "M" is 77 and gives the digits 19, 16, 0, 0, or "TQAA". Two bytes are missing, so
        // the end is overwritten to "TQ==".
        const std::uint32_t bits = byte(i) << 16 | byte(i + 1) << 8 | byte(i + 2);
        for (int shift = 18; shift >= 0; shift -= 6) text += Digits[bits >> shift & 63];
    }
    const std::size_t missing = (3 - bytes.size() % 3) % 3;
    text.replace(text.size() - missing, missing, missing, '=');
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    while (text.ends_with('=')) text.remove_suffix(1);
    // One digit left over holds 6 bits, too few for a byte.
    if (text.size() % 4 == 1) return std::nullopt;
    std::string bytes;
    std::uint32_t bits = 0;
    int count = 0;
    for (const char c : text) {
        const std::size_t digit = Digits.find(c == '-' ? '+' : c == '_' ? '/' : c);
        if (digit == std::string_view::npos) return std::nullopt;
        bits = bits << 6 | static_cast<std::uint32_t>(digit);
        count += 6;
        // Takes the upper 8 of the waiting bits. Bits left at the end are dropped: "TQ" has 12 and
        // yields one byte.
        if (count >= 8) bytes += static_cast<char>(bits >> (count -= 8));
    }
    return bytes;
}

}  // namespace Velmora
