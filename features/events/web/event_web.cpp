/*
 * Asks the web service for events or, if the address is empty, the local one, whose JSON answer
 * Reader turns into the same typed response.
 */
#include "features/events/web/event_web.h"

#include "core/time/time_service.h"
#include "features/events/web/local_event_service.h"

namespace Velmora {

namespace EventWeb {

// Text and callbacks are taken by value, since the routine is suspended at co_await and the
// caller's temporaries may be gone when it resumes.
Routine AskLocally(std::string endpoint, std::string body, std::function<void(const std::string&)> onAnswer,
                   NetworkCall::OnFailure onFailure) {
    auto& service = Application::Current().Get<LocalEventService>();
    co_await RealSeconds(service.delay);
    std::string answer;
    try {
        answer = service.Answer(endpoint, body, TimeService::UtcNowTime());
        // Inside the try, so that an answer Reader can't parse also ends in onFailure, with its
        // text for the description.
        onAnswer(answer);
    } catch (const std::exception& exception) {
        onFailure({NetworkCall::ErrorDescription(exception, endpoint, answer)});
    }
}

Routine GetEvents(const std::string& address, NetworkCall::OnSuccess<GetEventsResponse> onSuccess,
                  NetworkCall::OnFailure onFailure) {
    if (address.empty()) return AskLocally(GetEventsResponse::Endpoint, "", Reader(onSuccess), onFailure);
    return NetworkCall::Get<GetEventsResponse>(address + GetEventsResponse::Endpoint, REQUEST_TIMEOUT,
                                               onSuccess, onFailure);
}

}  // namespace EventWeb

}  // namespace Velmora
