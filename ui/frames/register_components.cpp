#include "ui/frames/close_beside.h"
#include "ui/frames/view_frame.h"

namespace Velmora {

void RegisterUiFramesComponents() {
    RegisterComponents<CloseBeside, ViewFrame, ListEntrance, ButtonSound>();
}

}  // namespace Velmora
