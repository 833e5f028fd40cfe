// What the player claims comes through the reward service, where other rewards may wait already.

#include <gtest/gtest.h>

#include "core/actions/game_action_message.h"
#include "data/save/save_service.h"
#include "features/board/decks/deck_messages.h"
#include "features/board/start_square/orvane_service_provider.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "features/citizens/problems/city_problem_service.h"
#include "messages/achievements.h"
#include "messages/missions.h"
#include "simulation/missions/mission_service.h"
#include "simulation/modules/rewards/reward_module.h"
#include "simulation/narrative/narrative_mission_service_provider.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

// Begins past the level and missions given here, and reads the outcome of a claim from the
// features themselves instead of from an answer to the claim.
struct ClaimGame : EconomyGame {
    ClaimGame() {
        Play("- unlock level: 3\n- complete: [AC_Mission_S01_C01_E02_M03, AC_Mission_S01_C01_E03_M01]");
    }

    StillyardServiceProvider& Wheel() { return *GetWorld().FindFirst<StillyardServiceProvider>(); }
    OrvaneServiceProvider& StartSquare() { return *GetWorld().FindFirst<OrvaneServiceProvider>(); }

    // Leaves an unclaimed card on the wheel. An earlier prize is claimed before each spin, and the
    // gems are given anew each time, so the loop can go on until the prize is no longer of the
    // excluded type.
    void SpinForACard() {
        do {
            if (Wheel().HasRewardToClaim()) Wheel().ClaimReward({});
            Play("- give: { gems: 500 }");
            Wheel().TryPaidClaiming({});
            Wait(1);
        } while (Wheel().AvailableCards().at(Wheel().RewardIndex())->ContentId().Is(Tags::StillyardType));
    }

    // The achievement must be in the Global category, as the row found is read without a check.
    int AchievementTier(const UniqueId& achievement) {
        const auto rows = Ask(AchievementsDataRequest{}).achievementEntriesByCategory.at(UniqueId("Global"));
        return std::ranges::find(rows, achievement, &TaskEntry::taskId)->currentTaskTier;
    }

    // One sum for whatever a claim may bring: 200 coins, 10 gems and 3 copies of cards make 213.
    // It shows a gain only as long as nothing is spent in between.
    std::uint64_t Goods() {
        std::uint64_t goods = Coins() + Gems();
        const auto cards = Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId("AC")},
                                                        .idMatchRequirement = TagMatchResultType::MatchFull});
        for (const GameEntityPtr& card : cards.content) goods += card->Require<CardModule>().CopiesCount();
        return goods;
    }
};

// Kills the game right after the first save that follows a claim. The next start must show both
// the claim as made and its goods, for either without the other would mean a lost or a repeatable
// reward.
TEST(Claims, TheFirstSaveWithAClaimHasItsGoods) {
    ClaimGame game;
    const UniqueId packs("Global_Achievement_Packs");
    // prepare makes something claimable, claim takes it, and isClaimed asks the restarted game. So
    // isClaimed has to look its objects up afresh.
    const struct {
        const char* name;
        std::function<void()> prepare;
        std::function<void()> claim;
        std::function<bool()> isClaimed;
    } claims[] = {
        {"daily reward", [] {},
         [&] { game.StartSquare().ClaimCurrentReward({UniqueId("AC_Pack_Random_VS1"), 1}, {}); },
         [&] { return !game.StartSquare().HasAvailableReward(); }},
        {"wheel", [&] { game.SpinForACard(); }, [&] { game.Wheel().ClaimReward({}); },
         [&] { return !game.Wheel().HasRewardToClaim(); }},
        {"gift", [&] { game.Ask(DrawDrummetRewardRequest{}); }, [&] { game.Send(ClaimDrummetReward{}); },
         [&] {
             return game.Proxy()->NextChanceDrummetDrawPerCity()[UniqueId("AC")].unclaimedRewardId.IsEmpty();
         }},
        {"achievement",
         [&] { GameActionMessage::Broadcast<Tags::Open>(Bus(), {UniqueId("AC_Pack_Random_VS1")}, 5); },
         [&] { game.Send(ClaimAchievementRewards{.achievementId = packs, .claimableTier = 1}); },
         [&] { return game.AchievementTier(packs) == 2; }},
    };
    for (const auto& [name, prepare, claim, isClaimed] : claims) {
        SCOPED_TRACE(name);
        game.Play("- finish ceremonies:");
        prepare();
        game.Wait(3);
        // Read after prepare, whose own gifts and costs would otherwise blur the comparison.
        const std::uint64_t before = game.Goods();
        const std::int64_t stored = SaveService::Instance()->StoredTimestamp();
        // Only three frames pass between the claim and the request to save. With nearly 600
        // rewards still waiting by then, a claim that had to queue behind them would miss that
        // save.
        for (int i = 0; i < 600; ++i)  // one is paid in each frame, and changes nothing that is saved
            game.Send(RewardContainerOf<StoreAvailableRewardDirect>(
                UniqueId("Gift"), {{UniqueId("PlayerToken_Gold_Kettle"), 1}}));
        claim();
        game.Step(3);  // until it has arrived
        game.Broadcast(MandatorySaveMessage{});
        // A kill before the stamp moves would bring back an older save, from before the claim.
        game.StepUntil([&] { return SaveService::Instance()->StoredTimestamp() != stored; });
        // A kill and not a quit, because a quit makes a last save, which could hold goods that the
        // first one lacked.
        game.KillAndRestart();
        EXPECT_TRUE(isClaimed());
        EXPECT_GT(game.Goods(), before);
    }
}

