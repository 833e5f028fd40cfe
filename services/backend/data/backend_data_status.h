#pragma once

#include <cstdint>

#include "engine/base/flags.h"

namespace Velmora {

// How a value here stands to the one that the backend has. IsUpToDate never stands beside another flag.
enum class BackendDataStatus : std::int32_t {
    Nothing = 0,
    IsUpToDate = 1,
    NeedUpload = 2,
    NeedDownload = 4,
    PendingDownload = 8,
    NeedRemoval = 16,  // the backend is to forget it
    PendingUpload = 32,
    ALL = -1
};

template <>
inline constexpr bool isFlags<BackendDataStatus> = true;

// These keep to that rule.
constexpr BackendDataStatus Remove(BackendDataStatus status, BackendDataStatus flags) {
    const auto rest = static_cast<BackendDataStatus>(static_cast<int>(status) & ~static_cast<int>(flags));
    return rest == BackendDataStatus::Nothing ? BackendDataStatus::IsUpToDate : rest;
}
constexpr BackendDataStatus Add(BackendDataStatus status, BackendDataStatus flags) {
    const BackendDataStatus both = status | flags;
    return static_cast<std::uint32_t>(both) >= 2 ? Remove(both, BackendDataStatus::IsUpToDate) : both;
}
// Puts the new flags in place of the old ones, if all of those are there.
constexpr BackendDataStatus Swap(BackendDataStatus status, BackendDataStatus old, BackendDataStatus with) {
    return HasBoth(status, old) ? Add(Remove(status, old), with) : status;
}

}  // namespace Velmora
