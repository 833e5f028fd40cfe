/*
 * Registers the provider component, through which scenes can hold city metrics.
 */
#include "engine/scene/component_type.h"
#include "simulation/metrics/world_metrics_service.h"

namespace Velmora {

void RegisterSimulationMetricsComponents() {
    RegisterComponents<WorldMetricsServiceProvider>();
}

}  // namespace Velmora
