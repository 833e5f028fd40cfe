#include "world/props/clock_prop.h"
#include "world/props/prop_batchable_controller.h"
#include "world/props/props_library_service_provider.h"
#include "world/props/visual_prop_instance.h"

namespace Velmora {

void RegisterWorldPropsComponents() {
    RegisterComponents<ClockProp, EmptyPropsServiceProvider, PropBatchableController,
                       PropsLibraryServiceProvider, VisualPropInstance>();
}

}  // namespace Velmora
