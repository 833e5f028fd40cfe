#pragma once

#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"

namespace Velmora {

class VisualEffectServiceProvider;

// Only holds its providers: each of them listens for what it shows.
class VisualEffectService
    : public ServiceCommunicatorBehaviour<VisualEffectService, VisualEffectServiceProvider> {
private:
    void SetupCommunicatorCallback() override {}
};

class VisualEffectServiceProvider
    : public ProviderFor<VisualEffectService, VisualEffectServiceProvider, ProviderCommunicatorBehaviour> {
public:
    int Priority() const override { return 0; }
};

}  // namespace Velmora
