#pragma once

#include <memory>

#include "features/tutorials/tutorial_messages.h"
#include "ui/views/view_ids.h"

namespace Velmora {

// Answers the requests of steps that wait for a time or for a view. It keeps one request of each kind.
class TutorialWaits : public Tracked {
public:
    void WaitForDelay(const WaitForDelayRequest& request);
    void WaitForViewOpened(const WaitForViewOpenedRequest& request);  // at once if one of them is open
    void WaitForViewClosed(const WaitForViewClosedRequest& request);
    void Drop();  // none of them is answered

    bool IsDelayRunning() const { return delayRequest != nullptr; }
    // No view that comes by itself takes so long.
    bool IsViewLeftToPlayer() const { return openedRequest && secondsWithoutView > 3; }
    void Update(double seconds);

private:
    void Subscribe();
    void OnViewOpened(ViewId view);
    void OnViewClosed(ViewId view);

    std::shared_ptr<const WaitForDelayRequest> delayRequest;
    std::shared_ptr<const WaitForViewOpenedRequest> openedRequest;
    std::shared_ptr<const WaitForViewClosedRequest> closedRequest;
    double delayTimer = 0, secondsWithoutView = 0;
    bool isSubscribed = false;
};

}  // namespace Velmora
