/*
 * Adds the task page and the machine pages of both providers to the debug menu under one path.
 */
#include "core/debug/debug_notebook.h"
#include "services/loading/debug/loading_provider_page.h"
#include "services/loading/debug/tracked_task_page.h"

namespace Velmora {

void RegisterServicesLoadingDebugComponents() {
    RegisterDebugPages<TrackedTaskPage, GameInitMenuPage, GameLoadingMenuPage>("LOAD:Loading");
}

}  // namespace Velmora
