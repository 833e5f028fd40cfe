/*
 * Starts the daemon from game settings. When loading finishes, the two settings entities are
 * requested, and their response is unpacked into modules and passed to the daemon together with
 * the database provider.
 */
#include "features/auction/rooms/local_room_provider.h"

#include "features/auction/rooms/room_database_service_provider.h"
#include "messages/entities.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {
namespace {

template <class T>
std::shared_ptr<const T> ModuleOf(const GameEntityByIdResponse& response, const char* id) {
    const auto entity = std::ranges::find(response.content, UniqueId(id), &GameEntity::ContentId);
    if (entity == response.content.end()) throw KeyError(Format("Could not found entity {0}", id));
    // The pointer shares ownership of the whole entity but points at its module, so holding the
    // module keeps the entity alive.
    return {*entity, &(*entity)->template Require<T>()};
}

}  // namespace

void LocalRoomProvider::Describe(Description& provider) {
    provider.Add<&LocalRoomProvider::databaseProvider>();
}

// Settings that were missing are asked for again after the next loading.
void LocalRoomProvider::OnGameLoadingFinishedNotice(const GameLoadingFinishedNotice&) {
    if (!hasDaemonStarted)
        Send(RequestEntities({UniqueId(ROOM_CONTENT_UNIQUE_ID), UniqueId(AUCTION_BOT_ID)}));
}

// A response that arrives after the start is ignored. The flag is set last, so a missing entity,
// which throws, leaves it false and the next loading asks again.
void LocalRoomProvider::OnSettings(const GameEntityByIdResponse& response) {
    if (hasDaemonStarted) return;
    daemon.Start(ModuleOf<RoomContentParameterModule>(response, ROOM_CONTENT_UNIQUE_ID),
                 *ModuleOf<AuctionBotModule>(response, AUCTION_BOT_ID), *databaseProvider);
    hasDaemonStarted = true;
}

}  // namespace Velmora
