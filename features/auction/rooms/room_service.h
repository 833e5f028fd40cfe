/*
 * Declares the service that routes room requests and the interface its providers implement. The
 * service hands a provider a callback with each request; calling it fills in and sends the
 * response. Until then the service turns further requests away, so a provider that never calls
 * back blocks it until the loading context changes.
 */
#pragma once

#include "core/services/provider_communicator_behaviour.h"
#include "core/services/service_communicator_behaviour.h"
#include "features/auction/rooms/room_messages.h"

namespace Velmora {

class RoomProviderMatchingParameterModule;
class RoomService;
struct GameEntityByIdResponse;
struct PlayerSessionOpen;

// Owns rooms. It may call back at once or later; with nullptr when it doesn't know the room.
class RoomServiceProvider
    : public ProviderFor<RoomService, RoomServiceProvider, ProviderCommunicatorBehaviour> {
public:
    using RoomsFound = std::function<void(std::vector<RoomSequencePtr>)>;
    using RoomFound = std::function<void(RoomSequencePtr)>;

    virtual std::string Id() const = 0;
    // The callback takes a list, and an empty one is reported as a success.
    virtual void GetLoadedRooms(const UniqueId& cityId, RoomsFound done) = 0;
    virtual void GetRoom(const AuctionHousePlayerStats& stats, const UniqueId& cityId, RoomsFound done) = 0;
    virtual void PushAction(const std::string& roomId, std::uint64_t timestamp, const AuctionAction& action,
                            RoomFound done) = 0;
    // The settlements are passed by reference, so a provider that finishes later should copy what
    // it still needs.
    virtual void SettleActions(const std::string& roomId, std::uint64_t timestamp,
                               const std::string& playerId,
                               const std::vector<AuctionActionSettlement>& settlements, RoomFound done) = 0;
    virtual void UpdateRoom(const std::string& roomId, std::uint64_t timestamp, RoomFound done) = 0;
    virtual void UpdateStartTime(const std::string& roomId, std::uint64_t timestamp, RoomFound done) = 0;
    virtual void ResetRoom(const std::string& roomId) = 0;
    // done takes no result, so a provider can't report through it that a room was not deleted.
    virtual void DeleteRooms(const std::vector<std::string>& roomIds, std::function<void()> done) = 0;
    virtual void OnGameLoadingFinishedNotice(const GameLoadingFinishedNotice&) {}
};

// Hands the requests of the room protocol to the right provider, one at a time.
class RoomService : public ServiceCommunicatorBehaviour<RoomService, RoomServiceProvider> {
public:
    static constexpr const char* ROOM_SERVICE_SETTINGS_UNIQUE_ID = "AuctionHouse_RoomService_Settings";
    // Some valid provider must return exactly this from Id(), or DefaultProvider throws.
    static constexpr const char* DEFAULT_PROVIDER_ID = "Local";

private:
    void SetupCommunicatorCallback() override;
    void OnPlayerSessionOpen(const PlayerSessionOpen& session);
    void OnSettings(const GameEntityByIdResponse& response);

    // Defined in the source file, so it can be instantiated only there.
    template <class Request, class Serve>
    void OnRoomRequest(const char* awaited, Serve serve);
    // Both makers of callbacks capture currentRequest, so they must be called while the request
    // being served is set.
    RoomServiceProvider::RoomsFound AnswerWithRooms();
    RoomServiceProvider::RoomFound AnswerWithRoom(const char* failure);
    void Answer(OperationStatus status, std::vector<RoomSequencePtr> rooms = {});

    RoomServiceProvider* FindProvider(const std::string& id) const;
    RoomServiceProvider& ProviderWithId(const std::string& id) const;
    RoomServiceProvider& DefaultProvider() const;
    RoomServiceProvider& MatchedProvider(const AuctionHousePlayerStats& stats) const;

    // Null until the settings entity arrives; new rooms come from the default provider until then.
    std::shared_ptr<const RoomProviderMatchingParameterModule> roomProviderMatchingParameterModule;
    // Null when the service is free to take a request.
    std::shared_ptr<const RequestMessage> currentRequest;
};

}  // namespace Velmora
