#pragma once

namespace Velmora {

// Makes the components of this room known to scene files.
void RegisterScreensComponents();

}  // namespace Velmora
