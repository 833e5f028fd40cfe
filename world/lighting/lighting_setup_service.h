#pragma once

#include <limits>
#include <vector>

#include "core/services/service_communicator_behaviour.h"

namespace Velmora {

class LightingSetupProvider;
class Sunlight;

// Scenes that lie on top of each other each bring their lights. Only those of one are on: of the scene that
// came first, unless another one asks for an earlier place.
class LightingSetupService
    : public ServiceCommunicatorBehaviour<LightingSetupService, LightingSetupProvider> {
public:
    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override {}
    void OnRegister(LightingSetupProvider&) override { SelectActiveSetup(); }
    void OnUnregister(LightingSetupProvider&) override { SelectActiveSetup(); }
    void SelectActiveSetup();

    Ref<LightingSetupProvider> activeSetup;
};

// The lights on and below its object.
class LightingSetupProvider : public ProviderFor<LightingSetupService, LightingSetupProvider> {
public:
    int Priority() const override { return std::min(queueIndex, manualQueueIndex); }
    void SetLightStatus(bool enable);

    void OnCreated() override;

    static void Describe(Description& provider);

    int manualQueueIndex = std::numeric_limits<int>::max();

private:
    int queueIndex = 0;
    std::vector<Ref<Sunlight>> lights;
};

}  // namespace Velmora
