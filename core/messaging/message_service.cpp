/*
 * Takes messages from communicators and hands each to the receivers registered under its id. A
 * message first goes to a provider; LocalMessageServiceProvider gives it back through AddMessage,
 * where it waits in the inbox for OnUpdate or, if synchronous, is handled in the same call or by
 * the synchronous loop already running further out. Receiver lists are shared pointers, and a list
 * that is held elsewhere is copied before it changes, so handlers may subscribe and unsubscribe
 * while a message is being delivered.
 */
#include "core/messaging/message_service.h"

#include "core/log/debug_tools.h"
#include "engine/base/guard.h"

namespace Velmora {

namespace {
class DefaultOwner : public Tracked, public MessageOwner {
public:
    std::string OwnerName() const override { return "MessageServiceDefaultCommunicator"; }
};
}  // namespace

MessageCommunicator& MessageService::DefaultCommunicator() {
    return Application::Current().Get<DefaultOwner>().Communicator();
}

void MessageService::ReceiveMessage(const std::shared_ptr<Message>& message) {
    MessageServiceProvider* provider = GetFirstValidProvider();
    if (!provider) {
        DebugTools::LogException<Error>(
            "Message {0} cannot be treated, Messaging Service doesn't have active providers at this state.",
            message->GetType().Name());
        return;
    }
    provider->ReceiveMessage(*this, message);
}

void MessageService::AddMessage(const std::shared_ptr<Message>& message) {
    if (!message->IsSynchronous()) {
        inbox.push_back(message);
        return;
    }
    // Queued even when nothing else is running, so that a message sent by a handler takes its turn
    // behind those already waiting instead of nesting inside that handler.
    synchronous.push_back(message);
    if (isProcessingSynchronous) return;  // the outermost call takes care of it
    isProcessingSynchronous = true;
    // Lowers the flag on every way out. Were it left raised after an exception, later synchronous
    // messages would be queued with no loop to handle them.
    AtScopeEnd done([this] { isProcessingSynchronous = false; });
    while (!synchronous.empty()) {
        const std::shared_ptr<Message> next = std::move(synchronous.front());
        synchronous.pop_front();
        ProcessMessage(next);
    }
}

void MessageService::OnUpdate() {
    FetchParkedMessages();
    // Empties the inbox before the loop: what handlers add to it meanwhile waits for the next
    // update, so two objects that keep answering each other can't hold up this one.
    const std::vector<std::shared_ptr<Message>> batch = std::exchange(inbox, {});
    for (const auto& message : batch) ProcessMessage(message);
}

void MessageService::FetchParkedMessages() {
    std::vector<std::pair<Ref<MessageCommunicator>, std::shared_ptr<Message>>> messages;
    {
        auto& parked = Application::Current().Get<ParkedMessages>();
        // Held only for the swap, so that Forward runs without the lock and other threads wait no
        // longer than that.
        std::lock_guard guard(parked.lock);
        messages.swap(parked.messages);
    }
    for (auto& [sender, message] : messages) {
        if (sender) sender->Forward(std::move(message));
    }
}

void MessageService::ProcessMessage(const std::shared_ptr<Message>& message) {
    const auto found = receivers.find(message->MessageID());
    if (found == receivers.end() || found->second->empty()) return WarnOfUnheard(*message);
    const std::shared_ptr<const Receivers> all = found->second;  // a change meanwhile makes a list of its own
    for (const Ref<MessageCommunicator>& receiver : *all) {
        // The list may be older than the latest changes, so a receiver that an earlier handler of
        // this same message destroyed is passed over here.
        if (!receiver || receiver->OwnerIsGone()) continue;
        // Inside the loop, so that an exception from one receiver doesn't keep the message from
        // the others.
        try {
            receiver->Receive(message);
        } catch (const std::exception& error) {
            DebugTools::LogError(
                "Message Service - an exception occured inside a ProcessMessage {0}: {1} \n {2}",
                message->MessageID(), error.what(), MessageCommunicator::RouteOf(*message, receiver));
        } catch (...) {
            ReportCaughtError("callback", MessageCommunicator::RouteOf(*message, receiver));
        }
    }
}

void MessageService::WarnOfUnheard(const Message& message) {
#if VELMORA_DEVELOPER
    if (!message.Envelope().isTargeted || std::ranges::count(unheard, &message.GetType()) > 0) return;
    unheard.push_back(&message.GetType());
    DEV_LOG_WARNING(Format("Nobody receives {0}", message.GetType().Name()));
#endif
}

bool MessageService::HasReceiver(const Message& message) const {
    const auto found = receivers.find(message.MessageID());
    return found != receivers.end() && !found->second->empty();
}

bool MessageService::IsReceiver(MessageId id, MessageCommunicator& communicator) const {
    const auto found = receivers.find(id);
    return found != receivers.end() && std::ranges::count(*found->second, Ref(&communicator)) > 0;
}

void MessageService::AddReceiver(MessageId id, MessageCommunicator& communicator) {
    std::shared_ptr<Receivers>& list = receivers[id];
    if (!list) list = std::make_shared<Receivers>();
    // The communicator must have stored its callback before it registers, or at throws
    // std::out_of_range.
    const auto& callback = *communicator.callbacks.at(id);
    // Receivers whose owner is gone don't count, so a targeted message can get a new receiver
    // before the old entry has been removed.
    const bool isTaken = std::any_of(list->begin(), list->end(), [](const auto& receiver) {
        return receiver && !receiver->OwnerIsGone();
    });
    if (callback.targeted && isTaken) {
        DebugTools::LogException<CannotRegisterCommunicatorException>(
            "'{0}' -> {1}: Another communicator is already registered on this message !!!!",
            communicator.Owner().OwnerName(), callback.type->Name());
        return;
    }
    // A count above one means that somebody, such as ProcessMessage, still holds this list. Adding
    // to it could reallocate the vector in the middle of that loop, so the newcomer goes into a
    // copy.
    if (list.use_count() > 1) list = std::make_shared<Receivers>(*list);
    list->push_back(&communicator);
}

void MessageService::RemoveReceiver(MessageId id, MessageCommunicator& communicator) {
    const auto found = receivers.find(id);
    if (found == receivers.end()) return;
    std::shared_ptr<Receivers>& list = found->second;
    if (list.use_count() > 1) list = std::make_shared<Receivers>(*list);
    std::erase(*list, Ref(&communicator));
    // Each communicator has ids of its own for responses, which would pile up.
    if (list->empty() && static_cast<std::uint32_t>(id) != 0) receivers.erase(found);
}

std::size_t MessageService::RegistrationCount() const {
    std::size_t count = 0;
    for (const auto& [id, list] : receivers) count += list->size();
    return count;
}

}  // namespace Velmora
