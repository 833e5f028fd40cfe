/*
 * Registers the core's components and, in developer builds, its debug pages. The same switch
 * guards the includes of the pages and their registration, so a new page needs an entry in both
 * blocks.
 */
#include "core/application/application_message_service.h"
#include "core/messaging/message_service.h"
#include "core/services/game_init_activator.h"
#include "core/synchronization/synchronization_service.h"
#include "core/time/time_service.h"
#include "core/ui/ui_fader.h"
#include "core/update/update_service.h"

#if VELMORA_DEVELOPER
#include "core/debug/debug_notebook.h"
#include "core/debug/pages/debug_menu_test_page.h"
#include "core/debug/pages/game_framerate_page.h"
#include "core/debug/pages/log_level_page.h"
#include "core/debug/pages/style_debug_page.h"
#include "core/messaging/debug/live_communicators_menu_page.h"
#include "core/services/debug/services_menu_page.h"
#include "core/synchronization/debug/synchronization_debug_menu_page.h"
#include "core/time/debug/time_service_menu_page.h"
#endif

namespace Velmora {

// Has to run before a scene that names one of these components is read.
void RegisterCoreComponents() {
    RegisterComponents<ApplicationMessageServiceProvider, GameInitActivator, LocalMessageServiceProvider,
                       LocalTimeServiceProviderBootstrap, SynchronizationServiceProvider, UIFader,
                       UpdateProvider>();
#if VELMORA_DEVELOPER
    // All pages in one call share the text at its end, so a page changes its group by moving to
    // the other call.
    RegisterDebugPages<LiveCommunicatorsMenuPage, ServicesMenuPage, SynchronizationDebugMenuPage,
                       TimeServiceMenuPage>("CORE:Core");
    RegisterDebugPages<DebugMenuTestPage, GameFrameratePage, LogLevelPage, StyleDebugPage>("TOOL:Tools");
#endif
}

}  // namespace Velmora
