#pragma once

#include <utility>

namespace Velmora {

// Calls a callback if one is set. It calls a copy, so the callback may replace itself or drop its owner.
template <class Callback, class... Arguments>
void SafeInvoke(Callback callback, Arguments&&... arguments) {
    if (callback) callback(std::forward<Arguments>(arguments)...);
}

}  // namespace Velmora
