/*
 * Lets the CanvasGroup take touches once the window above has been shown for 0.5 unscaled seconds,
 * or at once without a window.
 */
#include "ui/frames/rest_until_seen.h"

#include "engine/app/application.h"
#include "engine/ui/canvas_group.h"
#include "ui/frames/view_frame.h"

namespace Velmora {

void RestUntilSeen::Refresh() const {
    const Ref<ViewFrame> window = Object().GetAbove<ViewFrame>();
    const double now = Application::Current().GetClock().UnscaledTime();
    Object().Get<CanvasGroup>()->blocksTouches = !window || now - window->ShownSince() >= Seconds;
}

}  // namespace Velmora
