/*
 * Checks city texts from three sides: faulty ones are refused with the right line, the cities
 * named here load completely, and a crowded one stays cheap. The first test edits a sound text and
 * reads the complaint that comes out. The second travels through the cities and looks at their
 * lots and props. The third runs the city from LargeCity with drawing on and counts draw calls
 * before and after all its plots are owned.
 */
#include <gtest/gtest.h>

#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/tests/city_game.h"
#include "world/props/visual_prop_instance.h"
#include "world/scenery/city_check.h"
#include "world/scenery/city_plan.h"
#include "world/scenery/testing/large_city.h"
#include "world/visual_city/visual_property.h"

namespace Velmora {
namespace {

TEST(Cities, AFaultyTextIsRefusedWithItsLine) {
    PlayedGame game({.waitsUntilPlayable = false});
    const std::string sound = R"(camera: { start: [0, 0], bounds: [-9, -9, 18, 18] }
architecture: Mansard
trees: [Poplar]
streetTree: RoundTree
cars: [Cab]
water: { north: { kind: Beach, width: 5, line: -30 } }
lots:
  Green_Terrain01: { size: [6, 5], starts: { House_s1_Attic: [1, 2, 0] } }
  Green_Terrain02: { cells: [XXXXXXXX, XXXXXXXX, XXXXXXXX, _XXXXXX_] }
  Railroad_North: { model: Station }
  Utility_Electricity: { model: Electricity }
rows:
  - { at: [0, 0], depth: 7, blocks: [Green_Terrain01 8, Green_Terrain02 10, Railroad_North 7] }
  - { at: [0, 9], depth: 7, blocks: [Park 8, Utility_Electricity 7] }
things:
  - { Sheep: 3, within: [30, 30, 9, 9] }
)";
    // Gives the message of the TextError, or an empty text when the city is accepted. An edit that
    // matches nothing leaves the text sound, so its case fails instead of passing unnoticed.
    const auto complaint = [&](std::vector<std::pair<std::string, std::string>> edits) -> std::string {
        std::string text = sound;
        for (const auto& [from, to] : edits) text = StringExtensions::ReplaceAll(text, from, to);
        try {
            CheckAgainstTables(CityPlan::Read(TextNode::Parse(text, "Paris"), "Paris"),
                               game.GetApplication().Get<Assets>());
            return "";
        } catch (const TextError& error) {
            return error.what();
        }
    };
    // Must hold first: each case below differs from this text by one edit, so its complaint can
    // come from that edit alone.
    EXPECT_EQ(complaint({}), "");
    ExpectLog("Paris:7: the lot Paris_Property_Utility_Electricity of the tables is missing");
    EXPECT_EQ(
        complaint({{"  Utility_Electricity: { model: Electricity }\n", ""}, {", Utility_Electricity 7", ""}}),
        "");
    // The numbers are chosen to miss narrowly. Terrain02 has 3 * 8 + 6 = 30 cells, and one more
    // makes 31. The first row ends at 7, so a second one at 9 leaves room for the street and one
    // at 8 doesn't. Terrain01 is 6 wide and fits a block of 8 but not one of 7.
    const struct {
        const char *from, *to, *complaint;
    } cases[] = {
        {"Terrain02", "Terrain77", "Paris:9: the tables have no lot Paris_Property_Green_Terrain77"},
        {"_XXXXXX_", "_XXXXXXX",
         "Paris:9: Paris_Property_Green_Terrain02 has 31 cells here and 30 in the tables"},
        {"[1, 2, 0]", "[5, 2, 0]", "Paris:8: Paris_House_s1_Attic doesn't fit here"},
        {"[1, 2, 0]", "[1, 0, 90]", "Paris:8: Paris_House_s1_Attic doesn't fit here"},
        {"[1, 2, 0]", "[1, 2, 0], Business_s1_Bistro: [2, 3, 0]",
         "Paris:8: Paris_Business_s1_Bistro doesn't fit here"},
        {"s1_Attic", "s1_Igloo", "Paris:8: the tables have no building Paris_House_s1_Igloo"},
        {"[0, 9]", "[0, 8]", "Paris:14: 'Park' overlaps another block or its street"},
        {"Terrain01 8", "Terrain01 7",
         "Paris:13: the lot 'Green_Terrain01' and its pavement don't fit into this block"},
        {"Park 8", "Railroad_North 8", "Paris:14: the lot 'Railroad_North' lies in two blocks"},
        {", Railroad_North 7", "", "Paris:10: no row has a block for this lot"},
        {"Sheep", "Dragon", "Paris:16: there is no model or prop 'Dragon'"},
    };
    for (const auto& fault : cases) EXPECT_EQ(complaint({{fault.from, fault.to}}), fault.complaint);
}

// Fails when a library lacks a prop that the city or one of its buildings names.
TEST(Cities, EachIsBoundAndGetsAllItsProps) {
    CityGame game;
    for (const char* city : {"London", "Paris", "AC"}) {
        SCOPED_TRACE(city);
        game.Travel(city);
        game.Wait(0.5);
        Assets& assets = game.GetApplication().Get<Assets>();
        // The check returns the lots that no map shows; each is reported by its id.
        for (const UniqueId& lot :
             CheckAgainstTables(*assets.Get<CityPlan>(Format("Cities/{0}", city)), assets))
            ADD_FAILURE() << lot.RawValue() << " is on no map";
        const auto lots = game.GetWorld().FindAll<VisualProperty>();
        // The loop below sees only lots that have a visual, so a missing one shows up in this
        // count alone. Likewise the lower bound on props keeps their loop from passing on an empty
        // list.
        EXPECT_EQ(lots.size(), game.City().GetPropertiesDictionary().size());
        for (const Ref<VisualProperty>& lot : lots) EXPECT_TRUE(lot->IsInitialized()) << lot->Name();
        const auto props = game.GetWorld().FindAll<VisualPropInstance>();
        EXPECT_GT(props.size(), 20);
        for (const Ref<VisualPropInstance>& prop : props) EXPECT_TRUE(prop->PropVisual()) << prop->Name();
    }
}

TEST(Cities, ALargeOneSleepsAndNeedsFewDrawCalls) {
    PlayedGameSetup setup = LargeCity();
    setup.draws = true;
    setup.width = 320;
    setup.height = 180;
    CityGame game(setup);
    game.Wait(2);
    const auto buildings = game.GetWorld().FindAll<VisualBuildingInstance>();
    // At least, not exactly: the district is added to what the city already has.
    EXPECT_GE(buildings.size(), 120);
    // Once placed, neither a building nor an animator below it may stay enabled, or a large city
    // would cost time in each frame.
    for (const Ref<VisualBuildingInstance>& building : buildings) {
        EXPECT_EQ(building->VisualState(), BuildingState::Placed);
        EXPECT_FALSE(building->IsEnabled());
        for (const Ref<Animator>& animator : building->Object().GetAllBelow<Animator>())
            EXPECT_FALSE(animator->IsEnabled());
    }
    const TemporaryFolder pictures;
    const auto expectFewCalls = [&](const char* when) {
        Display& display = game.GetApplication().Get<Display>();
        for (const float zoom : {13.0f, 42.0f, 100.0f}) {
            ZoomTo(zoom);
            // Nobody looks at the picture; saving it gets a frame drawn at this zoom before the
            // statistics are read.
            display.SaveScreenshot(Path(pictures) / "city.png");
            const RenderStatistics& frame = display.GetRenderer().Statistics();
            // With 120 buildings, one call for each would already be too many.
            EXPECT_LE(frame.drawCalls, 100) << when << ", at " << zoom;
            EXPECT_GT(frame.shadowDrawCalls, 0) << when << ", at " << zoom;
        }
    };
    expectFewCalls("with covers and cards");

    // Owning the plots changes what is drawn on them, so the limit is measured again.
    for (const auto& [id, plot] : game.City().GetPropertiesDictionary()) CityGame::Own(*plot);
    game.Step(10);
    expectFewCalls("with tiles");
}

}  // namespace
}  // namespace Velmora
