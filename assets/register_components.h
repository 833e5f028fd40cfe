#pragma once

namespace Velmora {

class Assets;

// Makes the components of this room known to scene files.
void RegisterAssetComponents();

// Settings and libraries that stand in texts of their own.
void AddAssetRecordKinds(Assets& assets);

}  // namespace Velmora
