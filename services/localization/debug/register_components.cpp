/*
 * Registers the localization page for debugging, with "BACK:Backend" as the only argument passed
 * along.
 */
#include "core/debug/debug_notebook.h"
#include "services/localization/debug/localization_debug_menu_page.h"

namespace Velmora {

void RegisterServicesLocalizationDebugComponents() {
    RegisterDebugPages<LocalizationDebugMenuPage>("BACK:Backend");
}

}  // namespace Velmora
