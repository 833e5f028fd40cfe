#pragma once

#include <vector>

#include "core/actions/evaluation_parameters.h"
#include "core/messaging/message.h"

namespace Velmora {

// Asks whoever owns the values of a verb how they stand now. Game actions only tell of changes, so a
// condition that begins to wait after the change would otherwise never hear of it.
struct EvaluationReportBroadcast : BroadcastMessage {
    using BaseOnly = EvaluationReportBroadcast;
    UniqueId targetGoal;
    UniqueId targetContext;

    const UniqueId& TargetVerb() const { return targetVerb; }

protected:
    UniqueId targetVerb;
};

template <Tag verb>
struct EvaluationReportBroadcastFor : EvaluationReportBroadcast {
    EvaluationReportBroadcastFor() { targetVerb = UniqueId::Create<verb>(); }
};

struct FullRentReportBroadcast : EvaluationReportBroadcastFor<Tags::FullRent> {};
struct GainReportBroadcast : EvaluationReportBroadcastFor<Tags::Gain> {};
struct IsPlacedReportBroadcast : EvaluationReportBroadcastFor<Tags::IsPlaced> {};
struct NeedExchangeReportBroadcast : EvaluationReportBroadcastFor<Tags::NeedExchange> {};
struct OwnReportBroadcast : EvaluationReportBroadcastFor<Tags::Own> {};
struct OwnColorReportBroadcast : EvaluationReportBroadcastFor<Tags::OwnColor> {};
struct PurchaseReportBroadcast : EvaluationReportBroadcastFor<Tags::Purchase> {};
struct ReachReportBroadcast : EvaluationReportBroadcastFor<Tags::Reach> {};
struct SupplyNeedsReportBroadcast : EvaluationReportBroadcastFor<Tags::SupplyNeeds> {};
struct UnlockCityReportBroadcast : EvaluationReportBroadcastFor<Tags::Unlock> {};
struct UpgradeToLevelReportBroadcast : EvaluationReportBroadcastFor<Tags::UpgradeToLevel> {};

// The answer. Unlocks, missions and achievements all apply each line like a game action, whoever asked.
struct ConditionEvaluationReport : BroadcastMessage {
    UniqueId verb;
    UniqueId goal;
    UniqueId context;
    std::vector<EvaluationParameters> payloads;

    static ConditionEvaluationReport For(const EvaluationReportBroadcast& request) {
        return {.verb = request.TargetVerb(), .goal = request.targetGoal, .context = request.targetContext};
    }
};

}  // namespace Velmora
