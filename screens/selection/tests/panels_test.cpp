/*
 * Plays the selection tags, big cards, build menu and inventory lists through a running game, and
 * checks what the player sees and pays. Each test starts from the same small city, drives it with
 * scripts of taps, waits and expectations, and reaches into views or messages where a script
 * can't. Many of them click twice, close a view or leave halfway, because upgrades and purchases
 * run through ceremonies that take time. The last test needs no game and checks plain arithmetic.
 */
#include <gmock/gmock.h>

#include "app/testing/played_game.h"
#include "core/ids/consts_filter.h"
#include "core/testing/spy.h"
#include "engine/rendering/display.h"
#include "engine/ui/control.h"
#include "engine/ui/ui_rect.h"
#include "messages/buffs.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/entities.h"
#include "messages/navigation.h"
#include "messages/properties.h"
#include "messages/world.h"
#include "screens/inventory/property_tab.h"
#include "screens/selection/building_panels.h"
#include "screens/selection/property_tabs.h"
#include "simulation/buffs/buff_service.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/flights/flying_prop_visual.h"
#include "ui/text/localized_text.h"
#include "ui/views/base_view.h"
#include "ui/views/view_manager.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

// The test framework builds this anew for each test, so no city carries over into the next one.
// The coin checks below count from the 5,000 that the player has after this script.
class Panels : public testing::Test {
protected:
    Panels() {
        game.Play(R"(
            - tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
            - { expect: purchased AC_Property_Brown_Terrain01, is: true }
            - give: { coins: 5000, AC_House_s1_Cottage: 4 }
            - wait: 3
            - { expect: in city, is: true }
        )");
    }

    GameEntityPtr Card(const char* id) {
        // Throws when the inventory has no such card, so a mistyped id fails at once.
        return game.Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId(id)}}).content.at(0);
    }

    // Past every blocker, so that the view's own guards are what is tested.
    void ClickTwice(ViewId view, const char* path) {
        const auto button = ViewManager::Instance().GetView(view)->Object().Find(path)->Get<Button>();
        button->Click();
        game.Step();
        // The first click may have closed the panel and taken the button with it, so the reference
        // is checked again after the step.
        if (button) button->Click();
    }

    // From the cottage's own panel, which stays open.
    void FillLevelBar() {
        game.Play(R"(
            - give: { AC_House_s1_Cottage: 3, coins: 50000 }
            - tap: { building: AC_House_s1_Cottage }
            - repeat: 5
              steps: [ wait: 1, tap: ExpandableBuildingSelectionView/Panel/Body/Upgrade, wait: 4 ]
            - wait for: { text: Tap to celebrate!, in: TopBarView }
        )");
    }

    void WaitForCeremonies() {
        // Gives the ceremony time to enter the queue. Without these steps the wait could see a
        // queue that is still empty and end at once.
        game.Step(5);
        const auto queue = game.Ask(GetCeremonyQueueRequest{}).ceremonyQueue;
        game.StepUntil([&] { return !queue->IsOccupied(); });
    }

    PlayedGame game;
};

// The first upgrade costs 300 and the second 600. A click counted twice on the tag would leave
// 4,100 coins instead of 4,700.
TEST_F(Panels, TwoQuickClicksUpgradeOnceOnTheTagAndOnTheBigCard) {
    game.Play("[tap: { building: AC_House_s1_Cottage }, wait: 1]");
    ClickTwice(View::ExpandableBuildingSelectionView, "Panel/Body/Upgrade");
    WaitForCeremonies();
    game.Play("[{ expect: coins, is: 4700 }, tap: { id: BuildingBanner }, wait: 1.5]");

    ClickTwice(View::BigCardView, "Panel/Body/Upgrade");
    // Going back while the upgrade is being celebrated must not close the big card.
    game.Play("[wait: 0.1, back: , { expect: open BigCardView, is: true }]");
    WaitForCeremonies();
    game.Play("[{ expect: coins, is: 4100 }, { expect: level of AC_House_s1_Cottage, is: 3 }]");

    // The card still has to work after its ceremony: its lens leads to the building, which can
    // then be picked up.
    game.Play(R"(
        - tap: End/Lens
        - wait for: Buttons/Move
        - wait: 0.6
        - tap: Buttons/Move
        - { expect: building in hand, is: AC_House_s1_Cottage }
    )");
}

