#include "app/player/errands.h"
#include "app/player/hands.h"
#include "app/player/observe.h"
#include "features/auction/screen/bidding_state.h"
#include "features/auction/screen/follow_up_price.h"
#include "features/auction/screen/lobby_state.h"
#include "simulation/modules/cards/card_module.h"
#include "simulation/modules/missions/mission_objective.h"

namespace Velmora {

namespace {

constexpr double LongestAuction = 180;
constexpr int UsualRaise = 3;  // bids tend to end below so many times the first

bool MissionWantsAuction() {
    const MissionObjective* const upgrade = Observe::OpenObjective("UpgradeToLevel");
    return Observe::OpenObjective("WinAuction") ||
           (upgrade && Observe::HasTag(upgrade->TargetGoal(), Tags::Property));
}

std::uint64_t ExpectedCost(const AuctionHouseLobbySlot& offer) {
    return UsualRaise * offer.MinBid() + FollowUpPriceOf(*offer.Card(), nullptr);
}

Ref<AuctionHouseLobbySlot> CheapestOffer() {
    auto offers = Application::Current().GetWorld().FindAll<AuctionHouseLobbySlot>();
    std::erase_if(offers, [](const auto& offer) { return !offer->IsOpen(); });
    if (offers.empty()) return nullptr;
    return std::ranges::min(offers, {}, [](const auto& offer) { return ExpectedCost(*offer); });
}

}  // namespace

// Only for a mission: an auction takes a minute, and adds little wealth.
bool BidAtAuction(PlayerHands& hands) {
    if (!MissionWantsAuction() || !hands.Tap(Observe::OnHud("Tiles/Auction"))) return false;
    const auto isAt = [](const char* state) { return [state] { return Observe::Word("auction") == state; }; };
    if (!hands.WaitUntil(isAt("Lobby"), 10)) return false;
    hands.Wait(1);
    const Ref<AuctionHouseLobbySlot> offer = CheapestOffer();
    if (!offer || ExpectedCost(*offer) > Observe::Number("coins")) return false;
    hands.Tap(Format("{{ id: {0} }}", UniqueId(offer->Card()->ContentId()).AddTag(Tags::MenuAuction)));
    if (!hands.WaitUntil(isAt("Bidding"), 15)) return false;

    const auto bidding = Observe::First<AuctionHouseBiddingStateComponent>();
    for (const double end = hands.robot.Time() + LongestAuction;
         isAt("Bidding")() && hands.robot.Time() < end;) {
        if (bidding->CanBid() && bidding->BidAmount() <= Observe::Number("coins"))
            hands.Tap(bidding->Object().Find("Bid"));
        hands.Wait(1);
    }
    return true;
}

}  // namespace Velmora
