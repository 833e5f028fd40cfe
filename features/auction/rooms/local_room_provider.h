/*
 * Adapts the daemon to the callback interface of the room service. Room lookups pass their
 * callback on to the daemon, which may answer later, whereas the other calls run the daemon at
 * once and invoke the callback before they return. The provider owns the daemon and drives it:
 * settings start it, each update lets it process messages, and destruction cleans up its
 * communicator.
 */
#pragma once

#include "features/auction/rooms/local_room_daemon.h"
#include "features/auction/rooms/room_service.h"
#include "messages/entities.h"

namespace Velmora {

// Runs the rooms on the device, with a daemon.
class LocalRoomProvider final : public RoomServiceProvider {
public:
    static constexpr const char* ROOM_CONTENT_UNIQUE_ID = "AuctionHouse_RoomContent_Local";
    static constexpr const char* AUCTION_BOT_ID = "AuctionHouse_Bot";

    const LocalRoomDaemon& Daemon() const { return daemon; }

    std::string Id() const override { return RoomService::DEFAULT_PROVIDER_ID; }
    int Priority() const override { return 50; }
    void GetLoadedRooms(const UniqueId& cityId, RoomsFound done) override {
        daemon.GetLoadedRooms(cityId, std::move(done));
    }
    void GetRoom(const AuctionHousePlayerStats& stats, const UniqueId& cityId, RoomsFound done) override {
        daemon.GetRoom(stats, cityId, std::move(done));
    }
    // The callback gets nullptr when the room is unknown, so callers have to check the room before
    // they use it.
    void PushAction(const std::string& roomId, std::uint64_t timestamp, const AuctionAction& action,
                    RoomFound done) override {
        done(daemon.PushAction(roomId, timestamp, action));
    }
    // The timestamp is left unnamed because the daemon does not take one; the times come from the
    // settlements.
    void SettleActions(const std::string& roomId, std::uint64_t, const std::string& playerId,
                       const std::vector<AuctionActionSettlement>& settlements, RoomFound done) override {
        done(daemon.SettleActions(roomId, playerId, settlements));
    }
    void UpdateRoom(const std::string& roomId, std::uint64_t timestamp, RoomFound done) override {
        done(daemon.UpdateRoom(roomId, timestamp));
    }
    void UpdateStartTime(const std::string& roomId, std::uint64_t timestamp, RoomFound done) override {
        done(daemon.UpdateStartTime(roomId, timestamp));
    }
    void ResetRoom(const std::string& roomId) override { daemon.ResetRooms(roomId); }
    void DeleteRooms(const std::vector<std::string>& roomIds, std::function<void()> done) override {
        daemon.DeleteRooms(roomIds);
        done();
    }
    void OnGameLoadingFinishedNotice(const GameLoadingFinishedNotice&) override;

    void OnUpdate() override { daemon.Update(); }
    // The daemon is a message owner in its own right, so its cleanup has to be passed on from
    // here.
    void OnDestroyed() override { daemon.CommunicatorCleanUp(); }
    static void Describe(Description& provider);

private:
    void SetupCommunicatorCallback() override { On(&LocalRoomProvider::OnSettings); }
    void OnSettings(const GameEntityByIdResponse& response);

    Ref<RoomDatabaseServiceProvider> databaseProvider;
    LocalRoomDaemon daemon;
    // Stops both a second request for the settings and a second start.
    bool hasDaemonStarted = false;
};

}  // namespace Velmora
