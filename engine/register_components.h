#pragma once

namespace Velmora {

// Lets scenes name the engine's own components.
void RegisterEngineComponents();

}  // namespace Velmora
