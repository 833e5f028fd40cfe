#pragma once

#include "core/messaging/message_owner.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// A component that talks on the bus: views, widgets, controllers. Name what it hears in one place:
//
//   void WealthCounter::SetupCommunicatorCallback() { On(&WealthCounter::OnWealthChanged); }
//
// A subclass that has hooks of its own calls the ones here first.
class CommunicatorBehaviour : public Component, public MessageOwner {
public:
    std::string OwnerName() const override { return Name(); }
    Transform* OwnerTransform() override { return &GetTransform(); }

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

protected:
    virtual void SetupCommunicatorCallback() = 0;
};

}  // namespace Velmora