// Guards against paying more than the button said. The tap after the discount has run out only
// refreshes the price, and the next one buys.
TEST_F(Panels, WhereADiscountHasEndedTheFirstTapOnlyShowsThePriceOnTheTagAndOnTheBigCard) {
    const auto halvePrices = [] {
        BuffService::Instance()
            ->ProviderOf(BuffType::UpgradeCost)
            ->AddBuff(-0.5f, ConstsFilter::House, ConstsFilter::AtlanticCity, TimeSpan::FromSeconds(6));
    };
    // Half of 300 is 150. The discount lasts six seconds, so after the wait the button still
    // carries a price that no longer holds.
    halvePrices();
    game.Play(R"(
        - tap: { building: AC_House_s1_Cottage }
        - wait for: { text: 150, in: ExpandableBuildingSelectionView/Panel/Body/Upgrade }
        - wait: 6
        - tap: ExpandableBuildingSelectionView/Panel/Body/Upgrade
        - wait: 1.5
        - { expect: coins, is: 5000, within: 0 }
        - tap: ExpandableBuildingSelectionView/Panel/Body/Upgrade
        - { expect: coins, is: 4700 }
    )");
    WaitForCeremonies();
    // The cottage is now at level 2, where the full price is 600 and the halved one 300. Paying in
    // full takes 4,700 down to 4,100.
    halvePrices();
    game.Play(R"(
        - tap: { id: BuildingBanner }
        - wait for: { text: 300, in: BigCardView/Panel/Body/Upgrade }
        - wait: 6
        - tap: BigCardView/Panel/Body/Upgrade
        - wait: 1.5
        - { expect: coins, is: 4700, within: 0 }
        - tap: BigCardView/Panel/Body/Upgrade
        - { expect: coins, is: 4100 }
    )");
}

TEST_F(Panels, TheTagStaysOnTheScreenInANarrowerWindow) {
    game.Play(R"(
        - { drag: [400, 200], by: [400, 0], rest: 0.5 }
        - tap: [1115, 455]  # the cottage, which the tag would hide at the right edge
        - wait: 1
    )");
    const UiRect& tag = *ViewManager::Instance()
                             .GetView(View::ExpandableBuildingSelectionView)
                             ->Object()
                             .Find("Panel")
                             ->GetRect();
    // The window shrinks and then grows beyond its first width, so the tag has to find its place
    // again in both directions.
    for (const int width : {1280, 960, 1600}) {
        Application::Current().Get<Display>().Open({.kind = WindowKind::None, .width = width});
        // The layout needs a few frames to follow the new size before it is measured.
        game.Step(5);
        const Rect area = tag.ScreenArea();
        EXPECT_GE(area.Min().x, 0) << width;
        // The tag must end left of the middle: before 480 in a window 960 wide.
        EXPECT_LT(area.Max().x, width * 0.5f) << "it hides its building";
    }
}

// The building is carried far away and then returned. Its selection has to survive, and the
// building must be found on the screen again at its old place.
TEST_F(Panels, ABuildingThatIsTakenBackFromFarAwayIsShownWhereItStands) {
    game.Play(R"(
        - tap: { building: AC_House_s1_Cottage }
        - tap: ExpandableBuildingSelectionView/Panel/Body/Buttons/Move
        - wait: 1
        - { drag: { building: AC_House_s1_Cottage }, to: [1275, 500], rest: 3 }
        - tap: BuildingEditView/Panel/Body/Return
        - { expect: selected building, is: AC_House_s1_Cottage }
        - wait for: { building: AC_House_s1_Cottage }
    )");
}

