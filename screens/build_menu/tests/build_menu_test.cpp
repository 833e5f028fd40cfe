/*
 * Plays the build menu in a whole running game and checks what a player would see, pay and get.
 * Scripts in the words of the robot do the tapping, dragging and waiting, while C++ code reads
 * positions, texts and orders that need comparing. A test usually sets the coins, opens the menu,
 * acts, and then looks at the shown tab or the city. Waits and frame counts are part of many
 * checks, since what matters there is what happens during an animation.
 */
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/ids/consts_filter.h"
#include "core/testing/spy.h"
#include "engine/input/input.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/robot/robot_words.h"
#include "engine/ui/control.h"
#include "messages/building_placement.h"
#include "messages/camera.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/currency.h"
#include "messages/navigation.h"
#include "messages/player.h"
#include "messages/tutorial_control.h"
#include "screens/build_menu/build_menu_view.h"
#include "screens/cards/build_menu_card.h"
#include "screens/cards/widgets/stat_figures.h"
#include "simulation/buffs/buff_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"
#include "world/camera/camera_target.h"
#include "world/city/world_building_instance.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"
#include "world/placement/building_placement_service_provider.h"

namespace Velmora {

namespace {

// Each test gets a game of its own, in which the first lot has been tapped, a bungalow card is in
// the inventory and the city is on screen. A cottage stands on that lot from the start, which many
// tests use for upgrades or as an obstacle.
class BuildMenu : public testing::Test {
protected:
    BuildMenu() {
        game.Play(R"(
            - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
            - give: { AC_House_s1_Bungalow: 1 }
            - { expect: in city, is: true }
        )");
    }

    // The waits before and after the tap let the screens come to rest, as many tests read
    // positions right after this.
    void Open() { game.Play("[wait: 0.8, tap: { id: BuildingSelectionButton }, wait: 1]"); }

    void SetCoins(std::uint64_t coins) {
        // This sets the balance instead of adding to it, so a test can take coins away too. The
        // word give in the scripts adds: 200 coins and 4800 given make 5000.
        game.Ask(
            TransactionRequest{.transaction = {TransactionTypes::Set, coins, CurrencyType::SoftCurrency}});
    }

    // The tab is looked up on each call, because a tap or a message can switch it. A reference
    // kept from here still means the earlier tab after that.
    static BuildMenuScrollableMenuTab& Tab() {
        return *dynamic_cast<BuildMenuView&>(*ViewManager::Instance().GetView(View::BuildMenuView))
                    .CurrentTab();
    }

    // Each name is followed by a space, so a comparison with "Bungalow " matches the whole name
    // and not just its beginning.
    static std::string Order() {
        std::string names;
        for (const GameEntityPtr& card : Tab().Cards()) names += card->ContentId().Name() + " ";
        return names;
    }

    PlayedGame game;
};

TEST_F(BuildMenu, APullScrollsLiftsOrPlacesAndARefusedCardSaysWhy) {
    SetCoins(199);
    Open();
    Spy<BuildingPlacementEnter> placings;
    const SceneObject& card =
        Tab().FindShownSlot(UniqueId("AC_House_s1_Bungalow"))->GetBuildMenuCard()->Object();
    // A lifted card has its face taken out of its scaler, so the path no longer leads to anything.
    const auto isLifted = [&] { return !card.Find("Scaler/Face"); };

    // The start is worked out once, before the list scrolls, so the offsets below are counted from
    // a fixed point on the screen and not from the moving card.
    const Vector2 start = card.GetRect()->LocalToScreen({0, 0}, nullptr);
    Input& input = game.GetApplication().Get<Input>();
    const auto moveTo = [&](const Vector2& offset) {
        input.Move(0, start + offset);
        game.Step(2);
    };
    input.Press(0, start);
    game.Step();
    moveTo({-20, 0});
    // The finger is now 34 higher but 80 further left, so this still counts as scrolling: the list
    // must have followed by more than 30 and the card must lie where it was.
    moveTo({-80, 34});
    EXPECT_FALSE(isLifted());
    EXPECT_LT(Tab().Content().AnchoredPosition().x, -30);
    // The same pull, without letting go, lifts the card once it is 100 above its start. Back at
    // the height of the start, letting go must leave the card in its slot.
    moveTo({-80, 100});
    EXPECT_TRUE(isLifted());
    moveTo({-60, 0});
    input.Lift(0);
    game.Wait(1);
    EXPECT_FALSE(isLifted());
    // The scripts below drag cards by name, so the list goes back to its beginning first.
    Tab().ScrollRect().SetHorizontalPosition(0);
    game.Play("[{ expect: screen, is: BuildMenuUiState, within: 0 }]");  // a pull is no tap

    // Three cards are refused for three reasons: one is locked, one hasn't been found, and the
    // bungalow costs 200 with 199 at hand. None of them may start a placing.
    game.Play(R"(
        - { drag: Card AC_House_s2_Townhouse, by: [0, 300] }
        - wait for: { text: This card is still locked }
        - { drag: Card AC_House_s1_Rowhouse, by: [0, 300] }
        - wait for: { text: You haven't found this card yet }
        - { drag: Card AC_House_s1_Bungalow, by: [0, 300] }
        - wait: 0.5
    )");
    EXPECT_FALSE(placings.Heard()) << "one coin is missing";
    EXPECT_FALSE(isLifted());
}

// The city saves at once that it is gone.
TEST(PuttingAway, AHouseThatCameWithItsLotCostsNothingAfterAKill) {
    // Five frames end the game right after the removal, sixty give it more time. The long wait in
    // the script makes sure that everything before the removal is saved, so only the removal
    // itself is at stake.
    for (const int frames : {5, 60}) {
        SCOPED_TRACE(frames);
        PlayedGame game;
        game.Play(R"(
            - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
            - finish ceremonies:
            - wait: 16  # until all is saved
            - { tap: { building: AC_House_s1_Cottage }, hold: 0.7 }
            - tap: { id: BuildingPlacementRemoveButton }
        )");
        game.Step(frames);
        game.KillAndRestart();
        const auto cottage =
            game.Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId("AC_House_s1_Cottage")}}).content.at(0);
        const auto city = game.GetWorld().FindFirst<WorldCity>();
        // Either outcome will do: the cottage is back in the inventory as paid for, or it still
        // stands in the city. A cottage that is neither would have to be bought.
        EXPECT_TRUE(cottage->Require<CardModule>().WasPaidFor() || city->TryGetBuilding(*cottage));
    }
}

