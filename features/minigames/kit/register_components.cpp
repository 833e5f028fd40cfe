/*
 * Registers the kit's scene components in one call; the practice host in the debug folder is
 * registered separately.
 */
#include "engine/scene/component_type.h"
#include "features/minigames/kit/board_effects.h"
#include "features/minigames/kit/board_finger.h"
#include "features/minigames/kit/city_look.h"
#include "features/minigames/kit/minigame_screen.h"
#include "features/minigames/kit/scoreboard.h"

namespace Velmora {

void RegisterFeaturesMinigamesKitComponents() {
    RegisterComponents<Scoreboard, MinigameScreen, ParticleSystemWrapper, BoardFinger, CityLook>();
}

}  // namespace Velmora
