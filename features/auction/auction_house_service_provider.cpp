/*
 * Answers questions about the auction schedule locally, computing the slot from the clock on each
 * request instead of storing it. OnCreated fixes the moment from which slots are counted, and a
 * settings message supplies their length; both request handlers then go through FindSchedule.
 */
#include "features/auction/auction_house_service_provider.h"

#include "core/time/time_service.h"
#include "features/auction/auction_house_service.h"
#include "simulation/modules/auction/auction_settings_modules.h"

namespace Velmora {

void LocalAuctionHouseServiceProvider::OnCreated() {
    scheduleStartTime = TimeService::UtcNowEpochSeconds();
}

void LocalAuctionHouseServiceProvider::SetupCommunicatorCallback() {
    On<SendAuctionSettings>(
        [this](const SendAuctionSettings& message) { auctionSettings = message.settings; });
    On<AuctionAvailabilityRequest>([this](const AuctionAvailabilityRequest& request) {
        const AuctionScheduleTime slot = FindSchedule();
        Reply(request, {.status = slot.status, .nextSession = static_cast<std::int64_t>(slot.end)});
    });
    On<AuctionSlotTimestampsRequest>([this](const AuctionSlotTimestampsRequest& request) {
        const auto response = request.GetResponse();
        response->schedule = FindSchedule();
        Send(response);
    });
}

AuctionScheduleTime LocalAuctionHouseServiceProvider::FindSchedule() const {
    if (!auctionSettings) return {.status = AuctionServerStatus::NotAvailable};
    const std::int64_t duration = auctionSettings->AuctionDuration();
    const std::int64_t now = TimeService::UtcNowEpochSeconds();
    // The clock may have been turned back since, to before the first slot.
    const std::int64_t passed = duration ? (now - scheduleStartTime) % duration : now - scheduleStartTime;
    // With a start of 1000, a duration of 300 and now at 1700, passed is 100 and the slot runs
    // from 1600 to 1900. At 900 passed is -100, so the duration is added and the slot runs from
    // 700 to 1000.
    const auto start = static_cast<std::uint64_t>(now - (passed < 0 ? passed + duration : passed));
    return {.start = start, .end = start + duration, .winDuration = static_cast<std::uint64_t>(duration)};
}

}  // namespace Velmora
