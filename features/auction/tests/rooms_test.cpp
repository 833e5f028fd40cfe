/*
 * Plays auction rooms second by second, without the rest of the game, and checks who bids, when
 * the auction ends, how it is settled for the player and what survives a reload. The helpers build
 * a room with one lot, one player and generated bots; a test then either steps the clock with
 * Update or hands RoomAfter a list of moves to replay. Seconds in the cases count from Start, so
 * an expected end of 32 means timestamp 1032. The last test mixes random player bids, restarts and
 * settlement, and traces the seed so that a failure can be repeated.
 */
#include <gtest/gtest.h>

#include <set>

#include "features/auction/auction_rules.h"
#include "features/auction/rooms/bot_controller.h"
#include "features/auction/rooms/room_database_extensions.h"

namespace Velmora {
namespace {

using enum AuctionActionTypes;
using enum ActionSettlementType;

constexpr std::uint64_t Start = 1000, WinDuration = 20;
const std::string Me = "Me";

UniqueId Lot() {
    return UniqueId("AC_Property_Brown_Terrain01");
}
Currency Coins(std::uint64_t amount) {
    return {CurrencyType::SoftCurrency, amount};
}

// Three bots with 200 coins each, who bid twice in a burst, in steps of 50.
RoomAiBehaviour Behaviour() {
    // The upper ends of the two count ranges are exclusive: 3 to 4 yields three bots, and 2 to 3
    // yields two bids. Equal minimum and maximum values pin the bid percentage and the wallet
    // size, so the amounts don't depend on the seed.
    RoomAiBehaviour behaviour;
    behaviour.botCountMin = 3, behaviour.botCountMax = 4;
    behaviour.botActionCountMin = 2, behaviour.botActionCountMax = 3;
    behaviour.timeBetweenActionMin = 5, behaviour.timeBetweenActionMax = 10;
    behaviour.bidPercentAmountMin = behaviour.bidPercentAmountMax = 0.25f;
    behaviour.walletRelativeSizeMin = behaviour.walletRelativeSizeMax = 0.5f;
    return behaviour;
}

RoomPtr OpenRoom(int seed, const RoomAiBehaviour& behaviour = Behaviour(), const char* aiId = "Ai") {
    // Bidding on the lot opens at 100 soft currency and buying it out costs 20 hard currency, the
    // figures that the cases below build on.
    const AuctionContent content{Lot(), 1, Coins(100), Coins(300), {CurrencyType::HardCurrency, 20}};
    const auto room = std::make_shared<Room>("Local", UniqueId("AC"), RoomAiInfo{aiId, seed},
                                             std::vector{content}, std::vector<AuctionParticipant>{{Me}});
    room->SelectActiveContent(Lot());
    room->Start({.start = Start, .winDuration = WinDuration});
    BotController::GenerateBotAndActions(*room, behaviour, {"Kettle", "Lantern"});
    return room;
}

// The first time drives the room's own bots and the second limits which scripted moves are
// applied. Here they are the same moment; RoomAfter sets them apart.
void Update(Room& room, std::uint64_t now) {
    BotController::UpdateBotAi(room, now, now);
}

// One scripted action, timed in seconds after Start. RoomAfter picks the currency from the type:
// soft for a Bid, hard for a Buyout.
struct Move {
    std::string who;
    std::uint64_t amount, second;
    AuctionActionTypes type = Bid;
};

// The room's own bots sit still, since it is updated at its start.
RoomPtr RoomAfter(const std::vector<Move>& moves) {
    const RoomPtr room = OpenRoom(1);
    for (const Move& move : moves) {
        const Currency price(move.type == Bid ? CurrencyType::SoftCurrency : CurrencyType::HardCurrency,
                             move.amount);
        const AuctionAction action(move.who, move.type, price, Start + move.second, Lot());
        move.who == Me ? room->AddPlayerAction(action) : room->AddBotAction(action);
    }
    // At Start the generated bots have nothing due yet, while the second time reaches 100 seconds
    // ahead. A scripted bot move at second 100 could thus still count, and one at second 101
    // can't.
    BotController::UpdateBotAi(*room, Start, Start + 100);
    return room;
}

TEST(AuctionRoom, BotsBidInBurstsAndThenKeepQuietLongEnoughToLose) {
    for (int seed = 0; seed < 20; ++seed) {
        const RoomPtr room = OpenRoom(seed);
        ASSERT_EQ(room->Participants().size(), 4);
        std::uint64_t now = Start;
        // The end is read again on each pass because a bid moves it to WinDuration after the bid's
        // own time. Reading it once would stop the loop at 1020.
        for (; now < room->AuctionEndTimestamp(); ++now) Update(*room, now);

        const auto& bids = room->ActiveSequence().Actions();
        ASSERT_EQ(bids.size(), 2);
        EXPECT_TRUE(bids[0].timestamp > 1006 && bids[0].timestamp <= 1011) << bids[0].timestamp;
        EXPECT_EQ(bids[0].currency, Coins(100));
        EXPECT_EQ(bids[1].currency, Coins(150));
        EXPECT_NE(bids[0].playerId, bids[1].playerId);
        // The last bid decides the end: with a second bid at 1013, the loop would stop at 1033.
        EXPECT_EQ(now, bids[1].timestamp + WinDuration);
    }
}

TEST(AuctionRoom, ABotsBidCountsOnlyOneStepAboveAndTwoSecondsAfterTheLast) {
    // After a bid of 100 at second 10, the bot's 150 counts at second 12 and moves the end to 12 +
    // 20 = 32; at second 11 it is dropped and the end stays at 30. The 160 fails because the step
    // is 50. When the player bids 200 at second 30, the bot's 150 from second 20 drops out of the
    // history. A buyout ends the auction at its own second, here 10.
    const struct {
        std::vector<Move> moves;
        std::vector<std::uint64_t> history;
        std::uint64_t end;
    } cases[] = {
        {{}, {}, 20},
        {{{Me, 100, 10}, {"Bot-0", 150, 12}}, {100, 150}, 32},
        {{{Me, 100, 10}, {"Bot-0", 150, 11}}, {100}, 30},
        {{{Me, 100, 10}, {"Bot-0", 150, 10}}, {100}, 30},
        {{{Me, 100, 10}, {"Bot-0", 160, 15}}, {100}, 30},
        {{{Me, 100, 10}, {"Bot-0", 150, 20}, {Me, 200, 30}}, {100, 200}, 50},
        {{{Me, 20, 10, Buyout}, {"Bot-0", 70, 15}}, {20}, 10},
        {{{"Bot-0", 100, 101}}, {}, 20},  // from the future
    };
    for (const auto& [moves, history, end] : cases) {
        const RoomPtr room = RoomAfter(moves);
        std::vector<std::uint64_t> amounts;
        for (const AuctionAction& action : room->ActiveSequence().Actions())
            amounts.push_back(action.currency.amount);
        EXPECT_EQ(amounts, history);
        EXPECT_EQ(room->AuctionEndTimestamp(), Start + end);
    }
}

TEST(AuctionRoom, IsSettledOnceWhenItIsOver) {
    using Outcome = std::vector<std::pair<ActionSettlementType, std::uint64_t>>;
    // The end second itself already counts as over: a bid at second 10 settles nothing at 29 and
    // wins at 30. A loss carries the amount of the winning bid, so the player's 100 against a
    // bot's 150 yields 150, and an auction without bids yields 0. A buyout after the player's own
    // bid gives two settlements, one for the purchase and one for the earlier 100.
    const struct {
        std::vector<Move> moves;
        std::uint64_t second;
        Outcome outcome;
    } cases[] = {
        {{{Me, 100, 10}}, 29, {}},
        {{{Me, 100, 10}}, 30, {{SuccessfulBid, 100}}},
        {{{Me, 100, 10}, {"Bot-0", 150, 15}}, 35, {{UnsuccessfulBid, 150}}},
        {{{"Bot-0", 100, 5}}, 25, {{UnsuccessfulBid, 100}}},
        {{}, 20, {{UnsuccessfulBid, 0}}},
        {{{Me, 100, 5}, {Me, 20, 8, Buyout}}, 8, {{BoughtOut, 20}, {BidAndBought, 100}}},
    };
    for (const auto& [moves, second, outcome] : cases) {
        const RoomPtr room = RoomAfter(moves);
        // The time is fixed when the lambda is made, but the room is held by reference and
        // evaluated afresh on each call. That is how the call after AddSettledActions can see the
        // settlement and return nothing.
        const auto settle = [&room, now = Start + second] {
            return AuctionRules::SettleAuction(AuctionRules::DecompileRoomSequence(Me, *room, now), Me, now);
        };
        Outcome found;
        for (const AuctionActionSettlement& settlement : settle())
            found.emplace_back(settlement.type, settlement.currency.amount);
        EXPECT_EQ(found, outcome);
        room->AddSettledActions(Me, settle());
        EXPECT_TRUE(settle().empty());
    }
}

TEST(AuctionRoom, ComesBackFromItsRecordUnlessItsBehaviourIsGone) {
    RoomDatabase database;
    // The orphan names a behaviour that LoadRooms isn't given below, so it must be left out and
    // its players removed from the database.
    const RoomPtr room = OpenRoom(7), orphan = OpenRoom(8, Behaviour(), "Gone");
    RoomDatabaseExtensions::PushRoom(database, *orphan);
    RoomDatabaseExtensions::PushRoom(database, *room);
    RoomDatabaseExtensions::SaveAction(database, *room, {Me, Bid, Coins(100), Start + 3, Lot()});
    RoomDatabaseExtensions::SaveSettledAction(database, *room, Me,
                                              {{Me, Lot(), SuccessfulBid, Coins(100), Start + 23}});

    const auto rooms = RoomDatabaseExtensions::LoadRooms(database, {{UniqueId("Ai"), Behaviour()}});
    ASSERT_EQ(rooms.size(), 1);
    EXPECT_FALSE(database.roomPlayers.contains(orphan->RoomId()));
    Room& loaded = *rooms.at(room->RoomId());
    // The saved bid at second 3 puts the end at 3 + 20 = 23. A bot that still bid after loading
    // would move that end, so the loop runs well past it.
    for (std::uint64_t now = Start; now < Start + 60; ++now)
        Update(loaded, now);  // settled: nobody bids any more
    EXPECT_EQ(loaded.Participants(), room->Participants());
    EXPECT_EQ(loaded.GetAiDirector().BotStatuses().at(2).walletSize, 200);
    EXPECT_EQ(ToString(loaded.ActiveContent()), ToString(room->ActiveContent()));
    EXPECT_EQ(loaded.AuctionEndTimestamp(), Start + 23);
    EXPECT_EQ(loaded.GetSettledActions(Me).at(0).type, SuccessfulBid);
}

// The money's side of this is in auction_house_test.cpp, which needs the whole game.
TEST(AuctionRoom, AThousandAuctionsWithRestartsEndWithOneWinnerWithinTheirWallet) {
    RoomAiBehaviour behaviour = Behaviour();
    behaviour.botCountMin = 0, behaviour.botCountMax = 5, behaviour.botActionCountMin = 1,
    behaviour.botActionCountMax = 7;
    behaviour.timeBetweenActionMin = 1, behaviour.bidPercentAmountMin = 0.05f,
    behaviour.walletRelativeSizeMax = 1.3f;
    int wins = 0;
    for (int seed = 0; seed < 1000; ++seed) {
        SCOPED_TRACE(seed);
        Random random(seed);
        RoomPtr room = OpenRoom(seed, behaviour);
        RoomDatabase database;
        RoomDatabaseExtensions::PushRoom(database, *room);
        // A copy taken before the first restart, so that bids made after a reload are still held
        // against the wallets the bots began with.
        const std::vector<BotStatus> bots = room->GetAiDirector().BotStatuses();
        const auto limit = static_cast<std::uint64_t>(random.Range(50, 500));

        std::vector<AuctionActionSettlement> settlements;
        std::set<std::string> winners;
        for (std::uint64_t now = Start, end = Start + 3000; now < end; ++now) {
            // About one second in sixty, the room is replaced by one loaded from the database.
            // This stops after the settlement, which is added to the room but not saved, so a
            // reload would settle the auction again.
            if (settlements.empty() && random.Range(0, 60) == 0) {
                room =
                    RoomDatabaseExtensions::LoadRooms(database, {{UniqueId("Ai"), behaviour}}).front().second;
                room->Start({.start = now, .winDuration = WinDuration});
            }
            Update(*room, now);
            const auto& history = room->ActiveSequence().Actions();
            for (const BotStatus& bot : bots) {
                if (!history.empty() && history.back().playerId == bot.id)
                    ASSERT_LE(history.back().currency.amount, bot.walletSize);
            }
            if (now >= room->AuctionEndTimestamp()) {
                const Auction auction = AuctionRules::DecompileRoomSequence(Me, *room, now);
                winners.insert(auction.merchandises.at(Lot()).buyer);
                const auto due = AuctionRules::SettleAuction(auction, Me, now);
                room->AddSettledActions(Me, due);
                // Runs on for 15 seconds to catch a second settlement or a change of winner. The
                // check must come before the insert, which makes the list non-empty.
                if (settlements.empty()) end = now + 15;
                settlements.insert(settlements.end(), due.begin(), due.end());
                continue;
            }
            // The player opens with 100 or goes one step above the last bid, but doesn't outbid
            // themselves or pass their limit. With a limit under 100 they never bid. The random
            // check stands last, so a number is drawn just when a bid is possible.
            const std::uint64_t next =
                history.empty() ? 100 : history.back().currency.amount + room->ActiveSequence().BidStep();
            if ((!history.empty() && history.back().playerId == Me) || next > limit || random.Range(0, 5) > 0)
                continue;
            const AuctionAction bid(Me, Bid, Coins(next), now, Lot());
            room->AddPlayerAction(bid);
            RoomDatabaseExtensions::SaveAction(database, *room, bid);
            Update(*room, now);
        }
        ASSERT_EQ(settlements.size(), 1);
        ASSERT_EQ(winners.size(), 1);
        ASSERT_EQ(settlements[0].IsWin(), winners.contains(Me));
        if (settlements[0].IsWin()) {
            ++wins;
            ASSERT_LE(settlements[0].currency.amount, limit);
        }
    }
    // Wide bounds that guard the test itself: if the player won nearly every auction or hardly
    // one, half of the checks above would barely be exercised.
    EXPECT_TRUE(wins > 200 && wins < 900) << wins;
}

}  // namespace

}  // namespace Velmora