// The picture may move only when the finger has let go.
TEST_F(BuildMenu, ACardBecomesItsBuildingOnThatPlaceOfTheLotWhereTheFingerLetsGo) {
    // The bungalow costs 200. That is enough for all three rounds, because each of them ends with
    // a cancel.
    SetCoins(200);
    Open();
    game.Wait(1.5);
    const Ref<WorldProperty> lot =
        game.GetWorld().FindFirst<WorldCity>()->FindProperty(UniqueId("AC_Property_Brown_Terrain01"));
    const Vector3 aim = lot->CellToWorld({4, 0, 1});
    // The drags go from a quick flick without a pause to a slow pull that rests at its end. The
    // place on the screen is worked out anew in each round, as the camera may have moved since the
    // last one.
    for (const auto& [seconds, rest] : {std::pair(0.1f, 0.0f), {0.3f, 0.05f}, {0.5f, 0.6f}}) {
        const Vector3 seen = Camera::Main()->WorldToScreen(aim);
        game.Play(Format(R"(
            - {{ drag: Card AC_House_s1_Bungalow, to: [{0}, {1}], seconds: {2}, rest: {3} }}
            - {{ expect: placement, is: Success }}
            - wait: 1)",
                         seen.x, seen.y, seconds, rest));
        const auto building = game.GetWorld().FindFirst<BuildingPlacementServiceProvider>()->BuildingWorld();
        // The middle of the footprint is compared with the aimed point in the world, so a picture
        // that shifts under the finger before it lets go would show up as a distance.
        EXPECT_LT(glm::distance(building->FootprintCenterWorld(), aim), 1.2f) << seconds << ", " << rest;
        game.Play("[tap: { id: BuildingPlacementCancel }, wait: 2]");
    }
}

TEST_F(BuildMenu, FromAfarTheCameraComesToWhatIsBuilt) {
    SetCoins(200);
    const Vector2 screen = game.GetApplication().Get<Display>().Size();
    // Both ways to build are tried, the button and the drag, since each has to bring the camera
    // back.
    for (const char* build :
         {"tap: AC_House_s1_Bungalow/Build",
          "{ drag: Card AC_House_s1_Bungalow, to: [500, 500], seconds: 0.3, rest: 0.5 }"}) {
        SCOPED_TRACE(build);
        // The pinches take the camera far out, which the next step confirms with a zoom of at
        // least 60. Without that, the zoom of 20 expected later would prove nothing.
        game.Play("[wait: 1, pinch: 0.4, pinch: 0.4, { drag: [640, 300], by: [0, 250], rest: 0.3 }]");
        game.Play("- { expect: camera zoom, at least: 60 }");
        Open();
        game.Play(Format("- {0}\n- wait: 3\n- {{ expect: camera zoom, is: 20 }}", build));
        const auto building = game.GetWorld().FindFirst<BuildingPlacementServiceProvider>()->BuildingWorld();
        // Height is given as a share of the screen, so the limits don't depend on the size of the
        // display.
        const float height = Camera::Main()->WorldToScreen(building->FootprintCenterWorld()).y / screen.y;
        EXPECT_GT(height, 0.35f);
        EXPECT_LT(height, 0.7f);
        game.Play("[tap: { id: BuildingPlacementCancel }, wait: 1, back: ]");
    }

    // Unless the player drags it elsewhere.
    game.Play("[wait: 1, pinch: 0.4, pinch: 0.4]");
    Open();
    // Twenty frames after the tap the camera is still on its way. The drag must move it at once,
    // and two seconds later the zoom must still be at least 40, so the flight to 20 was given up.
    game.Play(R"(
        - tap: AC_House_s1_Bungalow/Build
        - frames: 20
        - { drag: [900, 300], by: [-200, 0], seconds: 0.3 }
        - { expect: camera speed, at least: 1, within: 0 }
        - wait: 2
        - { expect: camera zoom, at least: 40 })");
}

