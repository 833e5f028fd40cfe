/*
 * Registers the facade, controller, door and patient of this game as components.
 */
#include "features/minigames/hospital/hospital_controller.h"

namespace Velmora {

void RegisterFeaturesMinigamesHospitalComponents() {
    RegisterComponents<HospitalMinigameFacade, HospitalController, HospitalDoor, HospitalPatient>();
}

}  // namespace Velmora
