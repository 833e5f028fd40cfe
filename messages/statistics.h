#pragma once

#include <vector>

#include "core/ids/tag_container.h"
#include "core/messaging/message.h"

namespace Velmora {

struct Statistic {
    TagContainer tags;
    int count = 0;
};

struct StatisticReport {
    Statistic total;
    int delta = 0;  // what the last flush has added
};

struct MissionReportMessage : DirectMessage {
    std::vector<StatisticReport> reports;
};

}  // namespace Velmora
