/*
 * Holds back the reply to a waiting step until its condition comes true. Update polls for the
 * delay and the opened view, while a closed view is reported by the view manager's event. A newer
 * request takes the place of an older one of its kind, which then gets no reply.
 */
#include "features/tutorials/tutorial_waits.h"

#include <ranges>

#include "core/messaging/message_service.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

bool Names(std::string_view viewNames, ViewId view) {
    return std::ranges::any_of(std::views::split(viewNames, '|'), [view](const auto name) {
        return ViewIdOf(std::string_view(name.begin(), name.end())) == view;
    });
}

template <class TRequest>
void Answer(std::shared_ptr<const TRequest>& request) {
    // The field is emptied before the reply goes out, so a new request made in response is not
    // wiped. The temporary pointer keeps the old request alive until the call ends.
    Bus().Reply(*std::exchange(request, nullptr), typename TRequest::Response{});
}

}  // namespace

void TutorialWaits::WaitForDelay(const WaitForDelayRequest& request) {
    delayRequest = Keep(request);
    delayTimer = request.delay;
}

void TutorialWaits::Update(double seconds) {
    secondsWithoutView += seconds;
    if (openedRequest && place.IsOpen()) Answer(openedRequest);
    if (delayRequest && (delayTimer -= seconds) <= 0) Answer(delayRequest);
}

void TutorialWaits::WaitForViewOpened(const WaitForViewOpenedRequest& request) {
    place.MoveTo(request.viewName);
    openedRequest = Keep(request);
    secondsWithoutView = 0;
}

void TutorialWaits::WaitForViewClosed(const WaitForViewClosedRequest& request) {
    if (!std::exchange(isSubscribed, true))
        ViewManager::Instance().onViewClosed.Add(this, &TutorialWaits::OnViewClosed);
    closedRequest = Keep(request);
}

void TutorialWaits::Drop() {
    delayRequest = nullptr;
    openedRequest = nullptr;
    closedRequest = nullptr;
}

void TutorialWaits::OnViewClosed(ViewId view) {
    if (closedRequest && Names(closedRequest->viewName, view)) Answer(closedRequest);
}

}  // namespace Velmora
