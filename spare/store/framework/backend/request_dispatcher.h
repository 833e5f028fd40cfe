#pragma once

#include <deque>
#include <memory>

#include "engine/routine/routine.h"
#include "spare/store/framework/message_relay.h"

namespace Velmora {

enum class DispatcherEvents { ClearQueue };  // on the message relay

class BaseRequestContainer {
public:
    BaseRequestContainer();
    BaseRequestContainer(const BaseRequestContainer&) = delete;
    virtual ~BaseRequestContainer() = default;

    std::uint32_t Id() const { return id; }
    virtual bool IsUpdateable() const = 0;                             // later requests may be merged into it
    virtual bool Equals(const BaseRequestContainer& other) const = 0;  // of the same kind
    virtual void Dispatch() = 0;

private:
    std::uint32_t id;
};

// Sends requests one at a time, with a pause between two, and packs those that can be merged into as few as
// possible. SaveEvent::Pause makes all dispatchers refuse new requests until SaveEvent::Resume.
class BaseRequestDispatcher : public IMessageObserver {
public:
    using Container = std::unique_ptr<BaseRequestContainer>;

    BaseRequestDispatcher();
    ~BaseRequestDispatcher() override { updateRoutine.Stop(); }

    // Returns the ids under which the request's data will leave; none when it was refused.
    std::vector<std::uint32_t> Enqueue(Container newRequest, bool force = false);
    static Event<std::uint32_t>& RequestSent();
    static bool IsPaused();

    void HandleMessage(RelayMessage message, const RelayData& data) override;

protected:
    virtual double MinSecondsBetweenRequests() const = 0;
    virtual double MinSecondsBetweenUpdates() const = 0;
    // Takes what is too much out of the request and returns it as further ones.
    virtual std::vector<Container> SplitRequest(BaseRequestContainer& container) const = 0;
    // Moves what fits from the new request to the old one. Returns whether something is left.
    virtual bool UpdateRequest(BaseRequestContainer& oldRequest, BaseRequestContainer& newRequest) const = 0;

private:
    BaseRequestContainer* FindRequestToMergeInto(const BaseRequestContainer& newRequest) const;
    Routine SendQueue();

    std::deque<Container> requestQueue;
    double lastRequestTime;  // real time, which the device's clock can't set back
    RoutineHandle updateRoutine;
};

}  // namespace Velmora
