#pragma once

#include <string>
#include <vector>

#include "simulation/conditions/condition.h"

namespace Velmora {

struct MissionObjectiveInfos;

// One thing that a mission asks for.
class MissionObjective final : public Condition {
public:
    explicit MissionObjective(const MissionObjectiveInfos& info);

    double TargetValue() const override;
    // The progress and its total as texts. Returns whether screens show them: a single step has no counter.
    bool TryGetProgressionFormatted(std::vector<std::string>& texts) const;
    // Whether an action with this verb calls for a new evaluation report.
    bool CanTriggerReportEvaluation(const UniqueId& verb) const;
    // To be called once the player has paid. The mission notices with the next game action.
    void Skip();

    const UniqueId targetIconId;
    const std::uint32_t skipCost;  // hard currency
};

}  // namespace Velmora
