#include "core/debug/debug_notebook.h"
#include "screens/ceremonies/debug/ceremony_menu_page.h"

namespace Velmora {

void RegisterScreensCeremoniesDebugComponents() {
    RegisterDebugPages<CeremonyMenuPage>("UI:User Interface");
}

}  // namespace Velmora