// The empty lot is nearer.
TEST_F(BuildMenu, AShopBeginsBesideTheHousesThatItServes) {
    SetCoins(10000);
    game.Play(R"(
        - own: AC_Property_Brown_Terrain03
        - give: { AC_Business_s1_Bakery: 1 }
        - finish ceremonies:)");
    const auto city = game.GetWorld().FindFirst<WorldCity>();
    const auto lot = [&](const char* id) { return city->FindProperty(UniqueId(id)); };
    const auto home = lot("AC_Property_Brown_Terrain01"), empty = lot("AC_Property_Brown_Terrain03");
    // The comparison makes sense only if the home lot has houses and the other has none, so the
    // test stops here if that isn't so.
    ASSERT_FALSE(home->Buildings().empty());
    // The camera is put over the empty lot first. A choice by nearness alone would then pick that
    // lot, and the checks below would fail.
    game.Send(FocusCameraOnTarget{.targetLocation = empty->CellToWorld({4, 0, 4}),
                                  .zoomValue = CameraFocusZoom::MediumZoom,
                                  .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    game.Wait(2);
    game.Send(BuildMenuViewEnter{});
    game.Wait(1);
    // Naming the card already moves the view towards the houses, before anything is built.
    game.Send(RepositionCardAsFirst{.cardId = UniqueId("AC_Business_s1_Bakery")});
    game.Wait(2);
    const Vector3 seen = game.GetWorld().FindFirst<CameraTarget>()->GetTransform().Position();
    EXPECT_LT(glm::distance(seen, home->BoundsCenter()), glm::distance(seen, empty->BoundsCenter()));
    game.Play("[tap: AC_Business_s1_Bakery/Build, { expect: placement, is: Success }]");
    const Vector3 shop = game.GetWorld()
                             .FindFirst<BuildingPlacementServiceProvider>()
                             ->BuildingWorld()
                             ->FootprintCenterWorld();
    // The place where the bakery begins has to agree with the view, so it is measured against the
    // same spot of both lots.
    EXPECT_LT(glm::distance(shop, home->CellToWorld({4, 0, 4})),
              glm::distance(shop, empty->CellToWorld({4, 0, 4})));
}

TEST_F(BuildMenu, ACardThatAMissionNamesShowsALotWithRoomForIt) {
    game.Play(R"(
        - own: AC_Property_Brown_Terrain03
        - unlock: AC_House_s5_Estate
        - give: { coins: 10000, AC_House_s1_Rowhouse: 1, AC_House_s5_Estate: 1 }
        - finish ceremonies:
    )");
    Open();
    // The bungalow takes up room on the home lot, so that the estate named later needs another
    // place.
    game.Play(R"(
        - tap: AC_House_s1_Bungalow/Build
        - wait: 0.6
        - tap: { id: BuildConfirmButton }
        - wait: 2
        - finish ceremonies:
    )");
    const auto home =
        game.GetWorld().FindFirst<WorldCity>()->FindProperty(UniqueId("AC_Property_Brown_Terrain01"));
    const auto distanceToHome = [&] {
        const Vector3 seen = game.GetWorld().FindFirst<CameraTarget>()->GetTransform().Position();
        return glm::distance(seen, home->BoundsCenter());
    };
    // From here on the camera begins at the middle of the home lot, so the distance measured below
    // starts near zero.
    game.Send(FocusCameraOnTarget{.targetLocation = home->BoundsCenter(),
                                  .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    game.Wait(2);
    Open();
    game.Wait(1);
    // Opening the menu alone must not move the view away, since a card that can be built would
    // still fit on this lot.
    EXPECT_LT(distanceToHome(), 1) << "a new row house would fit there";
    game.Send(RepositionCardAsFirst{.cardId = UniqueId("AC_House_s5_Estate")});
    game.Wait(2);
    // The estate finds no room at home, so the view has to leave for the other lot.
    EXPECT_GT(distanceToHome(), 8);
}

TEST_F(BuildMenu, ACardThatAMissionNamesForItsUpgradeShowsItsBuildingAboveTheMenu) {
    game.Play(R"(
        - own: AC_Property_Brown_Terrain03
        - give: { AC_House_s1_Cottage: 1 }
        - finish ceremonies:)");
    const auto city = game.GetWorld().FindFirst<WorldCity>();
    // The view starts at a lot without the cottage, so the cottage can come into view only if the
    // card named below brings the camera to it.
    game.Send(FocusCameraOnTarget{
        .targetLocation = city->FindProperty(UniqueId("AC_Property_Brown_Terrain03"))->BoundsCenter(),
        .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    game.Wait(2);
    Open();
    game.Send(RepositionCardAsFirst{.cardId = UniqueId("AC_House_s1_Cottage")});
    game.Wait(2);
    const auto cottage = city->TryGetBuildingById(UniqueId("AC_House_s1_Cottage"));
    const float height = Camera::Main()->WorldToScreen(cottage->FootprintCenterWorld()).y /
                         Application::Current().Get<Display>().Size().y;
    // Screen heights count from the bottom, and the menu covers the lower part. The limits keep
    // the house above the menu and still below the top edge.
    EXPECT_GT(height, 0.5f);
    EXPECT_LT(height, 0.9f);
}

// Even by a finger that is gone before the building is there, or that was lifted over a street.
TEST_F(BuildMenu, ACardThatIsDroppedAboveTheMenuBeginsItsPlacingWhereItFits) {
    SetCoins(200);
    Open();
    // The first drop has no rest at all, so the finger is gone early; the second rests at the same
    // height, and the third lets go much higher up.
    for (const auto& [height, rest] : {std::pair(330, 0.0f), {330, 0.5f}, {540, 0.5f}}) {
        SCOPED_TRACE(Format("{0}, {1}", height, rest));
        // Each drop must begin on a place that is allowed, with a confirm button that isn't grey.
        // The building is then pulled onto an occupied place, where the button turns grey but
        // still answers a tap with the reason. The cancel at the end readies the next round.
        game.Play(Format(R"(
            - {{ drag: Card AC_House_s1_Bungalow, to: [640, {1}], seconds: 0.1, rest: {0} }}
            - {{ expect: building in hand, is: AC_House_s1_Bungalow }}
            - {{ expect: placement, is: Success }}
            - {{ expect: "BuildingEditView/Panel/Body/Confirm:UiRect.grey", is: false }}
            - {{ expect: "BuildingEditView:CanvasGroup.opacity", is: 1 }}
            - {{ drag: {{ building: AC_House_s1_Bungalow }}, to: {{ cell: [0, 3], lot: AC_Property_Brown_Terrain01 }}, rest: 0.6 }}
            - {{ expect: "BuildingEditView/Panel/Body/Confirm:UiRect.grey", is: true }}
            - tap: {{ id: BuildConfirmButton }}
            - wait for: {{ text: There is a building already }}
            - tap: {{ id: BuildingPlacementCancel }}
        )",
                         rest, height));
    }
}

TEST_F(BuildMenu, ANewBuildingSaysBeforehandHowMuchRentItBrings) {
    SetCoins(10'000);
    game.Play("- give: { AC_Business_s1_Bakery: 1, AC_Decoration_s1_Flowerbed: 1 }");
    const auto rent = RobotWords::FindValue("rent per hour");
    for (const char* card : {"AC_House_s1_Bungalow", "AC_Business_s1_Bakery", "AC_Decoration_s1_Flowerbed"}) {
        SCOPED_TRACE(card);
        // The rent is read anew in each round, because the buildings of the earlier rounds already
        // add to it.
        const double before = *rent().Number();
        // The message goes out directly instead of through the menu, so a bakery or a flowerbed
        // needs no change of tabs.
        game.Broadcast(BuildingPlacementEnter{
            .buildingEntity =
                game.Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId(card)}}).content.at(0)});
        game.Wait(1);
        const SceneObject& view = ViewManager::Instance().GetView(View::BuildingEditView)->Object();
        std::string promise = view.Find("Panel/RentGain/Text")->Get<LocalizedText>()->Text();
        // Large numbers are shown with commas: a text of +1,200/h has to become +1200/h before it
        // can be compared with a plain number.
        std::erase(promise, ',');
        game.Play("[tap: { id: BuildConfirmButton }, finish ceremonies: , wait: 1]");
        const double gain = *rent().Number() - before;
        // Without this check, a building that promises +0/h and brings nothing would pass as well.
        EXPECT_GT(gain, 0);
        EXPECT_EQ(promise, Format("+{0}/h", gain));
    }
}

TEST_F(BuildMenu, ThePlaceButtonNamesWhatANewBuildingCosts) {
    SetCoins(10'000);
    const auto bungalow =
        game.Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId("AC_House_s1_Bungalow")}}).content.at(0);
    // The label is looked up on each call, so the checks below always see the one of the current
    // view.
    const auto price = [&] {
        return ViewManager::Instance()
            .GetView(View::BuildingEditView)
            ->Object()
            .Find("Panel/Body/Confirm/Price/Amount")
            ->Get<LocalizedText>();
    };
    const auto take = [&] {
        game.Broadcast(BuildingPlacementEnter{.buildingEntity = bungalow});
        game.Wait(1);
    };
    take();
    EXPECT_TRUE(price()->IsActiveAndEnabled());
    EXPECT_EQ(price()->Text(), std::to_string(bungalow->Require<CardModule>().PurchasePrice().amount));
    // The colour with enough coins is kept for comparison, so the test doesn't have to know which
    // colour warns.
    const Color enough = price()->GetColor();
    SetCoins(0);
    game.Step(2);
    EXPECT_NE(price()->GetColor(), enough);
    SetCoins(10'000);
    // Once built, the same bungalow is taken up by holding it, and then no price may be shown.
    // After its removal it is placed once more from the inventory, again without a price, as it
    // was paid for the first time.
    game.Play(R"(
        - tap: { id: BuildConfirmButton }
        - wait: 1
        - finish ceremonies:
        - { tap: { building: AC_House_s1_Bungalow }, hold: 0.7 }
        - { expect: building in hand, is: AC_House_s1_Bungalow }
        - wait: 0.5)");
    EXPECT_FALSE(price()->IsActiveAndEnabled()) << "it only moves";
    game.Play("- tap: { id: BuildingPlacementRemoveButton }\n- wait: 1");
    take();
    EXPECT_FALSE(price()->IsActiveAndEnabled()) << "it is paid for";
}

TEST_F(BuildMenu, ItsButtonsBuildAndUpgradeOnceAndOnlyForTheFullPrice) {
    SetCoins(200);
    Open();
    // A tap 0.3 seconds after Build, at the place where the confirm button appears, must do
    // nothing: the bungalow stays in the hand and all 200 coins are there after the cancel. The
    // second half moves the bungalow to a chosen cell and adds 200 coins, enough to pay for it
    // twice.
    game.Play(R"(
        - tap: AC_House_s1_Bungalow/Build
        - wait: 0.3
        - { tap: [772, 47], hold: 0.05 }  # where "Place" comes, before anybody can read it
        - { expect: building in hand, is: AC_House_s1_Bungalow }
        - { expect: BuildingEditView/Panel/Body/Remove:Button.interactable, is: false }
        - tap: { id: BuildingPlacementCancel }
        - { expect: coins, is: 200 }

        - tap: AC_House_s1_Bungalow/Build
        - { drag: { building: AC_House_s1_Bungalow }, to: { cell: [4, 1], lot: AC_Property_Brown_Terrain01 }, rest: 0.6 }
        - give: { coins: 200 }
    )");
    const auto confirm = ViewManager::Instance()
                             .GetView(View::BuildingEditView)
                             ->Object()
                             .Find("Panel/Body/Confirm")
                             ->Get<Button>();
    // Two clicks without a frame between them must build once. From 400 coins 200 are left,
    // whereas a second payment would leave nothing.
    confirm->Click();
    confirm->Click();
    game.Play(R"(
        - wait: 4
        - { expect: coins, is: 200 }
        - give: { AC_House_s1_Bungalow: 2, coins: 4800 }
        - { expect: in city, is: true }
    )");
    Open();
    game.Play(R"(
        - { drag: Card AC_House_s1_Bungalow, by: [0, 300] }
        - wait for: { text: already stands }
        - { drag: Card AC_House_s1_Bungalow, by: [-60, 0], rest: 0.6 }
    )");
    // The list is scrolled a little on purpose, so that a jump back to its beginning during the
    // upgrade would be noticed below.
    const float scrolledTo = Tab().Content().AnchoredPosition().x;
    EXPECT_LT(scrolledTo, -20);

    const auto slot = Tab().FindShownSlot(UniqueId("AC_House_s1_Bungalow"));
    const Rect button = slot->Object().Find("Upgrade")->GetRect()->LocalRect();
    // The button's place is fixed as a point on the screen before the upgrade, so both taps land
    // there whatever the slot shows by then.
    const Vector2 place = slot->Object().Find("Upgrade")->GetRect()->LocalToScreen(button.Center(), nullptr);
    game.Play(
        Format(R"([note: coins, {{ repeat: 2, steps: [tap: [{0}, {1}]] }}, wait: 6])", place.x, place.y));
    // The first upgrade costs 300, so 5000 coins become 4700. A second upgrade from the quick
    // second tap would show in both the level and the coins.
    game.Play(R"(
        - { expect: level of AC_House_s1_Bungalow, is: 2, within: 0 }
        - { expect: coins, is: 4700, within: 0 }
    )");
    EXPECT_FLOAT_EQ(Tab().Content().AnchoredPosition().x, scrolledTo);

    // With 399 coins the tap on the next upgrade may change neither the level nor the balance.
    SetCoins(399);
    game.Play(R"(
        - tap: AC_House_s1_Bungalow/Upgrade
        - wait: 1
        - { expect: level of AC_House_s1_Bungalow, is: 2, within: 0 }
        - { expect: coins, is: 399, within: 0 }
    )");
}

TEST_F(BuildMenu, AnUpgradeIsGreyWithoutTheCoinsAndNeverTakesMoreThanItShows) {
    SetCoins(1000);
    game.Play("- give: { AC_House_s1_Cottage: 1 }");
    // For six seconds the buff lowers the upgrade cost of houses in this city by half. The menu is
    // opened within that time, so the slot first shows the lower price.
    BuffService::Instance()
        ->ProviderOf(BuffType::UpgradeCost)
        ->AddBuff(-0.5f, ConstsFilter::House, ConstsFilter::AtlanticCity, TimeSpan::FromSeconds(6));
    Open();
    const Button& upgrade = Tab().FindShownSlot(UniqueId("AC_House_s1_Cottage"))->UpgradeButton();
    const UiRect& look = *upgrade.Object().GetRect();
    EXPECT_FALSE(look.IsGrey());
    // One coin pays for no upgrade here, so the button turns grey. It stays interactable, because
    // a tap on it still has to give an answer.
    SetCoins(1);
    game.Step(2);
    EXPECT_TRUE(look.IsGrey());
    EXPECT_TRUE(upgrade.IsInteractable()) << "it tells what is missing";

    SetCoins(1000);
    // After six seconds the buff is over. The first tap was made at the sight of the lower price,
    // so it may not take the higher one, and all 1000 coins must remain. The second tap buys the
    // upgrade.
    game.Play(R"(
        - wait: 6
        - tap: AC_House_s1_Cottage/Upgrade
        - wait: 1
        - { expect: coins, is: 1000, within: 0 }
        - tap: AC_House_s1_Cottage/Upgrade
        - { expect: level of AC_House_s1_Cottage, is: 2 }
    )");
}

TEST_F(BuildMenu, ATapOnUpgradeDuringTheCelebrationBuysTheNextLevel) {
    SetCoins(100000);
    // Four copies and plenty of coins leave room for more than one upgrade, so only the handling
    // of the tap decides the result.
    game.Play("- give: { AC_House_s1_Cottage: 4 }");
    Open();
    const auto button =
        Tab().FindShownSlot(UniqueId("AC_House_s1_Cottage"))->UpgradeButton().Object().GetRect();
    // The taps go to a bare point on the screen, as a finger would, whatever the celebration has
    // put above the button at that moment.
    const Vector2 place = button->LocalToScreen(button->LocalRect().Center(), nullptr);
    // The level is already 2 after 0.8 seconds, so the second tap comes after the first upgrade
    // was made and has to count as a new one.
    game.Play(Format(R"(
        - tap: [{0}, {1}]
        - wait: 0.8
        - {{ expect: level of AC_House_s1_Cottage, is: 2, within: 0 }}
        - tap: [{0}, {1}]
        - wait: 3
        - {{ expect: level of AC_House_s1_Cottage, is: 3, within: 0 }}
    )",
                     place.x, place.y));
}

TEST_F(BuildMenu, ATapOnAnotherButtonDuringTheCelebrationCountsWhenThatIsOver) {
    SetCoins(100000);
    game.Play("- give: { AC_House_s1_Cottage: 1, AC_House_s1_Bungalow: 1 }");
    Open();
    const auto placeOf = [&](const Ref<UiRect>& rect) {
        const Vector2 place = rect->LocalToScreen(rect->LocalRect().Center(), nullptr);
        return Format("[{0}, {1}]", place.x, place.y);
    };
    // The place of the other button is found before the upgrade starts, since the script later
    // taps it as a point and not by name.
    const auto build =
        Tab().FindShownSlot(UniqueId("AC_House_s1_Bungalow"))->Object().Find("Build")->GetRect();
    // The tap on Build must be kept until the celebration is over and then put the bungalow in the
    // hand, while the cottage has risen by one level and no more.
    game.Play(Format(R"(
        - tap: AC_House_s1_Cottage/Upgrade
        - wait: 0.6
        - tap: {0}
        - {{ expect: building in hand, is: AC_House_s1_Bungalow }}
        - {{ expect: level of AC_House_s1_Cottage, is: 2, within: 0 }}
    )",
                     placeOf(build)));
}

