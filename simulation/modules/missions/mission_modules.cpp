/*
 * Sets up the identity and the objectives of a mission from its rows. Both Initialize methods
 * report failure when the data they need is absent: the basic information for the one, at least
 * one objective row for the other.
 */
#include "simulation/modules/missions/mission_modules.h"

#include "schema/database/basic_infos.h"
#include "schema/database/mission_objective_infos.h"

namespace Velmora {

ModuleInitResult MissionModule::Initialize(const CompositeContent& content) {
    const auto infos = content.Get<BasicInfos>();
    if (infos) uniqueId = infos->UniqueIdT();
    return infos != nullptr;
}

void MissionObjectiveModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(missionObjectiveInfos);
}

ModuleInitResult MissionObjectiveModule::Initialize(const CompositeContent&) {
    ConditionSet::ConditionList conditions;
    for (const auto& info : missionObjectiveInfos) {
        auto objective = std::make_unique<MissionObjective>(*info);
        // The plain pointer has to be taken before the move below empties the unique_ptr. It stays
        // good because moving the owner does not move the objective itself, and it lasts as long
        // as conditionSet.
        objectives.push_back(objective.get());
        conditions.push_back(std::move(objective));
    }
    conditionSet.emplace(std::move(conditions), ConditionSatisfactionType::Additive);
    return !objectives.empty();
}

}  // namespace Velmora
