/*
 * Registers the loading tips page with the debug menu's user interface pages.
 */
#include "core/debug/debug_notebook.h"
#include "screens/loading/debug/loading_flavor_text_debug_menu.h"

namespace Velmora {

void RegisterScreensLoadingDebugComponents() {
    RegisterDebugPages<LoadingFlavorTextDebugMenu>("UI:User Interface");
}

}  // namespace Velmora