TEST_F(BuildMenu, ATapDuringTheCelebrationMeansNothingBelowAnotherFinger) {
    SetCoins(100000);
    // Ten copies make a further upgrade possible, so a level that stays at 2 really means that the
    // tap was dropped.
    game.Play("- give: { AC_House_s1_Cottage: 10 }");
    Open();
    const auto button =
        Tab().FindShownSlot(UniqueId("AC_House_s1_Cottage"))->UpgradeButton().Object().GetRect();
    const Vector2 place = button->LocalToScreen(button->LocalRect().Center(), nullptr);
    game.Play("[tap: AC_House_s1_Cottage/Upgrade, wait: 0.7]");
    Input& input = game.GetApplication().Get<Input>();
    // This finger rests on the upgrade button during the celebration while another one taps the
    // city. It then slides up by 40 and lifts, which must not count as a tap on the button.
    input.Press(5, place);
    game.Step(2);
    game.Play("[tap: [640, 500]]");
    input.Move(5, place + Vector2(0, 40));  // it was about to drag
    game.Step(2);
    input.Lift(5);
    game.Play("[wait: 3, { expect: level of AC_House_s1_Cottage, is: 2, within: 0 }]");
}

TEST_F(BuildMenu, CardsTheirListAndTheCityFollowTheFingerDuringTheCelebration) {
    SetCoins(100000);
    game.Play("- give: { AC_House_s1_Cottage: 10, AC_House_s1_Bungalow: 1 }");
    Open();
    Spy<UpgradeCardCeremonyEnd> end;
    const auto placeOf = [](const char* card) {
        const auto shown = Tab().FindShownSlot(UniqueId(card))->GetBuildMenuCard();
        const Vector2 place = shown->Object().GetRect()->LocalToScreen({0, 0}, nullptr);
        return Format("[{0}, {1}]", place.x, place.y);
    };
    // The drag begins 0.4 seconds after the tap on Upgrade. The count of finished celebrations
    // shows that the current one is still running then, as otherwise the drag would test nothing.
    const auto upgradeAndDrag = [&](const std::string& from, const char* by) {
        const int celebrations = end.Count();
        game.Play("[tap: AC_House_s1_Cottage/Upgrade, wait: 0.4]");
        EXPECT_EQ(end.Count(), celebrations) << "the drag comes too late";
        game.Play(Format("- {{ drag: {0}, by: {1}, seconds: 0.3 }}", from, by));
    };
    // The first drag begins over the city, so the camera must move at once and not only after the
    // celebration.
    upgradeAndDrag("[640, 500]", "[200, 0]");
    game.Play("[{ expect: camera speed, at least: 1, within: 0 }, wait: 3]");
    // A sideways drag of 100 on the card has to scroll the list by more than 50.
    upgradeAndDrag(placeOf("AC_House_s1_Cottage"), "[-100, 0]");
    EXPECT_LT(Tab().Content().AnchoredPosition().x, -50);
    game.Wait(3);
    // The list returns to its beginning, so that the bungalow is in view again and its place can
    // be worked out.
    Tab().ScrollRect().SetHorizontalPosition(0);
    game.Wait(0.1);
    // A drag upwards lifts the bungalow out of the menu. Three upgrades have been made by then, so
    // the cottage has gone from level 1 to 4.
    upgradeAndDrag(placeOf("AC_House_s1_Bungalow"), "[0, 300]");
    game.Play(R"(
        - { expect: building in hand, is: AC_House_s1_Bungalow }
        - { expect: level of AC_House_s1_Cottage, is: 4, within: 0 })");
}

