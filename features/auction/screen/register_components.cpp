/*
 * Makes the auction screen's components known to the engine and offers two values about the open
 * auction to the robot words. The values are functions, not snapshots: each reading looks for the
 * view again and asks it for its present state.
 */
#include "engine/base/enum.h"
#include "engine/robot/robot_words.h"
#include "engine/scene/world.h"
#include "features/auction/screen/auction_house_view.h"
#include "features/auction/screen/bidding_state.h"
#include "features/auction/screen/lobby_state.h"
#include "features/auction/screen/reward_state.h"
#include "features/auction/screen/welcome_state.h"
#include "messages/player.h"

namespace Velmora {
namespace {

// Read gets the view only if it exists and is open; otherwise the value is "none". So a reader
// needs no null check, and no reference to a view is kept between readings.
template <class Read>
void AddAuctionValue(const char* name, Read read) {
    RobotWords::AddValue(name, [read]() -> RobotValue {
        const auto view = Application::Current().GetWorld().FindFirst<AuctionHouseView>();
        return view && view->IsOpen() ? RobotValue(read(*view)) : RobotValue("none");
    });
}

}  // namespace

void RegisterFeaturesAuctionScreenComponents() {
    RegisterComponents<AuctionHouseView, AuctionHouseBehaviourHandler, AuctionHouseLoadingStateComponent,
                       AuctionHouseLobbyStateComponent, AuctionHouseWelcomeStateComponent,
                       AuctionHouseBiddingStateComponent, AuctionHouseRewardStateComponent>();
    // The parts used inside the states are registered like the states themselves.
    RegisterComponents<AuctionHouseLobbySlot, AuctionHouseBiddingSlot, AuctionHouseRewardSlot,
                       AuctionHouseSpeechBubble, AuctionHouseResourceHudWidget, BiddingHandWidget,
                       AuctionHouseBiddingHandController, AuctionHouseHighBidComponent,
                       AuctionHouseMarketPriceComponent, AuctionHouseBidPress, AuctionHouseFollowUpPrice,
                       AuctionCharacterController, AuctionCharacterSound>();

    AddAuctionValue("auction", [](const AuctionHouseView& view) { return EnumName(view.CurrentState()); });
    AddAuctionValue("highest bidder", [](const AuctionHouseView& view) -> std::string {
        const std::string& id = view.Components().handler->HighestBidderId();
        // Gives a role instead of the id: an empty id means no bid has come in, the player's own
        // id gives "player", and any other gives "rival".
        return id.empty() ? "nobody" : id == view.Components().player->PlayerId() ? "player" : "rival";
    });
}

}  // namespace Velmora
