#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/actions/evaluation_parameters.h"
#include "simulation/conditions/condition_progress.h"

namespace Velmora {

class BaseConditionEvaluator;
struct ConditionInfo;

// One requirement on the player's actions: a verb, and up to five goals, values and contexts. How progress is
// measured is up to the evaluator of the verb.
class Condition : public IConditionProgress {
public:
    enum class ConditionType {
        And,  // goal i is held against the action's goal i
        Or    // any of the goals against the action's first
    };

    // What a save keeps besides the result. Both lists have an entry for each target value.
    struct Progress {
        std::vector<double> counts;
        std::vector<double> totals;
        std::uint32_t repeatIndex = 0;  // how often the target was met
    };

    // Without an evaluator no action concerns it.
    Condition(const UniqueId& verb, std::unique_ptr<BaseConditionEvaluator> evaluator);
    explicit Condition(const UniqueId& verb);
    ~Condition() override;

    void AddGoal(const UniqueId& goal);
    void AddValue(double value);
    void AddContext(const UniqueId& context) { targetContexts.Add(context); }
    void SetTargetGoalConditionType(ConditionType type) { targetGoalsConditionType = type; }

    bool CanTrySatisfy(const EvaluationParameters& parameters) const;  // whether they concern it
    void TrySatisfy(const EvaluationParameters& parameters);
    bool SkipIfAlreadySatisfied() const;  // false for those that can fall back
    bool IsSatisfied() const { return result.Satisfied(); }
    bool IsSkipped() const { return result.Skipped(); }

    void LoadCompleted();  // fills the progress and leaves the result alone
    void Restore(Progress saved);
    const Progress& CurrentProgress() const { return progress; }
    double ProgressValue() const override;
    double ProgressTotal() const override;
    float ProgressPercent() const override;

    const UniqueId& TargetVerb() const { return targetVerb; }
    UniqueId TargetGoal() const { return targetGoals.First(); }
    UniqueId TargetContext() const { return targetContexts.First(); }
    virtual double TargetValue() const { return targetValues.First(); }
    const StaticList5<UniqueId>& TargetGoals() const { return targetGoals; }
    const StaticList5<UniqueId>& TargetContexts() const { return targetContexts; }
    const StaticList5<double>& TargetValues() const { return targetValues; }
    const BaseConditionEvaluator* Evaluator() const { return evaluator.get(); }
    // Equal to that of an action with exactly this verb and these goals.
    std::uint64_t ConditionAddress() const;
    std::string ToString() const;

    UniqueId uniqueId;
    std::uint32_t repeatCount = 1;  // how often the target has to be met
    std::string description;        // key of a text
    UniqueId tutorialUniqueId;
    ConditionEvaluationResult result;

private:
    bool ValidateTargetGoals(const EvaluationParameters& parameters) const;
    bool ValidateTargetContexts(const EvaluationParameters& parameters) const;

    const UniqueId targetVerb;
    const std::unique_ptr<BaseConditionEvaluator> evaluator;
    StaticList5<UniqueId> targetGoals;
    StaticList5<double> targetValues;
    StaticList5<UniqueId> targetContexts;
    ConditionType targetGoalsConditionType = ConditionType::And;
    Progress progress;
};

// The condition that a row of the tables describes. It starts unsatisfied.
class ContentAccessCondition : public Condition {
public:
    explicit ContentAccessCondition(const ConditionInfo& info);
};

// Goals and values that an action or a condition doesn't have read as empty and 0.
template <class T>
T EntryOrDefault(const StaticList5<T>& list, int index) {
    return index < list.Count() ? list[index] : T();
}

}  // namespace Velmora