TEST_F(Panels, AnUpgradeOnTheTagChangesOneNeedAfterTheOther) {
    game.Play(R"(
        - unlock: AC_House_s2_Townhouse
        - give: { AC_House_s2_Townhouse: 2 }
        - { expect: in city, is: true }
        - wait: 1
        - tap: { id: BuildingSelectionButton }
        - wait: 1
        - tap: AC_House_s2_Townhouse/Build
        - { drag: { building: AC_House_s2_Townhouse }, to: { cell: [3, 1], lot: AC_Property_Brown_Terrain01 }, rest: 0.6 }
        - tap: BuildingEditView/Panel/Body/Confirm
        - { expect: in city, is: true }
        - wait: 1
        - tap: { building: AC_House_s2_Townhouse }
        - wait: 1
    )");
    const SceneObject& view =
        ViewManager::Instance().GetView(View::ExpandableBuildingSelectionView)->Object();
    const auto& tag = *view.GetBelow<BuildingSelectionCollapsedPanel>();
    // Joins the amounts of all need icons, with a space after each. An icon without text adds just
    // its space, which is why the expected strings end in two.
    const auto needs = [&] {
        std::string texts;
        for (const auto& need : tag.needIconItems)
            texts += need->Object().Find("Amount")->Get<LocalizedText>()->Text() + " ";
        return texts;
    };
    // Starts with the state before the click; after that, only changes are added, so each state
    // appears once however many frames it lasts.
    std::vector<std::string> shown{needs()};
    view.Find("Panel/Body/Upgrade")->Get<Button>()->Click();
    Spy<UpgradeCardCeremonyEnd> ends;
    game.StepUntil([&] {
        if (needs() != shown.back()) shown.push_back(needs());
        return ends.Heard();
    });
    // Two needs rise from 20 to 25. The middle entry proves the order: the first has changed while
    // the second still shows its old value.
    EXPECT_THAT(shown, testing::ElementsAre("0/20 0/20  ", "0/25 0/20  ", "0/25 0/25  "));
}

TEST_F(Panels, ATapOnTheTagDuringAnUpgradeCounts) {
    const auto upgradeAndTap = [&](const char* path) {
        game.Play("[tap: { building: AC_House_s1_Cottage }, wait: 1]");
        const SceneObject& view =
            ViewManager::Instance().GetView(View::ExpandableBuildingSelectionView)->Object();
        // Measured before the upgrade starts, because the second tap has to hit this spot on the
        // screen while the ceremony is running.
        const Vector2 place = view.Find(path)->GetRect()->ScreenArea().Center();
        game.Play(Format("[tap: {0}/Panel/Body/Upgrade, wait: 0.7, tap: [{1}, {2}]]", view.Name(), place.x,
                         place.y));
    };
    // Both taps count, which takes the cottage from level 1 to level 3.
    upgradeAndTap("Panel/Body/Upgrade");
    game.Play("[wait: 4, { expect: level of AC_House_s1_Cottage, is: 3, within: 0 }, back: ]");
    // One more upgrade leads to level 4, and the tap on Move in the middle of it must still put
    // the building in the hand.
    upgradeAndTap("Panel/Body/Buttons/Move");
    game.Play(R"(
        - { expect: building in hand, is: AC_House_s1_Cottage }
        - { expect: level of AC_House_s1_Cottage, is: 4, within: 0 }
    )");
}

// Two lots wait for different things, one for a city level and the other for a mission, and each
// tag has to name its own.
TEST_F(Panels, ALockedLotTellsWhatItStillWaitsFor) {
    game.Play(R"(
        - { drag: [900, 520], by: [-420, 60], rest: 0.3 }
        - wait: 1
        - tap: { cell: [0, 0], lot: AC_Property_Brown_Terrain02 }
        - wait for: { text: Opens at city level 2 }
        - tap: PropertySelectionView/Panel/Close
        - tap: { cell: [0, 0], lot: AC_Property_Brown_Terrain03 }
        - wait for: { text: Opens with the mission “On the Map” }
    )");
}

