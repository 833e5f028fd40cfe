#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/ref.h"

namespace Velmora {

class Director;
class SceneObject;

struct AwaitedSignal {
    Ref<Director> director;
    std::string name;
    std::function<void()> reaction;
};

// A component of a view that can't go on without some signals of a timeline. Naming them here is all it takes:
// they are connected when the view is made, and the content check looks for them in the timeline.
//
//   std::vector<AwaitedSignal> AwaitedSignals() override {
//       return {{director, "ShowRewards", [this] { ShowRewards(); }}};
//   }
class ISignalListener {
public:
    virtual std::vector<AwaitedSignal> AwaitedSignals() = 0;

protected:
    ~ISignalListener() = default;
};

// One line for each signal that is awaited at or below an object and missing in its timeline.
std::vector<std::string> FindMissingSignals(const SceneObject& root);

// A missing signal is logged, and its reaction runs when the timeline stops, so that nothing waits for ever.
void ConnectAwaitedSignals(const SceneObject& root);

}  // namespace Velmora
