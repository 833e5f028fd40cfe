#include "core/debug/debug_notebook.h"
#include "ui/views/debug/view_manager_debug_menu_page.h"

namespace Velmora {

void RegisterUiViewsDebugComponents() {
    RegisterDebugPages<ViewManagerDebugMenuPage, ViewLauncherMenuPage>("UI:User Interface");
}

}  // namespace Velmora
