#pragma once

#include "core/messaging/message_owner.h"
#include "world/gameplay/gameplay_service.h"

namespace Velmora {

// A provider that loads and saves through the gameplay host, and has a communicator of its own.
class BoardProvider : public GameplayServiceProvider, public MessageOwner {
public:
    int Priority() const override { return 0; }
    bool ReceiveGameplayMessage(const GameplayMessage&) override { return false; }

    std::string OwnerName() const override { return Name(); }
    Transform* OwnerTransform() override { return &GetTransform(); }

    void BeforeCreated() override {
        SetupCommunicatorCallback();
        Communicator().ApplyCallbacks();
    }
    void BeforeUpdate() override { ProcessMessages(); }
    void AfterDestroyed() override {
        CommunicatorCleanUp();
        GameplayServiceProvider::AfterDestroyed();
    }

protected:
    virtual void SetupCommunicatorCallback() = 0;
};

}  // namespace Velmora
