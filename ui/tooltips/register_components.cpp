/*
 * Registers the tooltip provider, the tooltip components and their icon rows in one call.
 */
#include "ui/tooltips/tooltip_components.h"

namespace Velmora {

void RegisterUiTooltipsComponents() {
    RegisterComponents<TooltipsServiceProvider, BaseTooltipComponent, TwoTextsTooltipComponent,
                       DetailedTooltipComponent, IconDescriptionPair>();
}

}  // namespace Velmora
