/*
 * Puts the two ceremony debug pages under a shared user interface heading of the debug menu.
 */
#include "core/debug/debug_notebook.h"
#include "screens/ceremonies/debug/celebrations_page.h"
#include "screens/ceremonies/debug/ceremony_menu_page.h"

namespace Velmora {

void RegisterScreensCeremoniesDebugComponents() {
    RegisterDebugPages<CelebrationsPage, CeremonyMenuPage>("UI:User Interface");
}

}  // namespace Velmora
