/*
 * Plays the real game and checks what the HUD shows and how it reacts. The fixture starts a game
 * and gives it a second; the tests then act through messages, scripts for Play or raw input, let
 * time pass with Wait, Step or StepUntil, and read scene objects by their path. Several tests
 * travel or restart in between, to see what lasts beyond one HUD.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/testing/played_game.h"
#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "core/testing/spy.h"
#include "core/time/countdown_timer.h"
#include "engine/input/input.h"
#include "engine/robot/target.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "messages/board_status.h"
#include "messages/cards.h"
#include "messages/ceremonies.h"
#include "messages/city_levels.h"
#include "messages/content_access.h"
#include "messages/dialogs.h"
#include "messages/entities.h"
#include "messages/flying_props.h"
#include "messages/properties.h"
#include "messages/rewards.h"
#include "messages/shop_timers.h"
#include "messages/world.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/hud/city_level_and_wealth_widget.h"
#include "screens/hud/top_bar_view.h"
#include "simulation/city/simulation_property.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/cards/card_module.h"
#include "ui/text/localized_text.h"
#include "ui/views/view_manager.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

struct Hud : testing::Test {
    explicit Hud(PlayedGameSetup setup = {}) : game(std::move(setup)) { game.Wait(1); }

    // Uses the view and the object it finds unchecked, so the view has to be open and the path has
    // to exist.
    static SceneObject& At(ViewId view, std::string_view path) {
        return *ViewManager::Instance().GetView(view)->Object().Find(path);
    }
    static SceneObject& InHud(std::string_view path) { return At(View::CityHudView, path); }
    static LocalizedText& TextOf(SceneObject& object) { return *object.Get<LocalizedText>(); }
    static TopBarView& TopBar() { return *At(View::TopBarView, ".").Get<TopBarView>(); }
    // The timer is shared with the message, so it lives on after this method. Promoting the same
    // id again sends a new timer for it.
    void Promote(const char* id, int seconds) {
        auto timer = std::make_shared<CountdownTimer>();
        timer->SetCountdownDuration(seconds);
        game.Broadcast(EnableTimedPromoUI{.timedPromoId = UniqueId(id), .timer = timer});
    }
    void Give(const UniqueId& id, std::uint64_t amount) {
        game.Ask(RewardContainerOf<StoreAvailableRewardRequest>(UniqueId("Test"), {{id, amount}}));
    }

    PlayedGame game;
};

TEST_F(Hud, WealthRunsWhenItsFlightHasLandedAndEndsOnTheExactNumber) {
    LocalizedText& text = TextOf(At(View::TopBarView, "LevelAndWealth/Bar/Figures/Wealth"));
    // 16,777,217 is 2 to the 24th plus 1, the first whole number that a float can't hold: a
    // counter that ended on a float would show 16,777,216. 2 to the 40th needs more than 32 bits.
    // The compact format cuts 16.777217 to 16.777M.
    const struct {
        std::uint64_t wealth;
        NumberFormatType format;
        const char* shown;
    } cases[] = {{(1 << 24) + 1, NumberFormatType::Full, "16,777,217"},
                 {1ull << 40, NumberFormatType::Full, "1,099,511,627,776"},
                 {(1 << 24) + 1, NumberFormatType::CompactRoundDown, "16.777M"}};
    for (const auto& [wealth, format, shown] : cases) {
        text.numberFormatType = format;
        // New for each case, so that Heard answers for this run and not for the one before.
        Spy<CityLevelAndWealthWidgetUpdatedMessage> runs;
        const std::uint64_t before = TopBar().Gauge().CityWealth();
        // The next level needs twice this wealth, so no level-up comes in between and covers the
        // HUD.
        game.Broadcast(
            CityWealthUpdateMessage{.wealth = wealth, .wealthRequiredToReachNextLevel = wealth * 2});
        game.Wait(0.5);
        // The message alone moves nothing, even after half a second: the gauge waits for the
        // flight that is sent next.
        EXPECT_EQ(TopBar().Gauge().CityWealth(), before);

        game.Send(InstantiateFlyingVfxFromUI{
            .origin = InHud("Missions").GetRect(), .duration = 5, .quantity = 2500});
        game.Play("- wait for: { text: '+2,500' }");
        game.StepUntil([&] { return TopBar().Gauge().CityWealth() != before; });
        // Checked while the number is still running, when the tile has to be within reach.
        EXPECT_EQ(Target::ReachObject(InHud("Tiles/Build")).problem, "") << "no level-up follows";
        game.StepUntil([&] { return runs.Heard(); });
        EXPECT_EQ(TopBar().Gauge().CityWealth(), wealth);
        EXPECT_EQ(text.Text(), shown);
    }
    game.Play("- tap: { id: RentPerHourWidget }\n- wait for: { text: Rent per hour }");
}

TEST_F(Hud, ARunningCounterNeitherLaysOutNorRepaintsTheRest) {
    Give(ConstsFilter::ResourceSoftCurrency, 5000);
    game.Broadcast(UpdateDisplayedCurrency{});
    const TweeningULong& coins = TopBar().Currencies().SoftCurrency();
    game.StepUntil([&] { return coins.Value() > 0; });
    Canvas& bar = *At(View::TopBarView, ".").Get<Canvas>();
    // Called before both readings of TimesDrawn, so that the two counts are taken at the same
    // point.
    bar.Batches();
    const int drawings = bar.TimesDrawn();
    const auto placings = game.GetApplication().Get<Layouts>().CountOfPlacings();

    game.Wait(1.2);
    // About half of the 5,000 is counted by now, which shows that the counter really runs between
    // the two readings.
    EXPECT_NEAR(static_cast<double>(coins.Value()), 2500, 250);  // a count lasts twice its duration
    game.StepUntil([&] { return !coins.IsTweening(); });
    bar.Batches();
    EXPECT_EQ(TextOf(At(View::TopBarView, "Wallet/Coins/Text")).Text(), "5,000");
    // The text has changed many times since, yet neither the placings nor the drawings may have
    // grown.
    EXPECT_EQ(game.GetApplication().Get<Layouts>().CountOfPlacings(), placings);
    EXPECT_EQ(bar.TimesDrawn(), drawings);
}

TEST_F(Hud, ButtonsShareOneCooldownAndTheBuildBadgeCounts) {
    EXPECT_FALSE(InHud("Tiles/World").IsActive());
    EXPECT_FALSE(InHud("Events/Board").IsActive());
    // 150 is capped at 99, and 0 hides the badge, which the expectation below reads as an empty
    // text.
    for (const auto& [count, shown] : {std::pair{1, "1"}, {150, "99"}, {0, ""}}) {
        game.Broadcast(NewBuildCardFound{.cardsFound = count});
        game.Step(3);
        EXPECT_EQ(InHud("Tiles/Build/Count").IsActive() ? TextOf(InHud("Tiles/Build/Count/Text")).Text() : "",
                  shown);
    }

    Spy<OpenShopView> shops;
    game.Broadcast(DispatchShopBackendConnectionMessage{.isShopConnected = true});
    game.Step(3);
    // Three clicks without a step between them: the second is on the same tile and the third on
    // another, and both have to fall into the cooldown that the first one started.
    for (const char* button : {"Tiles/Shop", "Tiles/Shop", "Tiles/Build"})
        InHud(button).Get<Button>()->Click();
    game.Step(5);
    ASSERT_EQ(shops.Count(), 1u);
    EXPECT_EQ(shops.Last().visitedFrom, "BottomHud");
    EXPECT_FALSE(ViewManager::Instance().IsViewAdded(View::BuildMenuView));
}

TEST_F(Hud, TheBuildBadgeCallsOnlyForWhatHasComeSinceTheMenuWasOpen) {
    // Gives the name and number of the icon that is shown, such as Count 2 for new cards or Known
    // 2 for those the menu has already shown, and nothing if neither is active.
    const auto badge = [&] {
        std::string seen;
        for (const char* name : {"Count", "Known"}) {
            const SceneObject& icon = InHud(std::string("Tiles/Build/") + name);
            if (icon.IsActive()) seen += Format("{0} {1}", name, TextOf(*icon.Find("Text")).Text());
        }
        return seen;
    };
    const std::string look = "- tap: { id: BuildingSelectionButton }\n- wait: 1\n- back:\n- wait: 1";
    // The first look clears what the game starts with, so that only the cards given below are
    // news.
    game.Play(look);
    EXPECT_EQ(badge(), "");
    for (const char* card : {"AC_House_s1_Bungalow", "AC_Business_s1_Bakery"}) {
        Give(UniqueId(card), 1);
        game.Send(AskForNewBuildCardFound{});
        game.Step(5);
        const std::string news = badge();
        EXPECT_THAT(news, testing::StartsWith("Count "));
        game.Play(look);
        // Cuts off the five letters of Count and keeps the rest: Count 2 has to become Known 2.
        EXPECT_EQ(badge(), "Known" + news.substr(5));
        // The HUD is built anew here, so what was seen has to come from the saved game.
        game.Play("- restart:\n- wait: 1");
        EXPECT_EQ(badge(), "Known" + news.substr(5));
    }
}

TEST_F(Hud, PromotionsTakeTurnsAndGoWhenTheirTimeIsUp) {
    Promote("Short", 12);
    Promote("Long", 7200);
    // The same id once more, which must not add a third child to the row.
    Promote("Long", 7200);
    SceneObject& row = InHud("Offers/Viewport/Content");
    game.Wait(1);
    ASSERT_EQ(row.ChildCount(), 2);
    const SceneObject* first = &row.Child(0);
    SceneObject& offers = InHud("Offers");
    // Waits for a position above 0, that is for the middle of a turn.
    game.StepUntil([&] { return offers.Get<ScrollView>()->HorizontalPosition() > 0; }, 5);
    offers.SetActive(false);  // a screen that opens meanwhile leaves no offer cut in two
    game.Step();
    offers.SetActive(true);
    // Longer than the 0.5 seconds that a turn takes by default, so the interrupted one has to be
    // over and the first child has to be at the end.
    game.Wait(0.6);
    EXPECT_EQ(&row.Child(1), first);
    // Part of the 12 seconds of Short has passed already, so it has to go within another 12.
    game.StepUntil([&] { return row.ChildCount() == 1; }, 12);
    // Of the 7200 seconds some have passed by now, which leaves just under two hours.
    game.Play("- wait for: { text: 1h 59m }");
    // Long still has time left, so this checks the way out by message instead of by countdown.
    game.Broadcast(DisableTimedPromoUI{.timedPromoId = UniqueId("Long")});
    game.Step(3);
    EXPECT_EQ(row.ChildCount(), 0);
}

TEST_F(Hud, APromotionTakesTheTapThatComesWhileTheRowTurns) {
    Promote("First", 7200);
    Promote("Second", 7200);
    game.Wait(1);
    game.Send(PauseCeremonyProcess{});  // they have nothing to show
    SceneObject& offers = InHud("Offers");
    SceneObject& row = InHud("Offers/Viewport/Content");
    int taps = 0;
    // All buttons add to one number, since it doesn't matter here which of them the finger meets.
    for (const Ref<Button>& button : row.GetAllBelow<Button>()) button->clicked.Add(&row, [&] { ++taps; });
    Input& input = game.GetApplication().Get<Input>();
    const UiRect& view = *InHud("Offers/Viewport").GetRect();
    // One press comes early in a turn and one near its end, for the two ways in which the carousel
    // can end it: back to the first child or on to the second.
    for (const float share : {0.1f, 0.9f}) {
        // Waits for rest first, so that each press meets a turn of its own.
        game.StepUntil([&] { return offers.Get<ScrollView>()->HorizontalPosition() == 0; });
        game.StepUntil([&] { return offers.Get<ScrollView>()->HorizontalPosition() > share; });
        // The press goes through the input and not through Click, because the carousel has to
        // redirect it to a button.
        input.Press(0, view.ScreenArea().Center());
        game.Wait(0.2);
        input.Lift(0);
        game.Step(2);
    }
    // Each press has to become exactly one click, although the row jumps beneath the finger.
    EXPECT_EQ(taps, 2);
}

TEST_F(Hud, TheMissionBannerStaysUntilTheMissionWasLookedAt) {
    // The flag slides along x: further left than -20 it counts as folded away.
    const auto isOut = [] { return InHud("Missions/Banner/Flag").GetRect()->AnchoredPosition().x > -20; };
    game.Wait(4);
    EXPECT_TRUE(isOut());
    EXPECT_EQ(TextOf(InHud("Missions/Banner/Flag/Text")).Text(), "New mission!");
    // The same message that is broadcast when the missions open, sent here without opening them.
    game.Broadcast(MissionViewSeen{});
    game.Wait(0.2);
    EXPECT_FALSE(isOut());

    // A visit to the build menu and back must not bring out a banner that was already dealt with.
    game.Play(
        "- tap: { id: BuildingSelectionButton }\n- wait: 1\n- back:\n- { expect: in city, is: true }\n- "
        "wait: 1");
    EXPECT_FALSE(isOut());

    game.Travel("London");
    game.Wait(4);
    EXPECT_TRUE(isOut()) << "London has a mission of its own";
    game.Travel("AC");
    game.Wait(4);
    EXPECT_TRUE(isOut()) << "what is known already says what comes next";
    EXPECT_EQ(TextOf(InHud("Missions/Banner/Flag/Text")).Text(), "Claim Fisher Lane");
    // Nobody has looked at the missions since the banner came out, so it has to be there after a
    // restart too.
    game.Restart();
    game.Wait(4);
    EXPECT_TRUE(isOut());
}

// They once cost 12,000 coins as well, which still count as wealth.
TEST_F(Hud, ServicesThatOpenWithAMissionCostTheirDeedAlone) {
    // Enough to pay the 12,000 coins of before, so a charge would go through and show up in the
    // script's last expectation instead of stopping the purchase.
    game.Play("- give: { coins: 30000 }");
    for (const auto& [city, service] : {std::pair("London", "London_Property_Utility_PublicTransport"),
                                        std::pair("Paris", "Paris_Property_Utility_WasteManagement")}) {
        game.Travel(city);
        // Format fills in the service for {0}, and doubled braces stand for single ones: the line
        // with give becomes { London_Property_Utility_PublicTransport: 1 } for London.
        game.Play(Format(R"(
- finish ceremonies:
- unlock: {0}
- give: {{ {0}: 1 }}
- wait: 1
- note: coins
- tap: {{ cell: [0, 0], lot: {0} }}
- {{ expect: purchased {0}, is: true }}
- {{ expect: coins, rose by: 0 }}
- finish ceremonies:)",
                         service));
        const GameEntityPtr card =
            game.Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId(service)}}).content.at(0);
        const auto lot = game.Ask(GetWorldPropertyInstanceRequest{.propertyEntity = card}).propertyInstance;
        // 12,000 of this is the coins named above, which count as wealth although none were paid.
        EXPECT_EQ(lot->LayerBelow()->Wealth(), 12'300u);
        // The one copy that the script gave has been used up as the deed.
        EXPECT_EQ(card->Require<CardModule>().CopiesCount(), 0);
    }
}

TEST_F(Hud, ASecondTapLeavesOpenWhatTheFirstHasOpened) {
    for (const char* tile : {"Build", "Lots"}) {
        game.Play("[{ expect: in city, is: true }, wait: 1]");
        // Taken before the first tap, so the second hits the same point of the screen, whatever
        // has opened there by then.
        const Vector2 place = InHud(std::string("Tiles/") + tile).GetRect()->ScreenArea().Center();
        const std::string tap = Format("tap: [{0}, {1}], wait: 0.1", place.x, place.y);
        game.Play("[" + tap + ", " + tap + ", wait: 1]");
        // With no time allowed for waiting, the screen that the first tap opened has to be there
        // already. Going back then returns to the city for the next tile.
        game.Play("[{ expect: in city, is: false, within: 0 }, back: ]");
    }
}

TEST_F(Hud, UnlockedFeaturesBringTheirButtonsAndBadges) {
    for (const auto& feature :
         game.Ask(RequestEntities({ConstsFilter::AirportFeature, ConstsFilter::AuctionHouseFeature,
                                   ConstsFilter::ServicesFeature, ConstsFilter::OrvaneFeature,
                                   ConstsFilter::ChanceDrummetFeature, ConstsFilter::VuruvodirFeature},
                                  TagMatchResultType::MatchExact))
             .content) {
        // The unlocking is broadcast for each feature directly, without meeting its conditions in
        // the game.
        UnlockabilitySatisfied unlock;
        unlock.gameEntity = feature;
        game.Broadcast(unlock);
    }
    game.Play("- finish ceremonies:");
    game.Broadcast(OrvaneReset{});
    // The draw is still two seconds away, so the board counts 1 at first and 2 once its time has
    // come.
    game.Broadcast(
        ChanceDrummetDrawTimeUpdatedBroadcast{.nextDrawTimestamp = TimeService::UtcNowEpochSeconds() + 2});
    game.Step(5);
    LocalizedText& count = TextOf(InHud("Events/Board/Burger/Count/Text"));
    EXPECT_EQ(count.Text(), "1");
    game.StepUntil([&] { return count.Text() == "2"; });

    game.Play(
        "- tap: { id: GachaBurgerMenuButton }\n- wait for: { id: OrvaneButton "
        "}");
    EXPECT_FALSE(InHud("Events/Board/Squares/Wheel").IsActive());
    // An action with this tag, sent while the board is unfolded, has to fold it up again.
    game.Broadcast(GameActionMessage::Create<Tags::WorldDoober>());
    game.Play("- wait until gone: Board/Squares");
}

// Each visit has a HUD of its own.
TEST_F(Hud, TheFreePacksOfTheCityComeInTurnFromVisitToVisit) {
    game.Play("- unlock: Feature_Ventures");
    // Picks the claim out of all the actions heard, by the tag on the pack that FreePackButton
    // broadcasts as the goal.
    const auto isFreePack = [](const auto& action) { return action->Goal().Is(Tags::FreePack); };
    std::vector<std::string> packs;
    for (int visit = 0; visit < 4; ++visit) {
        // A second more than four hours, because FreePackButton::IsReady wants more than the
        // cooldown and not just as much.
        game.Restart(4 * 3600 + 1);
        // Made after the restart and anew for each visit, so the search below finds only the pack
        // of this one.
        Spy<GameActionMessage> actions;
        game.Play(
            "- wait for: { text: Free, in: Events/FreePack }\n- tap: { id: FreePackButton }\n- wait: 1");
        const auto opened = std::ranges::find_if(actions.Messages(), isFreePack);
        ASSERT_NE(opened, actions.Messages().end());
        packs.push_back((*opened)->Goal().RawValue());
    }
    const std::string first = "AC_Pack_FreePack_VS1", second = "AC_Pack_FreePack_VS3";
    // With two packs, 0, 1, 2 and 3 earlier claims give the first, the second, the first and the
    // second. As each HUD begins without a memory, the turn has to come from the player's count.
    EXPECT_THAT(packs, testing::ElementsAre(first, second, first, second));
}

}  // namespace

}  // namespace Velmora
