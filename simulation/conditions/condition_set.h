#pragma once

#include <memory>
#include <string>
#include <vector>

#include "schema/database/availability/condition_satisfaction_type.h"
#include "simulation/conditions/condition.h"

namespace Velmora {

// The conditions of one content: any of them has to be met (Communicative), or all (Additive). Its result is
// what the rest of the game reads.
class ConditionSet : public IConditionProgress {
public:
    using ConditionList = std::vector<std::unique_ptr<Condition>>;

    // Without conditions it is satisfied from the start.
    ConditionSet(ConditionList conditions, ConditionSatisfactionType::Enum satisfactionType,
                 bool satisfied = false);

    const ConditionList& Conditions() const { return conditions; }
    bool CanTrySatisfy(const EvaluationParameters& parameters) const;
    // False where trying would leave everything as it is. Most actions concern few sets, and this is much quicker.
    bool CanChangeWith(const EvaluationParameters& parameters) const;
    // Returns whether more conditions are satisfied than before; the verdict is in the result.
    bool TrySatisfy(const EvaluationParameters& parameters);
    // Satisfies the set and each of its conditions, whatever they wait for.
    void MakeSatisfied();

    // The sums over the conditions, and the mean of their percentages.
    double ProgressValue() const override;
    double ProgressTotal() const override;
    float ProgressPercent() const override;
    std::string ToString() const;

    ConditionEvaluationResult result;

private:
    ConditionList conditions;
    ConditionSatisfactionType::Enum satisfactionType;
};

}  // namespace Velmora
