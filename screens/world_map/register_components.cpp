/*
 * Hands the components of the world map to the engine's registry: the view, its panels with their
 * cards and rows, the banner and the player's profile.
 */
#include "engine/scene/component_type.h"
#include "screens/world_map/city_selection_panel.h"
#include "screens/world_map/city_stats_panels.h"
#include "screens/world_map/player_profile_widget.h"
#include "screens/world_map/world_map_banner.h"
#include "screens/world_map/world_map_hud_view.h"

namespace Velmora {

void RegisterScreensWorldMapComponents() {
    RegisterComponents<PlayerProfileWidget, Polaroid, WorldMapBanner, WorldMapCityRavostStatsEntry,
                       WorldMapCityRavostStatsPanel, WorldMapCitySelectionPanel, WorldMapCityStatsCityUnlock,
                       WorldMapCityStatsPanel, WorldMapHudView>();
}

}  // namespace Velmora
