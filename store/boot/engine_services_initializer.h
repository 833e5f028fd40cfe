#pragma once

#include "engine/device/device_service.h"
#include "engine/device/stand_in.h"
#include "engine/scene/component.h"

namespace Velmora {

// What a platform wants started before its shop and its ads are used. Nobody waits for it.
class OnlineServices : public DeviceService<OnlineServices> {
public:
    static std::unique_ptr<OnlineServices> MakeDefault();
    virtual void Initialize(const std::string& environmentName) = 0;
};

class LocalOnlineServices : public OnlineServices, public StandIn {
public:
    void Initialize(const std::string& environmentName) override { Record("Initialize " + environmentName); }
};

class EngineServicesInitializer : public Component {
public:
    void OnCreated() override;
};

}  // namespace Velmora
