#pragma once

namespace Velmora {

class Assets;
struct CityPlan;

// Throws a TextError with file and line when the lots aren't those of the shipped tables, or when a starting
// building is unknown or doesn't fit.
void CheckAgainstTables(const CityPlan& plan, Assets& assets);

}  // namespace Velmora
