/*
 * Hands the three backend pages to the debug menu in one call, under the name "BACK:Backend".
 */
#include "core/debug/debug_notebook.h"
#include "services/backend/debug/backend_content_menu_page.h"

namespace Velmora {

void RegisterServicesBackendDebugComponents() {
    RegisterDebugPages<BackendServiceMenuPage, BackendResourceServiceMenuPage,
                       BackendLocalizationServiceMenuPage>("BACK:Backend");
}

}  // namespace Velmora
