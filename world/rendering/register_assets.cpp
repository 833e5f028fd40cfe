/*
 * Lets the asset system read RenderingSettings records from files ending in .settings.yaml.
 */
#include "engine/assets/records.h"
#include "world/rendering/rendering_service.h"

namespace Velmora {

void RegisterWorldRenderingAssets(Assets& assets) {
    AddRecordKind<RenderingSettings>(assets, ".settings.yaml");
}

}  // namespace Velmora
