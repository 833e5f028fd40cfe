/*
 * Turns three hands to the current time, once on creation and then at each regular update it has
 * asked for.
 */
#include "world/props/clock_prop.h"

#include "core/time/time_service.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void ClockProp::OnCreated() {
    Bus().Send(
        RegisterForUpdate{.updatableObject = this, .updateFrequency = UpdateFrequency::EveryThirtiethFrame});
    OnRegularUpdate();
}

void ClockProp::OnRegularUpdate() {
    // Read once, so the three hands agree.
    const DateTime now = TimeService::CurrentTime();
    const auto point = [](SceneObject& hand, int steps, float degrees) {
        // An hour of 15 gives 450 degrees, a full turn and 90, the same as 3.
        hand.GetTransform().SetLocalAngles({0, static_cast<float>(steps) * degrees, 0});
    };
    point(*hourHand, now.Hour(), DEGREES_PER_HOUR);
    point(*minuteHand, now.Minute(), DEGREES_PER_MINUTE);
    point(*secondHand, now.Second(), DEGREES_PER_SECOND);
}

void ClockProp::Describe(Description& clock) {
    using Self = ClockProp;
    clock.Add<&Self::hourHand, &Self::minuteHand, &Self::secondHand>();
}

}  // namespace Velmora
