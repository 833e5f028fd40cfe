#pragma once

#include "features/minigames/school/water_sort_puzzle.h"

namespace Velmora {

// A short way to sort the tubes, though not always the shortest; nothing when there is none.
std::optional<std::vector<WaterSortPuzzle::Move>> SolveWaterSort(const std::vector<TubeData>& tubes);

}  // namespace Velmora
