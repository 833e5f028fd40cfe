/*
 * Turns the condition rows joined to an entity into one condition set, which the service keeps
 * under the access type and the content id. Initialize builds that set, and the queries fetch it
 * again on each call instead of holding a pointer in the module.
 */
#include "simulation/modules/access/content_access_module.h"

#include "schema/database/availability/condition_info.h"
#include "schema/database/availability/condition_satisfaction_type_info.h"
#include "simulation/access/content_availability_service.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

void ContentAccessModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(conditionInfos);
    identifier.Join(conditionSatisfactionTypeInfo);
}

ModuleInitResult ContentAccessModule::Initialize(const CompositeContent&) {
    // A further entity of the same content stops here and still counts as initialised, so the
    // results already in the set are not replaced by fresh ones.
    if (ContentAvailabilityService::FindConditionSet(accessType, Owner().ContentId())) return true;

    ConditionSet::ConditionList conditions;
    bool areAllMet = true;
    for (const auto& info : conditionInfos) {
        auto condition = std::make_unique<ContentAccessCondition>(*info);
        // Only a condition whose verb matches GameStart exactly begins as met. One such row and
        // one other give true and false, and areAllMet ends as false; without rows it stays true.
        const bool isMet = UniqueId::Match(Tags::GameStart, condition->TargetVerb()).MatchExactly();
        condition->result = ConditionEvaluationResult(isMet);
        areAllMet &= isMet;
        conditions.push_back(std::move(condition));
    }
    ContentAvailabilityService::RegisterEntity(
        accessType, Owner().shared_from_this(),
        std::make_shared<ConditionSet>(std::move(conditions), conditionSatisfactionTypeInfo->satisfactionType,
                                       areAllMet));
    return true;
}

ConditionSet* ContentAccessModule::GetConditionSet() const {
    return ContentAvailabilityService::GetConditionSet(accessType, Owner().ContentId());
}

bool ContentAccessModule::Satisfied() const {
    const ConditionSet* set = GetConditionSet();
    // A missing set counts as not satisfied.
    return set && set->result.Satisfied();
}

}  // namespace Velmora
