/*
 * Plays auctions from the lobby to the payment in a simulated game and checks that coins, cards
 * and recorded results agree, through refused bids, early exits, journeys, restarts and kills.
 * AuctionGame drives the screen with scripted taps and asks the service for lobbies and results by
 * message. Where WithPredictableBots is used, a typical contest runs 100 for a rival, 150 for the
 * player, 200 for a rival and 250 for the player, and the lot then costs another 70.
 */
#include <gtest/gtest.h>

#include "core/debug/private_member.h"
#include "core/time/time_service.h"
#include "engine/device/local_backend_client.h"
#include "engine/maths/random.h"
#include "engine/ui/control.h"
#include "features/auction/auction_house_service.h"
#include "features/auction/rooms/local_room_provider.h"
#include "features/auction/rooms/room_database_service_provider.h"
#include "features/auction/rooms/room_messages.h"
#include "features/auction/screen/auction_house_view.h"
#include "features/auction/screen/bidding_state.h"
#include "messages/game_session.h"
#include "messages/navigation.h"
#include "simulation/player/testing/economy_game.h"
#include "ui/views/view_manager.h"

namespace Velmora {
namespace {

PRIVATE_MEMBER(WinsOf, Player, auctionBidsWon)
PRIVATE_MEMBER(SettlementOf, AuctionHouseService, currentSettleAuctionRequest)

constexpr double LobbyLifetime = 14400;
const char* const LotId = "AC_Property_Brown_Terrain01";

// The one lot that is open starts at 100 and costs 70 to buy. The bots have 200 each and bid twice, in steps of 50.
PlayedGameSetup WithPredictableBots() {
    // Each pair replaces the first text by the second. The new ranges leave one choice: from 2 to
    // below 3 bids is 2, and step and wallet have equal bounds, so exact amounts can be expected.
    return {.tableEdits = {
                {"{leastBids: 1, bidsBelow: 3, leastStep: 0.1, stepBelow: 0.15, leastWallet: 0.2, "
                 "walletBelow: 0.6}",
                 "{leastBids: 2, bidsBelow: 3, leastStep: 0.25, stepBelow: 0.25, leastWallet: 0.5, "
                 "walletBelow: 0.5}"},
                {"lot AC_Property_Brown_Terrain01:\n", "lot AC_Property_Brown_Terrain01: {cost: 70}\n"}}};
}

// Shortcuts that the tests share. Lobby and HasWon go through the service, the others through the
// auction view, so EnterBidding has to come before Answer.
class AuctionGame : public EconomyGame {
public:
    using EconomyGame::EconomyGame;