TEST_F(BuildMenu, AnUpgradedHouseShowsItsNewWealthDuringTheCelebration) {
    SetCoins(100000);
    game.Play("- give: { AC_House_s1_Cottage: 1 }");
    Open();
    Spy<UpgradeCardCeremonyEnd> end;
    const auto slot = Tab().FindShownSlot(UniqueId("AC_House_s1_Cottage"));
    const auto text =
        slot->GetBuildMenuCard()->Object().GetBelow<WealthComponent>()->Object().GetBelow<LocalizedText>();
    // The wealth is read before the upgrade, so the test needs no figure from the game's tables:
    // an upgrade from level 1 to 2 doubles it.
    const int before = std::stoi(text->Text());
    slot->UpgradeButton().Click();
    game.Wait(1.1);
    // The celebration must still be running at this moment, or the new wealth would have been
    // shown too late for this test.
    EXPECT_FALSE(end.Heard());
    EXPECT_EQ(std::stoi(text->Text()), 2 * before);
}

TEST_F(BuildMenu, AnUpgradeLeavesTheLotInViewWhereThePlayerIsBuilding) {
    SetCoins(100000);
    game.Play(R"(
        - own: AC_Property_Brown_Terrain03
        - give: { AC_House_s1_Cottage: 1 }
        - finish ceremonies:)");
    // This lot is not the one on which the cottage stands, so a camera that went to the upgraded
    // house would shift it on the screen.
    const Vector3 land = game.GetWorld()
                             .FindFirst<WorldCity>()
                             ->FindProperty(UniqueId("AC_Property_Brown_Terrain03"))
                             ->BoundsCenter();
    game.Send(FocusCameraOnTarget{.targetLocation = land,
                                  .zoomValue = CameraFocusZoom::BaseZoom,
                                  .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone});
    game.Wait(2);
    Open();
    // The opening of the menu moves the view as well, so the place to compare with is taken only
    // after that has ended.
    game.Wait(2);
    const Vector3 seen = Camera::Main()->WorldToScreen(land);
    Tab().FindShownSlot(UniqueId("AC_House_s1_Cottage"))->UpgradeButton().Click();
    game.Play("[{ expect: level of AC_House_s1_Cottage, is: 2 }, wait: 3]");
    // Two pixels are allowed for rounding; a camera that flew to the cottage and stayed there
    // would go far beyond that.
    EXPECT_LT(glm::distance(Camera::Main()->WorldToScreen(land), seen), 2);
}

