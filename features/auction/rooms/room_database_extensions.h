#pragma once

#include "features/auction/rooms/room.h"
#include "schema/save/auction_house/room_database.h"

namespace Velmora {

using RoomAiBehaviours = OrderedMap<UniqueId, RoomAiBehaviour>;

// Between rooms and the record that keeps them. Bids that bots make after a room was added aren't stored.
namespace RoomDatabaseExtensions {

void PushRoom(RoomDatabase& database, Room& room);
void DeleteRoom(RoomDatabase& database, std::string roomId);
void SaveAction(RoomDatabase& database, const Room& room, const AuctionAction& action);
void SaveSettledAction(RoomDatabase& database, const Room& room, const std::string& participantId,
                       const std::vector<AuctionActionSettlement>& settlements);

// Rooms that can't be rebuilt are deleted from the record, with a warning.
OrderedMap<std::string, RoomPtr> LoadRooms(RoomDatabase& database, const RoomAiBehaviours& behaviours);

}  // namespace RoomDatabaseExtensions

}  // namespace Velmora
