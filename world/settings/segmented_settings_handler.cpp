/*
 * Carries the values of the chosen segment into typed properties and from there into the renderer
 * and the cameras. ApplySettings asks for the device's segment, fills every property and then sets
 * the drawing switches from them. It can run again after the table of segments was replaced.
 */
#include "world/settings/segmented_settings_handler.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/base/enum.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "world/settings/settings_provider.h"

namespace Velmora {

using enum SegmentedSettingsKeys;

namespace {

// Does nothing with a table of another type than the value's.
template <class T, class Value>
void Load(const PropertyTable<T>& table, const std::string& key, Value& value) {
    // ApplySettings offers each property all four tables. The type the variant holds picks the one
    // that counts, and assigning a T keeps that type for the next run.
    if (!std::holds_alternative<T>(value)) return;
    const auto found = std::ranges::find(table.keys, key);
    // A missing key resets the value to the default, so nothing from an earlier segment lingers.
    value = found == table.keys.end() ? T() : T(table.values[found - table.keys.begin()]);
    if (found == table.keys.end())
        DebugTools::LogError(
            "Key '{0}' was not found in the segmented settings, Add it in the SegmentedSettingsConfig object",
            key);
}

}  // namespace

std::string SegmentedSettingsHandler::PropertyInfo::ToString() const {
    return std::visit([this](const auto& typed) { return Format("{0}: {1}", key, typed); }, value);
}

void SegmentedSettingsHandler::LogWrongType(SegmentedSettingsKeys key, std::string_view type) {
    DebugTools::LogError("Trying to access Segmented settings named '{0}' with type {1}", EnumName(key),
                         type);
}

void SegmentedSettingsHandler::ApplySettings() {
    loadedSettings = SettingsProvider::GetDeviceSpecificSettings();
    // Without any segment the properties and the renderer keep what they had, but loadedSettings
    // is now empty.
    if (!loadedSettings) return;
    for (auto& [key, value] : properties) {
        Load(loadedSettings->boolProperties, key, value);
        Load(loadedSettings->intProperties, key, value);
        Load(loadedSettings->floatProperties, key, value);
        Load(loadedSettings->stringProperties, key, value);
    }
    RenderSettings& drawing = Application::Current().Get<Display>().GetRenderer().settings;
    drawing.bloom = GetSettings<bool>(ENABLE_BLOOM);
    drawing.colorGrading = GetSettings<bool>(ENABLE_COLOR_GRADING);
    // The setting names a level and the renderer wants its index: with levels Low and High, "High"
    // gives 1. An unknown name leaves the level as it is.
    const auto quality = std::ranges::find(drawing.qualityLevels, GetSettings<std::string>(QUALITY_SETTING));
    if (quality != drawing.qualityLevels.end())
        drawing.qualityLevel = static_cast<int>(quality - drawing.qualityLevels.begin());
}

void SegmentedSettingsHandler::ApplyPostProcessingChanges(Camera& camera) const {
    camera.settings.bloom = GetSettings<bool>(ENABLE_BLOOM);
    camera.settings.colorGrading = GetSettings<bool>(ENABLE_COLOR_GRADING);
}

}  // namespace Velmora
