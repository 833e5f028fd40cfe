/*
 * Registers the visuals' component classes in one call: the providers that serve templates and the
 * instances that show them.
 */
#include "ui/visuals/promo_skin_instance.h"
#include "ui/visuals/ui_visual_instance.h"
#include "ui/visuals/visual_providers.h"

namespace Velmora {

void RegisterUiVisualsComponents() {
    // UiVisualInstance and PromoSkinInstance are absent because they have pure virtual methods, so
    // only their concrete subclasses can be made.
    RegisterComponents<CardVisualResourceServiceProvider, PropertyVisualResourceServiceProvider,
                       NeedIconResourceServiceProvider, CardPackVisualResourceServiceProvider,
                       TokenVisualResourceServiceProvider, NarrativeVisualResourceServiceProvider,
                       CityPosterResourceServiceProvider, PromoSkinResourceProvider,
                       PeepThoughtCharacterResourceProvider, CardVisualInstance, PropertyVisualInstance,
                       NeedIconInstance, CardPackVisualInstance, TokenVisualInstance, CityPosterInstance,
                       PeepThoughtCharacterInstance, TimedPromoUIInstance>();
}

}  // namespace Velmora
