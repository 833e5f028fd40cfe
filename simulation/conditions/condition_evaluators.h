#pragma once

#include <memory>
#include <string_view>

#include "simulation/conditions/condition.h"

namespace Velmora {

// How the conditions of one verb are measured. Each condition has an evaluator of its own, which may keep
// tables; those aren't saved, evaluation reports fill them again.
class BaseConditionEvaluator {
public:
    virtual ~BaseConditionEvaluator() = default;
    // nullptr for a verb that can't be a condition.
    static std::unique_ptr<BaseConditionEvaluator> Create(const UniqueId& verb);

    virtual bool SkipIfAlreadySatisfied() const { return true; }
    // A verb whose actions call for a new evaluation report.
    virtual UniqueId ReportEvaluationTrigger() const { return {}; }

    virtual bool EvaluateTargetVerb(const Condition& condition, const EvaluationParameters& action) const {
        return action.TargetVerb() == condition.TargetVerb();
    }
    virtual void UpdateTargetValue(const Condition& condition, Condition::Progress& progress,
                                   const EvaluationParameters& action) = 0;
    virtual bool EvaluateTargetValue(const Condition& condition) const {
        return MeasuredValue(condition) >= condition.TargetValue();
    }
    virtual double MeasuredValue(const Condition& condition) const = 0;
};

// On after one verb, off after the other. No verb has it by itself: hand it to the condition.
class SimpleToggleConditionEvaluator final : public BaseConditionEvaluator {
public:
    SimpleToggleConditionEvaluator(std::string_view positiveVerb, std::string_view negativeVerb)
        : positiveVerb(positiveVerb), negativeVerb(negativeVerb) {}

    bool SkipIfAlreadySatisfied() const override { return false; }
    bool EvaluateTargetVerb(const Condition& condition, const EvaluationParameters& action) const override;
    void UpdateTargetValue(const Condition& condition, Condition::Progress& progress,
                           const EvaluationParameters& action) override;
    bool EvaluateTargetValue(const Condition& condition) const override;
    double MeasuredValue(const Condition& condition) const override;

private:
    const UniqueId positiveVerb;
    const UniqueId negativeVerb;
};

}  // namespace Velmora
