#pragma once

#include "features/minigames/electric/wire_puzzle.h"

namespace Velmora {

// Slides that light every bulb of a scrambled level. It searches for the layout in which the level was written,
// so it finds nothing for one that was written unsolved.
std::optional<std::vector<WirePuzzle::Edge>> SolveWires(WirePuzzle puzzle);

}  // namespace Velmora
