/*
 * Offers typed GET and POST requests with JSON answers, and the message that shows requests to
 * developers. Get and Post build a WebRequest and let Reader wrap the typed success callback into
 * a function of the plain body, so that Run needs no template and can stay in the source file. An
 * answer thus passes from Run through Reader to the caller, while failures go from Run to
 * onFailure.
 */
#pragma once

#include <functional>

#include "core/messaging/message.h"
#include "core/util/safe_invoke.h"
#include "engine/routine/routine.h"
#include "engine/scene/json.h"
#include "engine/web/web.h"

namespace Velmora {

// Holds either the error of the call itself or the description of an exception that came up while
// the body was read.
struct NetworkErrorResponse {
    std::string error;
};

enum class RequestDirection { Send, Receive };

// What was sent or received, for whoever shows requests to developers.
class NetworkLog : public BroadcastMessage {
public:
    // Fills the log after it is made, since it is created through Message::Create without
    // arguments. Until then the texts are empty and the direction is Send.
    void Initialize(std::string_view logTag, RequestDirection direction, std::string_view url,
                    std::string_view data);
    const std::string& LogTag() const { return logTag; }
    const std::string& Url() const { return url; }
    RequestDirection Direction() const { return direction; }
    const std::string& Data() const { return data; }
    std::string ToShortString() const;

private:
    std::string logTag, url, data;
    RequestDirection direction = RequestDirection::Send;
};

// One request to a web service that speaks JSON, as a routine. It ends by calling one of both callbacks, and
// neither when it is stopped. Answers and data are records with a Describe function.
//
//   StartRoutine(*this, NetworkCall::Get<EventList>(url, [this](const EventList& events) { ... },
//                                                   [this](const NetworkErrorResponse& response) { ... }));
class NetworkCall {
public:
    static constexpr int TIMEOUT_DEFAULT = 20;  // seconds

    template <class TSuccess>
    using OnSuccess = std::function<void(const TSuccess&)>;
    using OnFailure = std::function<void(const NetworkErrorResponse&)>;

    // Callers have to name TSuccess, because it can't be deduced from a lambda that must first be
    // converted to a std::function.
    template <class TSuccess>
    static Routine Get(std::string_view url, OnSuccess<TSuccess> onSuccess, OnFailure onFailure) {
        return Get<TSuccess>(url, TIMEOUT_DEFAULT, std::move(onSuccess), std::move(onFailure));
    }
    template <class TSuccess>
    static Routine Get(std::string_view url, int timeout, OnSuccess<TSuccess> onSuccess,
                       OnFailure onFailure) {
        // The address is copied into a string of its own, as the view needn't outlive this call
        // while the request does.
        return Run({.address = std::string(url), .timeout = timeout}, Reader(std::move(onSuccess)),
                   std::move(onFailure));
    }
    template <class TSuccess, class Data>
    static Routine Post(std::string_view url, const Data& data, OnSuccess<TSuccess> onSuccess,
                        OnFailure onFailure) {
        return Post<TSuccess>(url, data, TIMEOUT_DEFAULT, std::move(onSuccess), std::move(onFailure));
    }
    template <class TSuccess, class Data>
    static Routine Post(std::string_view url, const Data& data, int timeout, OnSuccess<TSuccess> onSuccess,
                        OnFailure onFailure) {
        // The data becomes text right here, before the routine waits for anything, so the caller
        // may drop or change it once Post has returned.
        return Run({.address = std::string(url),
                    .timeout = timeout,
                    .headers = {"Content-Type: application/json"},
                    .isPost = true,
                    .body = WriteJson(data)},
                   Reader(std::move(onSuccess)), std::move(onFailure));
    }

    // Only while developing.
    static void LogRequest(std::string_view logTag, RequestDirection direction, std::string_view url,
                           std::string_view data);
    static std::string ErrorDescription(const std::exception& exception, std::string_view url,
                                        std::string_view body);

private:
    using ReadBody = std::function<void(const std::string&)>;

    template <class TSuccess>
    static ReadBody Reader(OnSuccess<TSuccess> onSuccess) {
        // Reads into a fresh answer for each body. If ReadJson throws, the success callback is
        // skipped, and Run catches the exception and makes a failure of it.
        return [onSuccess = std::move(onSuccess)](const std::string& body) {
            TSuccess answer{};
            ReadJson(body, answer);
            SafeInvoke(onSuccess, answer);
        };
    }
    static Routine Run(WebRequest request, ReadBody read, OnFailure onFailure);
};

}  // namespace Velmora
