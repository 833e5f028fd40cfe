#pragma once

#include <optional>

#include "core/analytics/analytics_event.h"
#include "world/settings/segmented_settings_config.h"

namespace Velmora {

// The ranking table doesn't know this device's graphics processor.
struct AnalyticsUnknownGPU : AnalyticsEvent {
    explicit AnalyticsUnknownGPU(std::string name)
        : AnalyticsEvent("unknownGPU", {{"unknownGPUName", std::move(name)}}) {}
};

namespace SettingsProvider {

// Those of the first segment whose requirements the device meets, or else of the last one. Nothing without
// any segment. An unknown graphics processor passes, and is reported once.
std::optional<SegmentSettings> GetDeviceSpecificSettings();

// The name of the segment that was chosen last; the first question chooses it. Empty without any segment.
const std::string& SegmentInForce();

}  // namespace SettingsProvider

}  // namespace Velmora