// The ceremony plays inside the menu. Afterwards the card can still be opened, and closing it
// leads back to the menu and not to the city.
TEST_F(Panels, TheBuildMenuCelebratesOnTheCard) {
    Spy<UpgradeCardCeremonyEnd> ends;
    game.Play(R"(
        - tap: { id: BuildingSelectionButton }
        - wait: 1
        - tap: AC_House_s1_Cottage/Upgrade
        - wait for: { text: Level up! }
        - wait: 2.5
        - { expect: coins, is: 4700 }
        - tap: Card AC_House_s1_Cottage
        - wait: 1
        - tap: BigCardView/Panel/Close
        - { expect: open BuildMenuView, is: true }
    )");
    // One upgrade must announce its end exactly once, even though another view was opened
    // afterwards.
    EXPECT_EQ(ends.Count(), 1);
}

TEST_F(Panels, UpgradesInTheMenuCanBeSkippedAndTheLevelTheyReachShowsWhatItOpens) {
    Spy<UpgradeCardCeremonyEnd> ends;
    game.Play("[give: { AC_House_s1_Cottage: 1, coins: 5000 }, tap: { id: BuildingSelectionButton }]");
    // Each skipped ceremony still has to announce its end, so the count keeps pace with the
    // upgrades: 1, 2, 3.
    for (int upgrade = 1; upgrade <= 3; ++upgrade) {
        game.Play(
            "[wait: 1, tap: AC_House_s1_Cottage/Upgrade, wait: 0.3, tap: BuildMenuView/Skip, wait: 0.4]");
        EXPECT_EQ(ends.Count(), upgrade);
    }
    // The fourth upgrade runs without a skip and brings the city to its next level. The Townhouse
    // is then named as unlocked, but the player gets no copy of it.
    game.Play(R"(
        - wait: 1
        - tap: AC_House_s1_Cottage/Upgrade
        - wait: 3
        - tap: { id: CityLevelWidget }  # the party has waited for the way back to the city
        - tap: { text: Collect }
        - wait for: { text: Townhouse, in: LevelUpView }
        - finish ceremonies:
        - { expect: copies of AC_House_s2_Townhouse, is: 0 }
        - wait: 1
        - tap: { id: CityLevelWidget }
        - wait for: { text: Seagull Street, in: PropertyInventoryView }
        - tap: Tabs/Lots
        - tap: PropertyCard.AC_Property_Brown_Terrain01/Face/Placed
        - { expect: selected lot, is: AC_Property_Brown_Terrain01 }
    )");
}

// The panel of the cottage is still open after the last upgrade. A tap on the level widget has to
// get past it to the party and end in the city.
TEST_F(Panels, ATapOnTheFullBarLeadsFromABuildingsPanelToTheParty) {
    FillLevelBar();
    game.Play(R"(
        - { expect: open ExpandableBuildingSelectionView, is: true }
        - tap: { id: CityLevelWidget }
        - tap: { text: Collect }
        - finish ceremonies:
        - { expect: in city, is: true })");
}

// Picking the building up takes the invitation off the top bar. Once it is put down, the reward
// appears without another tap on the widget.
TEST_F(Panels, TheFullBarPromisesNoPartyWhileABuildingIsInTheHand) {
    FillLevelBar();
    game.Play(R"(
        - tap: ExpandableBuildingSelectionView/Panel/Body/Buttons/Move
        - wait for: BuildingEditView/Panel/Body/Confirm
        - wait for: { text: "1,300", in: TopBarView }
        - wait: 1
        - tap: BuildingEditView/Panel/Body/Confirm
        - tap: { text: Collect })");
}

