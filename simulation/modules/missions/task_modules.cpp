/*
 * Turns the joined rows of an achievement into its kind, its texts and an ordered list of tier
 * missions. Both modules do their work in Join and Initialize; afterwards the getters only read
 * what was stored. The order of the tiers comes from the number at the end of each mission id, not
 * from the order of the rows.
 */
#include "simulation/modules/missions/task_modules.h"

#include <charconv>
#include <map>

#include "core/log/debug_tools.h"
#include "schema/database/basic_infos.h"
#include "schema/database/task_content.h"
#include "schema/database/task_data.h"

namespace Velmora {

namespace {

// An id ending in "_Tier12" or "_12" gives 12. Without an underscore, npos + 1 wraps to 0 and the
// whole id is parsed.
int GetTaskTierFromMissionId(const UniqueId& missionId) {
    std::string_view number = missionId.RawValue();
    number.remove_prefix(number.rfind('_') + 1);
    if (number.starts_with("Tier")) number.remove_prefix(4);
    int tier = 0;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), tier);
    // The number must reach the end of the id, so "Tier3b" is logged and counts as 0.
    if (error == std::errc() && end == number.data() + number.size()) return tier;
    DebugTools::LogError("[TasKContentModule] Task Tier Not Found in {0}.", missionId);
    return 0;
}

}  // namespace

void TaskDataModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(taskData, IdentifierStatus::Optional);
}

ModuleInitResult TaskDataModule::Initialize(const CompositeContent& content) {
    infos = content.Get<BasicInfos>();
    // Failing here lets the two text getters dereference infos without a check.
    return infos != nullptr;
}

TaskType::Enum TaskDataModule::GetTaskType() const {
    // Only the first row counts.
    return taskData.empty() ? TaskType::Default : static_cast<TaskType::Enum>(taskData.front()->taskType);
}

const std::string& TaskDataModule::TitleLocKey() const {
    return infos->name;
}

const std::string& TaskDataModule::DescriptionLocKey() const {
    return infos->description;
}

void TaskContentModule::Join(ICompositeIdentifier& identifier) {
    identifier.Join(taskContent, IdentifierStatus::Optional);
}

ModuleInitResult TaskContentModule::Initialize(const CompositeContent&) {
    // A multimap keeps missions of equal tier, in row order. One whose tier was not found has 0
    // and comes before tier 1.
    std::multimap<int, UniqueId> byTier;
    for (const auto& row : taskContent) {
        const UniqueId missionId(row->missionId);
        byTier.emplace(GetTaskTierFromMissionId(missionId), missionId);
    }
    for (const auto& [tier, missionId] : byTier) tierMissions.push_back(missionId);
    return true;
}

}  // namespace Velmora
