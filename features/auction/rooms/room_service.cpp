/*
 * Takes each room request, picks the provider that must serve it and sends the provider's result
 * back as the response of that request. The pending request sits in currentRequest, which admits
 * one at a time and also tells a late callback whether its answer is still wanted. Requests about
 * a known room go to the provider named in them, saved rooms and resets go to the default one, and
 * new rooms go to the provider matched to the player's stats.
 */
#include "features/auction/rooms/room_service.h"

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "messages/entities.h"
#include "messages/player.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/auction/auction_settings_modules.h"

namespace Velmora {

template <class Request, class Serve>
void RoomService::OnRoomRequest(const char* awaited, Serve serve) {
    On<Request>([this, awaited, serve](const Request& request) {
        // A request that comes while another is pending is logged and gets no response; the
        // pending one goes on undisturbed.
        if (currentRequest) return DebugTools::LogError("You are already waiting for {0}", awaited);
        // Must be set before serve runs: the callbacks made there copy currentRequest, and a
        // provider may call them at once.
        currentRequest = Keep(request);
        // A throw, such as the KeyError for an unknown provider id, ends up as a Failed answer,
        // which also frees the slot for the next request.
        if (!Guard("a request to an auction room", [&] { serve(request); })) Answer(OperationStatus::Failed);
    });
}

void RoomService::SetupCommunicatorCallback() {
    On(&RoomService::OnPlayerSessionOpen);
    On(&RoomService::OnSettings);
    On<GameLoadingFinishedNotice>([this](const GameLoadingFinishedNotice& notice) {
        if (auto* provider = GetFirstValidProvider()) provider->OnGameLoadingFinishedNotice(notice);
    });
    // Callbacks still held by a provider find that their request is no longer the current one and
    // do nothing.
    On<GameLoadingChangeContextNotice>([this] { currentRequest = nullptr; });
    // Doesn't take the request slot, so a reset also works while a request is pending.
    On<ResetAuctionRoom>(
        [this](const ResetAuctionRoom& reset) { DefaultProvider().ResetRoom(reset.auction.id); });

    OnRoomRequest<SavedAuctionRoomRequest>("saved rooms", [this](const auto& request) {
        DefaultProvider().GetLoadedRooms(request.cityId, AnswerWithRooms());
    });
    OnRoomRequest<AuctionRoomRequest>("a room", [this](const auto& request) {
        MatchedProvider(request.stats).GetRoom(request.stats, request.cityId, AnswerWithRooms());
    });
    OnRoomRequest<PushActionRoomRequest>("a push action", [this](const auto& request) {
        ProviderWithId(request.sessionData.providerId)
            .PushAction(request.sessionData.roomId, request.timestamp, request.actionTargeted,
                        AnswerWithRoom("Could not push the action of the player"));
    });
    OnRoomRequest<UpdateRoomRequest>("an update room", [this](const auto& request) {
        ProviderWithId(request.sessionData.providerId)
            .UpdateRoom(request.sessionData.roomId, request.timestamp,
                        AnswerWithRoom("Could not the room of the player"));
    });
    OnRoomRequest<UpdateStartTimeRequest>("an update start tune", [this](const auto& request) {
        ProviderWithId(request.sessionData.providerId)
            .UpdateStartTime(request.sessionData.roomId, request.timestamp,
                             AnswerWithRoom("Could not get the room of the player"));
    });
    OnRoomRequest<ActionToSettleRequest>("a solve action request", [this](const auto& request) {
        ProviderWithId(request.sessionData.providerId)
            .SettleActions(request.sessionData.roomId, request.timestamp, request.playerId, request.actions,
                           AnswerWithRoom("Could not solve the actions of the player"));
    });
    OnRoomRequest<DeleteRoomsRequest>("a deletion", [this](const auto& request) {
        // The provider's callback carries no rooms, so the answer is a success with an empty list.
        ProviderWithId(request.providerId).DeleteRooms(request.rooms, [answer = AnswerWithRooms()] {
            answer({});
        });
    });
}

void RoomService::OnPlayerSessionOpen(const PlayerSessionOpen& session) {
    // Once the settings are there, later sessions don't ask for them again.
    if (!roomProviderMatchingParameterModule && session.context.Is(Tags::CityName))
        Send(RequestEntities({UniqueId(ROOM_SERVICE_SETTINGS_UNIQUE_ID)}));
}

void RoomService::OnSettings(const GameEntityByIdResponse& response) {
    if (response.content.empty()) throw StateError("RoomServiceSetting entity is null");
    const GameEntityPtr& entity = response.content.front();
    // The pointer refers to the module but shares ownership of the entity, which keeps the module
    // alive as long as the service holds it.
    roomProviderMatchingParameterModule = {entity, &entity->Require<RoomProviderMatchingParameterModule>()};
}

// --- answers ---

RoomServiceProvider::RoomsFound RoomService::AnswerWithRooms() {
    // The request may have been dropped by then, with a change of city.
    return [service = Ref(this), request = currentRequest](std::vector<RoomSequencePtr> rooms) {
        if (service && service->currentRequest == request)
            service->Answer(OperationStatus::Succeeded, std::move(rooms));
    };
}

RoomServiceProvider::RoomFound RoomService::AnswerWithRoom(const char* failure) {
    return [service = Ref(this), request = currentRequest, failure](RoomSequencePtr room) {
        // This also drops a second call for the same request, since the first one has cleared
        // currentRequest.
        if (!service || service->currentRequest != request) return;
        if (room) return service->Answer(OperationStatus::Succeeded, {room});
        DebugTools::LogError("Room sequence is null. {0}", failure);
        service->Answer(OperationStatus::Failed);
    };
}

void RoomService::Answer(OperationStatus status, std::vector<RoomSequencePtr> rooms) {
    // Cleared before sending, so that a receiver can make its next request straight from the
    // response.
    const auto request = std::exchange(currentRequest, nullptr);
    if (!request) return;
    // The cast relies on OnRoomRequest being used only with requests whose response derives from
    // AuctionRoomResponse.
    const auto response = std::static_pointer_cast<AuctionRoomResponse>(request->GetResponse());
    response->status = status;
    response->rooms = std::move(rooms);
    Send(response);
}

// --- providers ---

RoomServiceProvider* RoomService::FindProvider(const std::string& id) const {
    for (RoomServiceProvider& provider : GetAllValidProviders()) {
        if (provider.Id() == id) return &provider;
    }
    return nullptr;
}

// For requests on an existing room there is no fallback: another provider wouldn't own that room,
// so an unknown id throws.
RoomServiceProvider& RoomService::ProviderWithId(const std::string& id) const {
    if (RoomServiceProvider* provider = FindProvider(id)) return *provider;
    throw KeyError("Could not find a provider with Id " + id);
}

RoomServiceProvider& RoomService::DefaultProvider() const {
    if (RoomServiceProvider* provider = FindProvider(DEFAULT_PROVIDER_ID)) return *provider;
    throw StateError("Could not found the default provider with id Local");
}

RoomServiceProvider& RoomService::MatchedProvider(const AuctionHousePlayerStats& stats) const {
    // New rooms can come from any provider, so missing settings, no row for the level and score,
    // or a row naming an absent provider all lead to the default one.
    if (!roomProviderMatchingParameterModule) return DefaultProvider();
    if (const auto row =
            roomProviderMatchingParameterModule->TryFindParameter(stats.level, stats.engagementScore)) {
        if (RoomServiceProvider* provider = FindProvider(row->providerId)) return *provider;
        DebugTools::LogError("Could not found a provider with id {0}. Fallback to default provider instead",
                             row->providerId);
    }
    return DefaultProvider();
}

}  // namespace Velmora
