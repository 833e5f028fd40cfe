#pragma once

#include "core/messaging/message_owner.h"
#include "core/services/service_provider.h"

namespace Velmora {

// A provider that hears messages itself, on a line of its own. Name it as the base that ProviderFor builds
// on:
//
//   class BuffServiceProvider
//       : public ProviderFor<BuffService, BuffServiceProvider, ProviderCommunicatorBehaviour> {
//       void SetupCommunicatorCallback() override { On(&BuffServiceProvider::OnLevelReached); }
//
// A subclass that has hooks of its own calls the ones here, too.
class ProviderCommunicatorBehaviour : public ServiceProviderBehaviour, public MessageOwner {
public:
    std::string OwnerName() const override { return Name(); }
    Transform* OwnerTransform() override { return &GetTransform(); }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

protected:
    virtual void SetupCommunicatorCallback() {}
};

}  // namespace Velmora
