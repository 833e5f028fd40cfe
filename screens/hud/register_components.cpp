/*
 * Registers the component types of the HUD and gives scripts three numbers of the top bar to read.
 * RegisterScreensHudComponents is the single entry; the helper above it turns a reader of the top
 * bar into a named value that is looked up again at each reading.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/hud/auction_house_widget.h"
#include "screens/hud/avoids_hud.h"
#include "screens/hud/badges/airport_badge.h"
#include "screens/hud/badges/board_badges.h"
#include "screens/hud/badges/card_badges.h"
#include "screens/hud/badges/feature_badges.h"
#include "screens/hud/badges/leaderboard_badge.h"
#include "screens/hud/badges/mission_banner.h"
#include "screens/hud/burger_menu_button.h"
#include "screens/hud/city_hud_view.h"
#include "screens/hud/city_level_and_wealth_widget.h"
#include "screens/hud/feature_tile.h"
#include "screens/hud/free_pack_widgets.h"
#include "screens/hud/landmark_popups.h"
#include "screens/hud/lies_over_city.h"
#include "screens/hud/promo_buttons.h"
#include "screens/hud/top_bar_view.h"
#include "screens/hud/top_bar_widgets.h"
#include "ui/views/view_manager.h"

namespace Velmora {

namespace {

// It has no value while a ceremony hides the top bar, so a script waits that out.
void AddTopBarValue(const std::string& name, std::uint64_t (*read)(const TopBarView&)) {
    // Keeps only the function pointer and no bar, because the view can go and come back between
    // two readings. The readers below therefore can't capture anything.
    RobotWords::AddValue(name, [read] {
        const auto bar = ViewManager::Instance().GetView(View::TopBarView).As<TopBarView>();
        return bar ? RobotValue(read(*bar)) : RobotValue();
    });
}

}  // namespace

// The calls differ only in the types they list. A component that is missing from them isn't
// registered by this function.
void RegisterScreensHudComponents() {
    RegisterComponents<AuctionHouseWidget, BurgerMenuButton, ButtonCarousel, CityHudView,
                       CityLevelAndWealthWidget, CityMetricsHudWidget, AvoidsHud, FeatureTile, LiesOverCity,
                       MissionsAfterStory, PlayerWidget, TimedPromoUI, TopBarView>();
    RegisterComponents<AuctionHousePopupEventServiceProvider, BuildMenuHudPopupEventServiceProvider,
                       ChanceDrummetPopupEventServiceProvider, CityProblemsPopupEventServiceProvider,
                       CPOBuildMenuPopupEventServiceProvider, DummyBuildMenuPopupEventServiceProvider,
                       OrvanePopupEventServiceProvider, StillyardPopupEventServiceProvider>();
    RegisterComponents<AirportPopupEventServiceProvider, LeaderboardPopupEventServiceProvider,
                       MissionBannerStateBehaviour, MissionHudPopupEventServiceProvider>();
    RegisterComponents<FreePackButton, FreePackStatusComponent, LockedLandmarkPopupView,
                       OpenWorldMapLandmarkView>();

    // The names are words that scripts use, so a new name here needs the same change there. The
    // numbers are those on display, not the balance: while the counter runs up to 5,000 a script
    // can read 2,500.
    AddTopBarValue("coins shown",
                   [](const TopBarView& bar) { return bar.Currencies().SoftCurrency().Value(); });
    AddTopBarValue("gems shown",
                   [](const TopBarView& bar) { return bar.Currencies().HardCurrency().Value(); });
    // Comes from the gauge, which keeps the old wealth until the props that fly to it have landed.
    AddTopBarValue("wealth shown", [](const TopBarView& bar) { return bar.Gauge().CityWealth(); });
}

}  // namespace Velmora
