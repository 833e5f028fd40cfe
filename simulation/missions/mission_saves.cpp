/*
 * Turns missions in their status lists into save entries and back, for mission groups and
 * achievements alike. Add writes one entry for a mission, and Restore takes missions out of an
 * unplaced list and puts them under their saved status. What remains unplaced had no usable entry,
 * and the caller decides where it goes.
 */
#include "simulation/missions/mission_saves.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "engine/base/log.h"
#include "schema/save/missions/achievement_save.h"
#include "simulation/conditions/condition_save.h"
#include "simulation/conditions/condition_set.h"
#include "simulation/entities/game_entity.h"
#include "simulation/missions/mission_rules.h"

namespace Velmora {

namespace MissionStatusExtensions {

MissionSaveStatus::Enum ToSave(MissionStatus status) {
    // Saved numbers lie one above those of MissionStatus: 2 is written as 3, and FromSave turns 3
    // back into 2. This holds only while both enums keep the same order.
    return static_cast<MissionSaveStatus::Enum>(static_cast<int>(status) + 1);
}

std::optional<MissionStatus> FromSave(MissionSaveStatus::Enum saved) {
    if (saved >= MissionSaveStatus::Unavailable && saved <= MissionSaveStatus::Completed)
        return static_cast<MissionStatus>(saved - 1);
    DebugTools::LogError("The save has the unknown mission status {0}", static_cast<int>(saved));
    return std::nullopt;
}

}  // namespace MissionStatusExtensions

namespace MissionEntries {

template <class Entry>
void Add(AppSave& record, std::vector<Entry>& entries, MissionStatus status, const GameEntity& mission) {
    using ConditionRecord = decltype(Entry::conditionsSave)::value_type;
    // On loading, a mission without an entry simply stays in the unplaced list of Restore.
    if (status == MissionStatus::Unavailable) return;
    Entry& entry = entries.emplace_back();
    entry.uniqueId = record.SaveUniqueId(mission.ContentId());
    entry.missionStatus = MissionStatusExtensions::ToSave(status);
    if (status != MissionStatus::Completed)
        entry.conditionsSave =
            ConditionSaveExtensions::Save<ConditionRecord>(MissionRules::ObjectivesOf(mission));
}

template <class Entry>
std::vector<Entry> Restore(const std::vector<Entry>& entries, MissionLists::List& unplaced,
                           MissionLists& missions) {
    std::vector<Entry> absent;
    for (const Entry& entry : entries) {
        const UniqueId id = AppSave::RetrieveUniqueId(entry.uniqueId);
        const GameEntityPtr mission = MissionRules::Find(unplaced, id);
        if (!mission) {
            WriteLog(LogSeverity::Warning,
                     Format("The save has the mission {0} that the content no longer has", id));
            // Kept whole, so the caller can write it back and the progress lasts until the content
            // has the mission again.
            absent.push_back(entry);
            continue;
        }
        const auto status = MissionStatusExtensions::FromSave(entry.missionStatus);
        // Leaves the mission in unplaced, so the caller treats it like one without an entry.
        if (!status) continue;
        std::erase(unplaced, mission);
        missions[*status].push_back(mission);

        // Objectives that were added after the player began the mission count as met.
        ConditionSet& objectives = MissionRules::ObjectivesOf(*mission);
        // With 2 saved conditions and 3 objectives, only index 2 is marked here. A completed
        // mission is saved without conditions, so the loop starts at 0 and marks them all.
        for (std::size_t i = entry.conditionsSave.size(); i < objectives.Conditions().size(); ++i)
            objectives.Conditions()[i]->result.SetSatisfied(true);
        ConditionSaveExtensions::LoadFrom(objectives, entry.conditionsSave, id);
    }
    return absent;
}

// The template bodies aren't in the header, so another entry type needs its own instantiations
// here or its callers won't link.
template void Add(AppSave&, std::vector<MissionSave>&, MissionStatus, const GameEntity&);
template void Add(AppSave&, std::vector<AchievementSave>&, MissionStatus, const GameEntity&);
template std::vector<MissionSave> Restore(const std::vector<MissionSave>&, MissionLists::List&,
                                          MissionLists&);
template std::vector<AchievementSave> Restore(const std::vector<AchievementSave>&, MissionLists::List&,
                                              MissionLists&);

}  // namespace MissionEntries

}  // namespace Velmora
