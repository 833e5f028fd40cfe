/*
 * Passes on what the clips of a building's model call for: the overlays go to the model as an
 * animator trigger, the landing to a callback. Init has to come first, since the overlays need its
 * asset.
 */
#include "world/buildings/visual_animator_proxy.h"

#include "engine/scene/field_kinds.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {

void VisualAnimatorProxy::Init(VisualAssetData& asset, std::function<void()> onLanding) {
    assetData = &asset;
    onPlacementHitGround = std::move(onLanding);
}

void VisualAnimatorProxy::ActivateAnimationOverlays() {
    assetData->Apply(animationParameters.triggerActivateOverlays);
}

void VisualAnimatorProxy::PlacementHitGround() {
    // Without a callback the landing has no effect.
    if (onPlacementHitGround) onPlacementHitGround();
}

void VisualAnimatorProxy::Describe(Description& proxy) {
    using Self = VisualAnimatorProxy;
    proxy.AddOperation<&Self::ActivateAnimationOverlays, &Self::PlacementHitGround>();
}

}  // namespace Velmora
