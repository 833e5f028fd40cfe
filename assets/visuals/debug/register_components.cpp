/*
 * Puts the visual resource page into the debug notebook under "Resources & Assets".
 */
#include "assets/visuals/debug/visual_resource_menu_page.h"
#include "core/debug/debug_notebook.h"

namespace Velmora {

void RegisterAssetsVisualsDebugComponents() {
    RegisterDebugPages<VisualResourceMenuPage>("RSCS:Resources & Assets");
}

}  // namespace Velmora
