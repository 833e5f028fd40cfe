/*
 * Sends queued requests to the backend in order, with a pause between them, and puts failed ones
 * back in the queue. DispatchNext runs both when a request is queued and at the Deliveries step of
 * a frame, so waiting requests leave once the pause is over. A failed request returns through
 * QueueRequest with its retry count kept.
 */
#include "services/backend/requests/backend_request.h"

#include "core/analytics/analytics_message.h"
#include "core/log/debug_tools.h"
#include "engine/maths/random.h"

namespace Velmora {

BaseBackendRequest::BaseBackendRequest(std::string name, FailureBackendErrorCallbackHandler onFailure)
    : name(std::move(name)), requestGuid(SharedRandom().Guid()), onFailureCallback(std::move(onFailure)) {}

void BaseBackendRequest::OnFailure(const BackendError& error) {
    if (!isFailureExpected) {
        AnalyticsMessage::Send(std::make_shared<AnalyticsBackendError>(error));
        DebugTools::LogError(FailureText(error));
        BackendRequestManager& manager = BackendRequestManager::Instance();
        // With a limit of 2, the first and second failures queue it again at the end, and the
        // third reaches the sender: three attempts in all.
        if (++currentRetryCount <= manager.MaxRetryCount()) return manager.QueueRequest(shared_from_this());
    }
    if (onFailureCallback) onFailureCallback(error);
}

std::string BaseBackendRequest::FailureText(const BackendError& error) const {
    std::string text =
        Format("{0} with ID {1} failed! Details to follow in error body.\n", name, requestGuid);
    text += Format("  Error: {0}, {1}\n", error.error, error.errorMessage);
    for (const auto& [detail, lines] : error.errorDetails) {
        text += "    " + detail + "\n";
        for (const std::string& line : lines) text += "      " + line + "\n";
    }
    return text;
}

BackendRequestManager::BackendRequestManager() {
    Application::Current().At(FrameStep::Deliveries).Add([this] { DispatchNext(); });
}

void BackendRequestManager::QueueRequest(std::shared_ptr<BaseBackendRequest> request) {
    requestsQueue.push_back(std::move(request));
    DispatchNext();
}

void BackendRequestManager::ClearQueue() {
    requestsQueue.clear();
    // The next request needn't wait for the rest of a pause.
    nextDispatch = 0;
}

void BackendRequestManager::DispatchNext() {
    const double now = Application::Current().GetClock().RealTime();
    while (!requestsQueue.empty() && now >= nextDispatch) {
        const auto request = std::move(requestsQueue.front());
        requestsQueue.pop_front();
        // A cancelled request costs no pause.
        if (request->IsCancelled()) continue;
        // Set before Dispatch, since a request that fails at once calls back into DispatchNext,
        // which must find the pause begun.
        nextDispatch = now + MILLISECONDS_BETWEEN_REQUESTS / 1000.0;
        try {
            request->Dispatch();
        } catch (const std::exception& error) {
            request->OnFailure({.errorMessage = error.what()});
        }
    }
}

}  // namespace Velmora
