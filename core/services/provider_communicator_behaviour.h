#pragma once

#include "core/messaging/message_owner.h"
#include "core/services/service_provider.h"

namespace Velmora {

// A provider with its own communicator. Name it as the base that ProviderFor builds on:
//
//   class BuffServiceProvider
//       : public ProviderFor<BuffService, BuffServiceProvider, ProviderCommunicatorBehaviour> {
//       void SetupCommunicatorCallback() override { On(&BuffServiceProvider::OnLevelReached); }
class ProviderCommunicatorBehaviour : public ServiceProviderBehaviour, public MessageOwner {
public:
    std::string OwnerName() const override { return Name(); }
    Transform* OwnerTransform() override { return &GetTransform(); }

    void BeforeCreated() override;
    void BeforeUpdate() override;
    void AfterDestroyed() override;

protected:
    virtual void SetupCommunicatorCallback() {}
};

}  // namespace Velmora
