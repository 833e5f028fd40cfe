/*
 * Registers the layout components together: the flow and the grid, the scroll view with its
 * sounds, viewport check and snapper, and the two panels.
 */
#include "ui/layout/custom_grid_layout.h"
#include "ui/layout/flow_layout_group.h"
#include "ui/layout/panels.h"
#include "ui/layout/scroller_snapper.h"
#include "ui/layout/scrolling.h"

namespace Velmora {

void RegisterUiLayoutComponents() {
    RegisterComponents<TrabentFlowLayoutGroup, CustomGridLayout, TrabentScrollRect, ScrollRectAudio,
                       ScrollListAudioEmitter, UIInViewportChecker, ExpandableContainer, CanvasGroupPanel,
                       ScrollerSnapper>();
}

}  // namespace Velmora
