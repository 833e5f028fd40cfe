#pragma once

#include <cstdint>

namespace Velmora {

// How a value here stands to the one that the backend has. Flags; IsUpToDate never stands beside another.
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

constexpr BackendDataStatus operator|(BackendDataStatus a, BackendDataStatus b) {
    return static_cast<BackendDataStatus>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool HasEither(BackendDataStatus status, BackendDataStatus flags) {
    return (static_cast<int>(status) & static_cast<int>(flags)) != 0;
}
constexpr bool HasBoth(BackendDataStatus status, BackendDataStatus flags) {
    return (status | flags) == status;
}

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
