#pragma once

#include "core/messaging/message_service.h"
#include "services/statistics/statistics_service.h"

namespace Velmora {

// Passes its statistics on once a frame. It tracks no tags so far.
class MissionStatisticsServiceProvider final : public StatisticsServiceProvider {
public:
    int Priority() const override { return 0; }
    void ProcessMessage(const GameActionMessage&) override { AddPendingStatistic({}); }
    void OnUpdate() override {
        if (FlushPendingStatistics(StatisticFlushType::BuildReport))
            Bus().Send(MissionReportMessage{.reports = reports});
    }
};

}  // namespace Velmora
