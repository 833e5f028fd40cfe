/*
 * Tests the visual side of a city against the world below it. The first test runs a whole city
 * game and follows one lot through covering and clearing, another through locks, purchase and
 * effects, and then checks the answers to unknown ids and the shadow distance by zoom. The second
 * needs only the overlay's controller in a bare game: it broadcasts messages, steps, and reads the
 * alpha that reaches the global shader values.
 */
#include <gtest/gtest.h>

#include "core/constants/consts_shader.h"
#include "core/testing/test_game.h"
#include "engine/effects/particle_system.h"
#include "engine/rendering/display.h"
#include "messages/building_selection.h"
#include "messages/camera.h"
#include "messages/city_visuals.h"
#include "messages/doobers.h"
#include "messages/need_shortcut.h"
#include "world/city/tests/city_game.h"
#include "world/visual_city/shader_visual_controller.h"
#include "world/visual_city/visual_cell_data.h"
#include "world/visual_city/visual_grid.h"
#include "world/visual_city/visual_property.h"

namespace Velmora {
namespace {

using Game = CityGame;

// A full cell switches its object off unless it is empty, and the search passes over inactive
// objects, so this counts the empty cells on view.
int ShownTiles(VisualProperty& lot) {
    return static_cast<int>(lot.Object().GetAllBelow<VisualFullCellData>().size());
}

TEST(VisualCity, ALotFollowsItsPlot) {
    Game game;
    game.Settle();
    const auto lotOf = [&](const char* id) {
        return game.Ask(RetrieveVisualPropertyRequest{.propertyId = UniqueId(id)}).propertyResponse;
    };
    VisualProperty &home = *lotOf(Game::Home), &third = *lotOf(Game::Third);
    EXPECT_EQ(ShownTiles(home), 26);
    home.SetCoverMode(true);
    game.Step(2);
    EXPECT_EQ(ShownTiles(home), 0);
    home.SetCoverMode(false);
    game.ClearPlots();
    // Four more than the 26 at the start, since the cells that were built on are empty again.
    EXPECT_EQ(ShownTiles(home), 30);
    EXPECT_TRUE(home.Buildings().empty());
    EXPECT_EQ(
        game.Ask(VisualPropertyDooberPositionRequest{.propertyId = UniqueId(Game::Home)}).dooberPosition,
        game.Plot(Game::Home).CellToWorld({0, 0, 0}) + Vector3(2.5f, 1, 2));

    // The ceremony of a purchase keeps the card locked for a while.
    std::vector<PropertyLockState> states;
    third.onPropertyUpdated.Add(
        &third, [&](const PropertyUpdatedData& data) { states.push_back(data.propertyLockState); });
    third.OverridePropertyLockState(PropertyLockState::LockedByCard);
    third.OverridePropertyLockState(PropertyLockState::None);
    // Lifting the override with None does not report None: the lot falls back to its own state,
    // which is ConditionLocked.
    EXPECT_EQ(states, (std::vector{PropertyLockState::LockedByCard, PropertyLockState::ConditionLocked}));
    // The listener writes into a local vector, so it is taken off before the purchase brings
    // further updates.
    third.onPropertyUpdated.Clear();
    EXPECT_FALSE(HasEither(third.Status(), VisualPropertyStatus::Owned));
    game.Own(Game::Third);
    game.Step(2);
    EXPECT_TRUE(HasEither(third.Status(), VisualPropertyStatus::Owned));

    third.SpawnUnlockPropertyVfx();
    lotOf("AC_Property_Utility_School")->SpawnUnlockPropertyVfx();
    game.Step(3);
    const auto effects = third.Object().GetAllBelow<ParticleSystem>();
    // The second lot's effects hang below that lot, so the two found here belong to the third
    // alone.
    ASSERT_EQ(effects.size(), 2);
    EXPECT_EQ(effects[0]->mesh, third.GetVisualGrid()->BorderMesh());
    game.Wait(4);
    // The references turn empty once the effects have removed themselves.
    EXPECT_FALSE(effects[0] || effects[1]);

    // Two different failures: a known city without such a lot, and a city that does not exist.
    // Both are logged, not thrown, and the log is announced before the message is sent.
    ExpectLog("Can't find Visual Property with id AC_Property_Brown_Terrain77 in city AC");
    game.Send(RetrieveVisualPropertyRequest{.propertyId = UniqueId("AC_Property_Brown_Terrain77")});
    ExpectLog("Can't find VisualCity with id Paris");
    game.Send(VisualPropertyDooberPositionRequest{.propertyId = UniqueId("Paris_Property_Green_Terrain01")});
    game.Step(3);

    const RenderSettings& drawing = game.GetApplication().Get<Display>().GetRenderer().settings;
    // The farther the zoom goes out, the farther shadows are drawn; at -34 the distance of 105
    // lies halfway between 40 and 170.
    for (const auto& [zoom, distance] : {std::pair(-5.0f, 40.0f), {-34.0f, 105.0f}, {-100.0f, 170.0f}}) {
        game.Tell(ZoomChanged{.currentZoom = zoom});
        EXPECT_NEAR(drawing.shadowDistance, distance, 0.1f);
    }
}

TEST(VisualCity, TheOverlayStaysWhileAnybodyWantsIt) {
    TestGame game;
    game.Add<ShaderVisualController>();
    // Forty frames are enough for a whole fade, so the alpha returned is a settled one unless a
    // test asks for fewer.
    const auto after = [&](auto message, int frames = 40) {
        game.Broadcast(message);
        game.Step(frames);
        return game.application.Get<Display>().GetRenderer().globalValues.GetFloat(
            ConstsShader::SHADER_PLACEMENT_ALPHA);
    };
    EXPECT_EQ(after(BuildingPlacementExit{}), 0) << "the count stays at 0";
    // From here the count runs 1, 1, 2, 2, 1, 0: the second selection is not counted, and the
    // switch that says to ignore the count leaves it alone.
    EXPECT_EQ(after(BuildingSelectionEnter{}), 1);
    EXPECT_EQ(after(BuildingSelectionEnter{}), 1);
    EXPECT_EQ(after(BuildingPlacementEnter{}), 1);
    EXPECT_EQ(after(NeedShortcutViewSwitchOut{.ignoreGridActivationCount = true}), 1);
    EXPECT_EQ(after(BuildingPlacementExit{}), 1);
    EXPECT_EQ(after(NeedShortcutViewSwitchOut{}), 0);
    after(BuildingPlacementEnter{});
    after(NeedShortcutViewSwitchIn{});
    // Two requests are open, yet one selection exit clears both.
    EXPECT_EQ(after(BuildingSelectionExit{}), 0);
    EXPECT_LT(after(BuildingPlacementEnter{}, 5), 0.5f);
    EXPECT_EQ(after(BuildingPlacementExit{}, 16), 0) << "it fades out over what it has shown";
}

}  // namespace
}  // namespace Velmora
