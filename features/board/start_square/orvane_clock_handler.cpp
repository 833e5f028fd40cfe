#include "features/board/start_square/orvane_clock_handler.h"

#include "core/time/time_service.h"
#include "messages/board_status.h"

namespace Velmora {

namespace {

DateTime Today() {
    return TimeService::CurrentTime().Date();
}

}  // namespace

TimeSpan OrvaneClockHandler::GetRemainingTime() {
    return Today().AddDays(1) - TimeService::CurrentTime();
}

void OrvaneClockHandler::CheckForDayReset() {
    if (!progress.date)
        progress.date = Today();
    else if (*progress.date < Today())
        ResetDay();
    else if (*progress.date > Today().AddDays(1))
        progress.date = Today();  // a clock that ran ahead was put right; one day is also a journey west
}

void OrvaneClockHandler::ResetDay() {
    progress.date = Today();
    progress.dayHasReset = true;
    Bus().Broadcast(OrvaneReset{});
}

void OrvaneClockHandler::HandleRewardClaimed() {
    progress.date = Today();
    progress.dayHasReset = false;
}

}  // namespace Velmora
