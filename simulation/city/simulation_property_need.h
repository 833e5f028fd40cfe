#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

#include "simulation/city/simulation_building.h"

namespace Velmora {

// One building's stake in a pool. It keeps the building alive: a preview may outlast it.
struct SimulationPropertyNeedEntry {
    std::shared_ptr<SimulationBuilding> building;
    std::size_t needIndex = 0;
    float priorityValue = 0;

    SimulationNeed& Need() const { return building->Needs().at(needIndex); }
};

// Supply and demand of one need on one property.
class SimulationPropertyNeed {
public:
    using Entries = std::vector<SimulationPropertyNeedEntry>;

    void AddBuilding(const std::shared_ptr<SimulationBuilding>& building, std::size_t needIndex);
    void RemoveBuilding(const SimulationBuilding& building);  // throws when it has no entry
    void Clear();
    // Each residence is filled from the whole supply: they don't compete for it.
    void Distribute();

    std::uint32_t NeedConsumed() const { return needConsumed; }
    std::uint32_t NeedProvided() const { return needProvided; }
    std::uint32_t NeedProvidedAdjusted() const { return std::min(needProvided, needConsumed); }
    bool IsEmpty() const { return needProvided == 0 && needConsumed == 0; }
    float GetNeedMetRatio() const;  // 0 to 1
    const Entries& NeedEntryBusinesses() const { return businesses; }
    const Entries& NeedEntryResidences() const { return residences; }  // the best earners first

private:
    std::uint32_t needConsumed = 0;
    std::uint32_t needProvided = 0;
    Entries businesses;
    Entries residences;
};

}  // namespace Velmora
