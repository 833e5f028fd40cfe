/*
 * Lets files ending in .views.yaml be loaded as ViewRegistrar records.
 */
#include "engine/assets/records.h"
#include "ui/views/view_registrar.h"

namespace Velmora {

void RegisterUiViewsAssets(Assets& assets) {
    AddRecordKind<ViewRegistrar>(assets, ".views.yaml");
}

}  // namespace Velmora
