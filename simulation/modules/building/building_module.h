/*
 * Combines the fixed numbers of a building, which come from tables, with the count of its
 * instances in the city, which changes during play. The module doesn't find that count itself:
 * callers keep it current through the methods that set, raise, lower and clear it.
 * CanBuildMoreInstances compares it with the limit.
 */
#pragma once

#include <cstdint>
#include <string>

#include "simulation/entities/module.h"
#include "simulation/modules/info/card_interfaces.h"

namespace Velmora {

class ILevel;
struct BasePopulationPerLevel;
struct BuildingInfos;
struct BuildingRatingUpgradePerLevel;
struct InstanceCountPerLevel;

// The numbers of a building card, and whether it stands in the city.
class BuildingModule final : public Module, public ILevelInfo {
public:
    // Callers should ask CanBuildMoreInstances first, because setting or raising the count doesn't
    // check this limit.
    static constexpr int MAX_INSTANCE_COUNT = 1;

    void Join(ICompositeIdentifier& identifier) override;
    void Start() override;

    int MaxLevel() const override;
    const std::string& GetSubCategory() const;
    int GetRating(int level) const;
    int GetBasePopulation(int level) const;
    int GetBaseWealth() const;
    std::uint64_t GetWealth(int offset = 0) const;  // at the card's level plus the offset

    int BuildingInstanceCount() const { return instanceCount; }
    void SetBuildingInstanceCount(int count) { instanceCount = count; }
    void IncrementBuildingInstanceCount() { ++instanceCount; }
    // The comparison yields 1 or 0, so a count of 0 stays at 0.
    void DecrementBuildingInstanceCount() { instanceCount -= instanceCount > 0; }
    void ClearInstanceCount() { instanceCount = 0; }
    bool CanBuildMoreInstances() const { return instanceCount < MAX_INSTANCE_COUNT; }
    int GetMaxInstances(int level) const { return MAX_INSTANCE_COUNT; }

private:
    // Found in Start and not owned; null before that.
    const ILevel* card = nullptr;
    TableRow<BuildingInfos> building;
    TableRow<InstanceCountPerLevel> maxInstanceCountPerLevel;
    TableRow<BuildingRatingUpgradePerLevel> ratingUpgradePerLevel;
    TableRow<BasePopulationPerLevel> basePopulationPerLevel;
    int instanceCount = 0;
};

}  // namespace Velmora
