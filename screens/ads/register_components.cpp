/*
 * Registers the ad sheet as the component of this folder.
 */
#include "screens/ads/stand_in_ad_sheet.h"

namespace Velmora {

void RegisterScreensAdsComponents() {
    RegisterComponents<StandInAdSheet>();
}

}  // namespace Velmora
