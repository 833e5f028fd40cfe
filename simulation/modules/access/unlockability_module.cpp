/*
 * Answers what still keeps a content locked and how far the player has come, by reading the
 * condition set that the base class fetches on each call. Nothing is cached here, so the answers
 * follow the set as its conditions change. Without a set the numbers are 0 and the goals are empty
 * ids.
 */
#include "simulation/modules/access/unlockability_module.h"

#include "simulation/conditions/condition_set.h"

namespace Velmora {

const Condition* UnlockabilityModule::FirstUnsatisfiedCondition() const {
    const ConditionSet* set = GetConditionSet();
    // The result of the whole set comes first: once that is satisfied nothing is reported as
    // missing, even if a single condition in it is still open.
    if (!set || set->result.Satisfied()) return nullptr;
    for (const auto& condition : set->Conditions()) {
        if (!condition->IsSatisfied()) return condition.get();
    }
    return nullptr;
}

bool UnlockabilityModule::TryGetFirstUnsatisfiedConditionDescription(std::string& description) const {
    const Condition* condition = FirstUnsatisfiedCondition();
    // The placeholder is for a missing set, or one that is unsatisfied without an open condition.
    // The method returns false then too, so false alone doesn't prove that the content is
    // unlocked.
    description = condition ? condition->description : Satisfied() ? "" : "#UNDEFINED#";
    return condition;
}

bool UnlockabilityModule::TryGetFirstUnsatisfiedConditionGoal(UniqueId& goal) const {
    const Condition* condition = FirstUnsatisfiedCondition();
    goal = condition ? condition->TargetGoal() : UniqueId();
    return condition;
}

UniqueId UnlockabilityModule::GetFirstGoal() const {
    const ConditionSet* set = GetConditionSet();
    // Takes the first condition whether it is met or not, unlike
    // TryGetFirstUnsatisfiedConditionGoal.
    return set && !set->Conditions().empty() ? set->Conditions().front()->TargetGoal() : UniqueId();
}

float UnlockabilityModule::TargetValueOf(const UniqueId& verb, const UniqueId& goal) const {
    const ConditionSet* set = GetConditionSet();
    if (!set) return 0;
    for (const auto& condition : set->Conditions()) {
        if (condition->TargetVerb() == verb && (goal.IsEmpty() || condition->TargetGoal() == goal))
            return static_cast<float>(condition->TargetValue());
    }
    return 0;
}

double UnlockabilityModule::ProgressValue() const {
    const ConditionSet* set = GetConditionSet();
    return set ? set->ProgressValue() : 0;
}

double UnlockabilityModule::ProgressTotal() const {
    const ConditionSet* set = GetConditionSet();
    return set ? set->ProgressTotal() : 0;
}

float UnlockabilityModule::ProgressPercent() const {
    const ConditionSet* set = GetConditionSet();
    return set ? set->ProgressPercent() : 0;
}

}  // namespace Velmora
