#pragma once

#include "features/minigames/police_station/route_puzzle.h"

namespace Velmora {

// For each line its cells from the first goal to the second. May give up on a very tight level.
std::optional<std::vector<std::vector<LevelPoint>>> SolveRoutes(const RoutePuzzle& puzzle);

}  // namespace Velmora
