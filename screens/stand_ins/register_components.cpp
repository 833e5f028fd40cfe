#include "engine/scene/component_type.h"
#include "screens/stand_ins/stand_in_views.h"

namespace Velmora {

void RegisterScreensStandInsComponents() {
    RegisterComponents<CeremonyStandInView, StandInView>();
}

}  // namespace Velmora
