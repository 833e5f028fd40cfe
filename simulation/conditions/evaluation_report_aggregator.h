#pragma once

#include <vector>

#include "core/actions/goal_verbs.h"
#include "core/ids/unique_id.h"

namespace Velmora {

class ConditionSet;

// Gathers the evaluation reports that conditions need, so that each is asked for once.
class EvaluationReportAggregator {
public:
    explicit EvaluationReportAggregator(ReportFor owner);

    void CheckAutocompleteConditions(const ConditionSet& set);  // a set that is met needs none
    void SendCachedReports();

private:
    struct ReportCache {
        UniqueId targetGoal;
        UniqueId targetContext;
        bool operator==(const ReportCache&) const = default;
    };
    struct Verb {
        UniqueId id;
        void (*requestReport)(const UniqueId& goal, const UniqueId& context);
        std::vector<ReportCache> waiting;
    };

    std::vector<Verb> verbsToReport;
};

}  // namespace Velmora
