#include "world/settings/settings_provider.h"

#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "world/settings/device_versions.h"
#include "world/settings/gpu_rankings.h"

namespace Velmora::SettingsProvider {

namespace {

int RankOf(const std::string& graphicsName, const GPURankings& rankings) {
    const auto found = rankings.find(graphicsName);
    if (found != rankings.end()) return found->second;
    AnalyticsMessage::Send(std::make_shared<AnalyticsUnknownGPU>(graphicsName));
    return 0;
}

template <class TVersion>
bool Fits(const DeviceRequirements<TVersion>& needed, const Device& device, int osVersion,
          const GPURankings& rankings) {
    const int highest = static_cast<int>(needed.supportedOSVersion);
    if (highest != 0 && osVersion > highest) return false;
    if (std::cmp_less(device.memoryMegabytes, needed.minimumMemorySize)) return false;
    return std::cmp_less_equal(RankOf(device.graphicsName, rankings), needed.lowestSupportedGPURank);
}

template <class TVersion>
std::optional<SegmentSettings> Choose(const std::vector<DeviceSegment<TVersion>>& segments,
                                      const Device& device, int osVersion, const GPURankings& rankings) {
    const DeviceSegment<TVersion>* chosen = nullptr;
    for (const DeviceSegment<TVersion>& segment : segments) {
        chosen = &segment;
        if (Fits(segment.deviceRequirements, device, osVersion, rankings)) break;
    }
    if (!chosen) return std::nullopt;
    SegmentSettings settings = chosen->settings;
    settings.segmentName = chosen->name;
    DEV_LOG(TypeOf<SegmentSettings>(), "Current device has been placed in segment: " + chosen->name,
            LogLevel::Verbose);
    return settings;
}

}  // namespace

std::optional<SegmentSettings> GetDeviceSpecificSettings() {
    Application& application = Application::Current();
    const Device& device = application.Get<Device>();
    const GPURankings rankings = ReadGPURankings(
        *application.Get<Assets>().Get<GPURankingsFile>("DefaultDatabase/AndroidGPURankingsData"));
    const SegmentedSettingsConfig& config = SegmentedSettingsConfig::LoadedData();
    if (device.platform == DevicePlatform::IPhone) {
        return Choose(config.iosSegmentedSettingsData, device,
                      OSVersionUtils::GetiOSVersion(device.operatingSystem), rankings);
    }
    return Choose(config.androidSegmentedSettingsData, device,
                  OSVersionUtils::GetAndroidOSVersion(device.operatingSystem), rankings);
}

}  // namespace Velmora::SettingsProvider
