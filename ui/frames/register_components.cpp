/*
 * Hands the frame components, with ListEntrance and ButtonSound that are defined beside ViewFrame,
 * to RegisterComponents in one call.
 */
#include "ui/frames/close_beside.h"
#include "ui/frames/grey_reason.h"
#include "ui/frames/price_look.h"
#include "ui/frames/rest_until_seen.h"
#include "ui/frames/view_frame.h"

namespace Velmora {

void RegisterUiFramesComponents() {
    RegisterComponents<CloseBeside, GreyReason, PriceLook, RestUntilSeen, ViewFrame, ListEntrance,
                       ButtonSound>();
}

}  // namespace Velmora
