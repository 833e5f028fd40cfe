/*
 * Hands twelve widget components to the engine's registration in one call. A further one needs its
 * header here and its name in the list of template arguments.
 */
#include "ui/widgets/animated_call_to_action.h"
#include "ui/widgets/gauges.h"
#include "ui/widgets/selection_tabs.h"
#include "ui/widgets/small_widgets.h"
#include "ui/widgets/stick_world_position_on_ui.h"
#include "ui/widgets/ui_utilities.h"

namespace Velmora {

void RegisterUiWidgetsComponents() {
    RegisterComponents<GatedGauge, SelectionTab, SelectionTabContainer, AnimatedCallToAction, Touchable,
                       RewardItem, IconItem, PageDot, CloseButton, UIBillboard, Rotate,
                       StickWorldPositionOnUI>();
}

}  // namespace Velmora
