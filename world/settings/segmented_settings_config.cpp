/*
 * Looks up, checks, loads and replaces the table of segments. The config is fetched from the
 * assets on first use, checked, and then kept with the application, so everyone who calls
 * LoadedData shares one object. FromJSON swaps the content of such an object in place. The lookups
 * trust that Validate has passed, because they use a key's position as the index of its value.
 */
#include "world/settings/segmented_settings_config.h"

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/base/format.h"
#include "engine/scene/json.h"

namespace Velmora {

// --- properties ---

template <class T>
void PropertyTable<T>::Validate() const {
    // This has to hold before a lookup: with two keys and one value, the second key would read
    // past the end of the values.
    if (keys.size() != values.size()) {
        throw ArgumentError(
            Format("There are {0} keys and {1} values after deserialization. Make sure that both keys and "
                   "values are of the same length.",
                   keys.size(), values.size()));
    }
    // Each key is searched for only among those before it; find gives back key itself when there
    // is no earlier one. In A, B, A the third finds the first and throws.
    for (auto key = keys.begin(); key != keys.end(); ++key) {
        if (std::find(keys.begin(), key, *key) != key) throw ArgumentError("'" + *key + "' is there twice");
    }
}

template <class T>
void PropertyTable<T>::Describe(Description& table) {
    using Self = PropertyTable;
    table.Add<&Self::keys, &Self::values>();
}

namespace {

template <class T>
T Get(const PropertyTable<T>& table, std::string_view id, std::string_view otherwise) {
    const auto found = std::ranges::find(table.keys, id);
    // The offset in keys is the index in values: with keys A, B and values 1, 2, the ID B has
    // offset 1 and gives 2.
    if (found != table.keys.end()) return table.values[found - table.keys.begin()];
    DebugTools::LogError("[SegmentSettings] - Failed to find property with ID: {0}, returning {1}", id,
                         otherwise);
    // The result is the type's default value; the parameter otherwise only words the log.
    return T();
}

}  // namespace

bool SegmentSettings::GetBoolProperty(std::string_view id) const {
    return Get(boolProperties, id, "false");
}
int SegmentSettings::GetIntProperty(std::string_view id) const {
    return Get(intProperties, id, "0");
}
float SegmentSettings::GetFloatProperty(std::string_view id) const {
    return Get(floatProperties, id, "0.0f");
}
std::string SegmentSettings::GetStringProperty(std::string_view id) const {
    return Get(stringProperties, id, "empty string");
}

void SegmentSettings::Validate() const {
    boolProperties.Validate();
    intProperties.Validate();
    floatProperties.Validate();
    stringProperties.Validate();
}

// --- the asset ---

SegmentedSettingsConfig& SegmentedSettingsConfig::LoadedData() {
    struct Slot {
        std::shared_ptr<SegmentedSettingsConfig> config;
    };
    // A reference into the application's slot, so the assignment below fills the slot itself.
    // Later calls skip loading and checking.
    auto& config = Application::Current().Get<Slot>().config;
    if (!config) {
        auto loaded =
            Application::Current().Get<Assets>().Get<SegmentedSettingsConfig>("SegmentedSettingsConfig");
        // Checked before it is stored: when this throws, the slot stays empty and the next call
        // tries again.
        loaded->Validate();
        config = std::move(loaded);
    }
    return *config;
}

// Covers the editor and default settings too, so a broken table there refuses the whole config
// even though no segment uses it.
void SegmentedSettingsConfig::Validate() const {
    editorSettings.Validate();
    defaultSettings.Validate();
    for (const auto& segment : androidSegmentedSettingsData) segment.settings.Validate();
    for (const auto& segment : iosSegmentedSettingsData) segment.settings.Validate();
}

std::string SegmentedSettingsConfig::ToJSON() const {
    return WriteJson(*this);
}

void SegmentedSettingsConfig::FromJSON(std::string_view text) {
    // Reading and checking work on a copy, and the move into this object comes last. An exception
    // from any step before it leaves the settings in force untouched.
    SegmentedSettingsConfig next = *this;
    ReadJson(text, next);
    next.Validate();
    if (next.androidSegmentedSettingsData.empty()) throw ArgumentError("The settings have no segment");
    *this = std::move(next);
}

void SegmentSettings::Describe(Description& settings) {
    using Self = SegmentSettings;
    settings
        .Add<&Self::boolProperties, &Self::intProperties, &Self::floatProperties, &Self::stringProperties>();
}

template <class TVersion>
void DeviceRequirements<TVersion>::Describe(Description& requirements) {
    using Self = DeviceRequirements;
    requirements.Add<&Self::minimumMemorySize, &Self::lowestSupportedGPURank, &Self::supportedAndroidVersions,
                     &Self::supportedIOSVersions, &Self::supportedOSVersion>();
}

template <class TVersion>
void DeviceSegment<TVersion>::Describe(Description& segment) {
    using Self = DeviceSegment;
    segment.Add<&Self::name, &Self::deviceRequirements, &Self::settings>();
}

void SegmentedSettingsConfig::Describe(Description& config) {
    using Self = SegmentedSettingsConfig;
    config.Add<&Self::editorSettings, &Self::defaultSettings, &Self::androidSegmentedSettingsData,
               &Self::iosSegmentedSettingsData>();
}

}  // namespace Velmora
