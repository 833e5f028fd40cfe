/*
 * Makes the robot's finish city step part of the debug components.
 */
#include "app/debug/finish_city.h"

namespace Velmora {

void RegisterAppDebugComponents() {
    AddFinishCityRobotStep();
}

}  // namespace Velmora
