/*
 * Counts the lifetime down by the clock's frame time and destroys the object in the first update
 * that reaches 0 or less.
 */
#include "spare/ui/flights/ephemeral_visual.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void EphemeralVisual::Describe(Description& visual) {
    visual.Add<&EphemeralVisual::lifeTime>();
}

void EphemeralVisual::OnUpdate() {
    remainingDuration -= static_cast<float>(Application::Current().GetClock().DeltaTime());
    if (remainingDuration <= 0) Object().Destroy();
}

}  // namespace Velmora
