/*
 * Creates the two services early, then builds an inventory for each city and the player when a
 * session first opens. Loading is reported as started at that point and as finished when an entity
 * response arrives.
 */
#include "simulation/player/player_bootstrap.h"

#include "core/actions/game_action_message.h"
#include "core/ids/consts_filter.h"
#include "messages/entities.h"
#include "simulation/cards/card_inventory_service.h"
#include "simulation/player/player_service.h"

namespace Velmora {

void PlayerBootstrap::OnCreated() {
    // They have to hear requests long before their providers exist.
    PlayerService::Instance();
    CardInventoryService::Instance();
}

void PlayerBootstrap::SetupCommunicatorCallback() {
    On(&PlayerBootstrap::OnPlayerSessionOpen);
    On<GameEntityByIdResponse>(
        [] { TaskLoadingMessage::SendStatusUpdate<PlayerBootstrap>(LoadingTrackingStatus::Finished); });
    On<GameLoadingFinishedNotice>([this] { GameActionMessage::Broadcast<Tags::GameStart>(Communicator()); });
}

void PlayerBootstrap::OnPlayerSessionOpen(const PlayerSessionOpen& session) {
    // A session opens again when the player travels, but this must run once:
    // PlayerService::OnRegister throws when a second player is registered.
    if (std::exchange(playerSessionOpened, true)) return;
    TaskLoadingMessage::SendStatusUpdate<PlayerBootstrap>(LoadingTrackingStatus::StartedLoading);

    for (const UniqueId& city : ConstsFilter::Cities) {
        // The city is copied before a tag is added, because the loop's id is const and is compared
        // untagged below.
        const std::vector filters = {CardData(UniqueId(city).AddTag(Tags::Building)),
                                     CardData(UniqueId(city).AddTag(Tags::Property))};
        std::make_shared<Inventory>(city, filters)->Startup();
        if (city == session.context) Send(ActivateInventory{.cityId = city});
    }
    // Once they are built, the conditions for travelling are watched.
    Send(RequestEntities({ConstsFilter::TravelAvailable}, TagMatchResultType::MatchFull));
    std::make_shared<Player>(session.playerId, session.name, session.picture)->Startup();
}

}  // namespace Velmora
