#pragma once

#include "core/update/update_messages.h"
#include "engine/scene/component.h"

namespace Velmora {

// Shows the game's time. The hands turn around their own upright axes, in steps.
class ClockProp : public Component, public IUpdatable {
public:
    void OnCreated() override;
    void OnRegularUpdate() override;

    static void Describe(Description& clock);

private:
    static constexpr float DEGREES_PER_HOUR = 30, DEGREES_PER_MINUTE = 6, DEGREES_PER_SECOND = 6;

    Ref<SceneObject> hourHand, minuteHand, secondHand;
};

}  // namespace Velmora
