// What the player claims comes through the reward service, where other rewards may wait already.

#include <gtest/gtest.h>

#include "core/actions/game_action_message.h"
#include "data/save/save_service.h"
#include "features/board/decks/deck_messages.h"
#include "features/board/start_square/orvane_service_provider.h"
#include "features/board/wheel/stillyard_service_provider.h"
#include "messages/achievements.h"
#include "messages/missions.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

struct ClaimGame : EconomyGame {
    ClaimGame() {
        Play("- unlock level: 3\n- complete: [AC_Mission_S01_C01_E02_M03, AC_Mission_S01_C01_E03_M01]");
    }

    StillyardServiceProvider& Wheel() { return *GetWorld().FindFirst<StillyardServiceProvider>(); }
    OrvaneServiceProvider& StartSquare() { return *GetWorld().FindFirst<OrvaneServiceProvider>(); }

    void SpinForACard() {
        do {
            if (Wheel().HasRewardToClaim()) Wheel().ClaimReward({});
            Play("- give: { gems: 500 }");
            Wheel().TryPaidClaiming({});
            Wait(1);
        } while (Wheel().AvailableCards().at(Wheel().RewardIndex())->ContentId().Is(Tags::StillyardType));
    }

    int AchievementTier(const UniqueId& achievement) {
        const auto rows = Ask(AchievementsDataRequest{}).achievementEntriesByCategory.at(UniqueId("Global"));
        return std::ranges::find(rows, achievement, &TaskEntry::taskId)->currentTaskTier;
    }

    std::uint64_t Goods() {
        std::uint64_t goods = Coins() + Gems();
        const auto cards = Ask(EntityInInventoryRequest{.uniqueIds = {UniqueId("AC")},
                                                        .idMatchRequirement = TagMatchResultType::MatchFull});
        for (const GameEntityPtr& card : cards.content) goods += card->Require<CardModule>().CopiesCount();
        return goods;
    }
};

TEST(Claims, TheFirstSaveWithAClaimHasItsGoods) {
    ClaimGame game;
    const UniqueId packs("Global_Achievement_Packs");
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
        const std::uint64_t before = game.Goods();
        const std::int64_t stored = SaveService::Instance()->StoredTimestamp();
        for (int i = 0; i < 600; ++i)  // one is paid in each frame, and changes nothing that is saved
            game.Send(RewardContainerOf<StoreAvailableRewardDirect>(
                UniqueId("Gift"), {{UniqueId("PlayerToken_Gold_Kettle"), 1}}));
        claim();
        game.Step(3);  // until it has arrived
        game.Broadcast(MandatorySaveMessage{});
        game.StepUntil([&] { return SaveService::Instance()->StoredTimestamp() != stored; });
        game.KillAndRestart();
        EXPECT_TRUE(isClaimed());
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
    const auto& claimable = (*game.Ask(GetNarrativeMissionsRequest{}).missions)[MissionStatus::PendingReward];
    ASSERT_EQ(claimable.size(), 1);
    game.Play("- tap: { text: Wonderful, in: MissionView }");
    game.StepUntil([&] { return game.Coins() > 0 || claimable.empty(); });
    EXPECT_EQ(game.Coins(), 200);
    EXPECT_TRUE(claimable.empty());
    EXPECT_EQ(game.Card(UniqueId("AC_House_s1_Bungalow")).CopiesCount(), 1);
}

}  // namespace
}  // namespace Velmora
