#include "engine/scene/component_type.h"
#include "screens/loading/loading_flavor_text.h"
#include "screens/loading/loading_view.h"

namespace Velmora {

void RegisterScreensLoadingComponents() {
    RegisterComponents<LoadingFlavorText, LoadingView, LoadingViewBootstrapper>();
}

}  // namespace Velmora
