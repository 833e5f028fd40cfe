#pragma once

#include <functional>

#include "world/animation/animator_parameters.h"

namespace Velmora {

class VisualAssetData;

// What the animator of a building goes by.
struct VisualAnimationParameters : AnimatorParameters {
    AnimatorPropertyBool isBuildingReadyForSpawn{"BuildingReadyForSpawn"};
    AnimatorPropertyBool isBuildingReadyStartsPlaced{"BuildingReadyStartsPlaced"};
    AnimatorPropertyTrigger triggerActivateOverlays{"ActivateOverlays"};
    AnimatorPropertyBool isHovering{"Hovering"};
    AnimatorPropertyBool isPlacementValid{"PlacementValid"};
    AnimatorPropertyFloat orientationDirectionX{"OrientationDirectionX"};
    AnimatorPropertyFloat orientationDirectionZ{"OrientationDirectionY"};
};

// Stands beside the animator of a building's model, where the events of its clips arrive.
class VisualAnimatorProxy : public Component {
public:
    void Init(VisualAssetData& asset, std::function<void()> onLanding);
    VisualAnimationParameters& AnimationParameters() { return animationParameters; }

    void ActivateAnimationOverlays();
    void PlacementHitGround();

    static void Describe(Description& proxy);

private:
    VisualAnimationParameters animationParameters;
    Ref<VisualAssetData> assetData;
    std::function<void()> onPlacementHitGround;
};

}  // namespace Velmora
