#pragma once

#include "core/debug/debug_menu_page.h"
#include "core/messaging/message_service.h"

namespace Velmora {

// A page that talks on the bus, from the moment it is put into the menu. What it hears waits until it calls
// BehaviourUpdate, usually when it is drawn.
template <class T>
class CommunicatorDebugPage : public DebugMenuPageOf<T>, public Tracked, public MessageOwner {
public:
    using DebugMenuPageOf<T>::DebugMenuPageOf;
    ~CommunicatorDebugPage() override { CommunicatorCleanUp(); }

    std::string OwnerName() const override {
        return "CommunicatorDebugPage<" + std::string(TypeName<T>()) + ">";
    }
    void SetParent(std::shared_ptr<DebugMenuPage> newParent) override {
        DebugMenuPageOf<T>::SetParent(std::move(newParent));
        Subscribe();
    }
    void BehaviourUpdate() {
        Subscribe();
        ProcessMessages();
    }

protected:
    virtual void SetupCommunicatorCallback() = 0;

private:
    // Not in the constructor, where the subclass isn't there yet. A hard restart replaces the bus.
    void Subscribe() {
        if (bus) return;
        bus = MessageService::Instance();
        SetupCommunicatorCallback();
    }

    Ref<MessageService> bus;
};

}  // namespace Velmora
