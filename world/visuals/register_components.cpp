/*
 * Makes the asset root and its per-copy component known to the engine.
 */
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

void RegisterWorldVisualsComponents() {
    RegisterComponents<VisualAssetData, VisualAssetLodReference>();
}

}  // namespace Velmora
