/*
 * Plays rewards through a whole game and checks what reaches the wallet and the cards. The tests
 * send containers with or without a request for an answer, step frames so that RewardService can
 * award them, and compare totals. They cover failures, waiting and stored containers, the
 * developer page, a change of city and rewards scaled by level.
 */
#include <gtest/gtest.h>

#include "core/loading/loading_messages.h"
#include "messages/entities.h"
#include "messages/game_session.h"
#include "simulation/modules/rewards/scalable_reward_module.h"
#include "simulation/player/testing/economy_game.h"
#include "simulation/rewards/rewards_handler.h"

namespace Velmora {
namespace {

const UniqueId Coins("Resource_Soft_Currency");

TEST(Rewards, EveryContainerIsAnsweredWithWhatFailed) {
    EconomyGame game;
    const Reward card{UniqueId("AC_House_s3_Villa"), 2};
    // Each case lists the rewards that must come back as failed, those that must not, and one log
    // line to expect.
    const struct {
        std::vector<Reward> failing;
        std::vector<Reward> harmless;
        const char* logged;
    } cases[] = {
        {{}, {}, nullptr},
        {{}, {{ConstsFilter::ResourceExperience, 5}}, nullptr},
        {{}, {{UniqueId("PlayerToken_Gold_Kettle"), 1}, {UniqueId("Ad_Stillyard"), 1}}, nullptr},
        {{{UniqueId("Moonbeam"), 1}}, {}, "Nobody takes the reward {id:Moonbeam, value:1}"},
        {{{UniqueId("AC_House_s1_Castle"), 1}}, {card}, "The card AC_House_s1_Castle has no place"},
        {{{ConstsFilter::ResourceHappiness, 1}, {UniqueId("House_s1_Homeless"), 1}},
         {card},
         "PlayerService fails to process resource with id:Resource_Happiness"},
        {{{UniqueId("AC_Pack_Nowhere"), 1}}, {}, "Error: Pack 'AC_Pack_Nowhere' not found"},
    };
    // The case with House_s1_Homeless logs two errors, and a row has room for only one.
    ExpectLog("The card House_s1_Homeless has no place");
    for (const auto& [failing, harmless, logged] : cases) {
        if (logged) ExpectLog(logged);
        std::vector<Reward> rewards = failing;
        std::ranges::copy(harmless, std::back_inserter(rewards));
        const auto sorted = [](std::vector<Reward> list) {
            std::ranges::sort(list, {}, &Reward::ToString);
            return list;
        };
        // Sorted because failures come back in the order in which providers answer, not in that of
        // the container.
        EXPECT_EQ(sorted(game.Give(rewards)), sorted(failing));

        // What else is in the container is granted all the same.
        const std::uint64_t before = game.Coins();
        // Two entries of one id must both count: 3 + 4 = 7, whatever fails beside them.
        rewards.insert(rewards.end(), {{Coins, 3}, {Coins, 4}});
        EXPECT_EQ(game.Give(rewards).size(), failing.size());
        EXPECT_EQ(game.Coins(), before + 7);
    }
    // Two cases hold the card, each case is given twice, and each time brings 2 copies: 2 * 2 * 2
    // = 8.
    EXPECT_EQ(game.Card(card.id).CopiesCount(), 8);
}

TEST(Rewards, ContainersWaitTheirTurnAndThoseOfMissionsTheirClaim) {
    EconomyGame game;
    game.SetCoins(0);
    for (const std::uint64_t amount : {1, 10, 100}) {
        game.Send(RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("Test"), {{Coins, amount}}));
    }
    // Stops at the first container, so that each further step shows one more: 1, then 1 + 10, then
    // 1 + 10 + 100.
    game.StepUntil([&] { return game.Coins() > 0; });
    for (const std::uint64_t sum : {1, 11, 111}) {
        EXPECT_EQ(game.Coins(), sum);
        game.Step();
    }

    for (const std::uint64_t amount : {1, 10})
        game.Send(RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("Test"), {{Coins, amount}}));
    // A synchronous container goes to the front and is awarded within Send. Without a step the
    // coins are 111 + 500 = 611, while the 1 and the 10 still wait and make 622 later.
    auto bought = RewardContainerOf<StoreAvailableRewardRequest>(UniqueId("Bought"), {{Coins, 500}});
    bought.SetSynchronous(true);
    game.Send(std::move(bought));
    EXPECT_EQ(game.Coins(), 611);
    game.Step(6);
    EXPECT_EQ(game.Coins(), 622);
    game.SetCoins(111);

