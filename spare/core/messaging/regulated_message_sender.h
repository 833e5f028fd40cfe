#pragma once

#include "core/messaging/message_communicator.h"
#include "engine/app/application.h"

namespace Velmora {

// Sends a message of one kind at most once an interval, for what changes all the time, such as the camera:
//
//   moves.Create();
//   moves.NextMessage()->position = position;  // the latest counts
//   moves.TrySend();
//
// What comes too early isn't sent later by itself: try again. The first interval begins with the sender.
template <std::derived_from<Message> TMessage>
class RegulatedMessageSender {
public:
    static constexpr double DefaultCooldown = 0.1;  // seconds of real time

    explicit RegulatedMessageSender(MessageCommunicator& communicator, double cooldown = DefaultCooldown)
        : communicator(communicator), cooldown(cooldown), timeMark(Now()) {}

    void Create() {
        if (!nextMessage) nextMessage = Message::Create<TMessage>();
    }
    const std::shared_ptr<TMessage>& NextMessage() const { return nextMessage; }

    bool TrySend() {
        if (Now() - timeMark < cooldown) return false;
        Create();
        const auto message = std::exchange(nextMessage, nullptr);
        timeMark = Now();
        if constexpr (std::is_base_of_v<BroadcastMessage, TMessage>)
            communicator.Broadcast(message);
        else
            communicator.Send(message);
        return true;
    }

private:
    static double Now() { return Application::Current().GetClock().RealTime(); }

    MessageCommunicator& communicator;
    const double cooldown;
    double timeMark;
    std::shared_ptr<TMessage> nextMessage;
};

}  // namespace Velmora
