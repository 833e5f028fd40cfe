/*
 * Puts a copy of the prop into the view that holds the start, dresses it, sends it off and then
 * waits frame by frame.
 */
#include "features/shop/widgets/reward_flight.h"

#include "engine/assets/template.h"
#include "engine/ui/image.h"
#include "engine/ui/ui_rect.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"

namespace Velmora {

// The parameters are values because the routine suspends, and references to the caller's arguments
// might not outlive that.
Routine FlyReward(std::shared_ptr<Template> prop, Sprite sprite, Ref<UiRect> start, Ref<UiRect> target) {
    constexpr float MAX_DURATION = 3;
    SceneObject& view = start->Object().GetAbove<BaseView>()->Object();
    const Ref<FlyingPropVisual> flying = prop->Instantiate(&view).Get<FlyingPropVisual>();
    flying->SetImage(sprite);
    flying->SetOriginPosition(ViewManager::Instance().GetRectTransformUiPosition(*start));
    // The origin has to be set before the prop is moved to it.
    flying->MoveToOrigin();
    flying->SetDestination(*target);
    flying->SetMaximumDuration(MAX_DURATION);
    while (flying && !flying->IsOnGoal()) co_await NextFrame();
}

}  // namespace Velmora