// Both buttons of the big card start a flight to the building. Three frames later the flight is
// still young, yet the HUD must already be open and the building selected.
TEST_F(Panels, AFlightFromTheBigCardThatIsCutShortLeavesTheHud) {
    for (const char* button : {"End/Lens", "Scaler/Face/Placed"}) {
        // From afar: a camera that is there already doesn't fly.
        game.Play("[wait: 1, { pinch: 0.5, seconds: 0.2 }, wait: 0.5]");
        game.Play("[tap: { building: AC_House_s1_Cottage }, tap: { id: BuildingBanner }, wait: 1]");
        game.Play(Format("[tap: {0}, frames: 3]", button));
        game.Play("- { expect: open CityHudView, is: true, within: 0 }");
        game.Play("[{ expect: selected building, is: AC_House_s1_Cottage }, wait: 1, back: ]");
    }
}

// The lot is looked up by browsing with the arrow, at most eight times. Completing the mission
// then opens it, and the wealth must read the same in the ceremony and on the flying prop.
TEST_F(Panels, ALotSaysWhatItStillWaitsForAndBringsTheWealthThatItPromises) {
    game.Play(R"(
        - unlock level: 2
        - finish ceremonies:
        - wait: 1
        - tap: { id: PropertyCardMenuButton }
        - repeat: 8
          until: { text: Opens with the mission “On the Map”, in: PropertySelectionView }
          steps: [wait: 0.3, tap: Buttons/Next, wait: 0.3]
        - wait for: { text: Old Harbour Steps, in: PropertySelectionView }
        - back:
        - complete: AC_Mission_S01_C01_E01_M05
        - wait: 1)");
    game.Play(R"(
        - tap: { id: AC_Property_Brown_WorldCard_Terrain03 }
        - wait for: { text: "+650", in: PropertyUnlockCeremonyView })");
    // Searched for again on each call, since the prop is created only after the ceremony has shown
    // its amount.
    const auto flight = [&] { return game.GetWorld().FindFirst<FlyingPropVisual>(); };
    game.StepUntil([&] { return flight() != nullptr; }, 3);
    EXPECT_EQ(flight()->Object().GetBelow<LocalizedText>()->Text(), "+650");
}

// Terrain02 is owned beforehand, so of the two lots that open here only Terrain03, the one the
// mission unlocks, is left to be given away.
TEST_F(Panels, ALotThatWasForSaleComesWithTheNextLevelAsAGift) {
    game.Play(R"(
        - unlock level: 2
        - own: AC_Property_Brown_Terrain02
        - complete: AC_Mission_S01_C01_E01_M05
        - finish ceremonies:
        - wait: 1)");
    game.Send(MarkUnlockedPropertiesAsPurchasedMessage{});
    game.Play("- wait for: { text: A gift for you!, in: PropertyUnlockCeremonyView }");
}

// The lot costs 600 and has a wealth of 50 itself, so its base is 650. It has no buildings, and
// their share must be 0 and not part of the price.
TEST_F(Panels, WhatWasPaidForALotCountsAsTheLotsOwnWealth) {
    game.Play(R"(
        - unlock level: 2
        - complete: AC_Mission_S01_C01_E01_M05
        - own: AC_Property_Brown_Terrain03
        - finish ceremonies:
        - wait: 1
        - tap: { id: PropertyCardMenuButton }
        - repeat: 8
          until: { text: Old Harbour Steps, in: PropertySelectionView }
          steps: [wait: 0.3, tap: Buttons/Next, wait: 0.3]
        - tap: Stats/Wealth
        - wait for: { text: "650", in: WealthPage/Base }
        - wait for: { text: "+0", in: WealthPage/Buildings }
    )");
}

// The tabs get this time in two ways, one from the lot's current rent and the other from the
// card's level. Owning all three brown lots must change every place alike.
TEST_F(Panels, ALotOfAWholeColourTellsTheSameTimeEverywhere) {
    game.Play(R"(
        - own: AC_Property_Brown_Terrain02
        - own: AC_Property_Brown_Terrain03
        - restart:
        - finish ceremonies:
        - wait: 1
        - tap: { id: PropertyCardMenuButton }
        - wait for: { text: 6h 18m, in: PropertySelectionView }
        - tap: Stats/Time
        - wait for: { text: 6h 18m, in: TimePage/Levels }
        - back:
        - wait: 1
        - tap: { id: CityLevelWidget }
        - tap: Tabs/Lots
        - wait for: { text: 6h 18m, in: Body/Lots }
    )");
}

