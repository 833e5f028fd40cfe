#include "core/debug/debug_notebook.h"
#include "services/loading/debug/tracked_task_page.h"
#include "services/loading/game_init_service_provider.h"
#include "services/loading/game_loading_service_provider.h"

namespace Velmora {

void RegisterServicesLoadingDebugComponents() {
    RegisterDebugPages<TrackedTaskPage, LoadingProviderPage<GameInitServiceProvider>,
                       LoadingProviderPage<GameLoadingServiceProvider>>("LOAD:Loading");
}

}  // namespace Velmora
