#pragma once

#include <vector>

#include "core/ids/unique_id.h"

namespace Velmora {

class Assets;
struct CityPlan;

// Throws a TextError with file and line when a lot isn't as the shipped tables have it, or when a starting
// building is unknown or doesn't fit. Returns the city's lots that only the tables have; it loads without them.
std::vector<UniqueId> CheckAgainstTables(const CityPlan& plan, Assets& assets);

}  // namespace Velmora
