/*
 * Registers the component types of the developer tools in two calls, first the menu's providers
 * with the console bootstrap, then the test scenes' components. A type left out of both lists
 * isn't registered here.
 */
#include "devtools/pages/menu_providers.h"
#include "devtools/tapper/auto_debug_service_provider.h"
#include "devtools/test_scene/city_layout_constructor.h"
#include "devtools/test_scene/developer_scene_selector.h"
#include "devtools/test_scene/simple_performance_widget.h"

namespace Velmora {

void RegisterDevtoolsComponents() {
    RegisterComponents<GameDebugMenuServiceProvider, ExtraPagesServiceProvider, AutoDebugServiceProvider,
                       DebugConsoleBootstrap>();
    RegisterComponents<CityLayoutConstructor, LookAtTarget, OrbitAroundTarget, DeveloperSceneSelector,
                       SimplePerformanceWidget>();
}

}  // namespace Velmora
