#pragma once

#include <any>
#include <deque>
#include <functional>
#include <map>
#include <vector>

#include "spare/store/framework/singleton.h"

namespace Velmora {

// A value of any enumeration:  if (message == DatabaseEvent::LocalLoadComplete) ...
struct RelayMessage {
    template <class Enum>
        requires std::is_enum_v<Enum>
    RelayMessage(Enum value) : type(&TypeOf<Enum>()), value(static_cast<int>(value)) {}
    auto operator<=>(const RelayMessage&) const = default;

    const Type* type;
    int value;
};
using RelayData = std::vector<std::any>;

enum class SaveEvent { ServiceLoadComplete, LocalLoadComplete, NewGamesLoadComplete, Pause, Resume };
enum class CoreMessages { CloseGame };  // with the reason, as a text for the player

// An observer that is freed hears nothing more, whether it has unregistered or not.
class IMessageObserver {
public:
    virtual ~IMessageObserver() = default;
    virtual void HandleMessage(RelayMessage message, const RelayData& data) = 0;

private:
    friend class MessageRelay;
    Tracked life;
};

// The framework's own channel, apart from the game's bus. Observers subscribe to whole enumerations. A message
// is delivered inside Dispatch; one that is dispatched meanwhile waits until the first has reached everybody.
//
//   MessageRelay::Register<DatabaseEvent>(*this);
//   MessageRelay::Dispatch(DatabaseEvent::LocalLoadComplete, {true});
class MessageRelay : public BaseSingleton<MessageRelay> {
public:
    template <class... Enums>
        requires(sizeof...(Enums) > 0 && (std::is_enum_v<Enums> && ...))
    static void Register(IMessageObserver& observer) {
        (Register(observer, TypeOf<Enums>()), ...);
    }
    // Without a type: from all.
    template <class... Enums>
        requires(std::is_enum_v<Enums> && ...)
    static void Unregister(IMessageObserver& observer) {
        if (sizeof...(Enums) == 0) UnregisterFromAll(observer);
        (Unregister(observer, TypeOf<Enums>()), ...);
    }
    static void Register(IMessageObserver& observer, const Type& type);
    static void Unregister(IMessageObserver& observer, const Type& type);
    static void UnregisterFromAll(IMessageObserver& observer);

    // An observer's exception leaves the call; what is still queued goes out with the next message.
    static void Dispatch(RelayMessage message, RelayData data = {});

    // Where misuse is reported; nowhere at first.
    static void SetDebugFunctions(std::function<void(const std::string&)> logWarning);

private:
    struct MessageData {
        RelayMessage message;
        RelayData data;
    };
    struct Subscription {
        IMessageObserver* observer;
        Ref<Tracked> life;
        bool operator==(const Subscription&) const = default;
    };
    void Deliver(const MessageData& next);

    std::map<const Type*, std::vector<Subscription>> registeredObservers;
    std::deque<MessageData> messages;
    bool processingMessagess = false;
    std::function<void(const std::string&)> logWarning;
};

}  // namespace Velmora
