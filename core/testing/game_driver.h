#pragma once

#include <source_location>

#include "core/messaging/message_service.h"
#include "core/testing/spy.h"
#include "engine/testing/expect_log.h"

namespace Velmora {

// How a test moves the current application and talks to it: the base of TestGame and PlayedGame.
class GameDriver {
public:
    void Step(int frames = 1, double seconds = 1.0 / 60) {
        for (int i = 0; i < frames; ++i) Application::Current().Step(seconds);
    }
    // Throws when the condition still doesn't hold after so many seconds of the game.
    void StepUntil(const std::function<bool()>& condition, double mostSeconds = 10,
                   std::source_location caller = std::source_location::current()) {
        if (Application::Current().StepUntil(condition, static_cast<int>(mostSeconds * 60))) return;
        throw StateError(Format("{0}:{1}: waited in vain", caller.file_name(), caller.line()));
    }

    // These only send; the message arrives with the next Step.
    template <class T>
    void Send(T message) {
        Bus().Send(std::move(message));
    }
    template <class T>
    void Broadcast(T message) {
        Bus().Broadcast(std::move(message));
    }

    // Sends a request and steps until its response is there: game.Ask(WealthRequest{.city = city}).wealth
    template <class TRequest>
    typename TRequest::Response Ask(TRequest request, double mostSeconds = 10,
                                    std::source_location caller = std::source_location::current()) {
        Spy<typename TRequest::Response> responses;
        responses.Send(std::move(request));
        StepUntil([&] { return responses.Heard(); }, mostSeconds, caller);
        return responses.Last();
    }

    ManualTime& Time() { return static_cast<ManualTime&>(Application::Current().GetClock().Source()); }
};

}  // namespace Velmora
