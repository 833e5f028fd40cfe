/*
 * Turns the object at each update by its speed times the frame's seconds, so the frame rate
 * doesn't matter: 90 degrees a second give 45 in 0.5 seconds.
 */
#include "engine/rendering/spinner.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void Spinner::OnUpdate() {
    const auto seconds = static_cast<float>(Application::Current().GetClock().DeltaTime());
    GetTransform().Turn(degreesPerSecond * seconds);
}

void Spinner::Describe(Description& spinner) {
    spinner.Add<&Spinner::degreesPerSecond>();
}

}  // namespace Velmora
