/*
 * Registers both input pages with the debug menu under one shared name.
 */
#include "core/debug/debug_notebook.h"
#include "services/input/debug/input_menu_pages.h"

namespace Velmora {

void RegisterServicesInputDebugComponents() {
    RegisterDebugPages<InputServiceMenuPage, InputTouchesMenuPage>("INPT:Input");
}

}  // namespace Velmora
