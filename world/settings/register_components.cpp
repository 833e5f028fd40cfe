#include "world/settings/segmented_settings_rendering_provider.h"

namespace Velmora {

void RegisterWorldSettingsComponents() {
    RegisterComponents<SegmentedSettingsRenderingProvider>();
}

}  // namespace Velmora
