/*
 * Keeps the auction clock by subtracting paused seconds from the real time. A pause is open while
 * pauseReference is set; RefreshPauseAccumulation opens or closes it after a change of flags.
 * Paused at 100 and resumed at 130, the clock reads 120 at 150.
 */
#include "features/auction/auction_house_time_tracker.h"

#include "core/time/time_service.h"

namespace Velmora {

std::uint64_t AuctionHouseTimeTracker::GetCurrentTimestamp() const {
    return static_cast<std::uint64_t>(TimeService::UtcNowEpochSeconds() - GetPauseAccumulation());
}

std::int64_t AuctionHouseTimeTracker::GetPauseAccumulation() const {
    return pauseAccumulation + (pauseReference ? TimeService::UtcNowEpochSeconds() - *pauseReference : 0);
}

void AuctionHouseTimeTracker::Set(TimeTrackerStatus flag, bool isOn) {
    if (flag == Enabled && !isOn) {
        timeTrackerStatus = Nothing;
        return ClearPauseAccumulation();
    }
    isOn ? Add(timeTrackerStatus, flag) : Remove(timeTrackerStatus, flag);
    RefreshPauseAccumulation();
}

void AuctionHouseTimeTracker::ClearPauseAccumulation() {
    pauseReference.reset();
    pauseAccumulation = 0;
    // A pause still in force starts counting again from now.
    RefreshPauseAccumulation();
}

void AuctionHouseTimeTracker::RefreshPauseAccumulation() {
    if (!IsPaused()) {
        // The running pause must be added before its reference is reset.
        pauseAccumulation = GetPauseAccumulation();
        pauseReference.reset();
    } else if (!pauseReference) {
        pauseReference = TimeService::UtcNowEpochSeconds();
    }
}

}  // namespace Velmora
