/*
 * Joins two settings of "rating" into the store address; storeAddress must not end in a slash,
 * since the path begins with one.
 */
#include "services/settings/store_page.h"

#include "engine/app/application.h"
#include "engine/device/device.h"
#include "services/settings/service_settings.h"

namespace Velmora {

void PlatformUtils::OpenStorePage() {
    Application::Current().Get<Device>().OpenAddress(
        ServiceSetting("rating", "storeAddress") +
        "/store/apps/details?id=" + ServiceSetting("rating", "packageId"));
}

}  // namespace Velmora
