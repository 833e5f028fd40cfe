/*
 * Plays a city whose first thresholds are mostly cut to 100, 250 and 500, so that a building or
 * two raise it by one or two levels. The tests follow what happens between the counting of a level
 * and the end of its ceremony: the figures in the messages, the money held back from the counters,
 * parties that wait for a menu to close, and kills and journeys in between. Shared helpers bring
 * the city to 110 or 300, and the held gems tell which level-ups have been paid: five for level 2
 * and five for level 3.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/robot/target.h"
#include "engine/scene/world.h"
#include "engine/testing/expect_log.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "features/citylevels/city_level_service.h"
#include "features/citylevels/tests/growing_city.h"
#include "messages/city_levels.h"
#include "messages/game_session.h"
#include "screens/ceremonies/ceremony_queue_service.h"
#include "screens/currency/currency_hud_widget.h"
#include "screens/level_up/city_level_up_cards_showcase.h"

using namespace Velmora;

namespace {

// The first lot with its cottage is worth 80, and the bungalow takes the city to 300. No level gives a lot.
const PlayedGameSetup smallSteps = {
    .tableEdits = {
        {"AC_CityLevel_Step01:\n  untilWealth: 1000",
         "AC_CityLevel_Step01:\n  untilWealth: 100\n  ReviewPopupLevelTrigger: {level: 3, repeatLevel: 3}"},
        {"AC_CityLevel_Step02:\n  untilWealth: 2500", "AC_CityLevel_Step02:\n  untilWealth: 250"},
        {"AC_CityLevel_Step03:\n  untilWealth: 6000", "AC_CityLevel_Step03:\n  untilWealth: 500"},
        {"AC_House_s1_Cottage: {", "AC_House_s1_Cottage: {BuildingInfos: {baseWealth: 30}, "},
        {"AC_House_s1_Bungalow: {", "AC_House_s1_Bungalow: {BuildingInfos: {baseWealth: 220}, "},
        {"Terrain02: {opens: Reach CityLevel 2 in AC}", "Terrain02: {opens: Reach CityLevel 9 in AC}"},
        {"LightBlue_Terrain01: {opens: Reach CityLevel 3", "LightBlue_Terrain01: {opens: Reach CityLevel 9"},
        {"AC_Property_Railroad_North: {opens: Reach CityLevel 3",
         "AC_Property_Railroad_North: {opens: Reach CityLevel 9"}}};

CityLevelAndWealthResponse Standing(GrowingCity& game, const char* city = "CurrentCity") {
    return game.Ask(CityLevelAndWealthRequest{.cityId = UniqueId(city)});
}

// Leaves the city at level 2 with level 3 still pending and the ceremonies paused, so a caller
// that wants the parties has to send ResumeCeremonyProcess.
void GrowFrom80To300(GrowingCity& game) {
    game.Buy(game.Home);
    EXPECT_EQ(Standing(game).wealth, 80u);
    game.Gift(game.Bungalow);
    game.SetCoins(200);
    game.Send(PauseCeremonyProcess{});
    game.Build(game.Bungalow, game.Home, {4, 1});
    game.Wait(1);
}

TEST(CityLevels, AreCountedAtOnceAndPlayedOneAfterTheOther) {
    GrowingCity game(smallSteps);
    Spy<CityLevelUpdateMessage> updates;
    Spy<TriggerUserSatisfactionPopupUnlock> reviews;
    Spy<AllCeremoniesCompleted> calm;
    const auto figures = [&](int index) {
        const CityLevelUpdateMessage& update = updates[index];
        return std::tuple(update.level, update.wealthBeforeLevelUp, update.wealthThreshold,
                          update.wealthRequiredToReachNextLevel);
    };
    GrowFrom80To300(game);
    calm.Clear();
    ASSERT_EQ(updates.Count(), 1u);
    // Level, wealth before, threshold passed and next threshold. The city is worth 300 by now, yet
    // the first message stops at level 2.
    EXPECT_EQ(figures(0), std::tuple(2, 80, 100, 250));
    EXPECT_TRUE(Standing(game).showAnimation);
    EXPECT_EQ(game.HeldGems(), 5u);
    EXPECT_FALSE(reviews.Heard());

    game.Send(ResumeCeremonyProcess{});
    game.SeeAllCeremonies();
    ASSERT_EQ(updates.Count(), 2u);
    // The second rise starts at 100, where the first has left the displayed wealth, and not at
    // 300.
    EXPECT_EQ(figures(1), std::tuple(3, 100, 250, 500));
    EXPECT_EQ(reviews.Count(), 1u);
    EXPECT_EQ(calm.Count(), 2u)
        << "once after both level-ups, once after the rating question that waited for that";
}

// Leaves the player in the build menu, where the cottage's second level has taken the city from 80 to 110.
void FillTheBarInTheBuildMenu(GrowingCity& game) {
    game.Buy(game.Home);
    game.SetCoins(5000);
    // The upgrade adds 30, and 110 passes the threshold of 100. The last step proves that the
    // waiting party hasn't closed the menu.
    game.Play(R"(
- give: { AC_House_s1_Cottage: 20 }
- tap: { id: BuildingSelectionButton }
- tap: { id: AC_House_s1_MenuUpgrade_Cottage }
- { expect: city level, is: 2 }
- wait: 4
- { expect: screen, is: BuildMenuUiState, within: 0 })");
}

TEST(CityLevels, APartyWaitsUntilWhoFillsTheBarInTheBuildMenuIsBackInTheCity) {
    GrowingCity game(smallSteps);
    FillTheBarInTheBuildMenu(game);
    game.Gift(game.Bungalow);
    // The second upgrade adds another 30, to 140, which stays below 250, so a single party is
    // waiting throughout. Neither leaving the placement nor opening the settings may let it start,
    // as the player isn't back in the city with either.
    game.Play(R"(
- tap: { id: AC_House_s1_MenuUpgrade_Cottage }
- wait: 3
- tap: { id: AC_House_s1_MenuBuild_Bungalow }
- { expect: screen, is: BuildingPlacementUiState }
- wait: 1
- tap: BuildingEditView/Panel/Close
- wait: 1
- { expect: screen, is: BuildMenuUiState, within: 0 }
- tap: TopBarView/Settings
- { expect: screen, is: SettingsUiState }
- wait: 1
- { expect: ceremony, is: none, within: 0 }
- back:
- { expect: open LevelUpView, is: true, within: 1.5 }
- finish ceremonies:
- { expect: in city, is: true }
- { expect: wealth shown, is: 140 })");
    EXPECT_EQ(game.Coins(), game.HeldCoins());
}

TEST(CityLevels, PartiesThatHaveWaitedFollowEachOther) {
    GrowingCity game(smallSteps);
    FillTheBarInTheBuildMenu(game);
    game.Gift(game.Bungalow);
    game.TakeInHand(game.Bungalow);
    game.HoldOver(game.Home, {4, 1});
    game.Tell(BuildingPlacementPlaceAttempt{});
    // 110 and the bungalow's 220 make 330: past 250 and below 500, so level 3 joins the party of
    // level 2 that still waits.
    game.Play("[finish ceremonies: , { expect: city level, is: 3 }, { expect: wealth shown, is: 330 }]");
    EXPECT_EQ(game.HeldGems(), 10u);
    EXPECT_EQ(game.Coins(), game.HeldCoins());
}

TEST(CityLevels, TheCountersNeverShowTheMoneyOfAPartyToCome) {
    GrowingCity game(smallSteps);
    GrowFrom80To300(game);
    game.Wait(3);
    game.Send(ResumeCeremonyProcess{});
    const auto& coins = *Target::FindByPath("TopBarView/Wallet/Coins")->Get<CurrencyPurse>();
    // The gems could be there before the last ceremony has closed, so the queue has to be idle as
    // well. The counter is compared after each frame, as a sum shown too early may be visible just
    // for a moment.
    while (game.HeldGems() < 10 || !CeremonyQueueServiceProvider::IsIdle()) {
        for (const Ref<Button>& button : game.GetWorld().FindAll<Button>()) {
            if (button->Name() == "Continue" && button->IsActiveAndEnabled()) button->Click();
        }
        game.Step();
        ASSERT_LE(coins.counter.Value(), game.Coins());
    }
}

TEST(CityLevels, APartyPresentsNothingThatWasOpenBefore) {
    for (const bool wasOpen : {false, true}) {
        GrowingCity game(smallSteps);
        if (wasOpen) game.Play("- unlock: Feature_PeepThoughtsFeature");
        GrowFrom80To300(game);
        game.Send(ResumeCeremonyProcess{});
        game.Play(R"(
- wait for: { text: Fountain, in: Showcase }
- tap: Showcase/Continue
- wait for: { text: Duplex, in: Showcase })");
        // Feature cards are counted in the showcase that presents the Duplex: one when the feature
        // opens with the party, none when it was unlocked beforehand.
        EXPECT_EQ(Target::FindByPath("Showcase")->GetAllBelow<FeatureCard>().size(), wasOpen ? 0u : 1u);
    }
}

TEST(CityLevels, APartyThatWaitsTakesNothingAlongWhenTheGameIsKilled) {
    GrowingCity game(smallSteps);
    FillTheBarInTheBuildMenu(game);
    const std::uint64_t coins = game.HeldCoins();
    game.KillAndRestart();
    // The level was saved as 2 and 110 is below 250, so loading has nothing to play or to pay
    // again.
    game.Play("[finish ceremonies: , { expect: city level, is: 2 }, { expect: wealth shown, is: 110 }]");
    EXPECT_EQ(game.HeldGems(), 5u);
    EXPECT_EQ(game.HeldCoins(), coins);
    EXPECT_EQ(game.Coins(), coins);
}

TEST(CityLevels, AtTheHighestTheWealthGoesOnAboveAFullBar) {
    GrowingCity game(smallSteps);
    game.Buy(game.Home);
    game.Send(PauseCeremonyProcess{});
    // Takes the city to the last level without ceremonies. Its row has no threshold, so the later
    // gain is counted in full and shown at once.
    CityLevelService::Instance()->Provider().SetLevel(10);
    game.Gift(game.Bungalow);
    game.SetCoins(200);
    game.Build(game.Bungalow, game.Home, {4, 1});
    game.Wait(1);
    EXPECT_GE(Standing(game).wealth, 300u);

    // It asks for its figures when it is shown.
    SceneObject& bar = *Target::FindByPath("TopBarView/LevelAndWealth");
    bar.SetActive(false);
    bar.SetActive(true);
    game.Wait(0.2);
    EXPECT_EQ(bar.Find("Bar/Fill")->Get<Image>()->FillAmount(), 1);
    EXPECT_FALSE(bar.Find("Bar/Figures/Threshold")->IsActive());
}

// One more lot, which the first rise gives.
PlayedGameSetup WithGratisLot() {
    PlayedGameSetup setup = smallSteps;
    setup.tables = "lot AC_Property_Brown_Gratis: {price: {$coins: 900}}";
    ExpectLog("Can't find Visual Property with id AC_Property_Brown_Gratis");  // it lies nowhere in the city
    return setup;
}

bool IsGratisOwned(GrowingCity& game) {
    return game.Card("AC_Property_Brown_Gratis")->Require<CardModule>().Purchased();
}

TEST(CityLevels, OnlyARiseGivesTheOpenLots) {
    GrowingCity game(WithGratisLot());
    game.Buy(game.Home);
    CityLevelService::Instance()->Provider().SetLevel(2);
    game.Wait(1);
    EXPECT_TRUE(IsGratisOwned(game));

    game.Card("AC_Property_Brown_Gratis")->Require<CardModule>().SetPurchasedStatus(false);
    // Loading reports the level that was reached, but sends no CityLevelUp for it, as the saved
    // level 2 has nothing to catch up on. Neither the restart nor the journeys may therefore give
    // the lot again.
    game.Restart();
    game.Wait(1);
    EXPECT_EQ(Standing(game).level, 2);
    EXPECT_FALSE(IsGratisOwned(game));
    game.Travel("London");
    game.Travel("AC");
    game.Wait(1);
    EXPECT_FALSE(IsGratisOwned(game));

    CityLevelService::Instance()->Provider().SetLevel(3);
    game.Wait(1);
    EXPECT_TRUE(IsGratisOwned(game));
}

TEST(CityLevels, AKillBetweenTwoPaysNoneTwice) {
    GrowingCity game(smallSteps);
    GrowFrom80To300(game);
    game.Play("- { expect: city level, is: 2 }");
    const std::uint64_t coins = game.HeldCoins();

    // The second kill comes right after the level that loading has caught up on.
    for (int kills = 0; kills < 2; ++kills) {
        // The first restart loads level 2 with a city worth 300, passes 250 and pays level 3: 300
        // coins and the second five gems. The next one loads level 3, and 300 is below 500, so
        // both figures stay.
        game.KillAndRestart();
        game.Wait(1);
        game.Play("- { expect: city level, is: 3 }");
        EXPECT_EQ(game.HeldGems(), 10u);
        EXPECT_EQ(game.HeldCoins(), coins + 300);
    }

    Spy<GameActionMessage> actions;
    game.Travel("London");
    EXPECT_EQ(Standing(game).cityId, UniqueId("London"));
    EXPECT_EQ(Standing(game, "AC").level, 3);
    EXPECT_EQ(std::ranges::count(actions.Messages(), UniqueId("TravelToCity"), &GameActionMessage::Verb), 1);
}

TEST(CityLevels, AJourneyCountsOnceThoughTheGameWasClosedOnTheWay) {
    PlayedGame game;
    game.Travel("London");
    for (const bool isKilled : {false, true}) {
        SCOPED_TRACE(isKilled);
        const Spy<GameLoadingChangeContextNotice> betweenCities;
        game.Broadcast(ChangeGameSession{.newSessionId = "AC"});
        game.StepUntil([&] { return betweenCities.Heard(); });
        // Starts listening between the two cities, so that what is counted from here is the
        // unfinished journey to AC.
        Spy<GameActionMessage> actions;
        const auto journeys = [&] {
            return std::ranges::count(actions.Messages(), UniqueId("TravelToCity"), &GameActionMessage::Verb);
        };
        isKilled ? game.KillAndRestart() : game.Restart();
        EXPECT_EQ(journeys(), 1);
        game.Wait(3);
        game.KillAndRestart();
        // The first restart has completed the journey, and another kill must not count it again.
        // The spy has listened throughout, so 1 stands for the whole stretch.
        EXPECT_EQ(journeys(), 1);
        game.Travel("London");
        EXPECT_EQ(journeys(), 2);
    }
}

TEST(CityLevels, AKillDuringALevelUpPaysOnce) {
    const bool isLong = std::getenv("VELMORA_LONG_TESTS");
    // The short run kills the game 3 frames after the second level-up; the long one tries 0 to 9,
    // to meet different moments around the save.
    for (int frames = isLong ? 0 : 3; frames < (isLong ? 10 : 4); ++frames) {
        SCOPED_TRACE(frames);
        GrowingCity game(smallSteps);
        Spy<CityLevelUpdateMessage> updates;
        GrowFrom80To300(game);
        game.Send(ResumeCeremonyProcess{});
        for (int frame = 0; updates.Count() < 2; ++frame) {
            ASSERT_LT(frame, 1800) << game.Ask(GetCeremonyQueueRequest{}).ceremonyQueue->PrintQueueStatus();
            for (const Ref<Button>& button : game.GetWorld().FindAll<Button>()) {
                if ((button->Name() == "Collect" || button->Name() == "Continue") && button->IsInteractable())
                    button->Click();
            }
            game.Step();
        }
        game.Step(frames);
        game.KillAndRestart();
        game.Play("- { expect: city level, is: 3 }");
        // Level 3 is either loaded together with its five gems, or lost with them and played again
        // from level 2; both ways make 10.
        EXPECT_EQ(game.HeldGems(), 10u);
    }
}

TEST(CityLevels, ARiseIsSavedWithItsLots) {
    GrowingCity game(WithGratisLot());
    game.Buy(game.Home);
    CityLevelService::Instance()->Provider().SetLevel(2);
    game.Broadcast(MandatorySaveMessage{});
    // A large city has much to report at the same time.
    for (int i = 0; i < 500; ++i) ProgressionTest::Act<Tags::Tap>(game.Bungalow);
    // The rise and its lot have to be saved within these 60 frames, in spite of the 500 reports
    // sent just before.
    game.Step(60);
    game.KillAndRestart();
    EXPECT_EQ(Standing(game).level, 2);
    EXPECT_TRUE(IsGratisOwned(game));
}

}  // namespace
