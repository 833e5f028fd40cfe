/*
 * Registers the component types of the backend, loading and localization services in one call.
 * Builds with VELMORA_DEVELOPER also register debug pages for the same three areas.
 */
#include "services/register_components.h"

#include "engine/scene/component_type.h"
#include "services/backend/content/backend_localization_provider.h"
#include "services/backend/content/backend_resources_provider.h"
#include "services/backend/login/backend_user_service_provider.h"
#include "services/loading/city_session.h"
#include "services/loading/game_init_service_provider.h"
#include "services/loading/game_loading_service_provider.h"
#include "services/loading/tempory_game_restarter.h"
#include "services/localization/localization_service.h"

#if VELMORA_DEVELOPER
#include "core/debug/debug_notebook.h"
#include "services/backend/debug/backend_content_menu_page.h"
#include "services/loading/debug/tracked_task_page.h"
#include "services/localization/debug/localization_debug_menu_page.h"
#endif

namespace Velmora {

void RegisterServicesComponents() {
    RegisterComponents<BackendRemoteDatabaseProvider, BackendRemoteLocalizationProvider,
                       BackendUserServiceProvider>();
    RegisterComponents<CitySession, GameInitServiceProvider, GameLoadingServiceProvider,
                       TemporyGameRestarter>();
    RegisterComponents<LocalizationBootstrap, LocalLocalizationServiceProvider>();
#if VELMORA_DEVELOPER
    // The headers of these pages are included under the same condition, so a page named outside
    // this block would not compile in a build without it.
    RegisterDebugPages<BackendServiceMenuPage, BackendResourceServiceMenuPage,
                       BackendLocalizationServiceMenuPage, LocalizationDebugMenuPage>("BACK:Backend");
    // LoadingProviderPage is a template that takes one provider, so each loading provider to be
    // shown needs its own entry here.
    RegisterDebugPages<TrackedTaskPage, LoadingProviderPage<GameInitServiceProvider>,
                       LoadingProviderPage<GameLoadingServiceProvider>>("LOAD:Loading");
#endif
}

}  // namespace Velmora
