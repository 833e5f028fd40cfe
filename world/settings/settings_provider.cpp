/*
 * Finds the segment of settings that suits this device. The ranking table and the config are
 * loaded, the platform picks the list of segments and the reader of the OS version, and the
 * segments are tried in order against version, memory and graphics rank. The name of the result is
 * remembered with the application, so that SegmentInForce can answer without choosing again.
 */
#include "world/settings/settings_provider.h"

#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "world/settings/device_versions.h"
#include "world/settings/gpu_models.h"
#include "world/settings/gpu_rankings.h"

namespace Velmora::SettingsProvider {

namespace {

// The exact name goes first, then the part before " (": "Lame (driver 22.3)" becomes "Lame".
// Without a bracket, find gives npos and substr the whole name, so the second search fails like
// the first.
int RankOf(const std::string& graphicsName, const GPURankings& rankings) {
    auto found = rankings.find(graphicsName);
    // On desktops some drivers add their versions in brackets.
    if (found == rankings.end()) found = rankings.find(graphicsName.substr(0, graphicsName.find(" (")));
    if (found != rankings.end()) return found->second;
    AnalyticsMessage::Send(std::make_shared<AnalyticsUnknownGPU>(graphicsName));
    // 0 is never greater than a required rank, and the rank is the last check in Fits. An unknown
    // processor therefore ends the search at once, which keeps it to one report per choice.
    return 0;
}

void Log([[maybe_unused]] const std::string& message) {
    DEV_LOG(SettingsLogging::FormatForLog(message), LogLevel::Verbose);
}

// The order of the checks matters: RankOf may send a report, so it is only asked when version and
// memory already fit.
template <class TVersion>
bool Fits(const DeviceSegment<TVersion>& segment, const Device& device, int osVersion,
          const GPURankings& rankings) {
    const DeviceRequirements<TVersion>& needed = segment.deviceRequirements;
    const int highest = static_cast<int>(needed.supportedOSVersion);
    // Unknown is 0 and sets no limit. With a highest version of 21, 21 passes and 30 doesn't. A
    // version that couldn't be read counts as 0 and passes such a limit too.
    if (highest != 0 && osVersion > highest) {
        Log(Format("Device is not in Segment {0} because it does not meet the OS requirement : {1}",
                   segment.name, EnumName(needed.supportedOSVersion)));
    } else if (std::cmp_less(device.memoryMegabytes, needed.minimumMemorySize)) {
        Log(Format(
            "Device is not in Segment {0} because it does not meet the memory size requirement : {1}mb",
            segment.name, needed.minimumMemorySize));
    } else if (std::cmp_greater(RankOf(device.graphicsName, rankings), needed.lowestSupportedGPURank)) {
        Log("Device is not in Segment " + segment.name +
            " because it does not use one of the following GPUs: " +
            SettingsLogging::ConstructGPURequirementList(device.platform));
    } else {
        Log("Current device has been placed in segment: " + segment.name);
        return true;
    }
    return false;
}

template <class TVersion>
std::optional<SegmentSettings> Choose(const std::vector<DeviceSegment<TVersion>>& segments,
                                      const Device& device, int osVersion, const GPURankings& rankings) {
    const DeviceSegment<TVersion>* chosen = nullptr;
    for (const DeviceSegment<TVersion>& segment : segments) {
        // Set before the check, so when no segment fits, the loop ends with the last one chosen.
        chosen = &segment;
        if (Fits(segment, device, osVersion, rankings)) break;
    }
    if (!chosen) return std::nullopt;
    // A copy, so that the name is written to the result and not into the shared config.
    SegmentSettings settings = chosen->settings;
    settings.segmentName = chosen->name;
    Log("Loading " + chosen->name + " settings.");
    return settings;
}

struct ChosenSegment {
    // No value means that nothing was chosen yet; an empty text means that a choice found no
    // segment.
    std::optional<std::string> name;
};

std::optional<SegmentSettings> ChooseForDevice() {
    Application& application = Application::Current();
    const Device& device = application.Get<Device>();
    // Read anew for each choice, and used for iPhones as well as for all other devices.
    const GPURankings rankings = ReadGPURankings(
        *application.Get<Assets>().Get<GPURankingsFile>("DefaultDatabase/AndroidGPURankingsData"));
    const SegmentedSettingsConfig& config = SegmentedSettingsConfig::LoadedData();
    Log(Format("{0}, {1}, {2}mb", device.operatingSystem, device.graphicsName, device.memoryMegabytes));
    // Every other platform, desktops included, goes by the Android list.
    if (device.platform == DevicePlatform::IPhone) {
        return Choose(config.iosSegmentedSettingsData, device,
                      OSVersionUtils::GetiOSVersion(device.operatingSystem), rankings);
    }
    return Choose(config.androidSegmentedSettingsData, device,
                  OSVersionUtils::GetAndroidOSVersion(device.operatingSystem), rankings);
}

}  // namespace

std::optional<SegmentSettings> GetDeviceSpecificSettings() {
    std::optional<SegmentSettings> settings = ChooseForDevice();
    Application::Current().Get<ChosenSegment>().name = settings ? settings->segmentName : "";
    return settings;
}

const std::string& SegmentInForce() {
    std::optional<std::string>& name = Application::Current().Get<ChosenSegment>().name;
    // Called only for its effect: it fills the slot that name refers to, so the dereference below
    // has a value.
    if (!name) GetDeviceSpecificSettings();
    return *name;
}

}  // namespace Velmora::SettingsProvider
