/*
 * Copies a prop onto the main canvas, sends the copy to a counter and reports the arrival. A timer
 * runs alongside, and its completion is what calls onArrived: arriving early completes it ahead of
 * time, otherwise it runs out by itself.
 */
#include "screens/rewards/reward_flight.h"

#include "engine/animation/movement.h"
#include "engine/animation/tween.h"
#include "engine/assets/template.h"
#include "engine/ui/ui_rect.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/views/view_manager.h"

namespace Velmora {

void FlyReward(Component& owner, const SceneObject& prop, const UiRect& counter, RewardFlight flight) {
    const ViewManager& views = ViewManager::Instance();
    SceneObject& copy = Instantiate(prop, &views.MainUICanvasRectTransform().Object());
    copy.GetRect()->SetAnchor(UiAnchor::Center);
    // The copy has another parent than the prop, so its size is taken from the prop once the
    // anchor is set. Its position is converted to the canvas below for the same reason.
    copy.GetRect()->SetSize(prop.GetRect()->Size());
    copy.SetActive(true);

    auto& flying = copy.GetOrAdd<FlyingPropVisual>();
    flying.SetEnabled(true);
    flying.autoDestroy = true;
    flying.SetOriginPosition(views.GetRectTransformUiPosition(*prop.GetRect()));
    flying.MoveToOrigin();
    flying.SetDestination(counter);
    flying.SetMaximumDuration(flight.maxDuration);
    flying.SetScaleChange(flight.endingScale);

    // A prop that runs out of time tells nobody.
    const Tween timeLimit = GetTweens()
                                .NewSequence(&owner)
                                .AppendInterval(flight.maxDuration)
                                .OnComplete(std::move(flight.onArrived));
    // The copy removes itself and then completes the timer, so the report comes through the same
    // path as a timeout. The timer belongs to the owner, not to the copy.
    flying.onDestinationReached.Add(&copy, [timeLimit, arrived = Ref(&copy)] {
        arrived->Destroy();
        timeLimit.Complete();
    });
}

}  // namespace Velmora
