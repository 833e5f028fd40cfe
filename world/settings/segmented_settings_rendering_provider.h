#pragma once

#include "messages/device_settings.h"
#include "world/rendering/rendering_service.h"
#include "world/settings/segmented_settings_config.h"

namespace Velmora {

// The settings of this device's segment, put into force.
class SegmentedSettingsHandler : public ISegmentedSettings {
public:
    void ApplySettings();
    int MaxBuildingLod() const override { return maxBuildingLod; }

private:
    int maxBuildingLod = 0;
};

// Draws the city as well as the device can, and tells others what that is.
class SegmentedSettingsRenderingProvider : public RenderingServiceProvider {
public:
    void OnCreated() override;

protected:
    void SetupCommunicatorCallback() override {
        On(&SegmentedSettingsRenderingProvider::OnSettingsRequested);
    }

private:
    void OnSettingsRequested(const RequestSegmentedSettings& request);

    const std::shared_ptr<SegmentedSettingsHandler> segmentedSettingsHandler =
        std::make_shared<SegmentedSettingsHandler>();
};

}  // namespace Velmora
