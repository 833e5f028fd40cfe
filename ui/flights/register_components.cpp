/*
 * Hands the flight components to RegisterComponents in one call, where a new component has to be
 * added too; RandomBill isn't among them, being a plain struct inside RandomizedBillVisual.
 */
#include "engine/scene/component_type.h"
#include "ui/flights/flight_effects.h"
#include "ui/flights/flying_prop_animation.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/flights/flying_visual_service.h"
#include "ui/flights/money_collect_animation.h"

namespace Velmora {

void RegisterUiFlightsComponents() {
    RegisterComponents<BouncingImage, EvaporatingTextImage, FlyingPropAnimationController,
                       FlyingPropAnimationPanel, FlyingPropSound, FlyingPropVisual,
                       FlyingVisualServiceProvider, MoneyCollectAnimation, RandomizedBillVisual>();
}

}  // namespace Velmora
