/*
 * Decides when a room's computer bidders act, which of them bids and how much. The wallets have to
 * be drawn before the first Update, as a bot with an empty wallet can't meet a price. Update waits
 * for nextActionTimestamp, plans a new burst when the last one is used up, and hands the bid it
 * gets to the room. The draws share one generator, so an added or reordered draw changes those
 * after it.
 */
#include "features/auction/rooms/ai_director.h"

#include "features/auction/rooms/room.h"

namespace Velmora {

void AiDirector::GenerateBotStatus(const std::vector<AuctionContent>& contents) {
    // One lot, drawn at random, sets the price range for all the bots, so contents needs at least
    // one entry.
    const AuctionContent& content = contents.at(random.Range(0, static_cast<int>(contents.size())));
    const auto least = static_cast<double>(content.minimumPrice.amount);
    const double span = static_cast<double>(content.contentPrice.amount) - least;
    for (BotStatus& bot : botStatuses) {
        const double share = Draw(behaviour.walletRelativeSizeMin, behaviour.walletRelativeSizeMax);
        // With a minimum of 100, a content price of 500 and a share of 0.5, the wallet is 0.5 *
        // 400 + 100 = 300. A negative result must not reach the unsigned cast.
        bot.walletSize = static_cast<std::uint64_t>(std::max(share * span + least, 0.0));
    }
}

void AiDirector::Update(Room& room, std::uint64_t now) {
    if (nextActionTimestamp >= now) return;
    if (actionCountBeforeQuietTime == 0) {
        nextActionTimestamp =
            std::max(nextActionTimestamp, room.AuctionStartedTimestamp()) + GetNextActionOffset();
        actionCountBeforeQuietTime = random.Range(behaviour.botActionCountMin, behaviour.botActionCountMax);
        if (nextActionTimestamp >= now) return;
    }
    // Counted before the attempt, so an action for which no bot can bid is used up as well.
    --actionCountBeforeQuietTime;
    const std::optional<AuctionAction> bid = TryGenerateNextAction(room, now);
    if (!bid) return;
    room.AddBotAction(*bid);
    // A last bid at 100 with a win duration of 30 gives 131, and the next burst adds its own
    // offset to that.
    if (actionCountBeforeQuietTime == 0) nextActionTimestamp = bid->timestamp + room.WinDuration() + 1;
}

std::optional<AuctionAction> AiDirector::TryGenerateNextAction(const Room& room, std::uint64_t now) {
    const AuctionContent& content = room.ActiveContent();
    const RoomActionReport& report = room.ActiveSequence();
    const AuctionAction* last = report.allActions.empty() ? nullptr : &report.allActions.back();
    const std::uint64_t amount = last && !last->playerId.empty() ? last->currency.amount + report.BidStep()
                                                                 : content.minimumPrice.amount;

    const int count = static_cast<int>(botStatuses.size());
    const int first = random.Range(0, count - 1);
    // Goes round the circle once: with 4 bots and first = 2, the order is 2, 3, 0, 1.
    for (int i = 0; i < count; ++i) {
        const BotStatus& bot = botStatuses[(first + i) % count];
        if ((last && last->playerId == bot.id) || bot.walletSize < amount) continue;
        // Counted from now and not from the planned time, so a late update doesn't set off a row
        // of overdue bids.
        nextActionTimestamp = now + GetNextActionOffset();
        return AuctionAction(bot.id, AuctionActionTypes::Bid, {content.minimumPrice.type, amount}, now,
                             content.id);
    }
    return std::nullopt;
}

std::uint64_t AiDirector::GetNextActionOffset() {
    return static_cast<std::uint64_t>(Draw(behaviour.timeBetweenActionMin, behaviour.timeBetweenActionMax));
}

}  // namespace Velmora
