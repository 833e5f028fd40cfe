/*
 * Makes two component types known to the engine and hands the robot its words for ceremonies, in
 * one call.
 */
#include "engine/scene/component_type.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/ceremonies/player_service_communicator.h"
#include "screens/ceremonies/robot_steps.h"

namespace Velmora {

void RegisterScreensCeremoniesComponents() {
    RegisterComponents<CeremonyQueueServiceProvider, PlayerServiceCommunicator>();
    AddCeremonyRobotWords();
}

}  // namespace Velmora
