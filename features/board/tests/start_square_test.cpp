/*
 * Plays the daily reward of the start square in a running game and checks what the player ends up
 * with. Some tests claim straight through the service provider, others tap through the screen with
 * scripted steps. Where a certain reward is needed, it is written into the stored progress, which
 * the two private accessors below make reachable. The rest covers restarts, midnight in several
 * time zones, and records of older versions.
 */
#include "core/actions/game_action_message.h"
#include "core/debug/private_member.h"
#include "features/board/start_square/orvane_service_provider.h"
#include "features/board/tests/board_game.h"
#include "messages/board_status.h"
#include "messages/card_packs.h"

namespace Velmora {

namespace {

PRIVATE_MEMBER(ProgressOf, OrvaneServiceProvider, progress)
PRIVATE_MEMBER(HandlerOf, OrvaneServiceProvider, rewardHandler)

TEST(StartSquare, EveryDoubledRewardIsWhatThePopupShows) {
    BoardGame game;
    auto& square = game.Find<OrvaneServiceProvider>();
    Spy<CardPackOpeningCeremonyTriggerMessage> packs;
    for (int day = 0; day < 14; ++day) {
        const auto [single, doubled] = square.CurrentReward();
        EXPECT_GT(square.ShownQuantity(single), 0u);
        EXPECT_EQ(square.ShownQuantity(doubled), 2 * square.ShownQuantity(single));
        const auto type = CurrencyOfDailyReward(single.id);
        // A pack has no balance to compare, so the 0 is a filler that the pack branch below
        // doesn't read.
        const std::uint64_t before = IsCardPack(single.id) ? 0 : game.Money(type);
        // The spy lives through all fourteen passes, so it is emptied before the claim to count
        // the openings of this pass alone.
        packs.Clear();
        square.ClaimCurrentReward(doubled, {});
        game.Play("- wait: 0.2\n- finish ceremonies:");
        // A doubled pack still opens in one ceremony. A currency must rise by twice the single
        // value: 500 shown singly means 1000 more.
        if (IsCardPack(single.id))
            EXPECT_EQ(packs.Count(), 1u);
        else
            EXPECT_EQ(game.Money(type), before + 2 * single.value);
    }
}

TEST(StartSquare, AnyKindOfRewardIsGivenAndCountsAsCollected) {
    BoardGame game;
    Spy<GameActionMessage> actions;
    // Counts over everything heard since the spy was made. The spy isn't cleared, so the number
    // grows by one with each reward: 1 after the pack, 2 after the house.
    const auto collected = [&] {
        return std::ranges::count_if(actions.Messages(), [](const auto& action) {
            return action->Verb() == UniqueId::Create<Tags::Collect>() &&
                   action->Goal() == ConstsFilter::OrvaneReward;
        });
    };
    // Finds the provider anew at each call, so that no reference is held across the restart in the
    // loop.
    const auto progress = [&]() -> OrvaneProgress& { return ProgressOf(game.Find<OrvaneServiceProvider>()); };
    const UniqueId house("AC_House_s1_Cottage");
    int days = 0;
    for (const Reward& reward : {Reward{UniqueId("AC_Pack_Random_VS1"), 1}, Reward{house, 2}}) {
        game.Restart(86400);
        const int copies = game.Copies(house);
        // Must come after the restart, when dayIndex is that of the new day, and before the
        // ceremony is queued. Single and double are the same, so it doesn't matter which of them
        // the tap claims.
        progress().generatedRewards[OrvaneRewardHandler::DAY_NAMES[progress().dayIndex]] = {reward, reward};
        game.Broadcast(QueueOrvaneCeremony{});
        game.Play(
            "- { wait for: { text: Tap to claim, in: OrvaneView }, within: 20 }\n- tap: OrvaneView/Claim\n"
            "- wait: 1\n- finish ceremonies:");
        EXPECT_EQ(collected(), ++days);
        if (reward.id == house) EXPECT_EQ(game.Copies(house), copies + 2);
    }
}

TEST(StartSquare, APackThatTheTablesLackIsDrawnAgain) {
    BoardGame game;
    const auto progress = [&]() -> OrvaneProgress& { return ProgressOf(game.Find<OrvaneServiceProvider>()); };
    const Reward gone{UniqueId("London_Pack_Gone"), 1}, gems{UniqueId("Resource_Hard_Currency"), 5};
    // First both rewards are gone, then the doubled one alone. The second pair shows that a good
    // single reward doesn't hide a bad double.
    for (const auto& [single, doubled] : {std::pair(gone, gone), {gems, gone}}) {
        progress().generatedRewards[OrvaneRewardHandler::DAY_NAMES[progress().dayIndex]] = {single, doubled};
        const int day = progress().dayIndex;
        game.Restart();
        game.Step(10);
        EXPECT_NE(game.Find<OrvaneServiceProvider>().CurrentReward().doubleReward.id, gone.id);
        // Drawing again replaces the reward but must not move the player on to another day.
        EXPECT_EQ(progress().dayIndex, day);
    }
}

TEST(StartSquare, AWeekThatIsDrawnWhileTheTablesLackItsPacksHasNone) {
    BoardGame game;
    auto& square = game.Find<OrvaneServiceProvider>();
    HandlerOf(square).SetCardPacks({});
    // The draw is random, so one week without a pack could be luck. Clearing the stored rewards
    // makes GetRewards draw a new week in each pass.
    for (int week = 0; week < 10; ++week) {
        ProgressOf(square).generatedRewards.clear();
        for (const auto& [single, doubled] : square.GetRewards()) {
            EXPECT_GT(single.value, 0u);
            EXPECT_FALSE(IsCardPack(single.id) || IsCardPack(doubled.id)) << single.id.RawValue();
        }
    }
}

TEST(StartSquare, TheWaitingScreenOffersTheNextRewardAtMidnight) {
    for (const double hours : {9.5, 0.0, -8.0}) {
        // Set before the game is made, so that it starts in this zone. The offset is captured by
        // value because the function is kept after this statement.
        SetLocalTimeZone([=](DateTime) { return TimeSpan::FromHours(hours); });
        // Without the video, a tap claims at once.
        BoardGame game;
        // Fifteen seconds leave room for the first claim and for opening the screen again before
        // the day ends.
        game.RestartBeforeMidnight(15);
        game.Broadcast(QueueOrvaneCeremony{});
        game.Play(
            "- wait: 2.5\n- note: coins\n- back:\n- back:\n- { expect: in city, is: true }\n- { expect: "
            "coins, rose by: 1500 }");

        // Made after the first claim, so it counts the reset that falls while the screen is open.
        Spy<OrvaneReset> resets;
        game.Broadcast(QueueOrvaneCeremony{});
        // The countdown turns into an offer at midnight without the screen being reopened. After
        // two claims the week stands at day 3, and the kill must lose neither that nor the fact
        // that today's reward is taken.
        game.Play(R"(
- wait for: { text: Next reward in }
- { wait for: { text: Tap to claim, in: OrvaneView }, within: 20 }
- note: gems
- tap: OrvaneView/Claim
- { expect: gems, rose by: 5 }
- wait: 2
- restart: kill
- { expect: day of the week, is: 3 }
- { expect: daily reward waits, is: false }
)");
        EXPECT_EQ(resets.Count(), 1u);
    }
    // The time zone is global and would otherwise carry over into later tests.
    SetLocalTimeZone({});
}

TEST(StartSquare, OlderRecordsAreUpgradedStepByStep) {
    const PlayedGame game;
    const DateTime today = TimeService::CurrentTime().Date();
    const UniqueId pack("AC_Pack_Random_VS1");
    for (const std::uint32_t version : {1, 2}) {
        OrvaneAppSave save;
        save.data.version = version;
        save.data.dayIndex = 4;
        // Two days back, so a record whose date is believed has a reset due. Version 1 is expected
        // to report one, version 2 is not.
        save.data.dayWhenLastSaved = today.AddDays(-2).Day();
        for (auto* stored :
             {&save.data.orvaneRewards["Day7"].singleReward, &save.data.orvaneRewards["Day7"].doubleReward}) {
            stored->emplace().ObsoleteId = pack.RawValue();
            (*stored)->value = 3;
        }
        save.TryUpgrading();
        EXPECT_EQ(save.LoadedVersion(), 3u);

        OrvaneProgress progress = save.Load();
        // The handler is a temporary that works on progress itself, which is why the results are
        // read from there.
        OrvaneClockHandler(progress).CheckForDayReset();
        EXPECT_EQ(progress.dayHasReset, version == 1) << "a record without a date brings no reward";
        EXPECT_EQ(progress.dayIndex, 4);
        // Both were stored with 3 packs. The single keeps its 3 and the double comes out as 1,
        // from either version.
        EXPECT_EQ(progress.generatedRewards.at("Day7"), (OrvaneReward{{pack, 3}, {pack, 1}}));
    }
}

}  // namespace

}  // namespace Velmora
