#pragma once

#include <optional>

#include "core/analytics/analytics_event.h"
#include "world/settings/segmented_settings_config.h"

namespace Velmora {

// The ranking table doesn't know this device's graphics processor.
class AnalyticsUnknownGPU : public IAnalyticsEvent {
public:
    explicit AnalyticsUnknownGPU(std::string name) : data{{"unknownGPUName", std::move(name)}} {}
    std::string Name() const override { return "unknownGPU"; }
    const std::vector<AnalyticsData>& Data() const override { return data; }

private:
    std::vector<AnalyticsData> data;
};

namespace SettingsProvider {

// Those of the first segment whose requirements the device meets, or else of the last one. Nothing without
// any segment. An unknown graphics processor passes, and is reported once.
std::optional<SegmentSettings> GetDeviceSpecificSettings();

}  // namespace SettingsProvider

}  // namespace Velmora
