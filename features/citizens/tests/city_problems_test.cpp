/*
 * Plays city problems from outbreak to reward in a running game, with short cooldowns and one
 * mini-game switched off. Buy brings a problem at once, while Own only makes a utility a candidate
 * for a slot that falls due. Where a test needs the outcome of a mini-game, it removes the real
 * service, listens for the request to play and reports the wins itself. Restarts show what the
 * save keeps, and exact coin differences show that a reward is paid once.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "core/actions/game_action_message.h"
#include "core/testing/spy.h"
#include "data/save/save_service.h"
#include "engine/testing/expect_log.h"
#include "features/citizens/bubbles/city_problem_bubbles.h"
#include "features/citizens/problems/city_problem_service.h"
#include "messages/city_problems.h"
#include "messages/minigames.h"
#include "messages/navigation.h"
#include "messages/properties.h"
#include "simulation/city/simulation_city.h"
#include "simulation/modules/citizens/city_problem_modules.h"
#include "world/city/tests/city_game.h"
#include "world/city/world_property.h"

using namespace Velmora;

namespace {

constexpr const char* Electricity = "AC_Property_Utility_Electricity";
constexpr const char* WaterWorks = "AC_Property_Utility_WaterWorks";
constexpr const char* School = "AC_Property_Utility_School";
constexpr const char* Hospital = "AC_Property_Utility_Hospital";

// The seaside has two slots, of 30 and 90 minutes. The hospital's game is switched off.
class TroubledCity : public CityGame {
public:
    // The table edit replaces the single pause of 7200 seconds with 1800 and 5400, which makes
    // slot 0 the short one and slot 1 the long one in the tests below.
    TroubledCity()
        : CityGame({.tableEdits = {{"AC_CityProblemsSlot: {pauses: [7200]}",
                                    "AC_CityProblemsSlot: {pauses: [1800, 5400]}"}},
                    .assets = {{"Minigames/CityProblemsConfiguration.settings.yaml", R"(
configurations:
  - { minigameName: Minigame_Electric, isEnabled: true }
  - { minigameName: Minigame_Waterworks, isEnabled: true }
  - { minigameName: Minigame_SchoolGame, isEnabled: true }
  - { minigameName: Minigame_HospitalGame, isEnabled: false }
)"}}}) {}

    CityProblemServiceProvider& Problems() { return CityProblemService::Instance()->Provider(); }
    // A reference to the live city, so a test can change its slots directly. Fetch it again after
    // a restart.
    CityProblemSlots& Seaside() { return Problems().GetCityData(UniqueId("AC")); }
    double MinutesLeft(int slot) {
        return Seaside().slots.at(slot).cooldownTimer.TimeRemaining().TotalMinutes();
    }
    bool HasProblem(const char* utility) {
        // Asks over the bus, as other features do, and not the provider directly.
        return Ask(PropertyCityProblemRequest{.propertyId = UniqueId(utility)}).propertyHasProblem;
    }
    std::size_t Bubbles() { return GetWorld().FindAll<CityProblemBubbleVisual>().size(); }

    void Buy(const char* utility) {
        Own(utility);
        // Own alone announces nothing; this message is what makes the problem break out without
        // waiting for a slot.
        GameActionMessage::Broadcast<Tags::Purchase>(Bus(), {UniqueId(utility)}, -1);
        Step(10);
    }

    // Takes the place of the mini-games.
    void ReturnFromGame(const UniqueId& game, int wins) {
        // The wins are reported before the mini-game is unloaded, as the return to the city shows
        // the reward for wins counted by then. Zero wins stand for a lost game.
        for (int win = 0; win < wins; ++win) Tell(MinigameWonBroadcast{.minigameId = game});
        Tell(GameLoadingNeedUnloadMinigame{});
        Step(20);
        WaitUntilPlayable();
    }
};

// Follows both ways into a slot, first with a utility whose game is switched off and then with
// ones that can break.
TEST(CityProblems, BreakOutOnOwnedUtilitiesWhenASlotFallsDueOrOneIsBought) {
    TroubledCity game;
    game.Buy(Hospital);
    // One second more than the 30 minutes of slot 0. The hospital is no candidate, so slot 0
    // starts over at 30 while slot 1 has about 60 left.
    game.Restart(1801);
    game.Step(5);
    EXPECT_FALSE(game.Ask(HasActiveCityProblemRequest{}).cityHasProblem);
    EXPECT_NEAR(game.MinutesLeft(0), 30, 0.2) << "a slot without a candidate waits again";

    // Owned without a purchase message, so the waterworks has to wait for a slot, while the
    // electricity takes slot 1 with its 60 minutes at once.
    game.Own(WaterWorks);
    game.Buy(Electricity);
    EXPECT_TRUE(game.HasProblem(Electricity));
    EXPECT_NEAR(game.MinutesLeft(0), 30, 0.2) << "the purchase takes the slot with the most time left";
    // Taken with one problem active, to compare with two below.
    const float rentFactor = game.City().LayerBelow()->GetRentBonusFactor();

    // Slot 0 falls due again, and the waterworks is the one candidate left: the electricity is
    // active and the hospital disabled.
    game.Restart(1801);
    game.Step(10);
    EXPECT_TRUE(game.HasProblem(WaterWorks));
    EXPECT_EQ(game.Bubbles(), 2u);
    EXPECT_LT(game.City().LayerBelow()->GetRentBonusFactor(), rentFactor);

    // Both slots are full now, so the school pushes out one of the two at random. The test accepts
    // either.
    game.Buy(School);
    EXPECT_TRUE(game.HasProblem(School));
    EXPECT_NE(game.HasProblem(Electricity), game.HasProblem(WaterWorks)) << "one of them has made room";
    EXPECT_EQ(game.Bubbles(), 2u);
}

// Covers the save of a running cooldown, the bubbles of a city that is left and entered again, and
// a saved id that the city does not know.
TEST(CityProblems, SlotsAreSavedAndAProblemThatIsGoneFreesItsSlot) {
    TroubledCity game;
    game.Buy(Electricity);
    game.Restart(600);
    // The purchase took slot 1, so slot 0 kept counting: 30 minutes less the 600 seconds away.
    EXPECT_NEAR(game.MinutesLeft(0), 20, 0.3);
    game.Step(10);
    EXPECT_EQ(game.Bubbles(), 1u);

    game.Travel("London");
    game.Step(10);
    // Bubbles belong to the open city, but the problem stays in its slot while the player is
    // elsewhere.
    EXPECT_EQ(game.Bubbles(), 0u);
    EXPECT_TRUE(game.HasProblem(Electricity));
    game.Travel("AC");
    game.Step(10);
    EXPECT_EQ(game.Bubbles(), 1u);

    // A problem from Paris gets saved under the seaside, which cannot find it when loading.
    game.Seaside().slots[1].problem =
        game.Problems().GetCityData(UniqueId("Paris")).problemEntities.begin()->second;
    ExpectLog("The saved city problem 'Paris_CityProblems_DarkBoulevard' no longer exists in AC");
    game.Restart();
    EXPECT_FALSE(game.Ask(HasActiveCityProblemRequest{}).cityHasProblem);
    // The slot starts its full 90 minutes again, and slot 0 is not due yet, so the city has no
    // problem.
    EXPECT_NEAR(game.MinutesLeft(1), 90, 0.3);
}

// Three saved problems meet two slots, and the solved one has to be among those that stay.
TEST(CityProblems, AWinThatWaitsStaysWhereACityHasFewerSlotsByNow) {
    TroubledCity game;
    for (const char* utility : {WaterWorks, School}) game.Buy(utility);
    {
        CityProblemSlots& before = game.Seaside();
        // Copies a whole slot so that the third one has valid info, then replaces its problem.
        SlotData& third = before.slots.emplace_back(before.slots.front());
        third.SetProblem(before.FindProblem(UniqueId(Electricity)));
        // Set after SetProblem, which would put it back to zero.
        third.gamesWon = 1;
    }
    game.Restart();
    ASSERT_EQ(game.Seaside().slots.size(), 2u);
    ASSERT_TRUE(game.HasProblem(Electricity));
    // One unsolved problem had to go. The test asks which, so that it does not rest on the order
    // of the slots.
    const bool isSchoolBroken = game.HasProblem(School);
    EXPECT_NE(game.HasProblem(WaterWorks), isSchoolBroken);

    // Nor does a utility that is won at an auction meanwhile take its place.
    for (int i = 0; i < 5; ++i) game.Buy(isSchoolBroken ? WaterWorks : School);
    // A full city gives up a random slot, so a single purchase might spare the winner by luck.
    // Five make that unlikely.
    EXPECT_TRUE(game.HasProblem(Electricity));
    const std::uint64_t coins = game.Coins();
    // No mini-game was played here: the saved win alone brings up the screen with the reward.
    game.Play("- tap: { text: Claim }\n- { expect: in city, is: true, within: 6 }\n- wait: 1");
    EXPECT_GT(game.Coins(), coins);
}

// Asking for a problem must not leave the player waiting for a cooldown, but without an owned
// utility there is none to show.
TEST(CityProblems, TheWayToOneEndsTheWaitForIt) {
    TroubledCity game;
    game.Send(FocusCameraOnActiveCityProblemDirect{});
    game.Play("- wait for: { text: no problem right now }");

    // Without a purchase message the slots would still have at least 30 minutes to go, so the
    // problem comes from the request below.
    game.Own(Electricity);
    game.Send(FocusCameraOnActiveCityProblemDirect{});
    game.Play("[wait: 1.5, tap: ProblemBubble/Pin, wait for: { text: Later }]");
}

// The notice has to come after a purchase, after a restart with the problem still active, and for
// a second problem beside the first.
TEST(CityProblems, ThePlayerHearsOfOneBeforeHeCollectsRent) {
    TroubledCity game;
    const auto hear = [&](const char* utility) {
        // Doubled braces come out of Format as single ones, which the script needs; the name fills
        // the one placeholder.
        game.Play(Format("- wait for: {{ text: '{0} needs help' }}", utility));
    };
    game.Buy(Electricity);
    hear("Power Station");
    game.Play("- wait for: { id: CityProblemButton }  # the way that it names");
    game.Restart(600);
    hear("Power Station");
    game.Buy(WaterWorks);
    hear("Waterworks");
}

// Plays the whole way by touch, with a lost game, one win and two wins in turn.
TEST(CityProblems, AWinIsRewardedOnceAndTwoWinsBetter) {
    TroubledCity game;
    game.GetWorld().Find("MinigameService")->Destroy();
    // Optional, so that the spy can be ended before the restart at the end.
    std::optional<Spy<PlayMinigameDirectMessage>> games(std::in_place);
    // Declines once before accepting: the bubble has to remain and open the same offer again.
    const auto accept = [&] {
        game.Send(FocusCameraOnActiveCityProblemDirect{});
        game.Play(R"(
- wait: 1.5  # the bubble comes out from behind the counters
- tap: ProblemBubble/Pin
- tap: { text: Later }
- tap: ProblemBubble/Pin
- wait for: { text: "earn and hold more" }
- wait for: { text: "I'll help!" }
- wait: 0.5
- tap: { text: "I'll help!" }
- wait: 0.5)");
    };
    // Presses back right after the claim, while the reward is on its way. The exact difference in
    // coins would reveal a second payment.
    const auto claim = [&](const std::vector<Reward>& rewards) {
        const std::uint64_t coins = game.Coins();
        game.Play(R"(
- tap: { text: Claim }
- back:
- { expect: in city, is: true, within: 4 }
- wait: 1)");
        EXPECT_EQ(game.Coins() - coins, rewards.front().value);
        EXPECT_FALSE(game.Ask(HasActiveCityProblemRequest{}).cityHasProblem);
        EXPECT_EQ(game.Bubbles(), 0u);
    };

    game.Buy(Electricity);
    accept();
    const PlayMinigameDirectMessage first = games->Last();
    EXPECT_EQ(first.minigameID, UniqueId("Minigame_Electric"));
    EXPECT_EQ(first.difficulty, MinigameDifficulty::Easy);
    game.ReturnFromGame(first.minigameID, 0);
    EXPECT_TRUE(game.HasProblem(Electricity)) << "a lost game changes nothing";

    accept();
    game.ReturnFromGame(first.minigameID, 1);
    claim(first.rewards);
    // The claim freed slot 1, which had held the problem, and started its full cooldown.
    EXPECT_NEAR(game.MinutesLeft(1), 90, 0.3);

    // Slot 1 again has the most time left, so the second problem goes there too.
    game.Buy(WaterWorks);
    accept();
    game.ReturnFromGame(games->Last().minigameID, 2);
    // Makes sure that the two rewards differ, or the claim below could not tell which one was
    // paid.
    ASSERT_GT(games->Last().doubleRewards.front().value, first.rewards.front().value);
    claim(games->Last().doubleRewards);

    games.reset();
    game.KillAndRestart();
    // Both have to come from the save: the flag stays set, and the rewarded problem does not
    // return.
    EXPECT_TRUE(game.Problems().HasPlayedMinigame());
    EXPECT_FALSE(game.HasProblem(WaterWorks));
}

// The reward follows the city's level, so the offer, the request to play and the payment must
// agree on the amount after a rise.
TEST(CityProblems, PromiseWhatTheGamePaysAfterTheCityHasRisen) {
    TroubledCity game;
    game.GetWorld().Find("MinigameService")->Destroy();
    Spy<PlayMinigameDirectMessage> games;
    Spy<PropertyGridSelectionExit> panels;
    game.Buy(Electricity);
    // Measured before the level changes, to show that the amount is not fixed when the problem
    // breaks out.
    const std::uint64_t before =
        game.Problems().GetRewards(*game.Seaside().ActiveProblems().front(), false).front().value;
    game.City().LayerBelow()->SetLevel(7);
    const std::uint64_t promised =
        game.Problems().GetRewards(*game.Seaside().ActiveProblems().front(), false).front().value;
    EXPECT_GT(promised, before);
    // Opens a selection first, which accepting the problem then has to end exactly once.
    game.Send(SelectFirstUtility{});
    // The screen groups thousands, so 12005 is looked for as "12,005"; without the three digits it
    // would read "12,5". This suits amounts from 1,000 to 999,999.
    game.Play(R"(
- wait: 1.5
- tap: ProblemBubble/Pin
- wait for: { text: ")" +
              fmt::format("{},{:03}", promised / 1000, promised % 1000) + R"(" }
- wait: 0.5
- tap: { text: "I'll help!" }
- wait: 0.5)");
    EXPECT_EQ(panels.Count(), 1u) << "the next tap on the city would only end the selection";
    ASSERT_TRUE(games.Heard());
    EXPECT_EQ(promised, games.Last().rewards.front().value);

    const std::uint64_t coins = game.Coins();
    game.ReturnFromGame(games.Last().minigameID, 1);
    game.Play(R"(
- tap: { text: Claim }
- { expect: in city, is: true, within: 4 }
- wait: 1)");
    EXPECT_EQ(game.Coins() - coins, promised);
}

// "The reward is yours", said the game, and then it ended in the next round.
TEST(CityProblems, AWinOutlastsTheGameAndIsPaidOnce) {
    // The game is killed before it returns from the mini-game, so the win has to survive in the
    // save alone.
    TroubledCity game;
    for (const int wins : {1, 2}) {
        SCOPED_TRACE(wins);
        // Inside the loop, because the restart of the first round brings the service back.
        game.GetWorld().Find("MinigameService")->Destroy();
        std::optional<Spy<PlayMinigameDirectMessage>> games(std::in_place);
        game.Buy(wins == 1 ? Electricity : WaterWorks);
        // The same message that the accept button sends, without the way through the bubble.
        game.Broadcast(StartCityProblem{.cityProblemModule = game.Seaside().ActiveProblems().front()});
        game.StepUntil([&] { return games->Heard(); });
        const PlayMinigameDirectMessage play = games->Last();
        // Ended before the kill below; the message was copied above for the wins and the reward.
        games.reset();
        const auto reward = (wins == 1 ? play.rewards : play.doubleRewards).front().value;
        for (int win = 0; win < wins; ++win) game.Tell(MinigameWonBroadcast{.minigameId = play.minigameID});
        // Leaves time for the win to reach the save. No unload message is sent, so no reward has
        // been shown yet.
        game.Step(120);

        game.KillAndRestart();
        std::uint64_t coins = game.Coins();
        game.Play(R"(
- tap: { text: Claim }
- { expect: in city, is: true, within: 6 }
- wait: 1)");
        EXPECT_EQ(game.Coins() - coins, reward);
        coins = game.Coins();
        // A second kill after the payment: coins must neither grow nor vanish, and the solved
        // problem must not come back.
        game.KillAndRestart();
        game.Step(60);
        EXPECT_EQ(game.Coins(), coins);
        EXPECT_FALSE(game.Ask(HasActiveCityProblemRequest{}).cityHasProblem);
        EXPECT_EQ(game.Bubbles(), 0u);
    }
}

// The reward and the end of the problem have to fall into the same frame, since a save can happen
// in any of them.
TEST(CityProblems, TheFirstSaveWithoutTheProblemHasItsReward) {
    TroubledCity game;
    game.GetWorld().Find("MinigameService")->Destroy();
    game.Buy(Electricity);
    const CityProblemPtr problem = game.Seaside().ActiveProblems().front();
    game.Broadcast(StartCityProblem{.cityProblemModule = problem});
    game.Step(5);
    game.ReturnFromGame(UniqueId("Minigame_Electric"), 1);
    const std::uint64_t coins = game.Coins();
    game.Play("- tap: { text: Claim }");
    // Other rewards may be on their way to the player, and one is paid in each frame.
    game.StepUntil([&] {
        // The gifts crowd the queue of rewards to provoke a delay between grant and completion.
        // They are hard currency, so the comparison of coins stays clear of them.
        for (int i = 0; i < 2; ++i)
            game.Send(RewardContainerOf<StoreAvailableRewardDirect>(
                UniqueId("Gift"), {{ConstsFilter::ResourceHardCurrency, 1}}));
        const bool isSolved = !game.Problems().GetCityData(UniqueId("AC")).IsActive(*problem);
        EXPECT_EQ(game.Coins() > coins, isSolved) << "a save in this frame would pay twice, or not at all";
        return isSolved;
    });
    // A new timestamp shows that a save was written after the problem ended; the kill then leaves
    // just that save to load.
    const std::int64_t before = SaveService::Instance()->StoredTimestamp();
    game.StepUntil([&] { return SaveService::Instance()->StoredTimestamp() != before; });
    game.KillAndRestart();
    // Either the problem is still there or its coins are, but not both and not neither.
    EXPECT_NE(game.HasProblem(Electricity), game.Coins() > coins);
}

// A request for another screen during the claim must be held back, neither replacing the reward
// nor getting lost.
TEST(CityProblems, OtherScreensWaitUntilTheRewardIsClaimed) {
    TroubledCity game;
    game.GetWorld().Find("MinigameService")->Destroy();
    Spy<PlayMinigameDirectMessage> games;
    game.Buy(Electricity);
    game.Broadcast(StartCityProblem{.cityProblemModule = game.Seaside().ActiveProblems().front()});
    game.StepUntil([&] { return games.Heard(); });
    const std::uint64_t coins = game.Coins();
    game.ReturnFromGame(games.Last().minigameID, 1);
    game.Play("- wait for: { text: Claim, in: CityProblemView }");

    // Closed first, so that the request to open is a fresh one.
    game.Send(CloseMissionView{});
    game.Broadcast(OpenMissionView{});
    // The pause gives the mission screen a chance to intrude before the claim. It may come after
    // the problem view is gone, and the reward is still paid in full.
    game.Play(R"(
- wait: 0.6
- tap: { text: Claim }
- wait until gone: CityProblemView
- { expect: screen, is: MissionUiState, within: 4 })");
    EXPECT_EQ(game.Coins() - coins, games.Last().rewards.front().value);
    EXPECT_FALSE(game.HasProblem(Electricity));
}

// Opening the problem from its bubble while the utility's panel is up leaves two things to close.
// The tap on the settings at the end shows that neither still catches touches.
TEST(CityProblems, TheTopBarTakesTouchesAfterAProblemThatWasOpenedBesideItsPanel) {
    TroubledCity game;
    game.Buy(Electricity);
    game.Play("- unlock: AC_Property_Utility_Electricity\n- look at problem:\n- wait: 2");
    const Ref<WorldProperty> plot = game.City().FindProperty(UniqueId(Electricity));
    // Selects the plot by message, which opens the panel without depending on where the plot lies
    // on the screen.
    game.Broadcast(
        PropertyGridSelectionEnter{.targetEntity = plot->Entity(), .targetObject = &plot->Object()});
    game.Play(R"(
- wait for: { text: Broken for now, in: UtilitiesSelectionView }
- tap: ProblemBubble/Pin
- wait for: { text: all lots earn and hold more }
- tap: { text: Later }
- { expect: in city, is: true }
- tap: TopBarView/Settings
- { expect: screen, is: SettingsUiState })");
}

}  // namespace
