/*
 * Keeps the settings of the device's segment as a fixed table of typed properties, which callers
 * read by enum key. The enum's order ties each key to its entry, and the type an entry starts with
 * decides which type it can be read as.
 */
#pragma once

#include <array>
#include <optional>
#include <variant>

#include "messages/device_settings.h"
#include "world/settings/segmented_settings_config.h"

namespace Velmora {

class Camera;

// The numbers are indexes into properties, so a new key needs its entry at the same place there,
// and a larger array.
enum class SegmentedSettingsKeys {
    ENABLE_BLOOM,
    ENABLE_COLOR_GRADING,
    MAXIMUM_BUILDING_LOD,
    SHADOW_DISTANCE_MIN,
    SHADOW_DISTANCE_MAX,
    QUALITY_SETTING,
    // Not a setting: its number is 6, one past the last entry, so GetProperty throws
    // std::out_of_range for it.
    MAX
};

// The settings of this device's segment, put into force.
class SegmentedSettingsHandler : public ISegmentedSettings {
public:
    struct PropertyInfo {
        std::string key;
        std::variant<bool, int, float, std::string> value;

        std::string ToString() const;
    };

    void ApplySettings();
    void ApplyPostProcessingChanges(Camera& camera) const;
    const std::optional<SegmentSettings>& LoadedSettings() const { return loadedSettings; }
    const PropertyInfo& GetProperty(SegmentedSettingsKeys key) const {
        return properties.at(static_cast<int>(key));
    }
    int MaxBuildingLod() const override {
        return GetSettings<int>(SegmentedSettingsKeys::MAXIMUM_BUILDING_LOD);
    }

    // Another type than the setting's is logged and gives its default.
    template <class T>
    T GetSettings(SegmentedSettingsKeys key) const {
        const T* value = std::get_if<T>(&GetProperty(key).value);
        if (!value) LogWrongType(key, TypeName<T>());
        return value ? *value : T();
    }

private:
    static void LogWrongType(SegmentedSettingsKeys key, std::string_view type);

    // Empty until ApplySettings has found a segment.
    std::optional<SegmentSettings> loadedSettings;
    // The names must match the keys in the config's tables letter by letter. The starting values
    // fix the types: 0.0f makes a shadow distance a float, and a plain 0 would make it an int that
    // the float table never fills.
    std::array<PropertyInfo, 6> properties{{{"EnableBloom", false},
                                            {"EnableColorGrading", false},
                                            {"MaximumBuildingLOD", 0},
                                            {"ShadowDistance-Min", 0.0f},
                                            {"ShadowDistance-Max", 0.0f},
                                            {"QualitySetting", std::string()}}};
};

}  // namespace Velmora
