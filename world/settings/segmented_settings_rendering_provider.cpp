#include "world/settings/segmented_settings_rendering_provider.h"

#include "engine/rendering/display.h"
#include "world/settings/settings_provider.h"

namespace Velmora {

void SegmentedSettingsHandler::ApplySettings() {
    const std::optional<SegmentSettings> settings = SettingsProvider::GetDeviceSpecificSettings();
    if (!settings) return;
    maxBuildingLod = settings->GetIntProperty("MaximumBuildingLOD");
    RenderSettings& drawing = Application::Current().Get<Display>().GetRenderer().settings;
    drawing.bloom = settings->GetBoolProperty("EnableBloom");
    drawing.colorGrading = settings->GetBoolProperty("EnableColorGrading");
    const auto quality =
        std::ranges::find(drawing.qualityLevels, settings->GetStringProperty("QualitySetting"));
    if (quality != drawing.qualityLevels.end())
        drawing.qualityLevel = static_cast<int>(quality - drawing.qualityLevels.begin());
}

void SegmentedSettingsRenderingProvider::OnCreated() {
    Register();
    segmentedSettingsHandler->ApplySettings();
}

void SegmentedSettingsRenderingProvider::OnSettingsRequested(const RequestSegmentedSettings& request) {
    const auto response = request.GetResponse();
    response->settings = segmentedSettingsHandler;
    Send(response);
}

}  // namespace Velmora
