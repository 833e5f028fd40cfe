/*
 * Makes the card components known to the engine and declares the pools from which building and
 * property cards are taken.
 */
#include "screens/cards/blueprint_pools.h"
#include "screens/cards/card_locked_direct_notification_helper.h"
#include "screens/cards/card_pools.h"
#include "screens/cards/card_ui.h"
#include "screens/cards/visual_scene_property_card.h"
#include "screens/cards/widgets/visibility_groups.h"

namespace Velmora {

void RegisterScreensCardsComponents() {
    RegisterComponents<BlueprintPools, BuildMenuCard, CardLockedDirectNotificationHelper, CardUI,
                       PropertyCard, VisualScenePropertyCard>();
    RegisterComponents<CardBackgroundComponent, CardBannerComponent, CardBoostComponent, CardIcon,
                       CardStatComponent, CardStatusComponent, NeedsComponent, NeedsIconGroup,
                       ProductionTimeLevelComponent, RentBonusComponent, RentComponent, StarGroup,
                       WealthComponent>();
    RegisterComponents<CardCounterControlGroup>();
    // CardGallery copies the same two templates by path, without a pool, so a template that is
    // renamed has to change there as well.
    BlueprintPools::Declare<BuildMenuCardPool>("Cards/BuildingCard", 7);
    BlueprintPools::Declare<PropertyCardPool>("Cards/PropertyCard", 7);
}

}  // namespace Velmora
