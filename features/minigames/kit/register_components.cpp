#include "engine/scene/component_type.h"
#include "features/minigames/kit/board_effects.h"
#include "features/minigames/kit/minigame_screen.h"

namespace Velmora {

void RegisterFeaturesMinigamesKitComponents() {
    RegisterComponents<MinigameScreen, ParticleSystemWrapper, FloatingObject>();
}

}  // namespace Velmora