// The boosted rent is 1,800, of which the boost is 600. That leaves 1,200 without it, and 600 is
// the 50 percent shown on the tag.
TEST_F(Panels, TheTagOfALotShowsARentBoost) {
    const auto cards = game.Ask(RequestEntities({UniqueId("Card_Chance_MarketDay")})).content;
    game.Send(SetupBuffFromChanceCard{.chanceCardEntity = cards.at(0)});
    game.Play(R"(
        - wait: 0.5
        - tap: { id: PropertyCardMenuButton }
        - wait for: { text: "+50", in: PropertySelectionView }
        - wait for: { text: "1,800", in: PropertySelectionView }
        - wait for: { text: 4h 0m, in: PropertySelectionView }
        - tap: Stats/Rent
        - wait for: { text: "+600", in: PropertySelectionView }
    )");
}

// The service is reached through the button for problems in the city, and while it is broken its
// tag must promise no bonus at all.
TEST_F(Panels, TheTagOfABrokenServiceShowsNoBonus) {
    game.Play(R"(
        - unlock: [Feature_Services, AC_Property_Utility_Electricity]
        - own: AC_Property_Utility_Electricity
        - restart:
        - wait for: Tiles/Services/Badge
        - wait: 0.6
        - tap: { id: CityProblemButton }
        - repeat: 8
          until: { text: Power Station, in: UtilitiesSelectionView }
          steps: [wait: 0.3, tap: Buttons/Next, wait: 0.3]
        - wait for: { text: "+0%", in: Stats/Bonus }
    )");
}

// The map is dragged away first, so that the camera has some way to fly to the cottage.
TEST_F(Panels, ACardsPinSelectsNothingWhenThePlayerLeavesDuringTheFlight) {
    game.Play(R"(
        - wait: 1
        - { drag: [900, 300], by: [-400, 150] }
        - wait: 1
        - tap: { id: BuildingSelectionButton }
        - tap: Card AC_House_s1_Cottage/Scaler/Face/Placed
        - frames: 5
        - { expect: in city, is: true, within: 0 })");
    // The settings open while the camera is still under way. When the flight would have ended, the
    // building must not be selected behind them.
    game.Broadcast(OpenSettingsView{});
    game.Wait(3);
    game.Play("[{ expect: open SettingsView, is: true }, { expect: selected building, is: none }]");
}

// Closes the panel after 1, 4 and 30 frames to catch the upgrade at different stages.
TEST_F(Panels, AnUpgradeWhosePanelClosesDoesNotHoldTheQueue) {
    for (const int frames : {1, 4, 30}) {
        game.Play("[tap: { building: AC_House_s1_Cottage }, wait: 1]");
        ClickTwice(View::ExpandableBuildingSelectionView, "Panel/Body/Upgrade");
        game.Step(frames);
        ClickTwice(View::ExpandableBuildingSelectionView, "Panel/Close");
        game.Wait(1);
        const auto active = game.Ask(GetCeremonyQueueRequest{}).ceremonyQueue->ActiveCeremony();
        // No ceremony or one of another kind is fine; only an upgrade that is still active a
        // second later would block the queue.
        EXPECT_TRUE(!active || active->GetCeremonyType() != CeremonyType::CardUpgrade) << frames;
    }
}

