#pragma once

#include <string_view>

namespace Velmora::Sampling {

constexpr float INVALID_TEST_RATE = -1;

// A value from 0 to 1 that is fixed for a player, made of the last bits (1 to 63) of the id: for choosing a
// share of all players. INVALID_TEST_RATE when the id is too short or doesn't end in hexadecimal digits.
float GetPlayerSpecificTestRate(std::string_view playerHexadecimalID, int samplingPrecisionInBits);

}  // namespace Velmora::Sampling
