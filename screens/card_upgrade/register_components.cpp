/*
 * Registers the card upgrade screen's components in one call. UpgradeCeremonyStat itself isn't in
 * the list, only its two derived rows, so a new kind of row has to be added here.
 */
#include "engine/scene/component_type.h"
#include "screens/card_upgrade/card_upgrade_ceremony_ui.h"
#include "screens/card_upgrade/card_upgrade_effects.h"
#include "screens/card_upgrade/upgrade_ceremony_stats.h"
#include "screens/card_upgrade/upgrade_ceremony_stats_display.h"

namespace Velmora {

void RegisterScreensCardUpgradeComponents() {
    RegisterComponents<CardUpgradeCeremonyUI, UpgradeCeremonyStatsDisplay, NeedUpgradeVisualsController,
                       RevenueUpgradeVisualsController, CardUpgradeBackgroundGlowEffect,
                       CardUpgradeAudioController>();
}

}  // namespace Velmora
