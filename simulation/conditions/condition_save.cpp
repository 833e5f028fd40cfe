/*
 * Copies the state of the conditions in a set to save records and back, matching them by position
 * alone, so reordering a content's conditions gives them each other's progress. Both directions go
 * through FieldsOf: Save assigns to its tuple of references and LoadFrom unpacks it, whichever
 * record type is used. The verdict of the set isn't in the records and is worked out again from
 * its conditions.
 */
#include "simulation/conditions/condition_save.h"

#include <algorithm>

#include "engine/base/log.h"
#include "schema/save/missions/achievement_condition_set_save.h"
#include "schema/save/missions/condition_set_save.h"
#include "simulation/conditions/condition_set.h"

namespace Velmora {

namespace {

// Satisfied, skipped, repeat index, counts and totals.
auto FieldsOf(auto& record) {
    // The record types name the same five fields differently; the order in both ties has to stay
    // the same.
    if constexpr (requires { record.done; }) {
        return std::tie(record.done, record.skip, record.cRIdx, record.cCTVs, record.cTTVs);
    } else {
        return std::tie(record.satisfied, record.skipped, record.currentRepeatIndex,
                        record.currentCountTargetValues, record.currentTotalTargetValues);
    }
}

}  // namespace

namespace ConditionSaveExtensions {

template <class Record>
std::vector<Record> Save(const ConditionSet& set) {
    std::vector<Record> records;
    for (const auto& condition : set.Conditions()) {
        const auto& progress = condition->CurrentProgress();
        FieldsOf(records.emplace_back()) = std::tuple(condition->IsSatisfied(), condition->IsSkipped(),
                                                      progress.repeatIndex, progress.counts, progress.totals);
    }
    return records;
}

template <class Record>
void LoadFrom(ConditionSet& set, const std::vector<Record>& records, const UniqueId& owner) {
    const auto& conditions = set.Conditions();
    if (records.size() > conditions.size()) {
        WriteLog(LogSeverity::Warning,
                 Format("The save has conditions of {0} that the content no longer has", owner));
    }
    for (std::size_t i = 0; i < conditions.size(); ++i) {
        Condition& condition = *conditions[i];
        if (i >= records.size()) {
            condition.LoadCompleted();
            continue;
        }
        const auto [satisfied, skipped, repeatIndex, counts, totals] = FieldsOf(records[i]);
        // This has to come before Skip, since a skipped result ignores SetSatisfied.
        condition.result.SetSatisfied(satisfied);
        if (skipped) condition.result.Skip();
        condition.Restore({counts, totals, repeatIndex});
    }
    set.result = ConditionEvaluationResult(
        std::ranges::all_of(conditions, [](const auto& condition) { return condition->result.IsMet(); }));
}

// The templates are defined in this file, so a new record type needs its own two lines here to
// link.
template std::vector<ConditionSetSave> Save(const ConditionSet&);
template std::vector<AchievementConditionSetSave> Save(const ConditionSet&);
template void LoadFrom(ConditionSet&, const std::vector<ConditionSetSave>&, const UniqueId&);
template void LoadFrom(ConditionSet&, const std::vector<AchievementConditionSetSave>&, const UniqueId&);

}  // namespace ConditionSaveExtensions

}  // namespace Velmora
