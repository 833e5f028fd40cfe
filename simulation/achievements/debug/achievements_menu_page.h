/*
 * Declares the debug page that lists achievements by category and can complete their current
 * tiers.
 */
#pragma once

#include "core/debug/debug_menu_page.h"
#include "simulation/achievements/achievements_service.h"

namespace Velmora {

class AchievementsMenuPage final : public DebugMenuPageOf<AchievementsService> {
public:
    AchievementsMenuPage() : DebugMenuPageOf("Achievement Cheats") {}

    void Draw(AchievementsService& service, DebugMenuContext& context) override;
};

}  // namespace Velmora
