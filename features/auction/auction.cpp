/*
 * Checks and describes the actions of an auction room against a snapshot of it. The two validity
 * checks share a pattern: find the merchandise and test the currency, compare the amount with the
 * wallet and the price, and last make sure nobody has bought it out. The success checks work the
 * other way round and look for the traces an action left in the snapshot. None of the checks
 * changes the auction.
 */
#include "features/auction/auction.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "engine/base/date_time.h"
#include "engine/base/enum.h"
#include "engine/maths/random.h"
#include "messages/player.h"

namespace Velmora {
namespace {

// The result points into the auction's own map, so it must not outlive the snapshot. Callers get
// nullptr both for an unknown id and for a currency the content doesn't take, with the reason
// already logged.
const AuctionMerchandise* FindPayableMerchandise(const Auction& auction, const AuctionAction& action) {
    const auto found = auction.merchandises.find(action.contentId);
    if (found == auction.merchandises.end()) {
        DebugTools::LogError("content {0} not found", action.contentId);
        return nullptr;
    }
    if (!found->second.content.CanCurrencyBeUsed(action.currency.type)) {
        DebugTools::LogError("Player didn't use the right currency. Used: {0}",
                             EnumName(action.currency.type));
        return nullptr;
    }
    return &found->second;
}

// Only a buyout closes a merchandise; one with the status PlayerBidOnIt still passes.
bool CheckUnsold(const AuctionMerchandise& merchandise) {
    if (merchandise.status != OfferStatus::WasBoughtBySomeone) return true;
    DebugTools::LogError("{0} already buyout {1}", merchandise.buyer, merchandise.content.id);
    return false;
}

std::string TimeText(std::uint64_t timestamp) {
    // The unset value is the largest unsigned number and would turn into -1 in the signed
    // conversion below, so it is caught first.
    if (timestamp == UnsetAuctionTime) return "unset";
    return Format("{0} ({1})", timestamp, DateTime::FromUnixSeconds(static_cast<std::int64_t>(timestamp)));
}

}  // namespace

// Each action built here draws a fresh id, even if all the other values are equal; only copying
// keeps the id.
AuctionAction::AuctionAction(std::string playerId, AuctionActionTypes type, Currency currency,
                             std::uint64_t timestamp, UniqueId contentId)
    : id(SharedRandom().Guid()),
      playerId(std::move(playerId)),
      type(type),
      currency(currency),
      timestamp(timestamp),
      contentId(std::move(contentId)) {}

void AuctionAction::Sort(std::vector<AuctionAction>& actions) {
    // Timestamps are whole seconds, so ties are likely. The stable sort keeps tied actions in the
    // order they had: times 12, 10, 10 become the two tens as they stood, then 12.
    std::ranges::stable_sort(actions, {}, &AuctionAction::timestamp);
}

std::string AuctionAction::ToString() const {
    const std::string digits = std::to_string(timestamp);
    // Leaves out the first five digits to keep the line short: 1700012345 is shown as 12345. The
    // minimum keeps substr from throwing on shorter numbers, which come out empty.
    return Format("<{0} - {1}: {2} {3}, @{4}>", playerId, EnumName(type), currency.amount,
                  EnumName(currency.type), digits.substr(std::min<std::size_t>(5, digits.size())));
}

std::string AuctionActionSettlement::ToString() const {
    return Format("<action:{0}, money:{1} {2}, at:{3} on the card: {4} by playerId:{5}>", EnumName(type),
                  currency.amount, EnumName(currency.type), timestamp, contentId, playerId);
}

void AuctionMerchandise::SetBuyoutOwner(const AuctionAction& action) {
    status = OfferStatus::WasBoughtBySomeone;
    victoriousBuyoutAction = action;
    buyer = action.playerId;
}

// Unlike a buyout this leaves the status alone, so the merchandise still counts as available and
// IsBuyoutSuccessful stays false for the winner.
void AuctionMerchandise::SetBidWinner(const AuctionAction& action) {
    victoriousBidAction = action;
    buyer = action.playerId;
}

std::string AuctionHousePlayerStats::ToString() const {
    return Format("<id:{0}, name:{1}, picture:{2}, level:{3}, engagement score:{4} >", playerId, name,
                  picture, level, engagementScore);
}

std::string AuctionSessionData::ToString() const {
    return Format("<CityId:{0}, RoomId:{1}, ProviderId:{2}>", cityId, roomId, providerId);
}

bool Auction::IsMerchandiseAvailable() const {
    // An auction without merchandise has nothing available, and so IsStillActive is false for it
    // at any time.
    return std::ranges::any_of(merchandises, [](const auto& entry) {
        return entry.second.status != OfferStatus::WasBoughtBySomeone;
    });
}

bool Auction::IsBidActionValid(const AuctionAction& action, const IPlayerProxy& player) const {
    const AuctionMerchandise* merchandise = FindPayableMerchandise(*this, action);
    const Currency& bid = action.currency;
    if (!merchandise || player.WalletLocked().GetCurrencyAmount(bid.type) < bid.amount) return false;
    const Currency& least = merchandise->content.minimumPrice;
    // The bid is measured against the minimum price alone, and an equal amount passes: with a
    // minimum of 100, a bid of 100 is valid even where 150 was bid before.
    if (bid.amount < least.amount) {
        DebugTools::LogError(
            "Player didn't bid the amount requires to be able to bid on {0},"
            " which requires {1} {2} but player bid {3} {4}",
            action.contentId, least.amount, EnumName(least.type), bid.amount, EnumName(bid.type));
        return false;
    }
    return CheckUnsold(*merchandise);
}

bool Auction::IsBuyoutActionValid(const AuctionAction& action, const IPlayerProxy& player) const {
    const AuctionMerchandise* merchandise = FindPayableMerchandise(*this, action);
    if (!merchandise) return false;
    const Currency& offer = action.currency;
    // The wallet is compared with the offer, not with the price; the offer is compared with the
    // price afterwards. With 500 in the wallet and a price of 400, an offer of 600 is refused
    // here, while one of 450 passes both.
    if (const auto funds = player.WalletLocked().GetCurrencyAmount(offer.type); funds < offer.amount) {
        DebugTools::LogRefusal("Player doesn't have enough funds {0} {1} to do a buyout of {2} {1}", funds,
                               EnumName(offer.type), offer.amount);
        return false;
    }
    const Currency& price = merchandise->content.buyoutPrice;
    if (offer.amount < price.amount) {
        DebugTools::LogError(
            "Player didn't have the amount requires to be able to buyout on {0},"
            " which requires {1} {2} but player send {3} {4}",
            action.contentId, price.amount, EnumName(price.type), offer.amount, EnumName(offer.type));
        return false;
    }
    return CheckUnsold(*merchandise);
}

bool Auction::IsPlayerActionSuccessful(const AuctionAction& action) const {
    return action.type == AuctionActionTypes::Bid ? IsBidSuccessful(action) : IsBuyoutSuccessful(action);
}

bool Auction::IsBidSuccessful(const AuctionAction& action) const {
    const auto found = actions.find(action.contentId);
    // Matches by player, currency and timestamp instead of by id, so an action recorded under
    // another id is still found.
    return found != actions.end() && std::ranges::any_of(found->second, [&](const AuctionAction& recorded) {
               return recorded.playerId == action.playerId && recorded.currency == action.currency &&
                      recorded.timestamp == action.timestamp;
           });
}

bool Auction::IsBuyoutSuccessful(const AuctionAction& action) const {
    const auto found = merchandises.find(action.contentId);
    // Both tests are needed: the buyer is also set for the winner of a bid, and the status alone
    // doesn't tell who bought.
    return found != merchandises.end() && found->second.status == OfferStatus::WasBoughtBySomeone &&
           found->second.buyer == action.playerId;
}

const AuctionAction* Auction::HasPlayerBidOnMerchandise(const UniqueId& contentId,
                                                        const std::string& playerId) const {
    const auto found = actions.find(contentId);
    // A merchandise without an entry in the map is an error, while an entry whose list holds no
    // bid of this player gives nullptr. Callers must therefore ask only about ids that have a
    // list. The pointer returned leads into that list.
    if (found == actions.end())
        throw KeyError(Format("Actions of Merchandise with id {0} not found", contentId));
    for (const AuctionAction& action : found->second) {
        if (action.playerId == playerId && action.type == AuctionActionTypes::Bid) return &action;
    }
    return nullptr;
}

std::string Auction::PrintInfo() const {
    std::string text = Format("Id: {0}\nCity: {1}\nStart: {2}\nEnd: {3}\nLast update: {4}", id, cityId,
                              TimeText(auctionStartedTimestamp), TimeText(auctionEndTimestamp),
                              TimeText(auctionLastUpdateTimestamp));
    for (const auto& [contentId, merchandise] : merchandises)
        text += Format("\n{0}: {1}", ToString(merchandise.content), EnumName(merchandise.status));
    // Walks the action lists by their own keys, so actions are printed even for an id that has no
    // merchandise.
    for (const auto& [contentId, list] : actions) {
        text += Format("\nActions on {0}: {1}", contentId, list.size());
        for (const AuctionAction& action : list) text += "\n  " + action.ToString();
    }
    return text;
}

}  // namespace Velmora
