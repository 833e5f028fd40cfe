#pragma once

namespace Velmora {

class Assets;
struct CityPlan;

// Throws a TextError with file and line when the lots aren't those of the shipped tables, or when a starting
// building is unknown or doesn't fit. A lot of the tables that the plan lacks is only a warning: the city runs without it.
void CheckAgainstTables(const CityPlan& plan, Assets& assets);

}  // namespace Velmora
