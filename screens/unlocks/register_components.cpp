/*
 * Registers the three unlock providers, the two ceremony views and the two property panels as
 * components in a single call; the shared bases behind the providers and panels are not listed.
 */
#include "engine/scene/component_type.h"
#include "screens/unlocks/content_unlock_handlers.h"
#include "screens/unlocks/feature_unlock_ceremony_view.h"
#include "screens/unlocks/property_ceremony_panels.h"
#include "screens/unlocks/property_unlock_ceremony_view.h"

namespace Velmora {

void RegisterScreensUnlocksComponents() {
    RegisterComponents<CityUnlockHandlerServiceProvider, FeatureUnlockHandlerServiceProvider,
                       PlayerTokenUnlockHandlerServiceProvider, FeatureUnlockCeremonyView,
                       PropertyUnlockCeremonyView, PropertyPurchasePanel, PropertyUpgradePanel>();
}

}  // namespace Velmora
