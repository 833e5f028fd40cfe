#include "ui/frames/close_beside.h"
#include "ui/frames/grey_reason.h"
#include "ui/frames/view_frame.h"

namespace Velmora {

void RegisterUiFramesComponents() {
    RegisterComponents<CloseBeside, GreyReason, ViewFrame, ListEntrance, ButtonSound>();
}

}  // namespace Velmora
