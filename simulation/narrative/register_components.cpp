#include "engine/scene/component_type.h"
#include "simulation/narrative/feature_catchup_service.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "simulation/narrative/narrative_service_provider.h"

namespace Velmora {

void RegisterSimulationNarrativeComponents() {
    RegisterComponents<FeatureCatchupServiceProvider, NarrativeMissionContainer, NarrativeServiceProvider>();
}

}  // namespace Velmora
