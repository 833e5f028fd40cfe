/*
 * Reads the end of a hexadecimal id as a number and scales its lowest bits to a share.
 */
#include "core/util/sampling.h"

#include <charconv>
#include <cstdint>

namespace Velmora::Sampling {

float GetPlayerSpecificTestRate(std::string_view playerHexadecimalID, int samplingPrecisionInBits) {
    if (samplingPrecisionInBits < 1 || samplingPrecisionInBits > 63) return INVALID_TEST_RATE;
    // 8 bits ask for 3 digits, of which the mask keeps the last two: "a40" gives 64 / 255, about
    // 0.25. 63 bits need 16 digits, which still fit the number.
    const std::size_t digitCount = (samplingPrecisionInBits + 4) / 4;
    if (playerHexadecimalID.size() < digitCount) return INVALID_TEST_RATE;

    const char* const end = playerHexadecimalID.data() + playerHexadecimalID.size();
    std::uint64_t number = 0;
    const std::from_chars_result parsed = std::from_chars(end - digitCount, end, number, 16);
    if (parsed.ec != std::errc() || parsed.ptr != end) return INVALID_TEST_RATE;

    const std::uint64_t mask = (std::uint64_t{1} << samplingPrecisionInBits) - 1;
    return static_cast<float>(number & mask) / static_cast<float>(mask);
}

}  // namespace Velmora::Sampling
