#pragma once

namespace Velmora {

// Teaches scenes the components of this room.
void RegisterDataComponents();

}  // namespace Velmora
