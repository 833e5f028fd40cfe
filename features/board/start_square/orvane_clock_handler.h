#pragma once

#include "core/messaging/message_service.h"
#include "features/board/start_square/orvane_app_save.h"

namespace Velmora {

// Tells when a new day begins: when the player's clock shows a later date than the stored one. However many days have passed, that brings one reward.
class OrvaneClockHandler {
public:
    explicit OrvaneClockHandler(OrvaneProgress& progress) : progress(progress) {}

    static TimeSpan GetRemainingTime();
    void CheckForDayReset();
    void ResetDay();
    void HandleRewardClaimed();

private:
    OrvaneProgress& progress;
};

}  // namespace Velmora