TEST_F(Panels, TheListOfLotsUpgradesOnceAndAnnouncesNoPurchase) {
    game.Play(R"(
        - give: { AC_Property_Brown_Terrain01: 2 }
        - wait: 1
        - tap: { id: CityLevelWidget }
        - tap: Tabs/Lots
        - wait: 0.5
    )");
    Spy<UpgradeCardCeremonyEnd> ends;
    Spy<PropertyWasPurchased> purchases;
    // The path goes through cloned slots and names no lot, so the check of Terrain01's level also
    // confirms that the right button was found.
    ClickTwice(View::PropertyInventoryView,
               "Panel/Body/Lots/Viewport/Content/Group(Clone)/Cards/Slot(Clone)/Upgrade");
    game.StepUntil([&] { return ends.Count() == 1; });
    // The extra two seconds give a second upgrade time to show itself. The price is 50, so one
    // upgrade leaves 4,950 coins.
    game.Play(
        "[wait: 2, { expect: coins, is: 4950 }, { expect: level of AC_Property_Brown_Terrain01, is: 2 }]");
    EXPECT_EQ(purchases.Count(), 0);
}

TEST_F(Panels, TheListOfLotsSellsThemAtThePriceOnTheirSign) {
    game.Play(R"(
        - unlock: [AC_Property_Brown_Terrain03, AC_Property_Purple_Terrain03]
        - tap: { id: CityLevelWidget }
        - tap: Tabs/Lots
        - wait for: { text: "600", in: Body/Lots }
    )");
    // Finds the lot by its id and clicks twice without a frame in between, which is stricter than
    // ClickTwice. The reference is checked because the first click may already have removed the
    // slot.
    const auto buyTwice = [](const char* lot) {
        const Ref<BaseView> list = ViewManager::Instance().GetView(View::PropertyInventoryView);
        for (const auto& slot : list->Object().GetAllBelow<PropertyInventoryCardSlot>()) {
            if (slot->Entity()->ContentId() != UniqueId(lot)) continue;
            const Ref<Button> buy = slot->Object().Find("Build")->Get<Button>();
            buy->Click();
            if (buy) buy->Click();
            return;
        }
    };
    // Beyond the 5,000 coins at hand, so the purchase is refused and the list has to stay open.
    buyTwice("AC_Property_Purple_Terrain03");  // for 15,000 coins
    game.Play("- wait for: { text: Not enough coins }\n- { expect: open PropertyInventoryView, is: true }");
    buyTwice("AC_Property_Brown_Terrain03");
    // Paid once: 5,000 - 600 = 4,400. The purchase must also outlast a game that is killed instead
    // of closed.
    game.Play(R"(
        - { expect: purchased AC_Property_Brown_Terrain03, is: true }
        - finish ceremonies:
        - { expect: coins, is: 4400 }
        - { expect: in city, is: true }
        - restart: kill
        - { expect: purchased AC_Property_Brown_Terrain03, is: true }
    )");
}

// It can't be bought on the tag itself.
TEST_F(Panels, TheLevelOfALotOrAServiceLeadsToItsUpgrade) {
    game.Play(R"(
        - unlock: AC_Property_Utility_Electricity
        - own: AC_Property_Utility_Electricity
        - give: { AC_Property_Brown_Terrain01: 2, AC_Property_Utility_Electricity: 2, coins: 50000 }
        - wait: 1
    )");
    // A lot and a service have different tags, so the way from the level button to the list is
    // tried with both.
    for (const char* id : {"AC_Property_Brown_Terrain01", "AC_Property_Utility_Electricity"}) {
        const GameEntityPtr card = Card(id);
        const auto lot = game.Ask(GetWorldPropertyInstanceRequest{.propertyEntity = card}).propertyInstance;
        // Opens the tag by message, so the test doesn't depend on where the property lies on the
        // screen.
        game.Broadcast(PropertyGridSelectionEnter{.targetEntity = card, .targetObject = &lot->Object()});
        // The text goes through Format, so braces meant for the script are doubled and {0} becomes
        // the id.
        game.Play(Format(R"(
            - tap: Buttons/Level
            - wait for: PropertyInventoryView
            - tap: Slot/Upgrade
            - {{ expect: level of {0}, is: 2 }}
            - finish ceremonies:
            - {{ expect: in city, is: true }}
        )",
                         id));
    }
}

