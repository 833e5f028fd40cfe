/*
 * Adds the page that shows the resource service to the debug notebook.
 */
#include "assets/resources/debug/resource_service_menu_page.h"
#include "core/debug/debug_notebook.h"

namespace Velmora {

void RegisterAssetsResourcesDebugComponents() {
    RegisterDebugPages<ResourceServiceMenuPage>("RSCS:Resources & Assets");
}

}  // namespace Velmora
