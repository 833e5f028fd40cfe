/*
 * Makes the component types of the world settings known to the engine in a single call.
 */
#include "world/settings/city_settings.h"
#include "world/settings/segmented_settings_rendering_provider.h"

namespace Velmora {

void RegisterWorldSettingsComponents() {
    RegisterComponents<BackendRemoteSegmentedSettingsProvider, CitySegmentedSettings, CitySettings,
                       SegmentedSettingsRenderingProvider>();
}

}  // namespace Velmora
