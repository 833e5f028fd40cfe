#pragma once

#include <functional>
#include <utility>
#include <vector>

namespace Velmora {

// Callbacks that wait for one answer. Those added while it is given wait for the next.
template <class... Arguments>
class PendingCallbacks {
public:
    void Add(std::function<void(Arguments...)> callback) {
        if (callback) callbacks.push_back(std::move(callback));
    }
    void CallAndClear(Arguments... arguments) {
        for (const auto& callback : std::exchange(callbacks, {})) callback(arguments...);
    }

private:
    std::vector<std::function<void(Arguments...)>> callbacks;
};

}  // namespace Velmora
