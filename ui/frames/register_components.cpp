#include "ui/frames/view_frame.h"

namespace Velmora {

void RegisterUiFramesComponents() {
    RegisterComponents<ViewFrame, ListEntrance, ButtonSound>();
}

}  // namespace Velmora
