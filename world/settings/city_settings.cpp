/*
 * Announces a city's settings on the bus while they exist, and hands the device's building detail
 * on to models. The second part asks at start and acts when the response comes.
 */
#include "world/settings/city_settings.h"

#include "core/messaging/message_service.h"
#include "engine/rendering/camera.h"
#include "messages/city_visuals.h"
#include "messages/device_settings.h"

namespace Velmora {

Ref<Camera> CitySettings::PostProcessVolume() const {
    return Camera::Main();
}

void CitySettings::OnStart() {
    Bus().Broadcast(CitySettingsAvailable{.citySettings = this});
}

void CitySettings::OnDestroyed() {
    Bus().Broadcast(CitySettingsDestroyed{});
}

void CitySegmentedSettings::SetupCommunicatorCallback() {
    On<SegmentedSettingsResponse>([this](const SegmentedSettingsResponse& response) {
        // Reaches the users present at this moment; one added later waits for another response.
        for (const auto& user : Object().GetAllBelow<ISegmentedSettingsUser>())
            user->SetMaxLod(response.settings->MaxBuildingLod());
    });
}

void CitySegmentedSettings::OnStart() {
    Send(RequestSegmentedSettings{});
}

}  // namespace Velmora
