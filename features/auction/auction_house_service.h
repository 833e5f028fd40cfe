/*
 * Declares a message-driven service built around a single slot: Begin fills work and
 * currentRequest, answers are matched against work, and Finish empties the slot and runs what
 * waits in queuedActions. The session maps are split by city and then by room, while auctions is
 * keyed by room alone, so whether a room belongs to the current lobby is asked of FindSession.
 * Timestamps come from Now(), which reads the pausable tracker shared with the clock handlers.
 */
#pragma once

#include <deque>

#include "core/services/service_communicator_behaviour.h"
#include "features/auction/auction_house_service_provider.h"
#include "features/auction/auction_house_time_tracker.h"
#include "features/auction/rooms/room_messages.h"

namespace Velmora {

struct CityLevelAndWealthResponse;
struct GameEntityByIdResponse;
struct PlayerSessionOpen;
struct TransactionResponse;

// The player's side of the auction house (docs/auction.md): keeps the lobby of the current city, checks bids
// before they reach a room, settles what is over, and owns the auction clock.
class AuctionHouseService
    : public ServiceCommunicatorBehaviour<AuctionHouseService, AuctionHouseServiceProvider> {
public:
    static constexpr const char* AUCTION_HOUSE_REWARD_NAME = "Auction House";
    static constexpr const char* AUCTION_SETTINGS_UNIQUE_ID = "AuctionHouse_Auction_Settings";

    void OnUpdate() override;

private:
    using Sessions = OrderedMap<std::string, AuctionSessionData>;  // by room
    using RequestPtr = std::shared_ptr<const RequestMessage>;

    // What it is busy with. Answers that belong to something else have outlived their request, and are dropped.
    enum class Work { Nothing, Lobby, Start, Update, Action, Settlement };

    // OnLeaveAuction strikes wins from the list while this is pending, so don't expect it to stay
    // as it was when the settlement began.
    struct SettleAuctionRequest {
        std::vector<AuctionActionSettlement> actionsToSettle;
        RoomSequencePtr room;  // once it has recorded them
    };

    void SetupCommunicatorCallback() override;
    void Clean() override;
    void OnPlayerSessionOpen(const PlayerSessionOpen& session);
    void OnSettings(const GameEntityByIdResponse& response);
    void OnSessionDataSetup(const AuctionSessionDataSetup& setup);
    void OnGetSessionData(const GetAuctionSessionDataRequest& request);

    // --- one request at a time ---
    template <class Response>
    void OnAnswer(Work belongsTo, void (AuctionHouseService::*handler)(const Response&));
    void Begin(Work begun, const RequestMessage& request);
    void Answer(const RequestMessage& request, OperationStatus status, std::vector<Auction> list = {},
                AuctionOperationResults result = AuctionOperationResults::NotSpecify);
    // Has to end the work whether it went well or not; without it the service would stay taken and
    // later starts would only queue up.
    void Finish(OperationStatus status, std::vector<Auction> list = {});
    void ResumeAndSucceed(std::vector<Auction> list);
    const Auction& Remember(const IRoomActionSequence& room);
    // Both lookups cover the current city only and return null for an unknown room. The pointers
    // lead into the maps, so they are void once the room is cleared there.
    const AuctionSessionData* FindSession(const std::string& roomId);
    const AuctionSessionData* FindCompleted(const std::string& roomId);
    const AuctionSessionData* RequireSession(const RequestMessage& request, const std::string& roomId);
    std::uint64_t Now() const { return timeTracker->GetCurrentTimestamp(); }

    // --- the lobby ---
    void RecallLots();
    void OnLoadSavedAuction(const LoadSavedAuctionRequest& request);
    void OnSavedRooms(const SavedAuctionRoomResponse& response);
    void OnSearchAuction(const SearchAuctionRequest& request);
    void DeleteCurrentSessions();
    void OnRoomsDeleted(const DeleteRoomsResponse&);
    void OnCityLevel(const CityLevelAndWealthResponse& response);
    void OnRoomsFound(const AuctionHouseSearchRoomResponse& response);
    std::vector<Auction> JoinRooms(const AuctionRoomResponse& response);
    void RenewExpiration();
    void TellLots();

    // --- one auction ---
    void OnStartAuction(const AuctionHouseStartAuctionRequest& request);
    // No check is needed first, as the room's own status is passed on as the result.
    void OnStartTimeUpdated(const UpdateStartTimeResponse& response) { Finish(response.status); }
    void OnUpdateAuction(const UpdateAuctionRequest& request);
    void OnRoomUpdated(const AuctionHouseUpdateAuctionResponse& response);
    void OnSendAction(const SendAuctionActionRequest& request);
    bool CheckAction(const std::string& roomId, const AuctionAction& action);
    void OnActionPushed(const AuctionHousePushActionResponse& response);
    void OnLeaveAuction(const LeaveAuction& leave);

    // --- settlement ---
    void CheckSettlement(const Auction& auction);
    void OnActionsSettled(const ActionToSettleResponse& response);
    void OnPaid(const TransactionResponse& response);
    void FinishSettlement();
    void SaveCompletedAuction(const std::string& roomId, bool hasWon);

    // --- the clock ---
    void SetupClockCallbacks();
    void ApplicationStateChanged() override;
    void ResumeFromBackground();
    void OnCountdownCue(const AuctionHouseCountdownCue& cue);
    bool IsPlayerLeading();
    void TryAutoPausing();
    void SendStateChangeMessages(bool isPausing);

    UniqueId cityId;
    // Null until the PlayerProxyResponse comes; RecallLots follows right after it.
    std::shared_ptr<IPlayerProxy> player;
    std::shared_ptr<const AuctionSettingsModule> auctionSettings;
    // The first lists the rooms of the lobby, the second those with a result, won or lost. A room
    // can be in both.
    OrderedMap<std::string, Sessions> currentSessionData, completedSessionData;  // by city
    OrderedMap<std::string, std::uint64_t> auctionExpirationTimestamps;          // likewise
    // Clearing a city's sessions leaves its rooms in here until Clean, so an entry alone doesn't
    // prove that a room is in the lobby.
    OrderedMap<std::string, Auction> auctions;
    bool isOffering = false;

    Work work = Work::Nothing;
    RequestPtr currentRequest;  // to be answered at the end of the work
    std::optional<SettleAuctionRequest> currentSettleAuctionRequest;
    // Each entry calls its handler again with the kept request, so the checks are made anew when
    // its turn comes.
    std::deque<std::function<void()>> queuedActions;

    const std::shared_ptr<AuctionHouseTimeTracker> timeTracker = std::make_shared<AuctionHouseTimeTracker>();
    // Empty means that a rival's lead pauses the auction at once, without waiting for a cue.
    std::string autoPauseCue;
    UniqueId autoPauseTutorial;
    // Keeps InBackground set after a pause of the application, until the new time arrives or the
    // wait runs out.
    bool isWaitingForTimeChange = false;
    double secondsWaitedForTime = 0;
};

}  // namespace Velmora
