#pragma once

#include "core/messaging/message_owner.h"
#include "engine/base/guard.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// Any kind of component, with a communicator. Subscribe in one place:
//
//   class WealthCounter : public CommunicatorBehaviour {
//       void SetupCommunicatorCallback() override { On(&WealthCounter::OnWealthChanged); }
//   };
//
// It is subscribed before its OnCreated and handles its messages before each OnUpdate. While it is disabled or
// hidden they wait.
template <class Base>
class WithCommunicator : public Base, public MessageOwner {
public:
    std::string OwnerName() const override { return this->Name(); }
    Transform* OwnerTransform() override { return &this->GetTransform(); }

    void BeforeCreated() override {
        Guard("SetupCommunicatorCallback", [this] { SetupCommunicatorCallback(); }, this->Name());
        Base::BeforeCreated();
    }
    void BeforeUpdate() override {
        Base::BeforeUpdate();
        ProcessMessages();
    }
    void AfterDestroyed() override {
        Base::AfterDestroyed();
        CommunicatorCleanUp();
    }

protected:
    virtual void SetupCommunicatorCallback() {}
};

// Widgets, controllers and whatever else has no base of its own.
using CommunicatorBehaviour = WithCommunicator<Component>;

}  // namespace Velmora
