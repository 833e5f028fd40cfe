/*
 * Connects an owner to the bus in both directions. Forward hands a message to the bus or, from
 * another thread, parks it under a lock. Receive tells the owner, then handles a synchronous
 * message at once and puts others in the inbox, which ProcessAllMessages empties. Handle finds the
 * callback by the message's id.
 */
#include "core/messaging/message_communicator.h"

#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/base/guard.h"

namespace Velmora {

// An owner that isn't Tracked leaves ownerObject empty, and OwnerIsGone then answers false.
MessageCommunicator::MessageCommunicator(IMessageCommunicatorOwner& owner)
    : owner(owner),
      ownerObject(dynamic_cast<Tracked*>(&owner)),
      parked(Application::Current().Get<ParkedMessages>()) {}

MessageCommunicator::~MessageCommunicator() {
    CleanUp();
}

void MessageCommunicator::Add(MessageId id, std::unique_ptr<Callback> callback) {
    const Ref<MessageService> bus = MessageService::Instance();
    if (!bus) return;  // the game quits
    if (bus->IsReceiver(id, *this)) {
        DebugTools::LogError("{0} subscribes to {1} twice; the first handler stays", owner.OwnerName(),
                             callback->type->Name());
        return;
    }
    // Replaces a callback left from an earlier subscription: Remove leaves it in the map so that
    // messages in the inbox still find it.
    callbacks.insert_or_assign(id, std::move(callback));
    bus->AddReceiver(id, *this);
}

void MessageCommunicator::Remove(MessageId id) {
    if (const Ref<MessageService> bus = MessageService::ExistingInstance()) bus->RemoveReceiver(id, *this);
}

void MessageCommunicator::CleanUp() {
    const Ref<MessageService> bus = MessageService::ExistingInstance();
    if (!bus) return;
    for (const auto& [id, callback] : callbacks) bus->RemoveReceiver(id, *this);
}

void MessageCommunicator::Forward(std::shared_ptr<Message> message) {
    const Application* application = Application::TryCurrent();
    if (!application) return;
    if (!message || !message->HasEnvelope()) {
        DebugTools::LogError("{0} sends a message that wasn't made with Message::Create", owner.OwnerName());
        return;
    }
    if (application->IsMainThread()) {
        const Ref<MessageService> bus = MessageService::Instance();
        if (!bus) return;
        message->sender = this;
        bus->ReceiveMessage(message);
    } else {
        std::lock_guard guard(parked.lock);
        // The communicator goes along in the pair, because the sender is set only in the branch
        // for the main thread.
        parked.messages.emplace_back(this, std::move(message));
    }
}

void MessageCommunicator::Receive(const std::shared_ptr<Message>& message) {
    {
        // If MessageReceived leads to ProcessAllMessages, that call returns at once. The flag is
        // reset even when the owner throws.
        isReceiving = true;
        AtScopeEnd done([this] { isReceiving = false; });
        owner.MessageReceived();
    }
    // A synchronous message overtakes those waiting in the inbox, and an error in its callback
    // goes on to the caller.
    if (message->IsSynchronous()) {
        Handle(message);
    } else {
        inbox.push_back(message);
    }
}

void MessageCommunicator::ProcessAllMessages() {
    if (isReceiving) return;
    // The owner may die in a callback; then the rest of the batch goes with it.
    const Ref<MessageCommunicator> self = this;
    // Messages that arrive during the callbacks go to the emptied inbox and wait for the next
    // call, so a callback that sends to itself can't keep this loop running.
    std::vector<std::shared_ptr<Message>> batch = std::exchange(inbox, {});
    for (const auto& message : batch) {
        // The order matters: OwnerIsGone reads a member, which is allowed only while the
        // communicator itself lives.
        if (!self || OwnerIsGone()) return;
        try {
            Handle(message);
        } catch (...) {
            ReportCaughtError("callback", RouteOf(*message, self));
        }
    }
    // With new arrivals in the inbox there is no swap, as it would discard them.
    if (self && inbox.empty()) {  // keeps the memory for the next frame
        batch.clear();
        inbox.swap(batch);
    }
}

void MessageCommunicator::Handle(const std::shared_ptr<Message>& message) {
    const auto found = callbacks.find(message->MessageID());
    if (found == callbacks.end()) return;
    const std::shared_ptr<Callback> callback = found->second;  // it may replace itself
    callback->Invoke(*message);
}

// Static and based on a Ref, since the receiver may have died in the callback that failed. It is
// then called a destroyed owner, and its name isn't asked for.
std::string MessageCommunicator::RouteOf(const Message& message, const Ref<MessageCommunicator>& receiver) {
    const auto nameOf = [](const Ref<MessageCommunicator>& communicator) {
        return communicator && !communicator->OwnerIsGone() ? "<" + communicator->owner.OwnerName() + ">"
                                                            : "a (now destroyed) owner";
    };
    return Format("Message <{0}> from {1} to {2}", message.GetType().Name(), nameOf(message.Sender()),
                  nameOf(receiver));
}

}  // namespace Velmora
