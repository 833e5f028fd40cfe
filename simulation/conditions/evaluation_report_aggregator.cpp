/*
 * Queues the goals and contexts on which conditions need reports and then broadcasts the requests
 * together. The constructor takes the verbs that report to the given owner,
 * CheckAutocompleteConditions adds to their queues, and SendCachedReports empties them. So the
 * sets are to be checked first and the reports sent once afterwards.
 */
#include "simulation/conditions/evaluation_report_aggregator.h"

#include <algorithm>

#include "core/messaging/message_service.h"
#include "messages/evaluation_reports.h"
#include "simulation/conditions/condition_set.h"

namespace Velmora {

namespace {

// The broadcasts are separate types with the same two fields; the template gives them one
// signature, so that Verb can hold a plain function pointer.
template <class TBroadcast>
void RequestReport(const UniqueId& goal, const UniqueId& context) {
    TBroadcast request;
    request.targetGoal = goal;
    request.targetContext = context;
    Bus().Broadcast(std::move(request));
}

auto RequestFor(Tag verb) {
    if (verb == Tags::FullRent) return &RequestReport<FullRentReportBroadcast>;
    if (verb == Tags::Gain) return &RequestReport<GainReportBroadcast>;
    if (verb == Tags::IsPlaced) return &RequestReport<IsPlacedReportBroadcast>;
    if (verb == Tags::NeedExchange) return &RequestReport<NeedExchangeReportBroadcast>;
    if (verb == Tags::Own) return &RequestReport<OwnReportBroadcast>;
    if (verb == Tags::OwnColor) return &RequestReport<OwnColorReportBroadcast>;
    if (verb == Tags::Purchase) return &RequestReport<PurchaseReportBroadcast>;
    if (verb == Tags::Reach) return &RequestReport<ReachReportBroadcast>;
    if (verb == Tags::SupplyNeeds) return &RequestReport<SupplyNeedsReportBroadcast>;
    if (verb == Tags::Unlock) return &RequestReport<UnlockCityReportBroadcast>;
    if (verb == Tags::UpgradeToLevel) return &RequestReport<UpgradeToLevelReportBroadcast>;
    // A verb marked for reports in GoalVerbs needs a line above, or constructing an aggregator for
    // its owner throws.
    throw ArgumentError("There are no reports on " + std::string(verb.Name()));
}

}  // namespace

EvaluationReportAggregator::EvaluationReportAggregator(ReportFor owner) {
    for (const GoalVerb& verb : GoalVerbs()) {
        if (Includes(verb.reports, owner))
            verbsToReport.push_back({UniqueId(verb.tag.Name()), RequestFor(verb.tag), {}});
    }
}

void EvaluationReportAggregator::CheckAutocompleteConditions(const ConditionSet& set) {
    if (set.result.IsMet()) return;
    for (const auto& condition : set.Conditions()) {
        const auto verb = std::ranges::find(verbsToReport, condition->TargetVerb(), &Verb::id);
        if (verb == verbsToReport.end()) continue;
        const ReportCache request{condition->TargetGoal(), condition->TargetContext()};
        // Two conditions on the same verb, goal and context lead to one request; if only the
        // context differs, to two.
        if (std::ranges::find(verb->waiting, request) == verb->waiting.end())
            verb->waiting.push_back(request);
    }
}

void EvaluationReportAggregator::SendCachedReports() {
    for (Verb& verb : verbsToReport) {
        // The queue is emptied before its first request goes out, so a request added to it
        // meanwhile doesn't disturb this loop and stays for the next call.
        for (const auto& [goal, context] : std::exchange(verb.waiting, {})) verb.requestReport(goal, context);
    }
}

}  // namespace Velmora
