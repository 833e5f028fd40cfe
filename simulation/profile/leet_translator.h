#pragma once

#include <string>
#include <string_view>
#include <vector>

// Reads texts in which digits stand for letters and "_" pulls words apart: "b_4_d".
namespace Velmora::LeetTranslator {

// Each digit multiplies the readings, and the names of other players come from outside.
inline constexpr std::size_t MostVariants = 256;

bool ContainsLeet(std::string_view message);
// Without "_" and with capitals for the digits: "12" gives IL, IZ, IQ, LL, LZ, LQ.
std::vector<std::string> GetTranslationVariants(std::string_view message);
// Whether any reading, however many there are, is that word. Both are in small letters.
bool CanBeReadAs(std::string_view message, std::string_view word);

}  // namespace Velmora::LeetTranslator
