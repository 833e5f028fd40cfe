/*
 * Bids for a lot at the auction house by touching the screen as a player would. BidAtAuction first
 * decides whether a visit is worthwhile, opens the lobby from the HUD, lets BestOffer weigh the
 * open lots, and then keeps bidding until the auction ends or its time runs out. Coins are
 * compared twice: with the expected cost before an offer is chosen, and with the actual bid before
 * a tap.
 */
#include "app/player/errands.h"
#include "app/player/hands.h"
#include "app/player/observe.h"
#include "features/auction/screen/bidding_state.h"
#include "features/auction/screen/follow_up_price.h"
#include "features/auction/screen/lobby_state.h"
#include "simulation/city/simulation_property.h"
#include "simulation/modules/missions/mission_objective.h"
#include "world/city/world_city.h"
#include "world/city/world_property.h"

namespace Velmora {

namespace {

constexpr double LongestAuction = 180;
constexpr double Night = 8, NightsToPayOff = 3;  // hours
constexpr std::uint64_t FirstLevelToBid = 6;     // until then the coins are needed for buildings
constexpr int UsualRaise = 3;                    // bids tend to end below so many times the first

bool MissionWantsAuction() {
    const auto isAboutLots = [](std::string_view verb) {
        const MissionObjective* const upgrade = Observe::OpenObjective(verb);
        return upgrade && upgrade->TargetGoal().Is(Tags::Property);
    };
    return Observe::OpenObjective("WinAuction") || isAboutLots("Upgrade") || isAboutLots("UpgradeToLevel");
}

std::uint64_t ExpectedCost(const AuctionHouseLobbySlot& offer) {
    // A first bid of 100 and a follow-up price of 500 make 3 * 100 + 500 = 800.
    return UsualRaise * offer.MinBid() + FollowUpPriceOf(*offer.Card(), nullptr);
}

// Each level lets a lot hold another hour of rent, which is of use until it holds that of a night.
double GainOf(const AuctionHouseLobbySlot& offer) {
    const Ref<WorldProperty> lot = Observe::City().FindProperty(offer.Card()->ContentId());
    const bool overflows = lot->LayerBelow()->GetRentProductionTimeSpan() < Night;
    return overflows ? NightsToPayOff * lot->LayerBelow()->CalculateProduction() : 0;
}

Ref<AuctionHouseLobbySlot> BestOffer() {
    auto offers = Application::Current().GetWorld().FindAll<AuctionHouseLobbySlot>();
    // GainOf returns a double, so a cost above the gain gives a negative profit instead of
    // wrapping around as unsigned numbers would.
    const auto profit = [](const auto& offer) { return GainOf(*offer) - ExpectedCost(*offer); };
    std::erase_if(offers, [&](const auto& offer) {
        // A loss is accepted for the sake of a mission, but an unaffordable offer is not.
        return !offer->IsOpen() || ExpectedCost(*offer) > Observe::Number("coins") ||
               (profit(offer) < 0 && !MissionWantsAuction());
    });
    return offers.empty() ? nullptr : std::ranges::max(offers, {}, profit);
}

}  // namespace

// One auction a sitting, since each takes about a minute.
bool BidAtAuction(PlayerHands& hands) {
    const bool isWorthALook = MissionWantsAuction() || (Observe::OnHud("Tiles/Auction/Badge") &&
                                                        Observe::Number("city level") >= FirstLevelToBid);
    if (!isWorthALook || !hands.Tap(Observe::OnHud("Tiles/Auction"))) return false;
    const auto isAt = [](const char* state) { return [state] { return Observe::Word("auction") == state; }; };
    if (!hands.WaitUntil(isAt("Lobby"), 10)) return false;
    hands.Wait(1);
    const Ref<AuctionHouseLobbySlot> offer = BestOffer();
    // The lobby is left open here; the caller's next look at the screen deals with it.
    if (!offer) return false;
    hands.TapId(UniqueId(offer->Card()->ContentId()).AddTag(Tags::MenuAuction));
    if (!hands.WaitUntil(isAt("Bidding"), 15)) return false;

    const auto bidding = Observe::First<AuctionHouseBiddingStateComponent>();
    // The state is tested before bidding is used, since the auction may have ended during the
    // wait.
    for (const double end = hands.robot.Time() + LongestAuction;
         isAt("Bidding")() && hands.robot.Time() < end;) {
        if (bidding->CanBid() && bidding->BidAmount() <= Observe::Number("coins"))
            hands.Tap(bidding->Object().Find("Bid"));
        hands.Wait(1);
    }
    // False tells the callers not to repeat the errand right away, won or lost.
    return false;
}

}  // namespace Velmora
