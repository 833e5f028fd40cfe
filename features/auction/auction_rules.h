#pragma once

#include "features/auction/rooms/room_messages.h"

namespace Velmora {

// What a room means for the player.
namespace AuctionRules {

// From the end on, each merchandise with bids has its winner.
Auction DecompileRoomSequence(const std::string& playerId, const IRoomActionSequence& room,
                              std::uint64_t now);

// The settlements that are due and that the room doesn't hold yet.
std::vector<AuctionActionSettlement> SettleAuction(const Auction& auction, const std::string& playerId,
                                                   std::uint64_t now);

}  // namespace AuctionRules

}  // namespace Velmora
