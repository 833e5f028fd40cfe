#pragma once

#include <string>
#include <vector>

#include "schema/database/task_type.h"
#include "simulation/entities/module.h"

namespace Velmora {

struct BasicInfos;
struct TaskContent;
struct TaskData;

// The kind and the texts of an achievement.
class TaskDataModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    TaskType::Enum GetTaskType() const;  // chooses what the description is filled with
    const std::string& TitleLocKey() const;
    const std::string& DescriptionLocKey() const;

private:
    TableRow<BasicInfos> infos;
    TableRows<TaskData> taskData;
};

// The tiers of an achievement, each of which is a mission.
class TaskContentModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override;
    ModuleInitResult Initialize(const CompositeContent& content) override;

    const std::vector<UniqueId>& TierMissions() const { return tierMissions; }  // tier 1 first

private:
    TableRows<TaskContent> taskContent;
    std::vector<UniqueId> tierMissions;
};

}  // namespace Velmora
