#include "spare/store/framework/message_relay.h"

#include "core/util/lists.h"
#include "core/util/safe_invoke.h"

namespace Velmora {

void MessageRelay::Register(IMessageObserver& observer, const Type& type) {
    MessageRelay& relay = Instance();
    std::vector<Subscription>& list = relay.registeredObservers[&type];
    std::erase_if(list, [](const Subscription& subscription) { return !subscription.life; });
    const Subscription subscription{&observer, &observer.life};
    if (!Contains(list, subscription)) return list.push_back(subscription);
    SafeInvoke(
        relay.logWarning,
        Format("Attempted to register {0} to Messages of type {1} more than once. Observers can only be "
               "registered to a specific type once.",
               TypeNameOf(observer), type.Name()));
}

void MessageRelay::Unregister(IMessageObserver& observer, const Type& type) {
    if (!IsInstanceActive()) return;
    std::erase(Instance().registeredObservers[&type], Subscription{&observer, &observer.life});
}

void MessageRelay::UnregisterFromAll(IMessageObserver& observer) {
    if (!IsInstanceActive()) return;
    for (const auto& [type, list] : Instance().registeredObservers) Unregister(observer, *type);
}

void MessageRelay::Dispatch(RelayMessage message, RelayData data) {
    MessageRelay& relay = Instance();
    relay.messages.push_back({message, std::move(data)});
    if (std::exchange(relay.processingMessagess, true)) return;
    const AtScopeEnd idle([&] { relay.processingMessagess = false; });
    while (!relay.messages.empty() && relay.IsInitialized()) {
        const MessageData next = std::move(relay.messages.front());
        relay.messages.pop_front();
        relay.Deliver(next);
    }
}

void MessageRelay::Deliver(const MessageData& next) {
    const std::vector<Subscription>& list = registeredObservers[next.message.type];
    const std::vector<Subscription> activeObservers = list;
    for (const Subscription& subscription : activeObservers) {
        if (subscription.life && Contains(list, subscription))
            subscription.observer->HandleMessage(next.message, next.data);
    }
}

void MessageRelay::SetDebugFunctions(std::function<void(const std::string&)> logWarning) {
    Instance().logWarning = std::move(logWarning);
}

}  // namespace Velmora
