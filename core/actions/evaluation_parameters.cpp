/*
 * Boils an action down to two numbers. The address comes from the verb and goals, and the hash
 * code takes in the contexts too; values and repeat count go into neither. Both are worked out
 * only in BuildConditionAddress, so they are out of date after a later Add call until it runs
 * again.
 */
#include "core/actions/evaluation_parameters.h"

#include "core/util/type_to_id.h"
#include "engine/base/format.h"

namespace Velmora {

EvaluationParameters::EvaluationParameters(const UniqueId& verb, const UniqueId& goal, double value,
                                           const UniqueId& context, int repeatCount)
    : targetVerb(verb), repeatCount(repeatCount) {
    if (!goal.IsEmpty()) targetGoals.Add(goal);
    targetValues.Add(value);
    if (!context.IsEmpty()) targetContexts.Add(context);
    BuildConditionAddress();
}

std::uint64_t EvaluationParameters::BuildAddress(const UniqueId& verb, const StaticList5<UniqueId>& goals) {
    std::uint32_t low = 0;
    // XOR makes the order of the goals irrelevant: A, B gives the same as B, A. Two equal goals
    // cancel each other out.
    for (const UniqueId& goal : goals) {
        if (!goal.IsEmpty()) low ^= static_cast<std::uint32_t>(goal.GetHashCode());
    }
    return TypeToId::ConvertToUId(static_cast<std::uint32_t>(verb.GetHashCode()), low);
}

void EvaluationParameters::BuildConditionAddress() {
    conditionAddress = BuildAddress(targetVerb, targetGoals);
    hashCode = targetVerb.GetHashCode();
    for (const UniqueId& goal : targetGoals) hashCode ^= goal.GetHashCode();
    for (const UniqueId& context : targetContexts) hashCode ^= context.GetHashCode();
}

// Shows how many values and goals there are, not which; contexts are left out.
std::string EvaluationParameters::ToString() const {
    const auto part = [](int count, std::string_view none) {
        return count > 0 ? Format("Count = {0}", count) : std::string(none);
    };
    return Format("[{0:X}] {1}> \"{2}\" \"{3}\" / \"\"", conditionAddress, targetVerb,
                  part(targetValues.Count(), "0"), part(targetGoals.Count(), ""));
}

}  // namespace Velmora