TEST(BuildingEdit, FollowsTheBuildingInTheHandAndKeepsLockedButtonsOff) {
    // The edit ties the removal of buildings to a city level that this game doesn't reach, so the
    // Remove button has to stay off throughout.
    PlayedGame game({.tableEdits = {{"Feature_BuildingPlacementRemove:",
                                     "Feature_BuildingPlacementRemove: {opens: Reach CityLevel 9 in AC}"}}});
    // The bakery is built first and then taken up by a long press. The panel must name it and
    // allow its return, while Remove stays locked. A tap on the cottage has to switch the panel to
    // that house, with other buttons allowed. Going back without a confirmation leaves the bakery
    // on its cell, 4 1.
    game.Play(R"(
        - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
        - give: { coins: 200, AC_Business_s1_Bakery: 1 }
        - wait: 1
        - tap: { id: BuildingSelectionButton }
        - tap: Tabs/Businesses
        - tap: AC_Business_s1_Bakery/Build
        - { drag: { building: AC_Business_s1_Bakery }, to: { cell: [4, 1], lot: AC_Property_Brown_Terrain01 }, rest: 0.6 }
        - tap: { id: BuildConfirmButton }
        - { expect: wealth shown, is: 450 }
        - wait: 0.5

        - { press: { building: AC_Business_s1_Bakery }, hold: 0.4 }
        - { expect: building in hand, is: AC_Business_s1_Bakery }
        - lift:
        - wait for: { text: Bakery, in: BuildingEditView }
        - { expect: BuildingEditView/Panel/Body/Remove:Button.interactable, is: false }
        - { expect: BuildingEditView/Panel/Body/Return:Button.interactable, is: true }
        - tap: { building: AC_House_s1_Cottage }
        - wait for: { text: Cottage, in: BuildingEditView }
        - { expect: BuildingEditView/Panel/Body/Return:Button.interactable, is: false }
        - back:
        - { expect: in city, is: true }
        - { expect: place of AC_Business_s1_Bakery, is: AC_Property_Brown_Terrain01 4 1 0 }
    )");
}

