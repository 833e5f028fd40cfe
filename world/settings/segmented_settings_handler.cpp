#include "world/settings/segmented_settings_handler.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/base/enum.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "world/settings/settings_provider.h"

namespace Velmora {

using enum SegmentedSettingsKeys;

std::string SegmentedSettingsHandler::PropertyInfo::ToString() const {
    return std::visit([this](const auto& typed) { return Format("{0}: {1}", key, typed); }, value);
}

void SegmentedSettingsHandler::LogWrongType(SegmentedSettingsKeys key, std::string_view type) {
    DebugTools::LogError("Trying to access Segmented settings named '{0}' with type {1}", EnumName(key),
                         type);
}

void SegmentedSettingsHandler::ApplySettings() {
    loadedSettings = SettingsProvider::GetDeviceSpecificSettings();
    if (!loadedSettings) return;
    for (auto& [key, value] : properties) {
        if (std::holds_alternative<bool>(value)) value = loadedSettings->GetBoolProperty(key);
        if (std::holds_alternative<int>(value)) value = loadedSettings->GetIntProperty(key);
        if (std::holds_alternative<float>(value)) value = loadedSettings->GetFloatProperty(key);
        if (std::holds_alternative<std::string>(value)) value = loadedSettings->GetStringProperty(key);
    }
    RenderSettings& drawing = Application::Current().Get<Display>().GetRenderer().settings;
    drawing.bloom = GetSettings<bool>(ENABLE_BLOOM);
    drawing.colorGrading = GetSettings<bool>(ENABLE_COLOR_GRADING);
    const auto quality = std::ranges::find(drawing.qualityLevels, GetSettings<std::string>(QUALITY_SETTING));
    if (quality != drawing.qualityLevels.end())
        drawing.qualityLevel = static_cast<int>(quality - drawing.qualityLevels.begin());
}

void SegmentedSettingsHandler::ApplyPostProcessingChanges(Camera& camera) const {
    camera.settings.bloom = GetSettings<bool>(ENABLE_BLOOM);
    camera.settings.colorGrading = GetSettings<bool>(ENABLE_COLOR_GRADING);
}

}  // namespace Velmora
