/*
 * Collects the finished reset tasks as flags; once player data (1) and city data (2) make up All
 * (3), it sends the analytics event and then broadcasts the reset itself.
 */
#include "messages/analytics.h"

#include "core/analytics/analytics_message.h"
#include "core/time/time_service.h"

namespace Velmora {
namespace {

struct AnalyticsGameReset : AnalyticsEvent {
    AnalyticsGameReset()
        : AnalyticsEvent("gameReset", {{"gameResetDate", TimeService::CurrentTime().ToString()}}) {}
};

}  // namespace

void FetchGameResetData::CompleteResetTask(AnalyticsGameResetTask task) {
    Add(completedTasks, task);
    if (completedTasks != AnalyticsGameResetTask::All) return;
    AnalyticsMessage::Send(std::make_shared<AnalyticsGameReset>());
    Bus().Broadcast(GameFullReset{});
}

}  // namespace Velmora