TEST_F(BuildMenu, ItLeavesItsLotInViewAndShowsTheTabOfACardThatALessonNames) {
    // The result is a share of the screen height, where 0 is the bottom and 0.5 the middle.
    const auto heightOfLot = [&] {
        const Ref<WorldProperty> lot =
            game.GetWorld().FindFirst<WorldCity>()->FindProperty(UniqueId("AC_Property_Brown_Terrain01"));
        return Camera::Main()->WorldToScreen(lot->BoundsCenter()).y /
               game.GetApplication().Get<Display>().Size().y;
    };
    // The view is first dragged off the lot, so opening the menu has to bring it back.
    game.Play("[{ drag: [640, 360], by: [150, -150] }, wait: 1]");
    Open();
    game.Play("- wait: 2");
    // With the menu open the middle of the lot lies at about 0.69, in the part of the screen above
    // the menu. After closing it lies at about 0.5.
    EXPECT_NEAR(heightOfLot(), 0.69f, 0.04f);
    // The houses are open and the bakery belongs to another tab, so the menu must switch tabs and
    // also put this card first.
    game.Send(RepositionCardAsFirst{.cardId = UniqueId("AC_Business_s1_Bakery")});
    game.Step(6);
    EXPECT_TRUE(Order().starts_with("Bakery ")) << Order();
    game.Play("[back: , wait: 2]");
    EXPECT_NEAR(heightOfLot(), 0.5f, 0.04f);
}

TEST_F(BuildMenu, WhoIsSentForAnyBuildingFindsANewOneOrAnUpgrade) {
    SetCoins(100000);
    Open();
    // Starts from the given tab and sends for any building at all, then tells which card was put
    // first in the tab that is open afterwards.
    const auto sendFrom = [&](const char* tab) {
        game.Play(Format("[wait: 1, tap: {{ id: {0} }}, wait: 0.5]", tab));
        game.Send(RepositionCardAsFirst{.cardId = ConstsFilter::Building});
        game.Wait(0.5);
        return Tab().Cards().front()->ContentId();
    };
    // The bungalow can still be built at this point, so it is a new building that the player is
    // led to.
    EXPECT_TRUE(sendFrom("BuildMenuType4Button").Is(Tags::House));
    // Now the bungalow stands in the city and the cottage has got a copy, so what the houses have
    // to offer is an upgrade.
    game.Play(R"(
        - tap: AC_House_s1_Bungalow/Build
        - wait: 0.6
        - tap: { id: BuildConfirmButton }
        - wait: 2
        - give: { AC_House_s1_Cottage: 1 }
        - finish ceremonies:)");
    Open();
    EXPECT_TRUE(sendFrom("BuildMenuType4Button").Is(Tags::House));
}

TEST_F(BuildMenu, ItOpensWhereNewCardsHaveCome) {
    // The rows are played one after another in the same game, so each builds on the cards given
    // and the tabs seen before it. Changing their order changes what is new in each.
    const struct {
        const char* given;
        const char* first;
    } openings[] = {
        {"AC_Business_s1_Bakery", "Bungalow "},  // one has come to the tab that is open, too
        {"AC_House_s1_Bungalow", "Bakery "},     // only a copy, and the bakery hasn't been seen yet
        {"AC_Business_s2_Arcade", "Bakery "},
        {"AC_House_s2_Townhouse", "Bungalow "},
    };
    for (const auto& [given, first] : openings) {
        game.Play(Format("- give: {{ {0}: 1 }}", given));
        Open();
        // The name of the first card tells which tab was opened: the bungalow leads the houses and
        // the bakery the businesses.
        EXPECT_TRUE(Order().starts_with(first)) << given << ": " << Order();
        game.Play("[back: , wait: 1]");
    }
}

