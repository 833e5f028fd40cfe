#pragma once

#include "core/messaging/message_owner.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// A component with a communicator: views, widgets, controllers. Subscribe in one place:
//
//   void WealthCounter::SetupCommunicatorCallback() { On(&WealthCounter::OnWealthChanged); }
//
// It is subscribed before its OnCreated and handles its messages before each OnUpdate.
class CommunicatorBehaviour : public Component, public MessageOwner {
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
