/*
 * Passes one limit to every VisualAssetData below its object, inactive ones included, at the first
 * update.
 */
#include "spare/world/visuals/gym_visual_asset_data.h"

#include "engine/scene/field_kinds.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

void GymVisualAssetData::OnUpdate() {
    // Assets added later, or a later change of maxLodLevel, therefore have no effect.
    if (std::exchange(isDone, true)) return;
    for (const Ref<VisualAssetData>& asset : Object().GetAllBelow<VisualAssetData>(Include::Inactive))
        asset->SetMaxLod(maxLodLevel);
}

void GymVisualAssetData::Describe(Description& gym) {
    gym.Add<&GymVisualAssetData::maxLodLevel>();
}

}  // namespace Velmora
