#include "core/containers/static_list.h"

#include <fmt/format.h>

#include "engine/base/error.h"

namespace Velmora::Detail {

void ThrowListIndexError(int index, int count) {
    throw IndexError(fmt::format("RANGE ERROR: i={0} >= 0 && i={0} < {1}", index, count));
}

void ThrowListFullError(int count, int size) {
    throw IndexError(fmt::format("COUNT ERROR: {} < {}", count, size));
}

void ThrowListEmptyError(int count) {
    throw IndexError(fmt::format("COUNT ERROR: {} > 0", count));
}

void ThrowListCopyError(std::size_t length, int index, int count) {
    throw IndexError(fmt::format("COPY LENGTH ERROR: {} - {} < {}", length, index, count));
}

}  // namespace Velmora::Detail
