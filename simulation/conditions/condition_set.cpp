/*
 * Offers an action to the conditions of a set and turns their results into one verdict by its
 * satisfaction type. CanChangeWith is a check that can save a call of TrySatisfy, which does the
 * work and sets the verdict. The progress methods read the conditions alone, so their value can be
 * short of the total while the set is already met.
 */
#include "simulation/conditions/condition_set.h"

#include <algorithm>

namespace Velmora {

ConditionSet::ConditionSet(ConditionList conditions, ConditionSatisfactionType::Enum satisfactionType,
                           bool satisfied)
    : result(satisfied), conditions(std::move(conditions)), satisfactionType(satisfactionType) {
    // The parameter of the same name has been moved from and is empty by now, so only this-> tells
    // whether there are conditions.
    if (this->conditions.empty()) result.SetSatisfied(true);
}

bool ConditionSet::CanTrySatisfy(const EvaluationParameters& parameters) const {
    return std::ranges::any_of(conditions,
                               [&](const auto& condition) { return condition->CanTrySatisfy(parameters); });
}

bool ConditionSet::CanChangeWith(const EvaluationParameters& parameters) const {
    // Something already met may still change: a try at least brings wasSatisfied up to date, and a
    // toggle can switch off.
    return result.IsMet() || conditions.empty() ||
           std::ranges::any_of(conditions, [&](const auto& condition) {
               return condition->result.IsMet() || condition->CanTrySatisfy(parameters);
           });
}

bool ConditionSet::TrySatisfy(const EvaluationParameters& parameters) {
    int gained = 0;
    std::size_t met = 0;
    for (const auto& condition : conditions) {
        const bool wasSatisfied = condition->IsSatisfied();
        if (!wasSatisfied || !condition->SkipIfAlreadySatisfied()) condition->TrySatisfy(parameters);
        // A condition that is lost counts as -1, so one gained and one lost in the same action
        // give 0 and the return value is false.
        gained += condition->IsSatisfied() - wasSatisfied;
        met += condition->result.IsMet();
    }
    result.SetSatisfied(satisfactionType == ConditionSatisfactionType::Additive
                            ? met == conditions.size()
                            : satisfactionType == ConditionSatisfactionType::Communicative && met > 0);
    return gained > 0;
}

void ConditionSet::MakeSatisfied() {
    for (const auto& condition : conditions) {
        condition->LoadCompleted();
        condition->result.SetSatisfied(true);
    }
    result.SetSatisfied(true);
}

double ConditionSet::ProgressValue() const {
    double sum = 0;
    for (const auto& condition : conditions) sum += condition->ProgressValue();
    return sum;
}

double ConditionSet::ProgressTotal() const {
    double sum = 0;
    for (const auto& condition : conditions) sum += condition->ProgressTotal();
    return sum;
}

float ConditionSet::ProgressPercent() const {
    if (conditions.empty()) return 1;
    float sum = 0;
    for (const auto& condition : conditions) sum += condition->ProgressPercent();
    return sum / conditions.size();
}

std::string ConditionSet::ToString() const {
    std::string texts;
    for (const auto& condition : conditions) texts += (texts.empty() ? "" : ", ") + condition->ToString();
    return Format("Conditions: {0}, {1}", conditions.size(), "{" + texts + "}");
}

}  // namespace Velmora