    std::vector<Auction> Lobby() { return Ask(LoadSavedAuctionRequest{}).auctions; }
    // Empty while no result is recorded, otherwise whether the player won, which tells an
    // unfinished auction from a lost one.
    std::optional<bool> HasWon(const Auction& auction) {
        const auto finished = Ask(GetAuctionSessionDataRequest{}).auctionSessionDataDict;
        return finished.contains(auction.id) ? std::optional(finished.at(auction.id)->playerWon)
                                             : std::nullopt;
    }
    const AuctionHouseComponents& Screen() { return GetWorld().FindFirst<AuctionHouseView>()->Components(); }
    void EnterBidding() {
        Send(AuctionHouseViewEnter{});
        Play("[tap: { id: AC_Property_Brown_MenuAuction_Terrain01 }, { expect: auction, is: Bidding }]");
    }
    void WaitForHighBid(std::uint64_t amount) {
        StepUntil([&] { return Screen().handler->HighestBid() == amount; }, 15);
    }
    // Bids over a rival. The step of SecondsToNotice comes first because a tap right after the
    // price rose is not taken. With increments of 50, Answer(100) bids 150.
    void Answer(std::uint64_t rivalBid) {
        WaitForHighBid(rivalBid);
        Step(1, AuctionHouseBidPress::SecondsToNotice);
        Play("[tap: Bidding/Bid, { expect: highest bidder, is: player }]");
    }
};

// The displayed balance falls with the bid, while the wallet falls at the end, first for the bid
// and then for the lot.
TEST(AuctionHouse, TheWinningBidIsPaidOnceAndThePurchaseSeparately) {
    AuctionGame game(WithPredictableBots());
    game.SetCoins(1000);
    game.EnterBidding();
    std::vector<std::uint64_t> balances;
    game.Proxy()->WalletLocked().balanceUpdated.Add(&*game.Screen().handler, [&] {
        // Each balance is compared with the last one kept, or with the starting 1000, so updates
        // that change nothing add no entry.
        if (game.Coins() != (balances.empty() ? 1000 : balances.back())) balances.push_back(game.Coins());
    });
    game.Answer(100);
    game.Answer(200);
    const std::int64_t bidTime = TimeService::UtcNowEpochSeconds();
    game.Wait(4);
    EXPECT_EQ(game.Screen().resourceHudWidget->SoftCurrency().Value(), 750);
    EXPECT_EQ(game.Coins(), 1000);

    game.Send(PauseAuctionTime{});
    // 300 steps of 0.1 second hold the clock for 30 seconds, which is the 30 in the sum checked
    // below.
    game.Step(300, 0.1);
    game.Send(ResumeAuctionTime{});
    game.Play(
        "[{ wait for: { text: Going once } }, { wait for: { text: Going twice } }, { wait for: { text: Last "
        "call } },"
        " { expect: auction, is: Reward }, { wait for: { text: Holds rent for, in: Result/Lot } },"
        " { wait for: { text: 320, in: Reward/Winner } }]");  // the bid and the lot
    EXPECT_NEAR(TimeService::UtcNowEpochSeconds() - bidTime, 12 + 30, 1);

    game.Play("[tap: Reward/Collect, { expect: in city, is: true }, restart: kill]");
    // 1000 - 250 = 750, then 750 - 70 = 680. A second charge for the bid would appear as an extra
    // entry.
    EXPECT_EQ(balances, (std::vector<std::uint64_t>{750, 680}));
    EXPECT_EQ(game.Coins(), 680);
    const CardModule& card = game.Card(UniqueId(LotId));
    EXPECT_TRUE(card.Purchased());
    EXPECT_EQ(card.CopiesCount(), 1) << "the coins bought the lot, so the card is left for an upgrade";
    EXPECT_EQ(WinsOf(*PlayerService::Instance()->CurrentPlayer()), 1);
    EXPECT_EQ(game.HasWon(game.Lobby().at(0)), true);
    game.Send(AuctionHouseViewEnter{});
    game.Play("[wait for: { text: Won! }, { wait for: { text: Holds rent for, in: Lobby/Slots } }]");
}

TEST(AuctionHouse, TheUpgradeAfterAWinCostsWhatWasShownAndResultsOutliveAJourney) {
    AuctionGame game({.tables = "lot AC_Property_Brown_Spare: {cost: 70}"});
    const UniqueId lot(LotId);
    game.Play("[own: AC_Property_Brown_Terrain01, give: { gems: 100 }]");
    const auto priceColor = [&] {
        const auto bidding = game.GetWorld().FindFirst<AuctionHouseBiddingStateComponent>();
        return bidding->Object().Find("FollowUp/Sum/Amount")->Get<LocalizedText>()->GetColor();
    };
    // The opening bid of 150 and the upgrade of 50 use up the coins exactly, so the colour taken
    // first means enough. Once a rival stands at 150, a higher bid no longer fits.
    game.SetCoins(150 + 50);
    game.Send(AuctionHouseViewEnter{});
    game.Play(R"(
- wait for: { text: "Bid + price of the lot" }
- wait for: { text: 170, in: Lobby/Slots }
- wait for: { text: 200, in: Lobby/Slots }
- tap: { id: AC_Property_Brown_MenuAuction_Terrain01 }
- wait for: { text: "Bid + upgrade", in: Bidding/FollowUp }
- wait for: { text: 200, in: Bidding/FollowUp })");
    const Color enough = priceColor();
    game.WaitForHighBid(150);
    game.Step(2);
    EXPECT_NE(priceColor(), enough) << "the next bid would leave too little";
    game.Play(R"(
- tap: Bidding/Buyout
- wait for: { text: "50?" }  # coins, besides the gem
- tap: Buttons/Yes
- tap: Reward/Collect
- { expect: ceremony, is: PropertyUnlock }
- finish ceremonies:)");
    // The buyout took gems, so of the 200 coins just the 50 for the upgrade are gone.
    EXPECT_EQ(game.Coins(), 150);
    EXPECT_EQ(game.Card(lot).Level(), 2);

    // The journey begins in the middle of the other auction, which is neither paid for nor lost.
    game.Send(AuctionHouseViewEnter{});
    game.Play(
        "[tap: { id: AC_Property_Brown_MenuAuction_Spare }, tap: Bidding/Bid, { expect: highest bidder, is: "
        "player }, frames: 3, wait for: { text: 170, in: Bidding/FollowUp }]");
    game.Travel("London");
    game.Send(AuctionHouseViewEnter{});
    game.Play(
        "[wait for: { id: London_Property_Blue_MenuAuction_Terrain01 }, tap: Lobby/Close, { expect: in city, "
        "is: true }]");
    game.Travel("AC");
    const std::vector<Auction> lobby = game.Lobby();
    ASSERT_EQ(lobby.size(), 2);
    // The bought-out lot has a recorded win. The auction left by the journey has no result, and
    // its bid has cost nothing.
    for (const Auction& auction : lobby)
        EXPECT_EQ(game.HasWon(auction),
                  auction.merchandises.contains(lot) ? std::optional(true) : std::nullopt);
    EXPECT_EQ(game.Coins(), 150);
}

// The edit replaces the lot's opening condition and gives it wealth. The script has no tap after
// Collect, so the medal has to appear by itself.
TEST(AuctionHouse, ALotThatIsWorthALevelGivesWayToItWithoutATap) {
    AuctionGame game(
        {.tableEdits = {{"lot AC_Property_Brown_Terrain02: {opens: Reach CityLevel 2 in AC}\n",
                         "lot AC_Property_Brown_Terrain02: {cost: 70, wealth: !steps [2000, 100]}\n"}}});
    game.Play("[own: AC_Property_Brown_Terrain01, give: { gems: 100 }]");
    game.SetCoins(1000);
    game.Send(AuctionHouseViewEnter{});
    game.Play(R"(
- tap: { id: AC_Property_Brown_MenuAuction_Terrain02 }
- tap: Bidding/Buyout
- tap: Buttons/Yes
- tap: Reward/Collect
- { expect: ceremony, is: PropertyUnlock }
- { wait for: Medal/New, within: 6 })");
}

// The player starts with a card but not the lot. The first win has to look like a lot to own, the
// second, in a new lobby, like an upgrade.
TEST(AuctionHouse, ASpareCardDoesNotMakeWhatWasWonLookLikeTheNextUpgrade) {
    AuctionGame game(WithPredictableBots());
    game.Play("- give: { gems: 100, AC_Property_Brown_Terrain01: 1 }");
    game.SetCoins(10000);
    // Format turns the doubled braces into single ones and puts the expected text in place of {0}.
    const auto win = [&](const std::string& look) {
        game.Send(AuctionHouseViewEnter{});
        game.Play(Format(R"(
- tap: {{ id: AC_Property_Brown_MenuAuction_Terrain01 }}
- tap: Bidding/Buyout
- tap: Buttons/Yes
- wait for: {{ text: {0}, in: Result/Lot }}
- tap: Reward/Collect
- wait until gone: Reward/Collect
- wait: 1
- finish ceremonies:
- {{ expect: in city, is: true }})",
                         look));
        game.Send(AuctionHouseViewEnter{});
        game.Play("[wait for: { text: Won! }, { wait for: { text: Holds rent for, in: Lobby/Slots } }]");
    };
    win("Holds rent for");
    game.Restart(LobbyLifetime + 1);
    win("Holds rent longer");
    EXPECT_EQ(game.Card(UniqueId(LotId)).Level(), 2);
}

// Takes coins away after a tap and again before the settlement, then leaves enough for the bid but
// not for the purchase.
TEST(AuctionHouse, ARefusedBidIsUndoneAndNothingIsGivenOrCelebratedUnpaid) {
    AuctionGame game(WithPredictableBots());
    const UniqueId lot(LotId);
    game.SetCoins(1000);
    game.EnterBidding();
    game.Answer(100);

    // The coins go between the tap and the service's check.
    game.WaitForHighBid(200);
    const auto bidding = game.GetWorld().FindFirst<AuctionHouseBiddingStateComponent>();
    const auto wallet = game.Screen().resourceHudWidget;
    // Click acts without a step of the game, so the coins can be changed before the bid is
    // checked.
    bidding->Object().Find("Bid")->Get<Button>()->Click();
    EXPECT_EQ(wallet->TotalBid(), 250);
    game.Send(Synchronous(
        TransactionRequest{.transaction = {TransactionTypes::Set, 240, CurrencyType::SoftCurrency}}));
    game.Wait(3);
    // Neither the refused 250 nor the earlier 150, beaten by the rival's 200, is still taken off
    // the displayed balance.
    EXPECT_EQ(wallet->SoftCurrency().Value(), 240) << "the bid before was beaten";
    // 250 covers the next bid exactly, so the 249 set after it falls one coin short and the win is
    // refused.
    game.SetCoins(250);
    game.Answer(200);

    // And again before the hammer falls.
    game.SetCoins(249);
    game.Play(
        "[{ expect: auction, is: Reward, within: 25 }, tap: Reward/Continue, { expect: in city, is: true }]");
    EXPECT_EQ(game.Coins(), 249);
    EXPECT_EQ(game.Card(lot).CopiesCount(), 0);
    EXPECT_EQ(game.HasWon(game.Lobby().at(0)), false);

    // The next lobby: the bid can be paid, but not the purchase.
    game.Restart(LobbyLifetime + 1);
    game.SetCoins(260);
    game.EnterBidding();
    game.Answer(100);
    game.Answer(200);
    // Back collects the card here, since the reward button is the active one after a win.
    game.Play("[{ wait for: { text: once you have }, within: 25 }, back: , { expect: in city, is: true }]");
    // 260 - 250 = 10 coins are less than the 70 for the lot, so the card stays unused.
    EXPECT_EQ(game.Coins(), 10);
    EXPECT_EQ(game.Card(lot).CopiesCount(), 1);
    EXPECT_FALSE(game.Card(lot).Purchased());
}

// A price that rises while the finger is down, or just before it comes down, voids the tap.
TEST(AuctionHouse, ATapPaysNoMoreThanTheButtonShowedWhenTheFingerCameDown) {
    AuctionGame game(WithPredictableBots());
    game.SetCoins(1000);
    game.EnterBidding();
    game.Play(R"(
- press: Bidding/Bid  # for 100
- { expect: highest bidder, is: rival, within: 15 }
- lift:
- wait: 1.1
- { expect: highest bidder, is: rival, within: 0 })");
    EXPECT_EQ(game.Screen().resourceHudWidget->TotalBid(), 0);

    // Nor does the tap that was on its way when the price rose.
    game.Answer(100);
    game.WaitForHighBid(200);
    game.Play("[press: Bidding/Bid, lift: , { expect: highest bidder, is: rival, within: 0 }]");
    game.Wait(1);
    // The player's 150 was beaten by 200, so a total of 0 shows that the early tap added nothing.
    EXPECT_EQ(game.Screen().resourceHudWidget->TotalBid(), 0);
    game.Answer(200);
    EXPECT_EQ(game.Screen().resourceHudWidget->TotalBid(), 250);
}

// Leaves between the start of the settlement and the payment: the leading bid of 250 is dropped
// and the result is a loss.
TEST(AuctionHouse, WhoLeavesWhileTheirWinIsRecordedPaysNothing) {
    AuctionGame game(WithPredictableBots());
    game.SetCoins(1000);
    game.EnterBidding();
    game.Answer(100);
    game.Answer(200);
    Auction left = game.Screen().handler->ActiveAuction();
    AuctionHouseService& service = *AuctionHouseService::Instance();
    // The pending request marks the narrow stretch in which the win is being recorded but the
    // coins are still there.
    game.StepUntil([&] { return SettlementOf(service).has_value(); }, 40);
    game.Send(LeaveAuction{.auction = left});
    game.Wait(2);
    EXPECT_EQ(game.Coins(), 1000);
    EXPECT_EQ(game.Card(UniqueId(LotId)).CopiesCount(), 0);
    EXPECT_EQ(game.HasWon(left), false);
}

TEST(AuctionHouse, WhoLeavesRightAfterPayingSeesTheReward) {
    AuctionGame game(WithPredictableBots());
    game.SetCoins(1000);
    game.EnterBidding();
    game.Answer(100);
    game.Answer(200);
    game.Play("[{ wait for: { text: Last call } }, tap: Bidding/Close, wait for: Buttons/Yes]");
    // The question is opened before the hammer falls and answered at the first drop in coins. By
    // then leaving comes too late, and the reward is still shown.
    game.StepUntil([&] { return game.Coins() < 1000; }, 40);
    const auto question = ViewManager::Instance().GetView(View::ConfirmationPopupView);
    question->Object().Find("Panel/Buttons/Yes")->Get<Button>()->Click();
    game.Play("[{ wait for: { text: Holds rent for, in: Result/Lot } }, tap: Reward/Collect]");
    EXPECT_EQ(game.Coins(), 680);
}

TEST(AuctionHouse, TheClockStopsForARivalsLeadAndForAnAbsenceButNotForASilentBackend) {
    AuctionGame game(WithPredictableBots());
    game.SetCoins(1000);
    game.EnterBidding();
    const auto clock = game.Screen().timeTracker;

    game.Send(EnableAuctionTimeAutoPause{.autoCue = "GoingTwice"});
    game.StepUntil([&] { return clock->IsPaused(); }, 60);
    const std::uint64_t held = clock->GetCurrentTimestamp();
    EXPECT_EQ(game.Screen().handler->ActiveAuction().auctionEndTimestamp - held, 5);
    // While a rival leads, asking to resume has no effect: the clock still shows the held time 3
    // seconds later, and the player's answer sets it going.
    game.Send(ResumeAuctionTime{});
    game.Wait(3);
    EXPECT_EQ(clock->GetCurrentTimestamp(), held);
    game.Answer(150);
    EXPECT_FALSE(clock->IsPaused());

    BackendClient::Use<LocalBackendClient>().isSilent = true;
    const std::uint64_t left = clock->GetCurrentTimestamp();
    // The 100 seconds away are not counted, while the clock still advances by about 3 without
    // answers from the backend.
    game.Away(100);
    game.Wait(6);
    EXPECT_NEAR(clock->GetCurrentTimestamp(), left + 3, 1);
}

// With its lesson, from the first bid on.
void PlayFirstAuction(std::uint64_t coins, const std::string& steps) {
    // The game lives inside this call, so each test gets its own first auction.
    PlayedGameSetup setup = WithPredictableBots();
    setup.playsTutorials = true;
    AuctionGame game(setup);
    game.SetCoins(coins);
    game.Send(AuctionHouseViewEnter{});
    game.Play(R"(
- tap: { id: TutorialPopupContinueButton }
- tap: { id: AC_Property_Brown_MenuAuction_Terrain01 }
- wait for: { text: A new face }
- tap: Bidding/Bid)");
    game.Play(steps);
}

// After 30 seconds without an answer the auction is still open. Once the player has answered, the
// loop bids whenever it can, for up to 90 rounds, until the reward can be collected.
TEST(AuctionHouse, TheFirstHammerWaitsForTheAnswerToARivalsBid) {
    PlayFirstAuction(1000, R"(
- { wait for: { text: Somebody bids more }, within: 40 }
- wait: 30
- { expect: auction, is: Bidding, within: 0 }
- tap: Bidding/Bid
- { expect: highest bidder, is: player }
- wait until gone: { text: Somebody bids more }
- repeat: 90
  until: Reward/Collect
  steps: [ tap if there: Bidding/Bid, wait: 1.1 ])");
}

// 100 coins pay for the first bid alone. An answer would cost more, so the auction must not wait
// for one.
TEST(AuctionHouse, TheFirstHammerFallsForWhoCannotPayAnAnswer) {
    PlayFirstAuction(100, "- { expect: auction, is: Reward, within: 60 }");
}

TEST(AuctionHouse, ALobbyOutlivesRestartsUntilItExpiresOrItsLotIsGone) {
    AuctionGame game({.tables = "lot AC_Property_Brown_Spare:"});
    const auto ids = [&] {
        std::vector<std::string> found;
        for (const Auction& auction : game.Lobby()) found.push_back(auction.id);
        return found;
    };
    const std::vector<std::string> first = ids();
    ASSERT_EQ(first.size(), 2);

    // A reset keeps the room, but not its bids.
    game.SetCoins(1000);
    const Auction auction = game.Lobby().at(1);
    const auto& [lot, least] = auction.minBidCosts.front();
    game.Ask(AuctionHouseStartAuctionRequest{.auctionId = auction.id});
    const AuctionAction bid("", AuctionActionTypes::Bid, {CurrencyType::SoftCurrency, least}, 0, lot);
    EXPECT_EQ(game.Ask(SendAuctionActionRequest{.roomId = auction.id, .actionTargeted = bid}).status,
              OperationStatus::Succeeded);
    game.Send(ResetAuctionSession{.auction = auction});
    game.Wait(1);
    // 14400 - 60 = 14340 seconds away, just inside the lifetime.
    game.Restart(LobbyLifetime - 60);
    EXPECT_EQ(ids(), first);
    // Started again after the reset, the room must have forgotten the accepted bid.
    game.Ask(AuctionHouseStartAuctionRequest{.auctionId = auction.id});
    EXPECT_TRUE(
        game.Ask(UpdateAuctionRequest{.auctionId = auction.id}).auctions.at(0).actions.at(lot).empty());
    EXPECT_EQ(game.Ask(UpdateAuctionRequest{.auctionId = "Nowhere"}).result,
              AuctionOperationResults::AuctionSessionNotFound);

    const auto records = game.GetWorld().FindFirst<RoomDatabaseServiceProvider>();
    records->LoadData([&](RoomDatabase stored) {
        RoomMetadata& room = stored.roomMetadata.at(first[0]);
        // Both names of the lot are changed together, so the saved room agrees with itself and
        // just its lot is unknown.
        room.selectedContent = room.contents.at(0).uniqueId = "AC_Property_Brown_Demolished";
        records->SaveData(stored);
    });
    game.Wait(1);
    game.Restart();
    EXPECT_EQ(ids(), std::vector{first[1]});

    // 14340 + 60 makes 14400, and the time played in between pushes the lobby past its end. The
    // daemon must hold the two new rooms without the expired one beside them.
    game.Restart(60);
    EXPECT_EQ(ids().size(), 2);
    EXPECT_EQ(game.GetWorld().FindFirst<LocalRoomProvider>()->Daemon().Rooms().size(), 2);
}

// Asks for the old city's room while the game is between two cities. That lookup must not replace
// the lobby, so the same room is there on return.
TEST(AuctionHouse, ALobbyOutlivesAJourneyThatBeginsWhileItIsLookedUp) {
    AuctionGame game;
    const std::string room = game.Lobby().at(0).id;
    const Spy<GameLoadingChangeContextNotice> betweenCities;
    game.Broadcast(ChangeGameSession{.newSessionId = "London"});
    game.StepUntil([&] { return betweenCities.Heard(); });
    game.Send(SavedAuctionRoomRequest{.cityId = ConstsFilter::AtlanticCity});
    game.WaitUntilPlayable();
    game.Travel("AC");
    EXPECT_EQ(game.Lobby().at(0).id, room);
}

// Renewal keeps an open lot and replaces a finished one. Leaving alone keeps the old room, which
// shows that the renewal brings the new one.
TEST(AuctionHouse, WhoIsSentThereFindsALotEvenAfterTheLastOne) {
    AuctionGame game;
    const auto visit = [&] {
        game.Send(RenewSoldOutAuctions{});
        game.Step(2);
        return game.Lobby().at(0);
    };
    const Auction first = visit();
    EXPECT_EQ(visit().id, first.id);
    game.Send(LeaveAuction{.auction = first});
    game.Step(2);
    EXPECT_EQ(game.Lobby().at(0).id, first.id);
    EXPECT_NE(visit().id, first.id);
}

// The lot opens at 100, so 99 coins are one short. Before the store is unlocked the tap gives a
// message, afterwards the way to the store.
TEST(AuctionHouse, AFirstBidThatIsTooHighLeadsToTheStoreOnceThatIsOpen) {
    AuctionGame game;
    const auto tapLot = [&] {
        game.SetCoins(99);
        game.Send(AuctionHouseViewEnter{});
        game.Play("[tap: { id: AC_Property_Brown_MenuAuction_Terrain01 }]");
    };
    tapLot();
    game.Play(R"(
- wait for: { text: Not enough }
- tap: Lobby/Close
- own: AC_Property_Orange_Terrain01
- restart:
- open market:
- unlock: Feature_GameStore
- finish ceremonies:)");
    tapLot();
    game.Play(R"(
- tap: { text: Get more }
- tap: { id: GSCloseSpecialOffersCurrencyStore }
- tap: Lobby/Close
- { expect: in city, is: true })");
}

// A lot that reaches its highest level while in the lobby is shown as sold, and a tap on it leaves
// the lobby open. The next lobby doesn't offer it.
TEST(AuctionHouse, ALotAtItsHighestLevelIsNotForSale) {
    AuctionGame game;
    game.SetCoins(1000);
    ASSERT_EQ(game.Lobby().size(), 1);
    game.Play("[own: AC_Property_Brown_Terrain01]");
    CardModule& card = game.Card(UniqueId(LotId));
    card.SetLevelAndCopiesCount(card.MaxLevel(), 0);
    game.Send(AuctionHouseViewEnter{});
    game.Play(R"(
- wait for: { text: Sold! }
- tap: { id: AC_Property_Brown_MenuAuction_Terrain01 }
- tap: Lobby/Close
- { expect: in city, is: true })");

    game.Restart(LobbyLifetime + 1);
    game.Send(AuctionHouseViewEnter{});
    game.Play("[wait for: { text: Nothing is for sale }]");
}

// Plays an auction through the service, and kills the game in it or within a few frames of its settlement.
TEST(AuctionHouse, ThePlayerPaysExactlyForWhatTheyGetWheneverTheGameIsKilled) {
    const char* wanted = std::getenv("AUCTIONS");
    // AUCTIONS sets the number of rounds; without it there are 1000 when VELMORA_LONG_TESTS is set
    // and 6 otherwise.
    const int auctions = wanted ? std::stoi(wanted) : std::getenv("VELMORA_LONG_TESTS") ? 1000 : 6;
    constexpr std::uint64_t Coins = 5000, Gems = 100;
    AuctionGame game({.tables = "lot AC_Property_Brown_Second:\nlot AC_Property_Brown_Third:"});
    Random random(1);
    int wins = 0;
    for (int played = 0; played < auctions; ++played) {
        SCOPED_TRACE(played);
        // Rounds 0, 1 and 2 use up the three lots of a lobby, so round 3 needs a new one, and so
        // on by threes.
        if (played > 0 && played % 3 == 0) game.Restart(LobbyLifetime + 1);
        const Auction offered = game.Lobby().at(played % 3);
        const UniqueId lot = offered.merchandises.front().first;
        game.Card(lot).SetPurchasedStatus(true);  // or the next start would spend the card on it
        game.Card(lot).SetCopiesCount(0);
        game.SetCoins(Coins);
        game.Ask(
            TransactionRequest{.transaction = {TransactionTypes::Set, Gems, CurrencyType::HardCurrency}});
        // Saved before the auction, so that a kill falls back to these balances and not to earlier
        // ones.
        game.Broadcast(MandatorySaveMessage{});
        game.Wait(1);

        const std::uint64_t limit = random.Range(100, 400);
        std::vector<Currency> offers;  // a kill may undo the latest, and then an earlier one stands
        // Lobby is called for its effect, loading the rooms again after a kill, and the comma
        // drops its value. The loop runs until a result is recorded, so one auction may go through
        // several kills.
        while (game.Lobby(), !game.HasWon(offered).has_value()) {
            game.Ask(AuctionHouseStartAuctionRequest{.auctionId = offered.id});
            const auto isSettled = [&] {
                return game.GetWorld()
                    .FindFirst<LocalRoomProvider>()
                    ->Daemon()
                    .Rooms()
                    .at(offered.id)
                    ->IsSettled();
            };
            Spy<UpdateAuctionResponse> updates;
            // About one draw in 90 ends the bidding early, so some kills hit an open auction.
            for (int second = 0; !isSettled() && random.Range(0, 90) > 0; ++second) {
                ASSERT_LT(second, 1000);
                game.Step(1, 1);
                // Counted before the request, so the wait ends with a new answer and not the
                // previous one. A settled room ends it too.
                const std::size_t answers = updates.Count();
                updates.Send(UpdateAuctionRequest{.auctionId = offered.id});
                game.StepUntil([&] { return updates.Count() > answers || isSettled(); });
                if (isSettled()) break;

                const Auction& auction = updates.Last().auctions.at(0);
                const auto& bids = auction.actions.at(lot);
                // The first bid is the lot's minimum; later ones add the increment to the latest,
                // so 150 and an increment of 50 make 200.
                const std::uint64_t next = bids.empty()
                                               ? auction.minBidCosts.at(lot)
                                               : bids.back().currency.amount + auction.bidIncrements.at(lot);
                AuctionAction action("", AuctionActionTypes::Bid, {CurrencyType::SoftCurrency, next}, 0, lot);
                // A buyout is tried about once in 100 turns, whatever the limit. Otherwise the
                // player passes when the next bid exceeds it or when they already lead.
                if (random.Range(0, 100) == 0)
                    action = {"", AuctionActionTypes::Buyout,
                              auction.merchandises.at(lot).content.buyoutPrice, 0, lot};
                else if (next > limit || (!bids.empty() && bids.back().playerId == game.Proxy()->PlayerId()))
                    continue;
                const SendAuctionActionRequest request{.roomId = offered.id, .actionTargeted = action};
                if (game.Ask(request).status == OperationStatus::Succeeded) offers.push_back(action.currency);
            }
            // The random number of frames varies how far the settlement has come when the game is
            // killed.
            game.Step(random.Range(0, 24));
            game.KillAndRestart();
        }

        const int cards = game.Card(lot).CopiesCount();
        // These are unsigned: a balance above its start would wrap to a huge number, match no
        // offer and fail below.
        const std::uint64_t coins = Coins - game.Coins(), gems = Gems - game.Gems();
        // The loss has to equal one whole offer in its own currency, with the other untouched. No
        // purchase is added, as the lot was marked as purchased above.
        const auto wasPaid = [&](const Currency& offer) {
            return offer.type == CurrencyType::SoftCurrency ? coins == offer.amount && gems == 0
                                                            : gems == offer.amount && coins == 0;
        };
        ASSERT_EQ(cards, *game.HasWon(offered) ? 1 : 0);
        ASSERT_TRUE(cards > 0 ? std::ranges::any_of(offers, wasPaid) : coins == 0 && gems == 0)
            << coins << " coins and " << gems << " gems for " << cards << " cards";
        wins += cards;
    }
    // Without a win the checks above would have compared nothing but zeros.
    EXPECT_GT(wins, 0);
}

}  // namespace
}  // namespace Velmora
