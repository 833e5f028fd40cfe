/*
 * Registers the component types of the tube game in one call, from its facade to its liquid.
 */
#include "features/minigames/school/school_game_controller.h"
#include "features/minigames/school/tube.h"
#include "features/minigames/school/tube_liquid.h"

namespace Velmora {

void RegisterFeaturesMinigamesSchoolComponents() {
    RegisterComponents<SchoolMinigameFacade, SchoolGameController, TubeHandler, Tube, TubeLiquid>();
}

}  // namespace Velmora
