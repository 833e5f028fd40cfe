#pragma once

#include <cstdint>

namespace Velmora {

// Codes of the errors that analytics hears of. The numbers are what it stores.
enum class ErrorCode : std::int32_t {
    Unknown = 0,
    AdFailed = 1,
    InputReportNull = 2,
    InputRaycastFailed = 3,
    BiddingHandERROR = 4,
    UnknownRewardError = 1000,
    CardPackGeneration = 1001,
    GameInitActivator = 1100,
    SaveWasReset = 1200,
    CorruptedSave = 1201,
};

}  // namespace Velmora
