#pragma once

#include <functional>

namespace Velmora {

class Component;
class SceneObject;
class UiRect;

struct RewardFlight {
    float maxDuration = 3;
    float endingScale = 1;
    std::function<void()> onArrived;  // once, also when the time runs out; not after the owner has gone
};

// Lets a copy of a prop fly from where the prop stands to a counter, above all views.
void FlyReward(Component& owner, const SceneObject& prop, const UiRect& counter, RewardFlight flight);

}  // namespace Velmora
