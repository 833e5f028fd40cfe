#pragma once

#include <memory>

#include "features/tutorials/lesson_place.h"
#include "features/tutorials/tutorial_messages.h"
#include "ui/views/view_ids.h"

namespace Velmora {

// Answers the requests of steps that wait for a time or for a view. It keeps one request of each kind.
class TutorialWaits : public Tracked {
public:
    void WaitForDelay(const WaitForDelayRequest& request);
    void WaitForViewOpened(const WaitForViewOpenedRequest& request);  // until nothing covers one of them
    void WaitForViewClosed(const WaitForViewClosedRequest& request);
    void Drop();  // none of them is answered

    bool IsDelayRunning() const { return delayRequest != nullptr; }
    // No view that comes by itself takes so long, and another screen would have closed by now.
    bool IsViewLeftToPlayer() const {
        return openedRequest && secondsWithoutView > (place.IsCovered() ? 0.5 : 3);
    }
    LessonPlace& Place() { return place; }
    const LessonPlace& Place() const { return place; }
    void Update(double seconds);

private:
    void OnViewClosed(ViewId view);

    LessonPlace place;
    std::shared_ptr<const WaitForDelayRequest> delayRequest;
    std::shared_ptr<const WaitForViewOpenedRequest> openedRequest;
    std::shared_ptr<const WaitForViewClosedRequest> closedRequest;
    double delayTimer = 0, secondsWithoutView = 0;
    bool isSubscribed = false;
};

}  // namespace Velmora
