#pragma once

#include "core/services/service_communicator_behaviour.h"
#include "features/citizens/wishes/peep_thought_service_provider.h"

namespace Velmora {

// Loads what the citizens' wishes need and passes messages on to their provider.
class PeepThoughtService final
    : public ServiceCommunicatorBehaviour<PeepThoughtService, PeepThoughtServiceProvider> {
public:
    PeepThoughtServiceProvider& Provider() const;

private:
    void SetupCommunicatorCallback() override;
    void BeginLoading();
    Routine RefreshCurrencyInNextFrame();

    UniqueId unregisteredBuilding;  // the last one that was taken off its lot
};

}  // namespace Velmora
