#pragma once

namespace Velmora {

class Assets;

// Makes the components of this room known to scene files.
void RegisterWorldComponents();

// Settings and libraries that stand in texts of their own.
void AddWorldAssetKinds(Assets& assets);

}  // namespace Velmora
