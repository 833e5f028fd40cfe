/*
 * Holds actions against one requirement and keeps its progress and result. An action has to pass
 * the evaluator's verb check, then the goals and the contexts. The evaluator then writes into the
 * progress and reads it back through the condition to judge it, which decides the result. Values
 * have to be added before progress is restored or marked complete, as they set the size of its
 * lists.
 */
#include "simulation/conditions/condition.h"

#include <algorithm>
#include <ranges>

#include "core/log/debug_tools.h"
#include "schema/database/availability/condition_info.h"
#include "simulation/conditions/condition_evaluators.h"

namespace Velmora {

namespace {

// A goal with a name wants that name; one of tags takes whatever has them all.
bool Accepts(const UniqueId& goal, const UniqueId& candidate) {
    const bool isNamed = goal.Type() == UniqueIdType::Name;
    return goal.Match(candidate) <=
           (isNamed ? TagMatchResultType::MatchFullWithName : TagMatchResultType::MatchFull);
}

}  // namespace

Condition::Condition(const UniqueId& verb, std::unique_ptr<BaseConditionEvaluator> evaluator)
    : targetVerb(verb), evaluator(std::move(evaluator)) {}

Condition::Condition(const UniqueId& verb) : Condition(verb, BaseConditionEvaluator::Create(verb)) {}

Condition::~Condition() = default;

void Condition::AddGoal(const UniqueId& goal) {
    if (targetGoals.Count() == targetGoals.MaxSize())
        return DebugTools::LogError("Objectives Out of range for {0}", uniqueId);
    targetGoals.Add(goal);
}

void Condition::AddValue(double value) {
    targetValues.Add(value);
    progress.counts.push_back(0);
    progress.totals.push_back(0);
}

// Leaves at the first goal that decides: a mismatch under And, a match under Or. If none decides,
// And holds and Or fails, so a condition without goals takes any action's goals under And and none
// under Or.
bool Condition::ValidateTargetGoals(const EvaluationParameters& parameters) const {
    const bool needsAll = targetGoalsConditionType == ConditionType::And;
    for (int i = 0; i < targetGoals.Count(); ++i) {
        if (targetGoals[i].IsEmpty()) continue;
        const bool accepts =
            Accepts(targetGoals[i], EntryOrDefault(parameters.TargetGoals(), needsAll ? i : 0));
        if (accepts != needsAll) return accepts;
    }
    return needsAll;
}

bool Condition::ValidateTargetContexts(const EvaluationParameters& parameters) const {
    return std::ranges::all_of(targetContexts, [&](const UniqueId& context) {
        return context.IsEmpty() || parameters.TargetContext().Is(context);
    });
}

// The order matters: the evaluator may be null, and evaluators use the first count without a
// check, which is why a condition without target values refuses every action.
bool Condition::CanTrySatisfy(const EvaluationParameters& parameters) const {
    return evaluator && targetValues.Count() > 0 && evaluator->EvaluateTargetVerb(*this, parameters) &&
           ValidateTargetGoals(parameters) && ValidateTargetContexts(parameters);
}

bool Condition::SkipIfAlreadySatisfied() const {
    return !evaluator || evaluator->SkipIfAlreadySatisfied();
}

void Condition::TrySatisfy(const EvaluationParameters& parameters) {
    if (SkipIfAlreadySatisfied() && IsSatisfied()) return result.SetSatisfied(true);
    if (!CanTrySatisfy(parameters)) return;

    evaluator->UpdateTargetValue(*this, progress, parameters);
    bool isMet = evaluator->EvaluateTargetValue(*this);
    // With a repeatCount of 3, the first two times bring repeatIndex to 1 and 2, clear the numbers
    // and leave the result unsatisfied; the third brings it to 3 and keeps them. An unmet target
    // doesn't touch the index.
    if (isMet && ++progress.repeatIndex < repeatCount) {
        std::ranges::fill(progress.counts, 0);
        std::ranges::fill(progress.totals, 0);
        isMet = false;
    }
    result.SetSatisfied(isMet);
}

void Condition::LoadCompleted() {
    for (int i = 0; i < targetValues.Count(); ++i) {
        progress.counts[i] = targetValues[i];
        progress.totals[i] = targetValues[i] * repeatCount;
    }
    progress.repeatIndex = repeatCount;
}

void Condition::Restore(Progress saved) {
    // The condition may have had other targets when this was saved.
    saved.counts.resize(targetValues.Count());
    saved.totals.resize(targetValues.Count());
    progress = std::move(saved);
}

double Condition::ProgressValue() const {
    if (repeatCount > 1) return progress.repeatIndex;
    return evaluator && targetValues.Count() > 0 ? evaluator->MeasuredValue(*this) : 0;
}

double Condition::ProgressTotal() const {
    return repeatCount > 1 ? repeatCount : TargetValue();
}

// A fraction, not a number out of 100: 1 of 4 gives 0.25. A total of 0 gives 0 instead of a
// division by it.
float Condition::ProgressPercent() const {
    const double total = ProgressTotal();
    return total == 0 ? 0 : static_cast<float>(ProgressValue() / total);
}

std::uint64_t Condition::ConditionAddress() const {
    return EvaluationParameters::BuildAddress(targetVerb, targetGoals);
}

std::string Condition::ToString() const {
    return Format("{0}: {1} / {2}", targetVerb, targetGoals, targetContexts);
}

ContentAccessCondition::ContentAccessCondition(const ConditionInfo& info)
    : Condition(UniqueId(info.targetVerb)) {
    // Set before the goals, so that the error for too many of them can name this condition.
    uniqueId = info.UniqueIdT();
    for (const auto goal : std::views::split(info.targetGoal, '|'))
        AddGoal(UniqueId(std::string_view(goal.begin(), goal.end())));
    // Alternatives such as a|b are both held against the action's first goal; under And, b would
    // be held against its second.
    if (TargetGoals().Count() > 1) SetTargetGoalConditionType(ConditionType::Or);
    AddValue(info.targetValue);
    AddContext(UniqueId(info.targetContext));
    repeatCount = std::max(info.repeatCount, 1u);
    description = info.description;
}

}  // namespace Velmora