    // The second offer replaces the first, as both have the same source, and nothing is paid
    // before the claim.
    const UniqueId mission("AC_Mission_Test");
    for (int i = 0; i < 2; ++i)
        game.Send(RewardContainerOf<StoreAvailableRewardDirect>(mission, {{Coins, 1000}}));
    game.Step(6);
    EXPECT_EQ(game.Coins(), 111);
    // The first grant takes the container out of the store and the second finds none, so 1000 is
    // paid once: 111 + 1000 = 1111.
    for (int i = 0; i < 2; ++i) game.Send(GrantAvailableReward{.rewardId = mission});
    game.Step(6);
    EXPECT_EQ(game.Coins(), 1111);

    // Hidden coins are left out of Coins() however many frames pass; revealing them gives 1111 + 9
    // = 1120.
    RewardsHandler(Bus()).ClaimReward({Coins, 9}, mission, true);
    game.Step(3);
    EXPECT_EQ(game.Coins(), 1111);
    game.Ask(TransactionRequest{.transaction = {TransactionTypes::Reveal, 9, CurrencyType::SoftCurrency}});
    EXPECT_EQ(game.Coins(), 1120);
}

// The container stays stored until the button is tapped. Both categories must be opened first,
// because the page draws the button only inside them.
TEST(Rewards, TheDeveloperPageGrantsAStoredContainer) {
    EconomyGame game;
    game.Send(RewardContainerOf<StoreAvailableRewardDirect>(UniqueId("AC_Mission_Test"), {{Coins, 1000}}));
    game.Play(R"(
- note: coins
- key: F1
- tap: [200, 690]  # the search field
- type: rewards
- tap: { menu: Economy }
- tap: { menu: Rewards }
- tap: { menu: +Stored rewards }
- tap: { menu: +AC_Mission_Test }
- tap: { menu: Unlock AC_Mission_Test }
- { expect: coins, rose by: 1000 }
)");
}

TEST(Rewards, NoneIsLostInAnyFrameOfAChangeOfCity) {
    EconomyGame game;
    game.SetCoins(0);
    const UniqueId villa("AC_House_s3_Villa");
    Spy<StoreAvailableRewardResponse> granted;
    // Must listen before the change of city starts, or the end of loading could be missed.
    const Spy<GameLoadingFinishedNotice> finished;
    game.Broadcast(ChangeGameSession{.newSessionId = "AC"});
    std::size_t sent = 0;
    game.StepUntil([&] {
        // One request goes out at each check, so some fall into the time when awarding is paused
        // and have to wait in the queue.
        granted.Send(
            RewardContainerOf<StoreAvailableRewardRequest>(UniqueId("Test"), {{Coins, 1}, {villa, 1}}));
        ++sent;
        return finished.Heard();
    });
    // The queue empties by one container a frame, so the totals are compared only after each
    // request has its answer.
    game.StepUntil([&] { return granted.Count() == sent; });
    EXPECT_EQ(game.Coins(), sent);
    EXPECT_EQ(game.Card(villa).CopiesCount(), sent);
}

TEST(Rewards, ScalableOnesFollowTheCityLevel) {
    EconomyGame game({.tables = R"(
kind testWish:
  like: hidden
  id: CityProblemScalableReward_$name
  template: CityProblemScalableReward
  rows: {ScalableRewardData: 2}
testWish CityProblemScalableReward_Sample:
  ScalableRewardData:
    - {rewardUniqueId: CurrencyPerLevel_Wish, multiplier: 1.5}
    - {rewardUniqueId: Resource_Hard_Currency, value: 10, multiplier: 0}
)"});
    const auto entities = game.Ask(RequestEntities({UniqueId("CityProblemScalableReward_Sample")})).content;
    ASSERT_EQ(entities.size(), 1);
    auto& module = entities[0]->Require<ScalableRewardModule>();
    // The first reward grows with the level: 1.5 times 1000 at level 4. The second has multiplier
    // 0 and keeps its fixed value of 10.
    EXPECT_EQ(module.GenerateRewards(4),
              (std::vector<Reward>{{Coins, 1500}, {ConstsFilter::ResourceHardCurrency, 10}}));
    ExpectLog("do not have a value for the level target: 99");
    // A level without a value of its own still pays, after logging: 1.5 times 50 is 75.
    EXPECT_EQ(module.GenerateRewards(99)[0].value, 75);
}

}  // namespace
}  // namespace Velmora
