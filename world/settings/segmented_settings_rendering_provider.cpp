/*
 * Connects the segment settings to the running game. The settings are applied on creation, and
 * again once the backend's content is initialized and holds a replacement. Messages bring in the
 * zoom and the city's camera, and requests are answered with the handler. Each late update derives
 * the shadow distance from the zoom and the framerate bias.
 */
#include "world/settings/segmented_settings_rendering_provider.h"

#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "messages/camera.h"
#include "messages/city_visuals.h"
#include "world/settings/city_settings.h"

namespace Velmora {

float SegmentedSettingsRenderingProvider::GetZoomRatio(float zoom) {
    // The sign of the zoom doesn't matter. With limits 13 and 55, a zoom of -34 gives (34 - 13) /
    // 42 = 0.5, and 10 is raised to 13 and gives 0.
    return (std::clamp(std::abs(zoom), MIN_ZOOM, MAX_ZOOM) - MIN_ZOOM) / (MAX_ZOOM - MIN_ZOOM);
}

void SegmentedSettingsRenderingProvider::SetupCommunicatorCallback() {
    On<ZoomChanged>([this](const ZoomChanged& change) { currentZoom = change.currentZoom; });
    On<CitySettingsAvailable>([this](const CitySettingsAvailable& city) {
        const Ref<Camera> camera = city.citySettings ? city.citySettings->PostProcessVolume() : nullptr;
        if (camera) segmentedSettingsHandler->ApplyPostProcessingChanges(*camera);
    });
    On<RequestSegmentedSettings>([this](const RequestSegmentedSettings& request) {
        // The handler itself is shared, not a snapshot, so whoever keeps it sees the values of a
        // later ApplySettings.
        Reply(request, {.settings = segmentedSettingsHandler});
    });
}

void SegmentedSettingsRenderingProvider::OnCreated() {
    Register();
    segmentedSettingsHandler->ApplySettings();
}

void SegmentedSettingsRenderingProvider::SetManipulator(
    std::shared_ptr<SegmentedSettingsManipulator> manipulator) {
    if (!backendContent.HasManipulator()) backendContent.Init();
    backendContent.SetManipulator(std::move(manipulator));
    backendContent.MarkAllContentForLoading();
}

void SegmentedSettingsRenderingProvider::OnUpdate() {
    backendContent.Update();
    // The exchange runs only after IsInitialized is true, so the flag is set in that frame and the
    // settings are taken just once.
    if (backendContent.IsInitialized() && !std::exchange(backendContentWasInitialized, true))
        TakeBackendSettings();
}

void SegmentedSettingsRenderingProvider::TakeBackendSettings() {
    std::optional<std::string> json;
    BackendVersionInfo::Current().segmentedSettings = backendContent.RetrieveData(
        "SegmentedSettings/SegmentedSettings", [&json](const ContentInfo& info) { json = info.localData; });
    // Nothing was handed over, so the shipped settings stay.
    if (!json) return;
    // This changes the shared config in place. The handler holds copied values, so the segment
    // must be chosen and applied again afterwards.
    SegmentedSettingsConfig::LoadedData().FromJSON(*json);
    segmentedSettingsHandler->ApplySettings();
}

void SegmentedSettingsRenderingProvider::OnLateUpdate() {
    RenderSettings& drawing = Application::Current().Get<Display>().GetRenderer().settings;
    if (!drawing.shadows || !CurrentFramerateBias() || !Handler().LoadedSettings()) return;
    // The bias can push the product over 1, hence the clamp. A ratio of 0.5 with a bias of 1 and
    // distances 20 and 50 gives 35.
    const float share =
        std::clamp(GetZoomRatio(currentZoom) * CurrentFramerateBias()->shadowBias, 0.0f, 1.0f);
    drawing.shadowDistance =
        std::lerp(Handler().GetSettings<float>(SegmentedSettingsKeys::SHADOW_DISTANCE_MIN),
                  Handler().GetSettings<float>(SegmentedSettingsKeys::SHADOW_DISTANCE_MAX), share);
}

}  // namespace Velmora
