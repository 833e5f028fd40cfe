/*
 * Gives a room its computer bidders and merges their bids with the player's into one history per
 * report. A room gets its director either newly drawn or from stored bots, and needs it before
 * UpdateBotAi can let the bots act. Each update rebuilds the histories from the separate player
 * and bot lists, and adjusts the room's end only after that.
 */
#include "features/auction/rooms/bot_controller.h"

namespace Velmora {
namespace {

constexpr std::uint64_t LeastSecondsBetweenBids = 2;

std::vector<std::string> CreatePicturesForBots(int count, const std::vector<std::string>& all,
                                               Random& random) {
    std::vector<std::string> pictures;
    // Pictures repeat when there are too few: 5 bots and 3 pictures give 0, 1, 2, 0, 1. An empty
    // list gives empty strings and avoids the remainder by zero.
    for (int i = 0; i < count; ++i) pictures.push_back(all.empty() ? "" : all[i % all.size()]);
    // A Fisher-Yates shuffle. It draws from the caller's generator, so the number of bots also
    // affects the wallets drawn afterwards.
    for (int i = count - 1; i > 0; --i) std::swap(pictures[i], pictures[random.Range(0, i + 1)]);
    return pictures;
}

// The differences wrap around for a bid that is older than `previous`; such a bid hardly ever fits.
bool IsBidValid(const AuctionAction& previous, const AuctionAction& bid, std::uint64_t step) {
    return bid.timestamp - previous.timestamp >= LeastSecondsBetweenBids &&
           bid.currency.amount - previous.currency.amount == step;
}

// Returns false for a bid that is refused for good.
bool TryInjectBid(std::vector<AuctionAction>& history, const AuctionAction& bid, std::uint64_t step) {
    auto place = history.begin();
    for (; place != history.end() && place->timestamp < bid.timestamp; ++place) {
        // A bid later than a buyout stays out of the history, but true keeps it in the list of bot
        // bids.
        if (place->type == AuctionActionTypes::Buyout) return true;
    }
    // The first entry of an empty history passes unchecked. After a last entry of 100 at time 50
    // and with a step of 10, a bid of 110 at 52 goes in; one at 51, or one of 120, is refused.
    if (!history.empty() && !IsBidValid(place == history.end() ? history.back() : *place, bid, step))
        return false;
    history.insert(place, bid);
    return true;
}

}  // namespace

void BotController::GenerateBotAndActions(Room& room, const RoomAiBehaviour& behaviour,
                                          const std::vector<std::string>& pictures) {
    Random random(room.AiInfo().seed);
    const int count = random.Range(behaviour.botCountMin, behaviour.botCountMax);
    std::vector<AuctionParticipant> bidders;
    std::vector<BotStatus> statuses;
    for (const std::string& picture : CreatePicturesForBots(count, pictures, random)) {
        // The size is read before the new entry is added, so the ids run from Bot-0 upwards.
        bidders.push_back({.id = Format("{0}{1}", BOT_ID_PREFIX, bidders.size()), .picture = picture});
        statuses.push_back({.id = bidders.back().id});
    }
    // The director's copy of the generator carries on after the draws made above.
    AiDirector director(room.AuctionStartedTimestamp(), random, behaviour, std::move(statuses));
    director.GenerateBotStatus(room.AuctionContents());
    room.AddParticipants(bidders);
    room.SetDirector(std::move(director));
}

void BotController::LoadAiSystem(Room& room, const RoomAiBehaviour& behaviour,
                                 std::vector<BotStatus> storedBots) {
    // Stored bots bring their ids and wallets along, so none are drawn here, and the generator
    // starts again from the seed.
    room.SetDirector(
        {room.AuctionStartedTimestamp(), Random(room.AiInfo().seed), behaviour, std::move(storedBots)});
}

void BotController::UpdateBotAi(Room& room, std::uint64_t now, std::uint64_t gameTime) {
    // A late bid would give a lot that is paid for a second winner.
    if (!room.IsSettled()) room.GetAiDirector().Update(room, now);

    const std::uint64_t step = room.ActiveSequence().BidStep();
    for (auto& [id, report] : room.Reports()) {
        AuctionAction::Sort(report.playerActions);
        AuctionAction::Sort(report.botActions);
        // The player's actions are the fixed base; bot bids are tested against them and against
        // the bot bids already let in.
        report.allActions = report.playerActions;
        // The list is emptied for the walk, and the bids worth keeping are put back one by one.
        for (const AuctionAction& bid : std::exchange(report.botActions, {})) {
            if (bid.timestamp > gameTime || TryInjectBid(report.allActions, bid, step))
                report.botActions.push_back(bid);
        }
    }
    room.AdjustEndTime();
}

}  // namespace Velmora
