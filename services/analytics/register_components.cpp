/*
 * Registers the component types of the two analytics service providers in one call.
 */
#include "engine/scene/component_type.h"
#include "services/analytics/analytics_providers.h"

namespace Velmora {

void RegisterServicesAnalyticsComponents() {
    RegisterComponents<CollectorAnalyticsServiceProvider, AttributionAnalyticsServiceProvider>();
}

}  // namespace Velmora
