/*
 * Reads an objective's targets from its table row and works out how far it has come. The row gives
 * the total; the public fields, which others write, give the progress. Goals, contexts and values
 * are lists in the row, and the getters take the first entry, or an empty id or 0 when there is
 * none.
 */
#include "spare/simulation/modules/missions/objective_instance.h"

#include <algorithm>
#include <numeric>

#include "schema/database/mission_objective_infos.h"

namespace Velmora {

// A repeat count of 0 in the row is taken as 1.
ObjectiveInstance::ObjectiveInstance(TableRow<MissionObjectiveInfos> row)
    : infos(std::move(row)), repeatCount(std::max(infos->repeatCount, 1u)) {
    // The list has a fixed capacity, so a row with more repetitions gets no more entries than fit.
    const auto most = static_cast<std::uint32_t>(currentTotalTargetValue.MaxSize());
    for (std::uint32_t i = 0; i < std::min(repeatCount, most); ++i) currentTotalTargetValue.Add(0);
}

UniqueId ObjectiveInstance::TargetVerb() const {
    return UniqueId(infos->targetVerb);
}

UniqueId ObjectiveInstance::TargetGoal() const {
    return infos->targetGoal.empty() ? UniqueId() : UniqueId(infos->targetGoal.front());
}

UniqueId ObjectiveInstance::TargetContext() const {
    return infos->targetContext.empty() ? UniqueId() : UniqueId(infos->targetContext.front());
}

float ObjectiveInstance::TargetValue() const {
    return infos->targetValue.empty() ? 0 : infos->targetValue.front();
}

const std::string& ObjectiveInstance::Description() const {
    return infos->description;
}

bool ObjectiveInstance::IsInHistory(const EvaluationParameters& parameters) const {
    return std::ranges::any_of(parametersHistory, [&](const EvaluationParameters& seen) {
        // Two actions are the same when verb, goals, contexts and values all match.
        return seen.TargetVerb() == parameters.TargetVerb() &&
               seen.TargetGoals() == parameters.TargetGoals() &&
               seen.TargetContexts() == parameters.TargetContexts() &&
               seen.TargetValues() == parameters.TargetValues();
    });
}

void ObjectiveInstance::AddToHistory(const EvaluationParameters& parameters) {
    if (!IsInHistory(parameters)) parametersHistory.push_back(parameters);
}

double ObjectiveInstance::ProgressValue() const {
    if (repeatCount > 1) return currentRepeatIndex;
    // The count is where the sum starts: entries of 5 with a count of 3 give 8.
    return std::accumulate(currentTotalTargetValue.begin(), currentTotalTargetValue.end(),
                           currentCountTargetValue);
}

double ObjectiveInstance::ProgressTotal() const {
    // A target that is missing or close to 0 counts as 1, so the total is never 0 and
    // ProgressPercent can divide by it.
    return (TargetValue() < MIN_TARGET_VALUE ? 1 : TargetValue()) * static_cast<float>(repeatCount);
}

float ObjectiveInstance::ProgressPercent() const {
    // Not capped: 8 of 20 gives 0.4, but 30 of 20 gives 1.5.
    return static_cast<float>(ProgressValue() / ProgressTotal());
}

}  // namespace Velmora
