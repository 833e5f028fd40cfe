#pragma once

#include <string>

#include "core/containers/static_list.h"
#include "core/ids/unique_id.h"

namespace Velmora {

// What conditions are held against: something happened (the verb), to what (goals), where (contexts), how
// much (values) and how often. Conditions are filed by address, so that only those come up that ask for the
// same verb and goals.
class EvaluationParameters {
public:
    EvaluationParameters() = default;
    // Empty ids aren't added; the value always is.
    explicit EvaluationParameters(const UniqueId& verb, const UniqueId& goal = {}, double value = 0,
                                  const UniqueId& context = {}, int repeatCount = 1);

    // Up to five each. Call BuildConditionAddress when all are there.
    template <class... Ids>
    EvaluationParameters& AddGoal(const Ids&... goals) {
        (targetGoals.Add(goals), ...);
        return *this;
    }
    template <class... Ids>
    EvaluationParameters& AddContext(const Ids&... contexts) {
        (targetContexts.Add(contexts), ...);
        return *this;
    }
    template <class... Values>
    EvaluationParameters& AddValue(Values... values) {
        (targetValues.Add(values), ...);
        return *this;
    }
    void BuildConditionAddress();
    // Goals count in any order.
    static std::uint64_t BuildAddress(const UniqueId& verb, const StaticList5<UniqueId>& goals);

    const UniqueId& TargetVerb() const { return targetVerb; }
    UniqueId TargetGoal() const { return targetGoals.First(); }
    UniqueId TargetContext() const { return targetContexts.First(); }
    double TargetValue() const { return targetValues.First(); }
    const StaticList5<UniqueId>& TargetGoals() const { return targetGoals; }
    const StaticList5<UniqueId>& TargetContexts() const { return targetContexts; }
    const StaticList5<double>& TargetValues() const { return targetValues; }
    int RepeatCount() const { return repeatCount; }
    std::uint64_t ConditionAddress() const { return conditionAddress; }
    std::int32_t GetHashCode() const { return hashCode; }
    std::string ToString() const;

private:
    UniqueId targetVerb;
    StaticList5<UniqueId> targetGoals;
    StaticList5<UniqueId> targetContexts;
    StaticList5<double> targetValues;
    int repeatCount = 0;
    std::int32_t hashCode = 0;
    std::uint64_t conditionAddress = 0;
};

}  // namespace Velmora
