#pragma once

#include "core/application/application_messages.h"
#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"

namespace Velmora {

class ApplicationMessageServiceProvider;

class ApplicationMessageService
    : public ServiceCommunicatorBehaviour<ApplicationMessageService, ApplicationMessageServiceProvider> {
    void SetupCommunicatorCallback() override {}
};

// Tells the game when the application is paused and when it goes on.
class ApplicationMessageServiceProvider
    : public ProviderFor<ApplicationMessageService, ApplicationMessageServiceProvider,
                         ProviderCommunicatorBehaviour> {
public:
    int Priority() const override { return 0; }
    void OnPauseChanged(bool isPaused) override;
};

}  // namespace Velmora
