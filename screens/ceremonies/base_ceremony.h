#pragma once

#include "core/messaging/message_owner.h"
#include "messages/ceremonies.h"

namespace Velmora {

// A ceremony draws nothing: at its start it sends the message that opens its view, and the view completes it.
// It is used once:
//
//   Send(EnqueueCeremony{.ceremony = std::make_shared<OrvaneCeremony>()});
//
// What it subscribes to when it starts is handled while it plays.
class BaseCeremony : public ICeremony,
                     public MessageOwner,
                     public std::enable_shared_from_this<BaseCeremony> {
public:
    CeremonyType::Enum GetCeremonyType() const final { return ceremonyType; }
    CeremonyStatus GetCeremonyStatus() const final { return currentStatus; }
    void StartCeremony() final;
    void UpdateCeremony() final;
    void CleanCeremony() final;
    void CompleteCeremony() final { SetStatus(CeremonyStatus::Complete); }
    void SetInputBlocker(Ref<IInputBlockerProxy> blocker) final { inputBlocker = blocker; }
    const Ref<IInputBlockerProxy>& GetInputBlocker() const { return inputBlocker; }

    std::string OwnerName() const override { return TypeNameOf(*this); }

protected:
    explicit BaseCeremony(CeremonyType::Enum type) : ceremonyType(type) {}

    virtual void OnStartCeremony() = 0;
    virtual void OnUpdateCeremony() {}  // in each frame until it is complete
    virtual void OnCleanCeremony() {}
    virtual void OnStatusChange(CeremonyStatus oldStatus) {}

private:
    void SetStatus(CeremonyStatus status);

    const CeremonyType::Enum ceremonyType;
    CeremonyStatus currentStatus = CeremonyStatus::Idle;
    Ref<IInputBlockerProxy> inputBlocker;
};

}  // namespace Velmora
