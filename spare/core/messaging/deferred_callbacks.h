#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "core/messaging/message_communicator.h"

namespace Velmora {

// Callbacks of a communicator that begin and end together, with the next ApplyCallbacks:
//
//   DeferredCallbacks callbacks(Communicator());
//   callbacks.AddCallback<RentCollected>([this](const RentCollected& rent) { money += rent.amount; });
//   callbacks.RemoveCallback<RentLost>();
//   callbacks.ApplyCallbacks();
//
// A second callback for a type replaces the first at once, also for messages that wait to be handled. These
// types mustn't be added to the communicator itself as well.
class DeferredCallbacks {
public:
    explicit DeferredCallbacks(MessageCommunicator& communicator) : communicator(communicator) {}

    template <class T>
    void AddCallback(std::function<void(T&)> callback) {
        std::shared_ptr<Entry>& entry = entries[&TypeOf<T>()];
        if (!entry) entry = std::make_shared<EntryFor<T>>();
        static_cast<EntryFor<T>&>(*entry).callback = std::move(callback);
        Move(entry, callbackToUnregister, callbackToRegister);
    }
    // What has arrived already is still handled.
    template <class T>
    void RemoveCallback() {
        const auto found = entries.find(&TypeOf<T>());
        if (found != entries.end()) Move(found->second, callbackToRegister, callbackToUnregister);
    }
    template <class T>
    bool HasCallback() const {
        return entries.contains(&TypeOf<T>());
    }

    // Removes all but those that were added since the last ApplyCallbacks.
    void ClearCallbacks();
    void ApplyCallbacks();

private:
    struct Entry {
        virtual ~Entry() = default;
        virtual void Register(MessageCommunicator& communicator, const std::shared_ptr<Entry>& self) = 0;
        virtual void Unregister(MessageCommunicator& communicator) = 0;
    };
    template <class T>
    struct EntryFor final : Entry {
        void Register(MessageCommunicator& communicator, const std::shared_ptr<Entry>& self) override {
            communicator.AddCallback<T>([self](T& message) {
                const auto current = static_cast<EntryFor&>(*self).callback;  // it may replace itself
                if (current) current(message);
            });
        }
        void Unregister(MessageCommunicator& communicator) override { communicator.RemoveCallback<T>(); }

        std::function<void(T&)> callback;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;

    static void Move(const std::shared_ptr<Entry>& entry, Entries& from, Entries& to);

    MessageCommunicator& communicator;
    std::map<const Type*, std::shared_ptr<Entry>> entries;
    Entries callbackToRegister;
    Entries callbackToUnregister;
};

}  // namespace Velmora
