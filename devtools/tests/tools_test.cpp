/*
 * Tries tools of the debug menu and the test scene in whole games, mostly through robot scripts.
 * Build puts up a shop in each of two cities, between which auto-debug then has to travel by
 * itself. Other tests look at the settings page, which writes its toggles into shared options, and
 * at the demo pages with their error texts. The last two check how LayoutNode divides the ground,
 * first alone and then through the buildings that CityLayoutConstructor has placed.
 */
#include <gtest/gtest.h>

#include <set>

#include "app/testing/played_game.h"
#include "core/debug/game_debug_options.h"
#include "core/testing/spy.h"
#include "devtools/test_scene/city_layout_constructor.h"
#include "devtools/test_scene/layout_node.h"
#include "engine/assets/scenes.h"
#include "messages/game_session.h"
#include "world/visuals/visual_asset_data.h"

namespace Velmora {
namespace {

// Gives the player the lot, the coins and the card, drags the card onto cell [4, 1] of the lot and
// confirms. Doubled braces come out of Format as single ones: with the card X, "{{ coins: 100000,
// {0}: 1 }}" becomes "{ coins: 100000, X: 1 }".
void Build(PlayedGame& game, const std::string& card, const std::string& lot) {
    game.Play(Format(R"(
        - own: {1}
        - give: {{ coins: 100000, {0}: 1 }}
        - finish ceremonies:
        - tap: {{ id: BuildingSelectionButton }}
        - tap: {{ text: Shops }}
        - press: Card {0}
        - {{ move by: [30, 130], rest: 0.3 }}
        - move by: [0, 290]
        - {{ move to: {{ cell: [4, 1], lot: {1} }}, rest: 0.6 }}
        - lift:
        - tap: {{ id: BuildConfirmButton }}
        - {{ expect: wealth, at least: 1 }}
        - finish ceremonies:)",
                     card, lot));
}

TEST(Tapper, TravelsBetweenTwoCitiesAndAsksAgainForATargetThatVanished) {
    const std::size_t journeys = std::getenv("VELMORA_LONG_TESTS") ? 100 : 3;
    PlayedGame game;
    game.Play("- unlock: [Feature_Airport, London_TravelAvailable, Paris_TravelAvailable]");
    Build(game, "AC_Business_s1_Bakery", "AC_Property_Brown_Terrain01");
    game.Travel("Paris");
    Build(game, "Paris_Business_s1_Bistro", "Paris_Property_Green_Terrain01");
    game.Play(R"(
        - key: F1
        - tap: { menu: Debug Menu Service }
        - tap: { menu: Auto debug }
        - tap: { menu: +Auto-debug }
        - tap: { menu: Enable auto-debug }
        - wait for: { menu: "Request: SENT" }
        - wait: 1
        - key: F1)");
    // The button that it has found goes with the city.
    game.Travel("Paris");

    // Made after the last Travel, so it counts only journeys that auto-debug makes.
    Spy<ChangeGameSession> travels;
    for (std::size_t made = 0; made < journeys; ++made) {
        // Count() > made waits for one more journey than before, each with its own limit of 3600.
        // Without it the check of Last() would look at an older one, so the test stops here.
        ASSERT_TRUE(game.GetApplication().StepUntil([&] { return travels.Count() > made; }, 60 * 60)) << made;
        // The game stands in Paris at the start, so journeys 0 and 2 lead to AC and journey 1 to
        // Paris.
        EXPECT_EQ(travels.Last().newSessionId, made % 2 == 0 ? "AC" : "Paris");
    }
}

TEST(DebugSettings, AToggleIsTheMasterOfItsOption) {
    PlayedGame game;
    BuildingDebugSettings& building = GameDebugOptions::Instance().buildingDebug;
    // Set past the menu. The toggle on the page is off and is expected to write that over this
    // value once the page is shown.
    building.showAllGridDebug = true;
    game.Play(R"(
        - key: F1
        - tap: { menu: Debug Menu Service }
        - tap: { menu: Debug Settings }
        - tap: { menu: BuildingDebugSettings }
        - tap: { menu: ShowBuildingTilesStripes }
        - frames: 2
        - tap: { menu: "> Debug Menu Service" }
        - drag: [100, 100]
          by: [0, 500]
        - tap: { menu: Tools }
        - drag: [100, 100]
          by: [0, 200]
        - tap: { menu: Demo of unbound fields }
        - wait for: { menu: "ERROR: DemoRefFieldPage.Draw() cannot proceed because:" }
        - tap: { menu: Demo }
        - tap: { menu: +ReflectedField Demo }
        - wait for: { menu: "Check(categoryTicker) == True" }
        - wait for: { menu: "ERROR: field 'thisFieldDoesntExist' is not initialized" })");
    EXPECT_TRUE(building.showBuildingTilesStripes);
    EXPECT_FALSE(building.showAllGridDebug);
}

TEST(TestScene, ABuildingTakesTheCornerAndTheLargerRestStaysWhole) {
    // The ground is 31 by 31, so a width of 32 finds no place even at a height of 1.
    LayoutNode root(0, 0, 31, 31);
    EXPECT_EQ(root.FindBuildingPlacementLocation(32, 1), nullptr);
    // The 3 by 2 building in the corner leaves 28 by 2 beside it and 31 by 29 below. The 2 by 2
    // one goes beside it at x = 3, and the last fills the lower part exactly, since 2 + 29 = 31.
    // Cutting the other way would leave no piece 31 wide.
    const std::tuple<int, int, Vector2> buildings[] = {{3, 2, {0, 0}}, {2, 2, {3, 0}}, {31, 29, {0, 2}}};
    for (const auto& [width, height, corner] : buildings) {
        LayoutNode* const node = root.FindBuildingPlacementLocation(width, height);
        ASSERT_NE(node, nullptr);
        EXPECT_EQ(node->Position(), corner);
        node->MarkAsOccupied();
    }
    // What is left is a strip 26 wide but only 2 high, too low for a height of 3.
    EXPECT_EQ(root.FindBuildingPlacementLocation(1, 3), nullptr);
}

TEST(TestScene, IsChosenFromTheListAndPacksBuildingsUnderTheOverlay) {
    // The start scene is replaced by one without objects, so the game is not waited for.
    PlayedGame game({.assets = {{"Scenes/InitMain.scene.yaml", "objects: []"}}, .waitsUntilPlayable = false});
    game.Step(2);
    game.GetApplication().Get<Scenes>().LoadAlone("Scenes/SceneSelector");
    game.Play(R"(
        - tap: { text: Scenes/CityLayout }
        - wait: 1
        - { expect: "PerformanceOverlay/Panel/Average/Amount:Label.text", is: "" }
        - key: P
        - wait for: { text: "60.00", in: Panel/Average }
        - wait for: { text: mb, in: Panel/Reserved })");

    std::set<std::pair<long, long>> taken;
    const auto city = game.GetWorld().FindFirst<CityLayoutConstructor>();
    for (const Ref<VisualAssetData>& building : city->Object().GetAllBelow<VisualAssetData>()) {
        building->CacheColliders();
        const Vector3 corner = building->GetTransform().LocalPosition(), size = building->GetBounds().Size();
        // Both edges are rounded, so small errors in the floats do not shift a cell: a corner at
        // 2.999 with a size of 3 covers 3, 4 and 5.
        for (long x = std::lround(corner.x); x < std::lround(corner.x + size.x); ++x) {
            for (long z = std::lround(corner.z); z < std::lround(corner.z + size.z); ++z) {
                EXPECT_TRUE(x >= 0 && x < 31 && z >= 0 && z < 31);
                // The second value is false when the cell was already in the set, which means that
                // two buildings overlap.
                EXPECT_TRUE(taken.emplace(x, z).second) << x << ", " << z;
            }
        }
    }
    // 961 / 2 is 480 in whole numbers, so at least 481 cells must be covered. An empty city would
    // pass the loop above.
    EXPECT_GT(taken.size(), 31 * 31 / 2);
}

}  // namespace
}  // namespace Velmora
