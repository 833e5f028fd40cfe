/*
 * Declares the object that holds the device's auction rooms in memory beside the database record
 * they are stored in. Start hands it the content parameters, the bot settings and the database
 * provider. Requests for rooms answer through a callback and can wait in a queue, while changes to
 * a single room return that room directly. Its messages are processed in Update, so the owner has
 * to keep calling that for waiting requests to move on.
 */
#pragma once

#include <deque>

#include "core/messaging/message_owner.h"
#include "features/auction/rooms/room_database_extensions.h"
#include "simulation/modules/auction/auction_settings_modules.h"

namespace Velmora {

class RoomDatabaseServiceProvider;
struct EntityInInventoryResponse;
struct GameEntityByIdResponse;

// The room server on the device: makes rooms, runs them and keeps them saved.
class LocalRoomDaemon : public Tracked, public MessageOwner {
public:
    enum class Status { NotReady, LoadingDatabase, CreatingRoom, Ready };
    enum class CreationBehaviour { OneRoomForAll, OneRoomPerContent };
    using RoomsFound = std::function<void(std::vector<RoomSequencePtr>)>;

    void Start(std::shared_ptr<const RoomContentParameterModule> content, const AuctionBotModule& bots,
               RoomDatabaseServiceProvider& records);
    void Update() { ProcessMessages(); }
    std::string OwnerName() const override { return "LocalRoomDaemon"; }

    // These two wait until the daemon is ready.
    void GetLoadedRooms(const UniqueId& cityId, RoomsFound done);
    // LocalRoomProvider passes no creation behaviour, so its requests run with OneRoomPerContent.
    void GetRoom(const AuctionHousePlayerStats& stats, const UniqueId& cityId, RoomsFound done,
                 CreationBehaviour creation = CreationBehaviour::OneRoomPerContent);

    // These return nullptr for an unknown room.
    RoomPtr PushAction(const std::string& roomId, std::uint64_t timestamp, const AuctionAction& action);
    // Takes no timestamp of its own, because each settlement carries one.
    RoomPtr SettleActions(const std::string& roomId, const std::string& participantId,
                          const std::vector<AuctionActionSettlement>& settlements);
    RoomPtr UpdateRoom(const std::string& roomId, std::uint64_t timestamp);
    RoomPtr UpdateStartTime(const std::string& roomId, std::uint64_t timestamp);

    void ResetRooms(const std::string& roomId);
    void DeleteRooms(const std::vector<std::string>& roomIds);

    Status CurrentStatus() const { return currentStatus; }
    // The map is read-only but the rooms in it are not: each value is a shared pointer to a
    // mutable Room.
    const OrderedMap<std::string, RoomPtr>& Rooms() const { return rooms; }

private:
    struct RoomRequest {
        std::optional<CreationBehaviour> creationBehaviour;  // none: the rooms that are held
        AuctionHousePlayerStats stats;
        UniqueId cityId;
        RoomsFound onRoomFound;
        std::vector<AuctionContent> contents;
        TableRow<RoomContentParameterData> parameter;
    };

    void OnBehaviours(const GameEntityByIdResponse& response);
    void OnDatabaseLoaded(const RoomDatabase& record);
    void ServeNextRequest();
    void OnProperties(const EntityInInventoryResponse& response);
    void FindHeldRooms(const EntityInInventoryResponse& properties);
    void ChooseMerchandises(const EntityInInventoryResponse& properties);
    void OnCreationSlot(const AuctionCreationSlotTimestampsResponse& slot);
    void OnResetSlot(const AuctionResetSlotTimestampsResponse& slot);
    RoomPtr CreateRoom(std::vector<AuctionContent> contents, const AuctionScheduleTime& slot);
    void OpenRoom(Room& room, const AuctionScheduleTime& slot);
    void FinishRequest(std::vector<RoomSequencePtr> found);
    RoomPtr FindRoom(const std::string& roomId) const;
    void Save();

    // Shared, so the settings stay alive as long as the daemon holds them; the bot settings are
    // only lent to Start by reference.
    std::shared_ptr<const RoomContentParameterModule> roomContentParameter;
    std::vector<std::string> botPictures;
    RoomAiBehaviours aiBehaviours;
    Ref<RoomDatabaseServiceProvider> databaseProvider;
    // The stored form of the rooms. A change to a Room does not reach it by itself; the
    // RoomDatabaseExtensions functions copy it over.
    RoomDatabase database;
    OrderedMap<std::string, RoomPtr> rooms;

    Status currentStatus = Status::NotReady;
    std::deque<RoomRequest> queuedRequests;
    // Holds one request at most; empty means that none is being served.
    std::optional<RoomRequest> currentRequest;
    std::deque<RoomPtr> roomsBeingReset;
};

}  // namespace Velmora
