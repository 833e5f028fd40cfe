/*
 * Registers the page that shows the screen states in the debug menu.
 */
#include "core/debug/debug_notebook.h"
#include "screens/states/debug/ux_state_manager_debug_menu_page.h"

namespace Velmora {

void RegisterScreensStatesDebugComponents() {
    RegisterDebugPages<UxStateManagerDebugMenuPage>("UI:User Interface");
}

}  // namespace Velmora
