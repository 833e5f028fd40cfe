/*
 * Registers the four provider components of the auction feature, for the auction house and for its
 * rooms, in one call.
 */
#include "features/auction/auction_house_data_service_provider.h"
#include "features/auction/auction_house_service.h"
#include "features/auction/rooms/local_room_provider.h"
#include "features/auction/rooms/room_database_service_provider.h"

namespace Velmora {

void RegisterFeaturesAuctionComponents() {
    RegisterComponents<LocalAuctionHouseServiceProvider, AuctionHouseDataServiceProvider, LocalRoomProvider,
                       RoomDatabaseServiceProvider>();
}

}  // namespace Velmora
