#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "core/analytics/analytics_event.h"
#include "engine/device/backend_client.h"

namespace Velmora {

using FailureBackendErrorCallbackHandler = std::function<void(const BackendError&)>;

// A question to the backend on its way through the queue. It is asked again when it fails, up to the limit
// that the login has set; only then its sender hears of the failure.
class BaseBackendRequest : public std::enable_shared_from_this<BaseBackendRequest> {
public:
    virtual ~BaseBackendRequest() = default;

    // The sender wants no answer any more, not even one that is on its way.
    void Cancel() { isCancelled = true; }
    bool IsCancelled() const { return isCancelled; }
    // A failure is nothing unusual: it goes straight to the sender, without a word in the log.
    void ExpectFailure() { isFailureExpected = true; }

protected:
    friend class BackendRequestManager;
    BaseBackendRequest(std::string name, FailureBackendErrorCallbackHandler onFailure);

    virtual void Dispatch() = 0;
    void OnFailure(const BackendError& error);

private:
    std::string FailureText(const BackendError& error) const;

    const std::string name;
    const std::string requestGuid;
    const FailureBackendErrorCallbackHandler onFailureCallback;
    int currentRetryCount = 0;
    bool isCancelled = false;
    bool isFailureExpected = false;
};

template <class TResult>
class BackendRequest : public BaseBackendRequest {
public:
    using OnSuccess = std::function<void(const TResult&)>;
    using Endpoint = std::function<void(OnSuccess, FailureBackendErrorCallbackHandler)>;

    BackendRequest(std::string name, Endpoint endpoint, OnSuccess onSuccess,
                   FailureBackendErrorCallbackHandler onFailure = {})
        : BaseBackendRequest(std::move(name), std::move(onFailure)),
          endpoint(std::move(endpoint)),
          onSuccess(std::move(onSuccess)) {}

private:
    void Dispatch() override {
        const auto self = std::static_pointer_cast<BackendRequest>(shared_from_this());
        endpoint(
            [self](const TResult& result) {
                if (!self->IsCancelled() && self->onSuccess) self->onSuccess(result);
            },
            [self](const BackendError& error) {
                if (!self->IsCancelled()) self->OnFailure(error);
            });
    }

    const Endpoint endpoint;
    const OnSuccess onSuccess;
};

// Nearly all questions to the backend go through here, one at a time with a pause after each:
//
//   BackendRequestManager::Instance().Queue<BackendTexts>(
//       "GetTitleData",
//       [keys](auto... callbacks) { BackendClient::Current().GetTitleData(keys, callbacks...); },
//       [self = Ref(this)](const BackendTexts& texts) { if (self) self->OnTitleData(texts); });
class BackendRequestManager {
public:
    static constexpr int MILLISECONDS_BETWEEN_REQUESTS = 800;

    BackendRequestManager();
    static BackendRequestManager& Instance() { return Application::Current().Get<BackendRequestManager>(); }

    // The first one in an idle queue sets off at once.
    void QueueRequest(std::shared_ptr<BaseBackendRequest> request);
    template <class TResult, class... Arguments>
    std::shared_ptr<BaseBackendRequest> Queue(Arguments&&... arguments) {
        auto request = std::make_shared<BackendRequest<TResult>>(std::forward<Arguments>(arguments)...);
        QueueRequest(request);
        return request;
    }
    void ClearQueue();

    int MaxRetryCount() const { return maxRetryCount; }
    void SetMaxRetryCount(int count) { maxRetryCount = count; }

private:
    void DispatchNext();

    std::deque<std::shared_ptr<BaseBackendRequest>> requestsQueue;
    double nextDispatch = 0;  // in real time
    int maxRetryCount = 0;
};

struct AnalyticsBackendError : AnalyticsEvent {
    explicit AnalyticsBackendError(const BackendError& error)
        : AnalyticsEvent("backendError", {{"backendError", ToString(error.error)},
                                          {"backendErrorMessage", error.errorMessage}}) {}
};

}  // namespace Velmora