// The level on the tag lies where the list then has the button of its fifth card.
TEST_F(Panels, ADoubleTapOnTheLevelOfAServiceBuysNoUpgrade) {
    constexpr auto Station = "AC_Property_Utility_FireStation";
    game.Play(Format("[unlock: {0}, own: {0}, give: {{ {0}: 2, coins: 50000 }}, wait: 1]", Station));
    const GameEntityPtr card = Card(Station);
    const auto lot = game.Ask(GetWorldPropertyInstanceRequest{.propertyEntity = card}).propertyInstance;
    game.Broadcast(PropertyGridSelectionEnter{.targetEntity = card, .targetObject = &lot->Object()});
    // The second tap comes 0.3 seconds after the first and must be ignored. The third hits the
    // same point half a second later and does buy, which proves that the point really lies on the
    // button.
    game.Play(Format(R"(
        - {{ tap: Buttons/Level, hold: 0.06 }}
        - wait: 0.3
        - {{ tap: [1030, 163], hold: 0.06 }}
        - wait: 0.5
        - {{ expect: level of {0}, is: 1 }}
        - {{ tap: [1030, 163], hold: 0.06 }}
        - {{ expect: level of {0}, is: 2 }}
    )",
                     Station));
}

// One copy is enough to claim the station. Unlike an upgrade or a refused purchase, this closes
// the list.
TEST_F(Panels, TheListOfStationsBuysOneAndCloses) {
    game.Play(R"(
        - unlock: AC_Property_Railroad_North
        - give: { AC_Property_Railroad_North: 1 }
        - tap: { id: CityLevelWidget }
        - tap: Tabs/Stations
        - tap: { text: Claim, in: Body/Stations }
        - { expect: purchased AC_Property_Railroad_North, is: true }
        - { expect: open PropertyInventoryView, is: false }
    )");
}

TEST_F(Panels, TheBigCardOfAStationBuysItAndItsTagShowsTheBonus) {
    game.Play("[unlock: AC_Property_Railroad_North, wait: 1, tap: { id: CityLevelWidget }, wait: 1]");
    const GameEntityPtr station = Card("AC_Property_Railroad_North");
    // Set on the card itself, so that the big card finds the copy needed to buy the station.
    station->Require<CardModule>().SetCopiesCount(1);
    game.Send(
        BigCardViewEnter{.gameEntity = station, .bigCardEnterSource = BigCardEnterSource::FromBuildMenu});
    game.Play("[wait for: Property/Bonus/Lock, wait: 1]");
    ClickTwice(View::BigCardView, "Panel/Body/Build");
    game.Play(
        "[{ expect: purchased AC_Property_Railroad_North, is: true }, { finish ceremonies: }, "
        "{ expect: in city, is: true }]");
    // Taken from the card, so the test holds for any price: the balance shows that two clicks paid
    // just once.
    const auto price =
        station->Require<CardModule>().ResourcePurchaseRequirements()[CurrencyType::SoftCurrency];
    game.Play(Format("- expect: coins\n  is: {0}", 5000 - price));

    const auto lot = game.Ask(GetWorldPropertyInstanceRequest{.propertyEntity = station}).propertyInstance;
    game.Broadcast(PropertyGridSelectionEnter{.targetEntity = station, .targetObject = &lot->Object()});
    game.Play("[wait for: { text: '%', in: Stats/Bonus }]");
}

// With a bar of five, level 1 of 10 would start at 1 - 2 = -1 and is raised to 1. A card with only
// three levels also starts at 1, although its upper limit is 3 - 5 + 1 = -1.
TEST(ProductionTimeBar, KeepsTheLevelInTheMiddleWhereItCan) {
    const struct {
        int level, maxLevel, first;
    } cases[] = {{1, 10, 1}, {3, 10, 1}, {6, 10, 4}, {8, 10, 6}, {9, 10, 6}, {10, 10, 6}, {3, 3, 1}};
    for (const auto& [level, maxLevel, first] : cases)
        EXPECT_EQ(ProductionTimePropertySelectionTab::FirstLevelOfBar(level, maxLevel, 5), first) << level;
}

}  // namespace

}  // namespace Velmora
