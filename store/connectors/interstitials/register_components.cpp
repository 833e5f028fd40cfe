/*
 * Makes the interstitials' service provider and the ceremony view that shows them known as
 * components, in one call.
 */
#include "engine/scene/component_type.h"
#include "store/connectors/interstitials/interstitial_service.h"
#include "store/connectors/interstitials/interstitials_ceremony_view.h"

namespace Velmora {

void RegisterStoreConnectorsInterstitialsComponents() {
    RegisterComponents<InterstitialServiceProvider, InterstitialsCeremonyView>();
}

}  // namespace Velmora
