/*
 * Registers the component types of the rent pickups with the engine, both visuals, the view and
 * the handlers among them, through one function called from outside.
 */
#include "engine/scene/component_type.h"
#include "screens/doobers/doober_view.h"
#include "screens/doobers/doobers_interaction.h"
#include "screens/doobers/money_collect_doober_controller.h"
#include "screens/doobers/money_collect_doobers.h"

namespace Velmora {

void RegisterScreensDoobersComponents() {
    RegisterComponents<DetailedDooberVisual, DoobersInteractionServiceProvider, DooberView,
                       MoneyCollectDooberController, MoneyCollectDoobers, SimpleDooberVisual>();
}

}  // namespace Velmora
