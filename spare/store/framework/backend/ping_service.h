#pragma once

#include <functional>
#include <string>

#include "engine/device/device_service.h"
#include "engine/device/stand_in.h"

namespace Velmora {

// Finds out whether an address can be reached. One that can't gives no answer.
class PingService : public DeviceService<PingService> {
public:
    static std::unique_ptr<PingService> MakeDefault();
    virtual void Ping(const std::string& address, std::function<void()> finished) = 0;
};

// Goes with the local backend, which is always there: nothing leaves the device.
class LocalPingService : public PingService, public StandIn {
public:
    void Ping(const std::string& address, std::function<void()> finished) override {
        Record("Ping " + address);
        if (!address.empty()) Answer(std::move(finished));
    }
};

inline std::unique_ptr<PingService> PingService::MakeDefault() {
    return std::make_unique<LocalPingService>();
}

}  // namespace Velmora
