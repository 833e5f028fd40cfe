#pragma once

#include <string>
#include <vector>

namespace Velmora {

class Description;

enum class AndroidAPIVersion {
    None = -1,
    Unknown = 0,
    Android_API21 = 21,
    Android_API22 = 22,
    Android_API23 = 23,
    Android_API24 = 24,
    Android_API25 = 25,
    Android_API26 = 26,
    Android_API27 = 27,
    Android_API28 = 28,
    Android_API29 = 29,
    Android_API30 = 30,
    Android_API31 = 31,
    Any = 9999
};
enum class iOSVersion {
    None = -1,
    Unknown = 0,
    iOS_7 = 7,
    iOS_8 = 8,
    iOS_9 = 9,
    iOS_10 = 10,
    iOS_11 = 11,
    iOS_12 = 12,
    iOS_13 = 13,
    iOS_14 = 14,
    iOS_15 = 15,
    Any = 9999
};

// Named values of one type. Texts list the names and the values apart, in the same order.
template <class T>
struct PropertyTable {
    std::vector<std::string> keys;
    std::vector<T> values;

    void Validate() const;  // throws when the two lists don't fit
    static void Describe(Description& table);
};

// What a kind of device is to show.
class SegmentSettings {
public:
    std::string segmentName;

    // A property that isn't there is logged and reads as false, 0 or an empty text.
    bool GetBoolProperty(std::string_view id) const;
    int GetIntProperty(std::string_view id) const;
    float GetFloatProperty(std::string_view id) const;
    std::string GetStringProperty(std::string_view id) const;

    void Validate() const;
    static void Describe(Description& settings);

    PropertyTable<bool> boolProperties;
    PropertyTable<int> intProperties;
    PropertyTable<float> floatProperties;
    PropertyTable<std::string> stringProperties;
};

template <class TVersion>
struct DeviceRequirements {
    std::uint32_t minimumMemorySize = 0;       // MB
    std::uint32_t lowestSupportedGPURank = 0;  // 1 is the best graphics processor; an unknown one has 0
    AndroidAPIVersion supportedAndroidVersions = AndroidAPIVersion::Any;  // these two are notes
    iOSVersion supportedIOSVersions = iOSVersion::Any;
    TVersion supportedOSVersion = TVersion::Any;  // the highest one admitted; Unknown admits all

    static void Describe(Description& requirements);
};

template <class TVersion>
struct DeviceSegment {
    std::string name;
    DeviceRequirements<TVersion> deviceRequirements;
    SegmentSettings settings;

    static void Describe(Description& segment);
};
using AndroidSegmentedSettings = DeviceSegment<AndroidAPIVersion>;
using IOSSegmentedSettings = DeviceSegment<iOSVersion>;

// The asset "SegmentedSettingsConfig": kinds of devices, the first that fits counts. The backend can replace
// it while the game runs.
class SegmentedSettingsConfig {
public:
    std::vector<AndroidSegmentedSettings> androidSegmentedSettingsData;
    std::vector<IOSSegmentedSettings> iosSegmentedSettingsData;

    static SegmentedSettingsConfig& LoadedData();  // of the running game

    std::string ToJSON() const;
    // Takes over what the text has. When it is broken or leaves no segment it throws and changes nothing.
    void FromJSON(std::string_view text);

    static void Describe(Description& config);

private:
    void Validate() const;

    SegmentSettings editorSettings, defaultSettings;  // only kept with the rest
};

}  // namespace Velmora
