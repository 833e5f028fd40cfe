#pragma once

#include "services/backend/content/backend_content.h"
#include "services/backend/content/backend_remote_provider.h"
#include "services/backend/data/resource_manipulator.h"
#include "world/rendering/rendering_service.h"
#include "world/settings/segmented_settings_handler.h"

namespace Velmora {

// Draws the city as well as the device can, and tells others what that is. The backend may replace the table
// of segments once a run.
class SegmentedSettingsRenderingProvider : public RenderingServiceProvider {
public:
    static float GetZoomRatio(float zoom);  // 0 close up, 1 from afar

    void SetManipulator(std::shared_ptr<SegmentedSettingsManipulator> manipulator);
    BackendContent& Content() { return backendContent; }
    const SegmentedSettingsHandler& Handler() const { return *segmentedSettingsHandler; }
    float CurrentZoom() const { return currentZoom; }

    void OnCreated() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    static constexpr float MIN_ZOOM = 13, MAX_ZOOM = 55;

    void SetupCommunicatorCallback() override;
    void TakeBackendSettings();

    const std::shared_ptr<SegmentedSettingsHandler> segmentedSettingsHandler =
        std::make_shared<SegmentedSettingsHandler>();
    BackendContent backendContent{
        "SegmentedSettings.protopak", [](const std::string& json) {
            SegmentedSettingsConfig(SegmentedSettingsConfig::LoadedData()).FromJSON(json);
        }};
    bool backendContentWasInitialized = false;
    float currentZoom = 0;
};

class BackendRemoteSegmentedSettingsProvider
    : public BackendRemoteResourceProvider<SegmentedSettingsRenderingProvider, SegmentedSettingsManipulator> {
};

}  // namespace Velmora
