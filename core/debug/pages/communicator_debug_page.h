#pragma once

#include "core/debug/debug_menu_page.h"
#include "core/messaging/message_owner.h"

namespace Velmora {

// A page that talks on the bus. What it hears waits until it calls BehaviourUpdate, usually when it is drawn.
template <class T>
class CommunicatorDebugPage : public DebugMenuPageOf<T>, public Tracked, public MessageOwner {
public:
    using DebugMenuPageOf<T>::DebugMenuPageOf;
    ~CommunicatorDebugPage() override { CommunicatorCleanUp(); }

    std::string OwnerName() const override {
        return "CommunicatorDebugPage<" + std::string(TypeName<T>()) + ">";
    }
    void BehaviourUpdate() {
        if (!isSetUp) {
            isSetUp = true;
            SetupCommunicatorCallback();
            Communicator().ApplyCallbacks();
        }
        if (Communicator().HasMessage()) Communicator().ProcessAllMessages();
    }

protected:
    virtual void SetupCommunicatorCallback() = 0;

private:
    bool isSetUp = false;
};

}  // namespace Velmora
