/*
 * Tracks how the needs of buildings move from one evaluation to the next. PropertyNeedDistribution
 * keeps one record per entity, and its Evaluate creates or updates the records from the buildings
 * that now stand. Each record stores the last value of a need, its difference from the value
 * before and whether it is full, so a second evaluation without a change brings the differences
 * back to zero.
 */
#include "simulation/city/need_distribution.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {

BuildingNeedDistribution::BuildingNeedDistribution(const SimulationBuilding& building)
    : entity(building.Entity()) {
    CalculateDifference(building);
    // Record already raises the flag for a new need, so this matters for a building that has no
    // needs to record.
    hasChanged = true;
}

void BuildingNeedDistribution::CalculateDifference(const SimulationBuilding& building) {
    hasChanged = false;
    for (const SimulationNeed& need : building.Needs()) {
        Record(need.GetUniqueId(), static_cast<int>(need.GetNeedValue()), need.IsFilled());
    }
    if (building.BuildingNeedUsage() == NeedUsage::Bonus) {
        Record(ConstsFilter::ProductionBoost, static_cast<int>(building.GetDecorationBonus()), false);
    }
}

// A new id starts at 0, so its first difference is the full value. The values 8, 8 and 5 in a row
// give the differences 8, 0 and -3.
void BuildingNeedDistribution::Record(const UniqueId& id, int value, bool isFull) {
    if (!previousNeedValues.ContainsKey(id)) {
        previousNeedValues.Add(id, 0);
        diffValues.Add(id, 0);
        maxNeedsReached.Add(id, false);
        hasChanged = true;
    }
    diffValues[id] = value - std::exchange(previousNeedValues[id], value);
    maxNeedsReached[id] = isFull;
    hasChanged |= diffValues[id] != NO_DIFFERENCE;
}

// A need that is not on record yields false and NO_DIFFERENCE, while a recorded need that did not
// move yields true with the same number.
bool BuildingNeedDistribution::TryGetNeedDifferenceValue(const UniqueId& need, int& difference) const {
    const int* found = diffValues.TryGetValue(need);
    difference = found ? *found : NO_DIFFERENCE;
    return found != nullptr;
}

std::string BuildingNeedDistribution::ToString() const {
    std::string text = "{ " + (entity ? entity->ContentId().RawValue() : "") + " | ";
    for (const auto& [id, value] : previousNeedValues) {
        text += Format("{0} => value: {1}, diff: {2}, hasChanged: {3}, maxNeedsReached: {4}, ", id, value,
                       diffValues[id], hasChanged, maxNeedsReached[id]);
    }
    return text + " }";
}

void PropertyNeedDistribution::Evaluate(const SimulationBuildings& buildings,
                                        const SimulationBuilding* buildingChanged,
                                        BuildingEvaluatedStatus status) {
    for (const auto& building : buildings) {
        if (const auto known = records.find(building->Entity().get()); known != records.end()) {
            known->second.CalculateDifference(*building);
        } else {
            records.try_emplace(building->Entity().get(), *building);
        }
    }
    // A deleted building is no longer in the list, so the loop above cannot reach its record and
    // it is erased by its entity. Addition and Initialization need nothing beyond the loop.
    if (status != BuildingEvaluatedStatus::Deletion) return;
    if (buildingChanged && buildingChanged->Entity()) {
        records.erase(buildingChanged->Entity().get());
    } else {
        DebugTools::LogException<ArgumentError>(
            "[PropertyNeedDistribution.Evaluate] buildingsNeedDistribution cannot handle \"null\" key for "
            "buildingChanged.GameEntity");
    }
}

// The pointer leads into the records, so it must not be used after Clear or after the record is
// erased.
const BuildingNeedDistribution* PropertyNeedDistribution::TryGetNeedDistribution(
    const GameEntity& entity) const {
    const auto found = records.find(&entity);
    return found != records.end() ? &found->second : nullptr;
}

std::string PropertyNeedDistribution::LogReport() const {
    std::string text = "Need difference report:\n";
    for (const auto& [entity, record] : records) text += record.ToString() + "\n";
    return text;
}

}  // namespace Velmora
