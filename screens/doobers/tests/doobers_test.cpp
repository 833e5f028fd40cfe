/*
 * Plays the rent pickups through a running game: one test follows a pickup through dragging,
 * hiding, debug display and payment, and a second drags its lot behind parts of the HUD at three
 * screen sizes. The last needs no played game and checks only how a pickup in the world is scaled
 * for a camera. The first two begin alike, by building on a lot, staying away and waiting for the
 * rent button.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/testing/spy.h"
#include "core/testing/test_game.h"
#include "engine/base/format.h"
#include "engine/rendering/camera.h"
#include "engine/robot/target.h"
#include "engine/ui/canvas.h"
#include "engine/ui/ui_rect.h"
#include "messages/currency.h"
#include "messages/doobers.h"
#include "screens/doobers/doober_visuals.h"
#include "screens/hud/top_bar_view.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"
#include "ui/widgets/stick_world_position_on_ui.h"

namespace Velmora {

namespace {

TEST(RentPickups, FollowTheCameraAloneHideForAWhileAndPayOnce) {
    PlayedGame game;
    game.Play("- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }\n- wait: 3");
    game.Away(360);
    game.Play("- wait for: { id: RentButton }\n- wait: 1");
    const auto canvasOf = [](ViewId view) {
        return ViewManager::Instance().GetView(view)->Object().Get<Canvas>();
    };
    // The comma drops what Batches returns but still runs it first, so TimesDrawn is read after
    // the batches have been asked for.
    const auto drawings = [&](ViewId view) {
        return canvasOf(view)->Batches(), canvasOf(view)->TimesDrawn();
    };
    const int hud = drawings(View::CityHudView), bar = drawings(View::TopBarView),
              pickups = drawings(View::DooberView);
    game.Play("- { drag: [400, 200], by: [60, 0], rest: 0.3 }");
    // Moving the camera may redraw the pickups' canvas only. The HUD and the top bar must keep
    // their counts, or each drag would cost a rebuild of them as well.
    EXPECT_GT(drawings(View::DooberView), pickups);
    EXPECT_EQ(drawings(View::CityHudView), hud);
    EXPECT_EQ(drawings(View::TopBarView), bar);

    game.Send(HideMoneyCollectDoobers{});
    game.Play("- wait until gone: Pickups");
    game.Send(ShowMoneyCollectDoobers{});
    game.Send(TurnOnDebugDoobers{});
    game.Play("- wait for: { text: 'Gen Rate: $1200 / hr' }");
    game.Send(TurnOffDebugDoobers{});

    // The spies are made just before the taps, so nothing earlier gets into their counts.
    Spy<MoneyCollected> collections;
    Spy<UpdateDisplayedCurrency> landings;
    // The second tap is conditional, because the button may have gone after the first. Either way
    // only one collection may follow.
    game.Play("- tap: { id: RentButton }\n- tap if there: { id: RentButton }\n- wait: 3");
    ASSERT_EQ(collections.Count(), 1u);
    EXPECT_EQ(landings.Count(), 1u);
    const std::string amount = std::to_string(collections.Last().moneyAmount);
    // The balance has to equal this one payment, so the test also relies on the player having no
    // coins before it.
    game.Play("- { expect: coins, is: " + amount + " }\n- { expect: coins shown, is: " + amount + " }");
}

TEST(RentPickups, SlideOutFromBehindTheHudAndSoDoesWhatTheyPay) {
    for (const auto& [width, height] : {std::pair(1280, 720), std::pair(1024, 768), std::pair(1600, 720)}) {
        SCOPED_TRACE(width);
        PlayedGame game({.width = width, .height = height});
        game.Play("- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }\n- wait: 3");
        game.Away(360);
        game.Play("- wait for: { id: RentButton }\n- wait: 1");
        SceneObject& pin = *Target::FindByPath("Rent/Pin");
        const Vector3 lot = pin.GetAbove<StickWorldPositionOnUI>()->WorldPosition();
        const Vector2 screen(width, height);
        // Where the pin rests when nothing pushes it aside; any other position later counts as
        // having moved.
        const Vector2 home = pin.GetRect()->AnchoredPosition();
        const auto counters = [] {
            return ViewManager::Instance().GetView(View::TopBarView).As<TopBarView>()->Counters();
        };
        std::vector<Rect> parts = counters();
        for (const char* tile : {"CityHudView/Missions", "Tiles/Build", "Tiles/Lots"}) {
            parts.push_back(Target::FindByPath(tile)->GetRect()->ScreenArea());
        }
        int moved = 0;
        for (const Rect& part : parts) {
            for (int drags = 0; drags < 3; ++drags) {
                // The way from the lot to the middle of the part. Dragging the map by it brings
                // the lot, and so its pin, behind that part.
                const Vector2 way = part.Center() - Vector2(Camera::Main()->WorldToScreen(lot));
                // One drag covers at most 0.4 of the screen in each direction. At a width of 1280
                // that is 512, so a way of 900 takes one drag of 512 and another of 388, which is
                // why up to three are tried.
                const Vector2 by = glm::clamp(way, -screen * 0.4f, screen * 0.4f);
                game.Play(Format("- {{ drag: [{0}, {1}], by: [{2}, {3}], rest: 0.3 }}\n- wait: 0.5",
                                 width / 2, height / 2, by.x, by.y));
                moved += pin.GetRect()->AnchoredPosition() != home;
                // A lot outside the screen has no pin that could be reached, so it isn't checked
                // then.
                if (Rect({0, 0}, screen).Contains(Camera::Main()->WorldToScreen(lot)))
                    EXPECT_EQ(Target::ReachObject(pin).problem, "");
            }
        }
        // Guards the test itself: had the pin never left its resting place, the checks above would
        // say nothing about sliding.
        EXPECT_GT(moved, 0);

        game.Play("- tap: Rent/Pin\n- wait: 0.5");
        const Vector2 middle = Target::FindByPath("Amount/Text")->GetRect()->ScreenArea().Center();
        for (const Rect& counter : counters()) EXPECT_FALSE(counter.Contains(middle));
    }
}

TEST(RentPickups, OneThatStandsInTheWorldKeepsItsSizeOnScreen) {
    TestGame game;
    World& world = Application::Current().GetWorld();
    const Camera& camera = world.Create("Camera").Add<Camera>();
    SceneObject& pickup = world.Create("Pickup");
    pickup.GetTransform().SetPosition({0, 60, 80});
    pickup.Add<SimpleDooberVisual>().ResizeForCamera(camera);
    // The pickup lies 100 units from the origin, as 60 and 80 are the short sides of a right
    // triangle with 100 as the long one. There it must be scaled by 2 on all three axes.
    EXPECT_EQ(pickup.GetTransform().LocalScale(), Vector3(2));
}

}  // namespace

}  // namespace Velmora
