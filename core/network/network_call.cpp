/*
 * Carries out web requests as routines and reports what went wrong as text. Run sends the request,
 * waits until the call is done and gives the body to the reader; an error of the call and a
 * std::exception from the reader both reach onFailure in a NetworkErrorResponse. LogRequest is
 * separate from this and broadcasts a NetworkLog in developer builds.
 */
#include "core/network/network_call.h"

#include "core/messaging/message_service.h"
#include "engine/app/application.h"
#include "engine/base/format.h"

namespace Velmora {

void NetworkLog::Initialize(std::string_view newLogTag, RequestDirection newDirection,
                            std::string_view newUrl, std::string_view newData) {
    logTag = newLogTag;
    direction = newDirection;
    url = newUrl;
    data = newData;
}

std::string NetworkLog::ToShortString() const {
    // Shows only what follows the last slash of the address. Without a slash rfind gives npos,
    // adding one wraps around to zero, and the whole address is shown.
    return Format("{0} .../{1} with data: {2}", direction == RequestDirection::Send ? "Send" : "Receive",
                  url.substr(url.rfind('/') + 1), data);
}

void NetworkCall::LogRequest(std::string_view logTag, RequestDirection direction, std::string_view url,
                             std::string_view data) {
#if VELMORA_DEVELOPER
    const auto log = Message::Create<NetworkLog>();
    log->Initialize(logTag, direction, url, data);
    Bus().Broadcast(log);
#endif
}

std::string NetworkCall::ErrorDescription(const std::exception& exception, std::string_view url,
                                          std::string_view body) {
    return Format(
        "Exception when parsing message for {0}.\nData received: {1}\nException: {2}\nStackTrace: \n", url,
        body, exception.what());
}

// Takes its arguments by value, because the routine goes on after its caller has returned and
// references might not last that long.
Routine NetworkCall::Run(WebRequest request, ReadBody read, OnFailure onFailure) {
    const std::shared_ptr<WebCall> call = Application::Current().Get<Web>().Send(request);
    co_await Until([call] { return call->IsDone(); });
    NetworkErrorResponse response{call->Error()};
    if (!call->HasFailed()) {
        try {
            read(call->Body());
        } catch (const std::exception& exception) {
            response.error = ErrorDescription(exception, request.address, call->Body());
        }
    }
    if (!response.error.empty()) SafeInvoke(onFailure, response);
}

}  // namespace Velmora
