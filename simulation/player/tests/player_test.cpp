/*
 * Checks the player's money, reset, profile and counters through a whole running game. The tests
 * send requests or broadcasts, let time pass and then compare the answers, the wallet and what the
 * spies heard. A spy has to exist before the message it counts is sent. The last test also
 * restarts the game, so it proves what was saved rather than what was still in memory.
 */
#include <gtest/gtest.h>

#include "core/actions/game_action_message.h"
#include "core/loading/loading_messages.h"
#include "engine/device/outside_services.h"
#include "messages/analytics.h"
#include "messages/evaluation_reports.h"
#include "messages/game_session.h"
#include "simulation/modules/player/player_modules.h"
#include "simulation/player/testing/economy_game.h"

namespace Velmora {
namespace {

constexpr auto Soft = CurrencyType::SoftCurrency;
constexpr auto Hard = CurrencyType::HardCurrency;
using enum TransactionTypes;

// A list of transactions runs on one balance in order. 50 + 20 - 60 gives 10, but two withdrawals
// of 30 fail at the second, since only 20 are left, and the first must not show: the balance is 50
// again.
TEST(Player, TransactionsAreAllOrNothingAndAlwaysAnswered) {
    EconomyGame game;
    const struct {
        const char* name;
        std::vector<Transaction> transactions;
        bool succeeds;
        std::uint64_t coinsAfter;
    } cases[] = {
        {"all that is there", {{Withdrawal, 50, Soft}}, true, 0},
        {"one too many", {{Withdrawal, 51, Soft}}, false, 50},
        {"too much together", {{Withdrawal, 30, Soft}, {Withdrawal, 30, Soft}}, false, 50},
        {"the other currency is short", {{Withdrawal, 30, Soft}, {Withdrawal, 1'000'000, Hard}}, false, 50},
        {"paid by the deposit before", {{Deposit, 20, Soft}, {Withdrawal, 60, Soft}}, true, 10},
        {"hiding too much", {{Hide, 51, Soft}}, false, 50},
        {"revealing what isn't hidden", {{Reveal, 1, Soft}}, false, 50},
        {"no such money", {{Deposit, 1, static_cast<CurrencyType::Enum>(77)}}, false, 50},
    };
    ExpectLog("You are trying to withdraw more money '51' than the Wallet held '50'");
    for (const auto& [name, transactions, succeeds, coinsAfter] : cases) {
        SCOPED_TRACE(name);
        // Every case starts from 50 held coins, whatever the one before did.
        game.SetCoins(50);
        // Single transactions and lists travel in different requests, and both must keep the rule.
        const auto response = transactions.size() == 1
                                  ? game.Ask(TransactionRequest{.transaction = transactions[0]})
                                  : game.Ask(TransactionMultipleRequest{.transactions = transactions});
        EXPECT_EQ(response.status == TransactionStatus::Succeeded, succeeds);
        EXPECT_EQ(game.Coins(), coinsAfter);
    }

    // Missions hear of spending, and can ask for the amount.
    const Spy<GameActionMessage> actions;
    const Spy<ConditionEvaluationReport> reports;
    // The last case left 50 coins, so this reports 20 spent and the question below finds 30.
    game.Ask(TransactionRequest{.transaction = {Withdrawal, 20, Soft}});
    ReachReportBroadcast question;
    question.targetGoal = ConstsFilter::Currency;
    game.Broadcast(question);
    game.Step(5);
    std::vector<std::string> heard;
    for (const auto& action : actions.Messages()) {
        if (action->Goal() == ConstsFilter::ResourceSoftCurrency)
            heard.push_back(Format("{0} {1}", action->Verb(), action->TargetValue()));
    }
    EXPECT_EQ(heard, (std::vector<std::string>{"Spend 20", "Reach 30"}));
    EXPECT_TRUE(std::ranges::any_of(reports.Messages(), [](const auto& report) {
        return report->payloads.size() == 1 &&
               report->payloads[0].TargetGoal() == ConstsFilter::ResourceSoftCurrency &&
               report->payloads[0].TargetValue() == 30;
    }));
}

TEST(Player, AResetLearnsWhatThePlayerHadAndThenBeginsAnew) {
    EconomyGame game;
    const std::uint64_t startingCoins = game.Coins(), gems = game.Gems();
    game.SetCoins(7000);
    // Hiding 500 of 7000 leaves 6500 on show, so an answer of 7000 proves that the held amount was
    // read.
    game.Ask(TransactionRequest{.transaction = {Hide, 500, Soft}});
    game.Wait(3);  // saved

    // The answers are written into this very message, so the pointer is kept and read after the
    // broadcast.
    const auto reset = Message::Create<FetchGameResetData>();
    const Spy<GameFullReset> resets;
    const Spy<GameLoadingFinishedNotice> finished;
    game.Broadcast(reset);
    game.StepUntil([&] { return finished.Heard(); }, 30);
    game.WaitUntilPlayable();

    EXPECT_EQ(reset->softCurrency, 7000) << "hidden coins are owned too";
    EXPECT_EQ(reset->hardCurrency, gems);
    EXPECT_GE(reset->totalPlayTime, 3);
    EXPECT_EQ(reset->cityLevel, 1);
    EXPECT_EQ(resets.Count(), 1);
    EXPECT_EQ(game.Coins(), startingCoins);
}

TEST(Player, ProfileAndCountersOutliveTravelsAndRestarts) {
    // Not waiting gives a moment in which the service exists but the player doesn't. A proxy asked
    // for then must be answered once, when there is a player.
    EconomyGame game({.waitsUntilPlayable = false});
    game.StepUntil([] { return bool(PlayerService::ExistingInstance()); });
    ASSERT_FALSE(PlayerService::Instance()->CurrentPlayer());
    Spy<PlayerProxyResponse> early;
    early.Send(PlayerProxyRequest{});
    game.WaitUntilPlayable();
    ASSERT_EQ(early.Count(), 1);

    auto player = early.Last().playerProxy;
    const std::string id = player->PlayerId();
    EXPECT_NE(id, "NewPlayer") << "the backend's id replaces the placeholder";
    EXPECT_EQ(player->Picture(), "PlayerToken_Silver_Quillhound");
    ASSERT_FALSE(player->PlayerLevelDataModulesLocked().empty());
    EXPECT_EQ(player->PlayerLevelDataModulesLocked().front()->GetPlayerLevelData().level, 1);

    game.Broadcast(PlayerSettingsConfirmed{.name = "Ada", .token = "PlayerToken_Silver_Kettle"});
    // Only the first gift is in the purchased total of 10 checked below. The two differ in their
    // source, and in amount so that the total tells them apart.
    game.Give({{ConstsFilter::ResourceHardCurrency, 10}}, "Gift");
    game.Give({{ConstsFilter::ResourceHardCurrency, 5}});
    const DateTime nextDraw(2040, 1, 2, 3, 4, 5, DateTimeKind::Utc);
    player->NextChanceDrummetDrawPerCity()[ConstsFilter::Paris] = {nextDraw, false, true};
    player->CinematicsSeen().insert("Harbour");
    const int playTime = player->TotalPlayTime();
    game.Wait(3);
    EXPECT_NEAR(player->TotalPlayTime(), playTime + 3, 1);
    const std::uint64_t gems = game.Gems();

    game.Travel("London");
    EXPECT_EQ(game.Gems(), gems);
    EXPECT_EQ(player->SessionCount(), 1);
    EXPECT_EQ(player->DayCount(), 1);
    // Lets go of the old game's proxy, which the spy's last message holds as well, before that
    // game ends.
    player = nullptr;
    early.Clear();

    // Three days away add one to the days and one to the sessions: days count when played, not
    // when passed. Travelling added neither.
    game.Restart(3 * 86400);
    game.WaitUntilPlayable();
    player = game.Proxy();
    EXPECT_EQ(game.Ask(GetSessionGameDataRequest{}).sessionId, "London");
    EXPECT_EQ(player->PlayerId(), id);
    EXPECT_EQ(player->Name(), "Ada");
    EXPECT_EQ(player->Picture(), "PlayerToken_Silver_Kettle");
    EXPECT_EQ(player->SessionCount(), 2);
    EXPECT_EQ(player->DayCount(), 2);
    EXPECT_GT(player->TotalPlayTime(), playTime + 2);
    EXPECT_LT(player->TotalPlayTime(), 600) << "time away isn't play time";
    EXPECT_EQ(player->TotalHardCurrencyPurchased(), 10);
    EXPECT_EQ(player->NextChanceDrummetDrawPerCity().at(ConstsFilter::Paris).dateTime, nextDraw);
    EXPECT_TRUE(player->NextChanceDrummetDrawPerCity().at(ConstsFilter::Paris).isDrummetCardDrawn);
    EXPECT_TRUE(player->CinematicsSeen().contains("Harbour"));

    const auto retentionEvents = [] {
        return std::ranges::count(dynamic_cast<StandIn&>(AttributionClient::Current()).calls, "Track r5jx7p");
    };
    EXPECT_EQ(retentionEvents(), 1);
    player = nullptr;
    // More than a day still lies behind the first start, so only a kept mark can stop a second
    // event.
    game.Restart();
    game.WaitUntilPlayable();
    EXPECT_EQ(retentionEvents(), 0) << "once for each device";
}

}  // namespace
}  // namespace Velmora
