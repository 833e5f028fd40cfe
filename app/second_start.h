#pragma once

#include "engine/files/files.h"

namespace Velmora {

// Says in a window of its own that the game already runs on this folder, since only a terminal would show the reason
// otherwise. Returns true as soon as the other game has ended, and false when the player closes the window.
bool TellOfRunningGame(const Path& occupied);

}  // namespace Velmora
