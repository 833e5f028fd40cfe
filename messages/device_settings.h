#pragma once

#include <memory>

#include "core/messaging/message.h"

namespace Velmora {

// What the kind of device allows.
struct ISegmentedSettings {
    virtual ~ISegmentedSettings() = default;
    virtual int MaxBuildingLod() const = 0;  // the finest level of detail to show: 0 is the finest there is
};

class ISegmentedSettingsUser {
public:
    virtual ~ISegmentedSettingsUser() = default;
    virtual void SetMaxLod(int maxLod) = 0;
};

struct SegmentedSettingsResponse : ResponseMessage {
    std::shared_ptr<const ISegmentedSettings> settings;
};
struct RequestSegmentedSettings : RequestMessageFor<SegmentedSettingsResponse> {};

}  // namespace Velmora
