/*
 * Plays the first story missions by building, waiting and claiming as a player would, and checks
 * that their rewards arrive once, even through journeys, a long absence and kills. Helpers claim a
 * mission by its number, and read the goals and hints of the running one. The missions build on
 * each other: one has to be claimed before the next is running, and a reward may supply the
 * building that a later step places, so the order of the steps matters.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "features/citylevels/tests/growing_city.h"
#include "simulation/modules/missions/mission_modules.h"
#include "world/hints/mission_hint_service.h"

using namespace Velmora;
using namespace Velmora::ProgressionTest;

namespace {

constexpr auto Rowhouse = "AC_House_s1_Rowhouse", Flowerbed = "AC_Decoration_s1_Flowerbed";

// Taps twice, and expects the coins once.
void Claim(GrowingCity& game, int number, std::uint64_t coins) {
    SCOPED_TRACE(number);
    const std::string id = Format("AC_Mission_S01_C01_E01_M0{0}", number);
    game.Play(Format("- {{ expect: claimable mission, is: {0}, within: 2 }}", id));
    game.Step(3);
    const std::uint64_t before = game.HeldCoins();
    for (int tap = 0; tap < 2; ++tap) {
        // The second message finds the reward granted already and must add nothing, though the
        // ceremonies of the first have run by then.
        game.Send(GrantAvailableReward{.rewardId = UniqueId(id)});
        game.SeeAllCeremonies();
    }
    EXPECT_EQ(game.HeldCoins(), before + coins);
}

// Of the running mission.
const std::vector<MissionObjective*>& Objectives(GrowingCity& game) {
    const auto missions = game.Ask(GetNarrativeMissionsRequest{}).missions;
    return (*missions)[MissionStatus::InProgress].at(0)->Require<MissionObjectiveModule>().Objectives();
}

std::vector<bool> Satisfied(GrowingCity& game) {
    std::vector<bool> satisfied;
    for (const MissionObjective* objective : Objectives(game)) satisfied.push_back(objective->IsSatisfied());
    return satisfied;
}

std::vector<float> HintFills(GrowingCity& game) {
    std::vector<float> fills;
    const auto missions = game.Ask(GetNarrativeMissionsRequest{}).missions;
    for (const auto& hint : MissionHintService::Instance()->GetFirstValidProvider()->FindHints(*missions))
        fills.push_back(hint.needFillAmount);
    return fills;
}

TEST(FirstEpisode, IsPlayedToItsEndAndPaysEveryRewardOnce) {
    GrowingCity game;
    game.Buy(game.Home);
    game.Wait(0.5);
    game.KillAndRestart();
    EXPECT_EQ(game.HeldCoins(), 0u);
    Claim(game, 1, 200);

    game.Build(game.Bungalow, game.Home, {4, 1});
    const std::uint64_t coins = game.HeldCoins();
    // Leaves with mission 2 fulfilled and unclaimed: London mustn't offer its reward, and the way
    // back mustn't pay it. The claim then brings the 200.
    game.Travel("London");
    EXPECT_EQ(StoryMissions(game, MissionStatus::PendingReward), "");
    game.Travel("AC");
    EXPECT_EQ(game.HeldCoins(), coins);
    Claim(game, 2, 200);

    // The cottage and the bungalow lack food, so there are two hints with nothing filled. The
    // bakery supplies what the mission asks for, and the hints go.
    EXPECT_THAT(HintFills(game), testing::ElementsAre(0, 0));
    game.Build(game.Bakery, game.Home, {4, 3});
    EXPECT_THAT(HintFills(game), testing::IsEmpty());
    Claim(game, 3, 200);

    game.Away(600);  // long enough for the game to load anew
    game.WaitUntilPlayable();
    game.Plot(game.Home).LayerBelow()->CollectMoney();
    const float rent = game.Plot(game.Home).LayerBelow()->HourlyCurrencyProduction();
    game.Build(Flowerbed, game.Home, {0, 0});
    EXPECT_GT(game.Plot(game.Home).LayerBelow()->HourlyCurrencyProduction(), rent);
    Claim(game, 4, 200);

    game.Play("- { expect: city level, is: 1 }\n- { expect: unlocked AC_Business_s2_Grocery, is: false }");
    // The level table is unchanged here, so the rowhouse has to lift the city to 1000 for level 2.
    game.Build(Rowhouse, game.Home, {1, 0});
    game.Play("- { expect: city level, is: 2 }\n- { expect: unlocked AC_Business_s2_Grocery, is: true }");
    game.SeeAllCeremonies();
    game.Play(Format("- {{ expect: purchased {0}, is: true }}", game.Second));
    Claim(game, 5, 200);

    // What the next mission will ask for is done too early, so there is one more to do.
    game.SetCoins(2000);
    game.Gift("AC_House_s1_Cottage");
    game.Play(
        "[tap: { id: BuildingSelectionButton }, tap: AC_House_s1_Cottage/Upgrade, wait: 3, back: , wait: 1]\n"
        "- { expect: level of AC_House_s1_Cottage, is: 2 }");

    game.Buy(game.Third);
    Claim(game, 6, 300);
    const std::uint64_t atTheEnd = game.HeldCoins();
    game.KillAndRestart();
    game.Play(
        "- { expect: running mission, is: AC_Mission_S01_C01_E02_M01 }\n"
        "- { expect: copies of AC_House_s2_Townhouse, at least: 1 }");
    // Gives a reward that loading would pay a second time the chance to show up.
    game.Wait(1);
    EXPECT_EQ(game.HeldCoins(), atTheEnd);
}

// A mission that begins after a level-up or beside a full lot learns of it by a report, and a need that is half met shows so.
TEST(FirstEpisode, LaterMissionsSeeWhatWasDoneBefore) {
    GrowingCity game(
        {.tableEdits = {
             {"AC_CityLevel_Step01:\n  untilWealth: 1000", "AC_CityLevel_Step01:\n  untilWealth: 300"},
             {"goals: IsPlaced House 2\n",
              "goals: [IsPlaced House 2, OwnColor Brown 1, FullRent Property]\n"},
             {"goals: SupplyNeeds House 1, AC_Need_Food 10, Property",
              "goals: [Reach CityLevel 2 in AC, \"SupplyNeeds House 1, AC_Need_Food 100, Property\"]"},
             {"AC_House_s1_Cottage: {needs: [Food], wants: !grow 20",
              "AC_House_s1_Cottage: {needs: [Food], wants: !grow 100"},
             {"AC_House_s1_Bungalow: {needs: [Food], wants: !grow 20",
              "AC_House_s1_Bungalow: {needs: [Food], wants: !grow 100"}}});
    game.Buy(game.Home);
    game.Away(8 * 3600);  // the lot fills up
    game.WaitUntilPlayable();
    Claim(game, 1, 200);
    // The second house is still missing, but the colour was owned and the rent full before the
    // mission began, so those two goals are met from the start.
    EXPECT_THAT(Satisfied(game), testing::ElementsAre(false, true, true));
    game.SetCoins(1000);
    game.Gift(game.Bakery);
    game.Build(game.Bungalow, game.Home, {4, 1});
    game.Build(game.Bakery, game.Home, {4, 3});
    game.SeeAllCeremonies();
    game.Play("- { expect: city level, is: 2 }");
    Claim(game, 2, 200);

    // Level 2 was reached during the mission before, so that goal is met at once. The bakery
    // supplies less than half of the 100 food asked for, so the two homes show a fill between 0
    // and 0.5.
    EXPECT_THAT(Satisfied(game), testing::ElementsAre(true, false));
    EXPECT_THAT(HintFills(game), testing::AllOf(testing::SizeIs(2), testing::Each(testing::Gt(0)),
                                                testing::Each(testing::Lt(0.5f))));

    // A home that has no room for as much can't help.
    game.Gift(Rowhouse);
    // The table edits gave the cottage and the bungalow room for 100 and left the rowhouse as it
    // was, so it adds no third hint.
    game.Build(Rowhouse, game.Home, {1, 0});
    EXPECT_THAT(HintFills(game), testing::SizeIs(2));

    // Who skips the goal is no longer led to it.
    game.Play("- wait for: HintBubble");
    Objectives(game).at(1)->Skip();
    Act<Tags::ObjectiveComplete>("AC_Mission_S01_C01_E01_M03");
    game.Play("- wait until gone: HintBubble");
}

TEST(FirstEpisode, AKillDuringAClaimPaysOnce) {
    const bool isLong = std::getenv("VELMORA_LONG_TESTS");
    // The short run kills the game 6 frames after the claim, the long one tries 0 to 15.
    for (int frames = isLong ? 0 : 6; frames < (isLong ? 16 : 7); ++frames) {
        SCOPED_TRACE(frames);
        const GrantAvailableReward claim{.rewardId = UniqueId("AC_Mission_S01_C01_E01_M01")};
        GrowingCity game;
        game.Buy(game.Home);
        game.Send(claim);
        game.Step(frames);
        game.KillAndRestart();
        // Sent again whether or not the first claim was saved: it pays what the kill has lost, or
        // nothing. Either way there are 200 coins and one bungalow, and the next mission runs.
        game.Send(claim);
        game.Play("- { expect: running mission, is: AC_Mission_S01_C01_E01_M02 }");
        EXPECT_EQ(game.HeldCoins(), 200u);
        game.Play("- { expect: copies of AC_House_s1_Bungalow, is: 1, within: 0 }");
    }
}

}  // namespace
