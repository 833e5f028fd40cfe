/*
 * Turns one objective row into a condition with goals, values and contexts, and adds what missions
 * need on top: a special total for supply goals, texts for the counter, and skipping for a price.
 */
#include "simulation/modules/missions/mission_objective.h"

#include "core/analytics/analytics_message.h"
#include "core/ids/consts_filter.h"
#include "messages/progression_analytics.h"
#include "schema/database/mission_objective_infos.h"
#include "simulation/conditions/condition_evaluators.h"

namespace Velmora {

MissionObjective::MissionObjective(const MissionObjectiveInfos& info)
    : Condition(UniqueId(info.targetVerb)), targetIconId(info.targetIconId), skipCost(info.skipCost) {
    uniqueId = info.UniqueIdT();
    // A row with a count of 0 would otherwise ask for no repetition at all; it becomes 1.
    repeatCount = std::max(info.repeatCount, 1u);
    description = info.description;
    tutorialUniqueId = info.TutorialUniqueIdT();
    // Goals, values and contexts are parallel lists led by the goals. Three goals with a single
    // value 5 give the values 5, 0 and 0, and missing contexts become empty ids, so the indices
    // stay in step.
    for (std::size_t i = 0; i < info.targetGoal.size(); ++i) {
        AddGoal(UniqueId(info.targetGoal[i]));
        // A goal that was stored puts the goals one ahead of the values, so equal counts show that
        // this one was not taken.
        if (TargetGoals().Count() == TargetValues().Count()) break;  // there is no room for more
        AddValue(i < info.targetValue.size() ? info.targetValue[i] : 0);
        AddContext(i < info.targetContext.size() ? UniqueId(info.targetContext[i]) : UniqueId());
    }
}

double MissionObjective::TargetValue() const {
    if (TargetVerb() != ConstsFilter::SupplyNeeds) return Condition::TargetValue();
    const double buildings = EntryOrDefault(TargetValues(), 0), supply = EntryOrDefault(TargetValues(), 1),
                 properties = EntryOrDefault(TargetValues(), 2);
    // The more specific count wins, and a count of 1 does not count as a target. Values 1, 50, 3
    // give 3; values 4, 50, 0 give 4; values 1, 50, 1 give the supply, 50.
    return properties > 1 ? properties : buildings > 1 ? buildings : supply;
}

bool MissionObjective::TryGetProgressionFormatted(std::vector<std::string>& texts) const {
    texts = {Format("{0}", ProgressValue()), Format("{0}", ProgressTotal())};
    // The texts are filled in even when the result is false. Supply goals show their counter even
    // for a total of 1.
    return ProgressTotal() > 1 || TargetVerb() == ConstsFilter::SupplyNeeds;
}

bool MissionObjective::CanTriggerReportEvaluation(const UniqueId& verb) const {
    // A condition without an evaluator gets an empty trigger, which the next line turns into
    // false.
    const UniqueId trigger = Evaluator() ? Evaluator()->ReportEvaluationTrigger() : UniqueId();
    return !trigger.IsEmpty() && trigger.Match(verb).MatchPartially();
}

void MissionObjective::Skip() {
    AnalyticsMessage::Send(
        std::make_shared<AnalyticsMissionObjectiveSkipped>(uniqueId.RawValue(), static_cast<int>(skipCost)));
    // Marks the result alone; the progress value is not raised here, so code that asks whether the
    // objective is done has to consider Skipped too.
    result.Skip();
}

}  // namespace Velmora
