#pragma once

#include <string>

#include "core/containers/static_dictionary.h"
#include "engine/base/ordered_map.h"
#include "simulation/city/simulation_building.h"

namespace Velmora {

enum class BuildingEvaluatedStatus { Addition, Deletion, Initialization };

// The needs of a building at the last evaluation, and how they differed from the one before. The effects over
// the city are made from it. A decoration lists its bonus under ConstsFilter::ProductionBoost.
class BuildingNeedDistribution {
public:
    static constexpr int NO_DIFFERENCE = 0;

    BuildingNeedDistribution() = default;
    explicit BuildingNeedDistribution(const SimulationBuilding& building);  // everything counts as changed

    void CalculateDifference(const SimulationBuilding& building);

    const GameEntityPtr& Building() const { return entity; }
    const StaticDictionary5<UniqueId, int>& PreviousNeedValues() const { return previousNeedValues; }
    const StaticDictionary5<UniqueId, int>& DiffValues() const { return diffValues; }
    const StaticDictionary5<UniqueId, bool>& MaxNeedsReached() const { return maxNeedsReached; }
    bool HasChanged() const { return hasChanged; }
    bool TryGetNeedDifferenceValue(const UniqueId& need, int& difference) const;
    std::string ToString() const;

private:
    void Record(const UniqueId& id, int value, bool isFull);

    GameEntityPtr entity;
    StaticDictionary5<UniqueId, int> previousNeedValues;
    StaticDictionary5<UniqueId, int> diffValues;
    StaticDictionary5<UniqueId, bool> maxNeedsReached;
    bool hasChanged = false;
};

// The same for all buildings of a property.
class PropertyNeedDistribution {
public:
    using Records = OrderedMap<const GameEntity*, BuildingNeedDistribution>;

    // The buildings are those after the change.
    void Evaluate(const SimulationBuildings& buildings, const SimulationBuilding* buildingChanged,
                  BuildingEvaluatedStatus status);
    void Clear() { records.clear(); }

    const Records& BuildingsNeedDistribution() const { return records; }
    const BuildingNeedDistribution* TryGetNeedDistribution(const GameEntity& entity) const;
    std::string LogReport() const;

private:
    Records records;
};

}  // namespace Velmora
