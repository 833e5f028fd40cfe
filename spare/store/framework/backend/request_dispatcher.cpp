/*
 * Queues requests and sends them from a routine that lives only while there is something to send.
 * Enqueue merges a new request into a queued one where it can, splits what is left and starts the
 * routine if none is running. SendQueue then takes requests from the front until the queue is
 * empty. The pause flag, the id counter and the RequestSent event are shared by all dispatchers of
 * the application, while the queue and the time of the last request belong to each dispatcher.
 */
#include "spare/store/framework/backend/request_dispatcher.h"

#include "spare/store/framework/framework_routine_runner.h"

namespace Velmora {

namespace {

struct AllDispatchers {
    Event<std::uint32_t> requestSent;
    bool isPaused = false;
    std::uint32_t nextId = 0;
};

AllDispatchers& All() {
    return Application::Current().Get<AllDispatchers>();
}

double Now() {
    return Application::Current().GetClock().RealTime();
}

}  // namespace

BaseRequestContainer::BaseRequestContainer() {
    // The largest value is never given out: when the counter reaches 4294967295 it restarts, so
    // the next ids are 0 and 1. Ids can therefore repeat after a full round.
    if (All().nextId == std::numeric_limits<std::uint32_t>::max()) All().nextId = 0;
    id = All().nextId++;
}

// Counts as if a request had just been sent, so the first one also waits for the minimum interval.
BaseRequestDispatcher::BaseRequestDispatcher() : lastRequestTime(Now()) {
    MessageRelay::Register<DispatcherEvents, SaveEvent>(*this);
}

Event<std::uint32_t>& BaseRequestDispatcher::RequestSent() {
    return All().requestSent;
}

bool BaseRequestDispatcher::IsPaused() {
    return All().isPaused;
}

std::vector<std::uint32_t> BaseRequestDispatcher::Enqueue(Container newRequest, bool force) {
    if (IsPaused() && !force) return {};
    if (!newRequest) {
        FrameworkDebugTools::LogError("Trying to queue null request! Ignoring this queue attempt.");
        return {};
    }
    std::vector<Container> requests;
    if (newRequest->IsUpdateable()) {
        BaseRequestContainer* queued = FindRequestToMergeInto(*newRequest);
        // False from UpdateRequest means the queued request took everything, so the new one is
        // dropped and the caller follows the queued id.
        if (queued && !UpdateRequest(*queued, *newRequest)) return {queued->Id()};
        requests = SplitRequest(*newRequest);
    }
    // The request itself goes before the parts split from it, and the returned ids have the same
    // order.
    requests.insert(requests.begin(), std::move(newRequest));

    std::vector<std::uint32_t> ids;
    for (Container& request : requests) {
        ids.push_back(request->Id());
        requestQueue.push_back(std::move(request));
    }
    if (!updateRoutine.IsRunning()) updateRoutine = FrameworkRoutineRunner::RunRoutine(SendQueue());
    return ids;
}

// Only the last one of its kind: merged into an earlier one, a new value could be overwritten by an old one.
BaseRequestContainer* BaseRequestDispatcher::FindRequestToMergeInto(
    const BaseRequestContainer& newRequest) const {
    for (auto queued = requestQueue.rbegin(); queued != requestQueue.rend(); ++queued) {
        if ((*queued)->Equals(newRequest)) return (*queued)->IsUpdateable() ? queued->get() : nullptr;
    }
    return nullptr;
}

Routine BaseRequestDispatcher::SendQueue() {
    // Requests added before the next frame can still be merged, as nothing is sent until then.
    co_await NextFrame();
    while (!requestQueue.empty()) {
        if (Now() - lastRequestTime > MinSecondsBetweenRequests()) {
            const Container request = std::move(requestQueue.front());
            requestQueue.pop_front();
            lastRequestTime = Now();
            // The request has already left the queue, so one for which Guard returns false is
            // neither retried nor reported as sent.
            if (Guard("sending a request", [&] { request->Dispatch(); })) RequestSent()(request->Id());
        }
        co_await Seconds(MinSecondsBetweenUpdates());
    }
}

void BaseRequestDispatcher::HandleMessage(RelayMessage message, const RelayData&) {
    if (message == DispatcherEvents::ClearQueue) {
        requestQueue.clear();
        lastRequestTime = Now();
    } else if (message == SaveEvent::Pause || message == SaveEvent::Resume) {
        // Pausing only affects Enqueue; requests that are already queued are still sent.
        All().isPaused = message == SaveEvent::Pause;
    }
}

}  // namespace Velmora