// Rewards without coins give 0, and the test then expects the number of coins to stay as it was.
std::uint64_t CoinsIn(const std::vector<Reward>& rewards) {
    const auto coins = std::ranges::find(rewards, ConstsFilter::ResourceSoftCurrency, &Reward::id);
    return coins == rewards.end() ? 0 : coins->value;
}

// A claimed reward is the player's only when it has landed.
TEST(Claims, ArriveWhateverHappensWhileTheyFly) {
    ClaimGame game;
    // Returns a function for the table below. When called, it puts the problem of this service
    // into the first slot as already won, and restarts so that the game comes up with it.
    const auto solveProblemAt = [&](const char* service) {
        return [&game, service = UniqueId(service)] {
            CityProblemSlots& city = CityProblemService::Instance()->Provider().GetCityData(UniqueId("AC"));
            SlotData& slot = city.slots.front();
            slot.SetProblem(city.FindProblem(service));
            slot.gamesWon = 1;
            game.Restart();
            // Looked up again, because the restart has replaced the provider and the city data
            // used above.
            CityProblemServiceProvider& problems = CityProblemService::Instance()->Provider();
            return CoinsIn(
                problems.GetRewards(*problems.GetCityData(UniqueId("AC")).FindProblem(service), false));
        };
    };
    const auto completeMission = [&] {
        auto* episode = MissionService::Instance()->CurrentEpisode();
        // Holds the mission itself, so that its rewards can still be read once its objectives are
        // met, whatever has become of the list by then.
        const GameEntityPtr mission = (*episode->GetMissions())[MissionStatus::InProgress].front();
        episode->DebugMeetObjectives(mission->ContentId());
        game.Wait(3);
        return CoinsIn(mission->Require<RewardModule>().Rewards());
    };
    const auto coins = solveProblemAt("AC_Property_Utility_Electricity"),
               pack = solveProblemAt("AC_Property_Utility_School");
    const char* claimRepair = "- tap: { text: Claim, in: CityProblemView }";
    // The wait is for an absence after which the game loads again. If it doesn't load, the game is
    // soon found playable.
    const auto beAway = [&] {
        game.Away(400);
        game.WaitUntilPlayable();
    };
    const struct {
        const char* name;
        std::function<std::uint64_t()> prepare;  // returns the coins that it brings
        const char* claim;
        std::function<void()> happen;
    } cases[] = {{"coins and an absence", coins, claimRepair, beAway},
                 {"coins and a kill", coins, claimRepair, [&] { game.KillAndRestart(); }},
                 {"coins and a journey", coins, claimRepair,
                  [&] {
                      game.Travel("London");
                      game.Travel("AC");
                  }},
                 {"a pack and an absence", pack, claimRepair, beAway},
                 {"a mission and an absence", completeMission, R"(
- tap: { id: MissionMenuButton }
- tap if there: { text: Skip }
  within: 2
- tap: { id: MissionCloseButton }
- wait: 1
- tap: { text: Wonderful, in: MissionView })",
                  beAway}};
    game.Play(R"(
- own: AC_Property_Utility_Electricity
- own: AC_Property_Utility_School
- wait: 3
- finish ceremonies:)");
    // All cases share one game, so each takes its own figures before it claims.
    for (const auto& [name, prepare, claim, happen] : cases) {
        SCOPED_TRACE(name);
        // The order matters: prepare runs first, as it may restart the game or let time pass, and
        // the figures after it are the ones to compare with.
        const std::uint64_t reward = prepare(), coinsBefore = game.Coins(), before = game.Goods();
        game.Play(claim);
        // 0.3 seconds are 18 frames, enough for the claim to be taken but not for its reward to
        // land.
        game.Wait(0.3);
        EXPECT_EQ(game.Goods(), before) << "it still flies";
        happen();
        game.Wait(2);
        // If the reward was lost in flight, as a kill can do, the claim must be on offer again. If
        // it has landed, a second tap would find nothing to claim.
        if (game.Goods() == before) game.Play(claim);  // a save can't hold more than that it is offered
        game.Play("- finish ceremonies:\n- wait: 1");
        // The exact sum finds both kinds of error. From 1000 coins with a reward of 200, it has to
        // be 1200: 1000 would be a loss, and 1400 a double payment.
        EXPECT_EQ(game.Coins(), coinsBefore + reward);
        EXPECT_GT(game.Goods(), before);
    }
}

// A save, or the last one before a restart, can fall into any frame.
TEST(Claims, AMissionIsPaidAndDoneInOneFrame) {
    EconomyGame game;
    game.Play(R"(
- tap: { cell: [5, 0], lot: AC_Property_Brown_Terrain01 }
- { expect: claimable mission, is: AC_Mission_S01_C01_E01_M01 }
- wait: 3
- tap: { id: MissionMenuButton }
- tap: LeftBubble/Skip
- tap: { id: MissionCloseButton }
- wait for: { text: Here is something to put on it }
- wait: 1
)");
    // A reference to the game's own list, not a copy, so it empties by itself when the mission is
    // done.
    const auto& claimable = (*game.Ask(GetNarrativeMissionsRequest{}).missions)[MissionStatus::PendingReward];
    ASSERT_EQ(claimable.size(), 1);
    game.Play("- tap: { text: Wonderful, in: MissionView }");
    // Stops at the first frame in which either half has happened. If payment and completion fell
    // into different frames, one of the checks below would find its half missing. The player has
    // to have no coins until then.
    game.StepUntil([&] { return game.Coins() > 0 || claimable.empty(); });
    EXPECT_EQ(game.Coins(), 200);
    EXPECT_TRUE(claimable.empty());
    EXPECT_EQ(game.Card(UniqueId("AC_House_s1_Bungalow")).CopiesCount(), 1);
}

}  // namespace
}  // namespace Velmora
