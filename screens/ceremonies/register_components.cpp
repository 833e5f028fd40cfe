#include "engine/scene/component_type.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/ceremonies/map_intro_sound.h"
#include "screens/ceremonies/player_service_communicator.h"
#include "screens/ceremonies/property_upgrade_character_controller.h"
#include "screens/ceremonies/robot_steps.h"

namespace Velmora {

void RegisterScreensCeremoniesComponents() {
    RegisterComponents<CeremonyQueueServiceProvider, MapIntroSound, PlayerServiceCommunicator,
                       PropertyUpgradeCharacterController>();
    AddCeremonyRobotWords();
}

}  // namespace Velmora
