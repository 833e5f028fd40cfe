/*
 * Registers the component types of the level-up screens in one call: the city ceremony with its
 * parts and animator behaviour, and the player's level gauge.
 */
#include "engine/scene/component_type.h"
#include "screens/level_up/city_level_up_cards_showcase.h"
#include "screens/level_up/city_level_up_view.h"
#include "screens/level_up/player_level_controller.h"

namespace Velmora {

void RegisterScreensLevelUpComponents() {
    RegisterComponents<CityLevelUpView, CityLevelUpShowRewardsComponent, CityLevelUpCardsShowcaseComponent,
                       FeatureCard, CityLevelUpStateMachineBehaviour, CeremonyCurrencyWidget,
                       PlayerLevelController>();
}

}  // namespace Velmora
