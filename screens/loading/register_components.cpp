/*
 * Registers the loading screen's four component types in one call; each type in the list needs its
 * header above.
 */
#include "engine/scene/component_type.h"
#include "screens/loading/loading_flavor_text.h"
#include "screens/loading/loading_view.h"
#include "screens/loading/minigame_result_look.h"

namespace Velmora {

void RegisterScreensLoadingComponents() {
    RegisterComponents<LoadingFlavorText, LoadingView, LoadingViewBootstrapper, MinigameResultLook>();
}

}  // namespace Velmora
