#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/guard.h"
#include "engine/base/ref.h"

namespace Velmora {

// Names one handler of one event, to take it off again.
using EventToken = std::uint64_t;

// Handlers run in the order in which they were added; the same one may be there twice. A call works on the
// handlers present when it began: one added meanwhile waits for the next call, one removed isn't called any
// more. An error in a handler is logged and the next one runs.
//
// A handler is tied to an owner and falls silent with it. Without an owner it lives as long as the event.
template <class... Arguments>
class Event {
public:
    using Handler = std::function<void(Arguments...)>;

    // Handlers belong to one event: a copy begins without any, an assignment changes nothing.
    Event() = default;
    Event(const Event&) {}
    Event& operator=(const Event&) { return *this; }

    EventToken Add(Handler handler) { return Insert(Ref<Tracked>(), false, std::move(handler)); }

    EventToken Add(Tracked* owner, Handler handler) { return Insert(Ref(owner), true, std::move(handler)); }

    // event.Add(this, &Shop::OnPaid): the usual form.
    template <class Owner, class Base>
        requires std::is_base_of_v<Base, Owner>
    EventToken Add(Owner* owner, void (Base::*method)(Arguments...)) {
        return Add(owner, [owner, method](Arguments... arguments) {
            (owner->*method)(std::forward<Arguments>(arguments)...);
        });
    }

    void Remove(EventToken token) {
        if (IsEmpty()) return;
        std::erase_if(Changeable(),
                      [&](const auto& entry) { return entry->token == token && Retire(*entry); });
    }

    void RemoveAll(const Tracked* owner) {
        if (IsEmpty()) return;
        const auto id = owner->InstanceId();
        std::erase_if(Changeable(),
                      [&](const auto& entry) { return entry->owner.InstanceId() == id && Retire(*entry); });
    }

    void Clear() {
        if (IsEmpty()) return;
        for (auto& entry : *handlers) Retire(*entry);
        handlers.reset();
    }

    bool IsEmpty() const { return !handlers || handlers->empty(); }

    void operator()(Arguments... arguments) const {
        if (IsEmpty()) return;
        const auto present = handlers;
        for (const auto& entry : *present) {
            if (entry->retired || (entry->owned && !entry->owner)) continue;
            Guard("event handler", [&] { entry->handler(arguments...); });
        }
    }

private:
    struct Entry {
        EventToken token;
        Ref<Tracked> owner;
        bool owned;
        Handler handler;
        bool retired = false;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;

    EventToken Insert(Ref<Tracked> owner, bool owned, Handler handler) {
        Entries& entries = Changeable();
        std::erase_if(entries, [](const auto& entry) { return entry->owned && !entry->owner; });
        entries.push_back(std::make_shared<Entry>(Entry{++lastToken, owner, owned, std::move(handler)}));
        return lastToken;
    }

    static bool Retire(Entry& entry) { return entry.retired = true; }

    // A call holds the list that it began with, so a change in the meantime goes to a copy.
    Entries& Changeable() {
        if (!handlers)
            handlers = std::make_shared<Entries>();
        else if (handlers.use_count() > 1)
            handlers = std::make_shared<Entries>(*handlers);
        return *handlers;
    }

    std::shared_ptr<Entries> handlers;  // none until the first is added
    EventToken lastToken = 0;
};

}  // namespace Velmora
