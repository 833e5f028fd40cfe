#pragma once

#include <cstdint>

#include "features/citizens/wishes/peep_thought_messages.h"
#include "messages/entities.h"

namespace Velmora {

class SimulationNeed;

// An open wish. It is met when its measure has risen far enough above where it began.
struct PeepThought {
    PeepThoughtKey key;
    Ref<SimulationProperty> property;
    std::shared_ptr<SimulationBuilding> building;  // the home, or the first business with that need
    UniqueId needId;
    std::uint32_t startingAmount = 0;
    float minIncreaseCount = 0;
    GameEntityPtr rule;   // carries the reward
    bool wasMet = false;  // whatever is moved away later, its thanks are due

    const SimulationNeed* Need() const;  // nullptr for an upgrade
    // What the home gets of the need, what all homes of the lot get of it, or the lot's level.
    std::uint32_t CurrentAmount() const;
    bool IsMet() const;
};

// The open wishes of a city, oldest first.
class InProgressPeepThoughts {
public:
    const std::vector<PeepThought>& All() const { return thoughts; }
    std::vector<PeepThought>& All() { return thoughts; }
    const PeepThought* Find(const PeepThoughtKey& key) const;
    std::uint32_t Total() const { return static_cast<std::uint32_t>(thoughts.size()); }
    std::uint32_t TotalPerProperty(const UniqueId& propertyId) const;

    void Add(PeepThought thought) { thoughts.push_back(std::move(thought)); }
    bool Remove(const PeepThoughtKey& key);
    void Clear() { thoughts.clear(); }

private:
    std::vector<PeepThought> thoughts;
};

}  // namespace Velmora
