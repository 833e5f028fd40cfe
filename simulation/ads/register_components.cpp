/*
 * Registers the provider that shows video ads through an ad network.
 */
#include "simulation/ads/ad_network_provider.h"

namespace Velmora {

void RegisterSimulationAdsComponents() {
    RegisterComponents<AdNetworkVideoAdServiceProvider>();
}

}  // namespace Velmora
