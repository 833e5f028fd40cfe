#pragma once

#include <cstdint>

#include "core/ids/unique_id.h"
#include "engine/base/ordered_map.h"

namespace Velmora {

class SimulationCity;

// How well each building of the cities has ever done: how much of a need a home got, and how much of one the homes
// around a shop used.
class ServedNeeds {
public:
    void Note(const SimulationCity& city);
    std::uint32_t MostOf(const UniqueId& building, const UniqueId& need) const;

private:
    OrderedMap<UniqueId, OrderedMap<UniqueId, std::uint32_t>> most;  // by building and need
};

}  // namespace Velmora
