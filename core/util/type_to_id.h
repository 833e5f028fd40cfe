#pragma once

#include "engine/base/ref.h"

// Keys for pairs: one number in the high half, the other in the low half.
namespace Velmora::TypeToId {

constexpr std::uint64_t ConvertToUId(std::uint32_t leftId, std::uint32_t rightId) {
    return static_cast<std::uint64_t>(leftId) << 32 | rightId;
}
constexpr std::int64_t ConvertToId(std::int32_t leftId, std::int32_t rightId) {
    return static_cast<std::int64_t>(
        ConvertToUId(static_cast<std::uint32_t>(leftId), static_cast<std::uint32_t>(rightId)));
}
// By the ids of objects; one that is absent or destroyed counts as 0.
inline std::int64_t ConvertToId(const Tracked* leftObject, const Tracked* rightObject) {
    const auto idOf = [](const Tracked* object) {
        return object && !object->IsDestroyed() ? object->InstanceId() : 0;
    };
    return ConvertToId(idOf(leftObject), idOf(rightObject));
}

}  // namespace Velmora::TypeToId
