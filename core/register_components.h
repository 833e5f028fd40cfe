#pragma once

namespace Velmora {

// Lets scenes name the components of services, loading and time.
void RegisterCoreComponents();

}  // namespace Velmora
