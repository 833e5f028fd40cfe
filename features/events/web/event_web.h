#pragma once

#include "core/network/network_call.h"
#include "features/events/web/event_calls.h"

namespace Velmora {

// Calls of the event web service, as routines that end with one of their two callbacks. Without an address the
// local service answers.
namespace EventWeb {

inline constexpr int REQUEST_TIMEOUT = 5;  // seconds, for the list; the other calls get the usual time

Routine AskLocally(std::string endpoint, std::string body, std::function<void(const std::string&)> onAnswer,
                   NetworkCall::OnFailure onFailure);

template <class Response>
auto Reader(NetworkCall::OnSuccess<Response> onSuccess) {
    return [onSuccess = std::move(onSuccess)](const std::string& body) {
        Response response;
        ReadJson(body, response);
        onSuccess(response);
    };
}

Routine GetEvents(const std::string& address, NetworkCall::OnSuccess<GetEventsResponse> onSuccess,
                  NetworkCall::OnFailure onFailure);

template <class Request>
Routine Post(const std::string& address, const Request& request,
             NetworkCall::OnSuccess<typename Request::Response> onSuccess, NetworkCall::OnFailure onFailure) {
    if (address.empty())
        return AskLocally(Request::Endpoint, WriteJson(request), Reader(onSuccess), onFailure);
    return NetworkCall::Post<typename Request::Response>(address + Request::Endpoint, request, onSuccess,
                                                         onFailure);
}

}  // namespace EventWeb

}  // namespace Velmora
