#pragma once

#include <optional>

#include "schema/database/mission_infos.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/module.h"
#include "simulation/modules/missions/mission_objective.h"

namespace Velmora {

// Makes an entity a mission.
class MissionModule final : public Module {
public:
    ModuleInitResult Initialize(const CompositeContent& content) override;
    const UniqueId& GetUniqueId() const { return uniqueId; }

private:
    UniqueId uniqueId;
};

// The keys of the texts that mission screens show.
class MissionInfoModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override { identifier.Join(infos); }
    const MissionInfos& Info() const { return *infos; }

private:
    TableRow<MissionInfos> infos;
};

// The objectives of a mission, all of which have to be met. Unlike an unlock, their progress belongs to this
// one entity: get missions from the MissionService, not from the template service.
class MissionObjectiveModule final : public Module, public IConditionProgress {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    ConditionSet& GetConditionSet() { return *conditionSet; }
    const std::vector<MissionObjective*>& Objectives() const { return objectives; }  // at least one
    bool Satisfied() const { return conditionSet->result.Satisfied(); }
    bool Skipped() const { return conditionSet->result.Skipped(); }

    double ProgressValue() const override { return conditionSet->ProgressValue(); }
    double ProgressTotal() const override { return conditionSet->ProgressTotal(); }
    float ProgressPercent() const override { return conditionSet->ProgressPercent(); }

private:
    TableRows<MissionObjectiveInfos> missionObjectiveInfos;
    std::optional<ConditionSet> conditionSet;
    std::vector<MissionObjective*> objectives;  // the set owns them
};

}  // namespace Velmora
