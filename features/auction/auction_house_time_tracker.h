#pragma once

#include <optional>

#include "engine/base/flags.h"
#include "messages/auction_time.h"

namespace Velmora {

enum class TimeTrackerStatus {
    Nothing = 0,
    Enabled = 1,  // without it nothing pauses the clock
    AutoPauseEnabled = 2,
    ManualPauseActive = 4,
    AutoPauseActive = 8,
    AutoPauseCueOn = 16,
    InBackground = 32,
};
template <>
inline constexpr bool isFlags<TimeTrackerStatus> = true;

// The game's clock less the pauses since it was enabled.
class AuctionHouseTimeTracker final : public IAuctionHouseTimeTracker {
    using enum TimeTrackerStatus;

public:
    bool IsPaused() const override {
        return IsManualPauseActive() || IsAutoPauseActive() || Has(Enabled | InBackground);
    }
    std::uint64_t GetCurrentTimestamp() const override;

    bool IsEnabled() const { return Has(Enabled); }
    bool IsAutoPauseEnabled() const { return Has(Enabled | AutoPauseEnabled); }
    bool IsManualPauseActive() const { return Has(Enabled | ManualPauseActive); }
    bool IsAutoPauseActive() const { return Has(Enabled | AutoPauseEnabled | AutoPauseActive); }
    bool IsAutoPauseCueOn() const { return Has(AutoPauseCueOn); }

    void Set(TimeTrackerStatus flag, bool isOn);  // switching Enabled off clears everything
    void ClearPauseAccumulation();                // catches up with the game's clock

    std::int64_t GetPauseAccumulation() const;  // with the running pause
    std::int64_t ClosedPauseAccumulation() const { return pauseAccumulation; }
    const std::optional<std::int64_t>& PauseReference() const { return pauseReference; }

private:
    bool Has(TimeTrackerStatus flags) const { return HasBoth(timeTrackerStatus, flags); }
    void RefreshPauseAccumulation();

    TimeTrackerStatus timeTrackerStatus = Nothing;
    std::optional<std::int64_t> pauseReference;  // when the running pause began
    std::int64_t pauseAccumulation = 0;
};

}  // namespace Velmora
