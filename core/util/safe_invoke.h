#pragma once

#include <utility>

namespace Velmora {

// Calls a callback if one is set.
template <class Callback, class... Arguments>
void SafeInvoke(const Callback& callback, Arguments&&... arguments) {
    if (callback) callback(std::forward<Arguments>(arguments)...);
}

}  // namespace Velmora