// The next tap is meant for the card that was seen there.
TEST_F(BuildMenu, CardsKeepTheirPlacesWhileTheirTabIsOpen) {
    Open();
    // The order is taken before the new card comes and compared after its slot has changed, so a
    // list that was sorted again in between is noticed.
    const std::string order = Order();
    game.Play(R"(
        - give: { AC_House_s1_Rowhouse: 1 }
        - wait for: AC_House_s1_Rowhouse/Build
        - wait for: { text: NEW, in: Card AC_House_s1_Rowhouse }
    )");
    EXPECT_EQ(Order(), order);
    // Leaving the tab and coming back is the moment at which it may be sorted, and the row house
    // then moves up behind the bungalow.
    game.Play("[tap: Tabs/Businesses, wait: 0.5, tap: Tabs/Houses, wait: 0.5]");
    EXPECT_TRUE(Order().starts_with("Bungalow Rowhouse ")) << Order();
}

TEST_F(BuildMenu, WhoHasLookedAtACardComesBackToItsPlace) {
    game.Play("- give: { AC_House_s1_Rowhouse: 3 }");
    Open();
    // The seventh card is out of view when the list is at its beginning, so its slot at the end
    // shows that the scrolled place was kept.
    const UniqueId seventh = Tab().Cards().at(6)->ContentId();
    game.Play(R"(
        - { drag: Card AC_House_s1_Cottage, by: [-250, 0], rest: 0.3 }
        - wait: 1
        - tap: Card AC_House_s1_Cottage
        - wait for: BigCardView
        - wait: 1
        - back:
        - { expect: screen, is: BuildMenuUiState }
        - wait: 1
    )");
    EXPECT_TRUE(Tab().FindShownSlot(seventh));
}

TEST_F(BuildMenu, WhoComesBackToItFindsTheSameTabWhateverIsNewElsewhere) {
    SetCoins(1000);
    // The bakery is new in the other tab, which would draw the menu there if this counted as a
    // fresh opening.
    game.Play("- give: { AC_House_s1_Rowhouse: 1, AC_Business_s1_Bakery: 1 }");
    Open();
    // Looking at a card and cancelling a placing both lead back to the menu, and each has to end
    // in the houses again.
    for (const char* const way :
         {"[tap: Card AC_House_s1_Rowhouse, wait for: BigCardView, wait: 1, back: , wait: 1]",
          "[tap: AC_House_s1_Rowhouse/Build, tap: { id: BuildingPlacementCancel }, wait: 1]"}) {
        game.Play(way);
        EXPECT_TRUE(Order().starts_with("Bungalow ")) << way << ": " << Order();
    }
    // This time the menu is really closed, so the next opening goes to the tab with the new
    // bakery.
    game.Play("[back: , wait: 1]");
    Open();
    EXPECT_TRUE(Order().starts_with("Bakery ")) << Order();
}

// Until they choose otherwise, or open the menu for something else.
TEST_F(BuildMenu, HousesTellTheirRentToWhoComesForMoreOfIt) {
    // The doubled braces turn into single ones when Format puts in the title, which gives a valid
    // step for the script.
    const std::string figure = "- wait for: {{ text: {0}, in: Card AC_House_s1_Cottage }}\n";
    const auto shows = [&](const char* title) { game.Play(Format(figure, title)); };
    Open();
    shows("Wealth");
    // The message asks for rent instead of wealth. That has to outlast a look at the big card, but
    // not the closing of the menu.
    game.Send(RepositionCardAsFirst{.cardId = UniqueId("AC_House_s1_Cottage"), .showsRent = true});
    shows("Rent");
    game.Play("[tap: Card AC_House_s1_Cottage, wait for: BigCardView, wait: 1, back: , wait: 1]");
    shows("Rent");
    game.Play("[back: , wait: 1]");
    Open();
    shows("Wealth");
}

TEST_F(BuildMenu, CardsAreSortedCountedAndHeldOnlyWhileInView) {
    game.Play("[give: { AC_House_s1_Rowhouse: 3, AC_Business_s1_Bakery: 1 }]");
    Open();
    // The two cards that can be built come first, ordered by name. The cottage already stands in
    // the city and follows them, and the locked town house comes after it.
    EXPECT_TRUE(Order().starts_with("Bungalow Rowhouse Cottage Townhouse ")) << Order();
    // Cards are counted and not their copies: three row houses and the bungalow make 2. The bakery
    // counts in its own tab, whose badge is checked further down.
    EXPECT_EQ(Tab().NewCardCount(), 2);
    EXPECT_EQ(Tab().UpgradeCount(), 0);

    const UniqueId seventh = Tab().Cards().at(6)->ContentId();
    // A card outside the view has no slot, until the drag brings it in.
    EXPECT_FALSE(Tab().FindShownSlot(seventh));
    game.Play("[{ drag: Card AC_House_s2_Townhouse, by: [-400, 0], rest: 0.3 }, wait: 1]");
    EXPECT_TRUE(Tab().FindShownSlot(seventh));
    game.Send(RepositionCardAsFirst{.cardId = seventh});
    game.Step(6);
    // The named card moves to the front and the others keep their order behind it.
    EXPECT_TRUE(Order().starts_with(seventh.Name() + " Bungalow Rowhouse Cottage Townhouse ")) << Order();

    // The tab and the choice between wealth and needs are remembered.
    game.Play(R"(
        - wait for: { text: 1, in: Tabs/Businesses/Badge }
        - tap: { id: BuildMenuNeedsRentToggle }
        - wait for: { text: Needs, in: Card AC_House_s1_Rowhouse }
        - tap: Tabs/Businesses
        - wait for: Card AC_Business_s1_Bakery
        - back:
        - wait: 1
        - tap: { id: BuildingSelectionButton }
        - wait for: Card AC_Business_s1_Bakery
        - tap: Tabs/Houses
        - wait for: { text: Needs, in: Card AC_House_s1_Rowhouse }
    )");
}

}  // namespace

}  // namespace Velmora
