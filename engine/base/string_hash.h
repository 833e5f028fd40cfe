#pragma once

#include <cstdint>
#include <string_view>

namespace Velmora {

// The hash that saves store in place of ids, tags and other names: the same on every device and for ever.
// It runs over the UTF-16 units of the text and ends at a character of value 0.
std::int32_t StableStringHash(std::string_view utf8);

// For names made from secrets that nobody shall read in them: the same on every device too, over the bytes.
std::uint64_t StableBytesHash(std::string_view bytes);

}  // namespace Velmora
