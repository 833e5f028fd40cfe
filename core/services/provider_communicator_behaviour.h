#pragma once

#include "core/messaging/communicator_behaviour.h"
#include "core/services/service_provider.h"

namespace Velmora {

// A provider with its own communicator. Name it as the base that ProviderFor builds on:
//
//   class BuffServiceProvider
//       : public ProviderFor<BuffService, BuffServiceProvider, ProviderCommunicatorBehaviour> {
//       void SetupCommunicatorCallback() override { On(&BuffServiceProvider::OnLevelReached); }
using ProviderCommunicatorBehaviour = WithCommunicator<ServiceProviderBehaviour>;

}  // namespace Velmora
