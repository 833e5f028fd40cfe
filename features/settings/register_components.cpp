/*
 * Makes the settings view, its tabs, the credits and the rating popups known to the engine,
 * including PopupTriggerHandler, which is a component without a view of its own.
 */
#include "engine/scene/component_type.h"
#include "features/settings/credits_roll.h"
#include "features/settings/rating_popups.h"
#include "features/settings/settings_tabs.h"
#include "features/settings/settings_view.h"

namespace Velmora {

void RegisterFeaturesSettingsComponents() {
    RegisterComponents<SettingsView, SettingsGeneralTab, SettingsLanguageTab, SettingsGameplayTab,
                       SettingsFollowTab, CreditsRoll, CreditsLine, PopupTriggerHandler,
                       UserSatisfactionPopupView, SendFeedbackPopupView>();
}

}  // namespace Velmora
