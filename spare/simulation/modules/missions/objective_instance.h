/*
 * Holds the state of one mission objective and the interface of the rules that move it on. A rule
 * is made by Create for one verb; its Match looks at an instance without changing it, and its
 * Evaluate may change the instance and answers with a status. The rule is handed the instance at
 * each call, and the base class keeps nothing but the verb.
 */
#pragma once

#include <vector>

#include "core/actions/evaluation_parameters.h"
#include "data/database/composite_content.h"
#include "simulation/conditions/condition_progress.h"

namespace Velmora {

struct MissionObjectiveInfos;

enum class ObjectiveStatusType { InProgress, Done };

// The progress of one objective row, for objectives that bring their own rule in place of a verb's evaluator.
class ObjectiveInstance final : public IConditionProgress {
public:
    // Targets below this are counted as 1 in the total.
    static constexpr float MIN_TARGET_VALUE = 0.0001f;

    explicit ObjectiveInstance(TableRow<MissionObjectiveInfos> infos);

    UniqueId TargetVerb() const;
    UniqueId TargetGoal() const;
    UniqueId TargetContext() const;
    float TargetValue() const;
    const std::string& Description() const;
    bool IsInHistory(const EvaluationParameters& parameters) const;
    // An action equal to one already in the history is not added again.
    void AddToHistory(const EvaluationParameters& parameters);

    double ProgressValue() const override;
    double ProgressTotal() const override;
    float ProgressPercent() const override;

    ObjectiveStatusType status = ObjectiveStatusType::InProgress;
    StaticList5<float> currentTotalTargetValue;  // one for each repetition
    // Added to the entries above when the objective has no repetitions.
    float currentCountTargetValue = 0;
    // With more than one repetition this alone is the progress, and the two values above are left
    // out of it.
    std::uint32_t currentRepeatIndex = 0;

private:
    TableRow<MissionObjectiveInfos> infos;
    // At least 1, whatever the row says.
    std::uint32_t repeatCount;
    std::vector<EvaluationParameters> parametersHistory;
};

// Such a rule.
class BaseObjective {
public:
    virtual ~BaseObjective() = default;
    template <class TObjective, Tag verb>
    static std::unique_ptr<TObjective> Create() {
        auto objective = std::make_unique<TObjective>();
        objective->verb = UniqueId::Create<verb>();
        return objective;
    }

    const UniqueId& Verb() const { return verb; }
    virtual ObjectiveStatusType Evaluate(ObjectiveInstance& instance, const EvaluationParameters& action) = 0;
    virtual TagMatchResult Match(const ObjectiveInstance& instance, const EvaluationParameters& action) = 0;

private:
    UniqueId verb;
};

}  // namespace Velmora
