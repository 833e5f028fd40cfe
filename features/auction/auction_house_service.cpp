/*
 * Runs the auction house as a chain of messages: a request takes the service, answers from the
 * rooms move it on, and Finish replies and lets queued requests in. The field work says what is
 * under way, so that OnAnswer can drop answers to work that has ended. Room states come in through
 * Remember, and JoinRooms adds the session that later lookups depend on. The city, the saved
 * sessions and the player arrive during loading, and RecallLots then starts the first lookup.
 */
#include "features/auction/auction_house_service.h"

#include "core/ids/unique_id.h"
#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "features/auction/auction_rules.h"
#include "messages/city_levels.h"
#include "messages/entities.h"
#include "messages/player.h"
#include "messages/rewards.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/auction/auction_settings_modules.h"

namespace Velmora {

// One that can't be handled fails the request, since the service would stay busy for good.
template <class Response>
void AuctionHouseService::OnAnswer(Work belongsTo, void (AuctionHouseService::*handler)(const Response&)) {
    // The kind of work is compared when the answer comes. If a bid has replaced an update
    // meanwhile, work is Action and the update's answer ends here.
    On<Response>([this, belongsTo, handler](const Response& response) {
        if (work != belongsTo) return;
        if (!Guard("an answer to the auction house", [&] { (this->*handler)(response); }))
            Finish(OperationStatus::Failed);
    });
}

void AuctionHouseService::SetupCommunicatorCallback() {
    using Self = AuctionHouseService;
    On(&Self::OnPlayerSessionOpen);
    On(&Self::OnSettings);
    On<GameLoadingFinishedNotice>([this] { Send(PlayerProxyRequest{}); });
    On<PlayerProxyResponse>([this](const PlayerProxyResponse& response) {
        // The player is stored first, because the rooms that RecallLots asks for are read with the
        // player's id in Remember.
        player = response.playerProxy;
        RecallLots();
    });
    On<GameLoadingChangeContextNotice>(&Self::Clean);
    On(&Self::OnSessionDataSetup);
    On(&Self::OnGetSessionData);
    On<AuctionHouseSettingsRequest>(
        [this](const auto& request) { Reply(request, {.auctionHouseSettings = auctionSettings}); });
    SetupClockCallbacks();

    On(&Self::OnLoadSavedAuction);
    On(&Self::OnSearchAuction);
    On(&Self::OnStartAuction);
    On(&Self::OnUpdateAuction);
    On(&Self::OnSendAction);
    On(&Self::OnLeaveAuction);
    On<ResetAuctionSession>([this](const auto& reset) { Send(ResetAuctionRoom{.auction = reset.auction}); });

    On<RenewSoldOutAuctions>([this] {
        // An expiry of 0 lies behind the clock, so the next visit deletes the rooms and searches
        // for new ones. While a lot is still on offer nothing happens. The change is made in
        // memory only, with no save notice.
        const auto expiry = auctionExpirationTimestamps.find(cityId.RawValue());
        if (!isOffering && expiry != auctionExpirationTimestamps.end()) expiry->second = 0;
    });

    OnAnswer(Work::Lobby, &Self::OnSavedRooms);
    OnAnswer(Work::Lobby, &Self::OnRoomsDeleted);
    OnAnswer(Work::Lobby, &Self::OnCityLevel);
    OnAnswer(Work::Lobby, &Self::OnRoomsFound);
    OnAnswer(Work::Start, &Self::OnStartTimeUpdated);
    OnAnswer(Work::Update, &Self::OnRoomUpdated);
    OnAnswer(Work::Action, &Self::OnActionPushed);
    OnAnswer(Work::Settlement, &Self::OnActionsSettled);
    OnAnswer(Work::Settlement, &Self::OnPaid);
    On<StoreAvailableRewardResponse>(&Self::FinishSettlement);
}

void AuctionHouseService::OnPlayerSessionOpen(const PlayerSessionOpen& session) {
    cityId = session.context;
    if (!auctionSettings && cityId.Is(Tags::CityName))
        Send(RequestEntities({UniqueId(AUCTION_SETTINGS_UNIQUE_ID)}));
}

void AuctionHouseService::OnSettings(const GameEntityByIdResponse& response) {
    if (response.content.empty()) throw StateError(Format("There is no {0}", AUCTION_SETTINGS_UNIQUE_ID));
    const GameEntityPtr& entity = response.content.front();
    // The pointer shares ownership of the entity while pointing at its module, so the module lives
    // as long as the settings are held.
    auctionSettings = {entity, &entity->Require<AuctionSettingsModule>()};
    if (AuctionHouseServiceProvider* provider = GetFirstValidProvider()) {
        provider->bidCost = auctionSettings->BidCost();
        provider->buyoutCost = auctionSettings->BuyoutCost();
    }
    Send(SendAuctionSettings{.settings = auctionSettings});
}

// Drops the running work and the queue without replies. Setting work to Nothing also makes late
// answers end in OnAnswer. The player and the settings are kept.
void AuctionHouseService::Clean() {
    currentSessionData.clear();
    completedSessionData.clear();
    auctionExpirationTimestamps.clear();
    auctions.clear();
    isOffering = false;
    queuedActions.clear();
    work = Work::Nothing;
    currentRequest = nullptr;
    currentSettleAuctionRequest.reset();
    timeTracker->ClearPauseAccumulation();
}

void AuctionHouseService::OnSessionDataSetup(const AuctionSessionDataSetup& setup) {
    completedSessionData.clear();
    for (const auto& [city, sessions] : setup.auctions) {
        for (const AuctionSessionData& session : sessions)
            completedSessionData[city].try_emplace(session.roomId, session);
    }
    auctionExpirationTimestamps = setup.auctionExpirationTimestamps;
}

void AuctionHouseService::OnGetSessionData(const GetAuctionSessionDataRequest& request) {
    GetAuctionSessionDataResponse response;
    for (const auto& [roomId, session] : completedSessionData[cityId.RawValue()])
        response.auctionSessionDataDict.try_emplace(roomId, std::make_shared<AuctionSessionData>(session));
    if (auctionExpirationTimestamps.contains(cityId.RawValue()))
        response.auctionExpirationTimestamp = auctionExpirationTimestamps.at(cityId.RawValue());
    Reply(request, std::move(response));
}

// --- one request at a time ---

void AuctionHouseService::Answer(const RequestMessage& request, OperationStatus status,
                                 std::vector<Auction> list, AuctionOperationResults result) {
    const auto response = std::static_pointer_cast<AuctionOperationResponse>(request.GetResponse());
    response->auctions = std::move(list);
    response->status = status;
    response->result = result;
    Send(response);
}

// Overwrites currentRequest without a reply, so the caller must find the service free or mean to
// take over an update, as OnSendAction does.
void AuctionHouseService::Begin(Work begun, const RequestMessage& request) {
    work = begun;
    currentRequest = Keep(request);
}

void AuctionHouseService::Finish(OperationStatus status, std::vector<Auction> list) {
    // The state is reset before the reply goes out, so whoever reacts to it finds the service
    // free. A recall has no currentRequest and ends without a reply.
    work = Work::Nothing;
    currentSettleAuctionRequest.reset();
    if (const RequestPtr request = std::exchange(currentRequest, nullptr))
        Answer(*request, status, std::move(list));
    // The loop stops as soon as a queued request starts work, and the rest wait for the next
    // Finish. With two starts queued, the first sets work to Start and the second stays, unless
    // the first has no valid session: then RequireSession fails it and the second runs at once.
    while (work == Work::Nothing && !queuedActions.empty()) {
        // Taken out before it runs, since it may itself add to the queue or drain it.
        const auto next = std::move(queuedActions.front());
        queuedActions.pop_front();
        next();
    }
}

void AuctionHouseService::ResumeAndSucceed(std::vector<Auction> list) {
    timeTracker->Set(TimeTrackerStatus::ManualPauseActive | TimeTrackerStatus::AutoPauseActive, false);
    Finish(OperationStatus::Succeeded, std::move(list));
}

// A new room state replaces the last one whole, so the correction below is made again each time.
// The reference points into auctions and shows the newer state once the same room is remembered
// again.
const Auction& AuctionHouseService::Remember(const IRoomActionSequence& room) {
    Auction& auction = auctions[room.RoomId()] =
        AuctionRules::DecompileRoomSequence(player->PlayerId(), room, Now());
    // The room doesn't learn of a win that couldn't be paid.
    if (const AuctionSessionData* completed = FindCompleted(auction.id); completed && !completed->playerWon) {
        for (auto& settlement : auction.settledActions)
            settlement.type = ActionSettlementType::UnsuccessfulBid;
    }
    return auction;
}

const AuctionSessionData* AuctionHouseService::FindSession(const std::string& roomId) {
    const Sessions& sessions = currentSessionData[cityId.RawValue()];
    return sessions.contains(roomId) ? &sessions.at(roomId) : nullptr;
}

const AuctionSessionData* AuctionHouseService::FindCompleted(const std::string& roomId) {
    const Sessions& sessions = completedSessionData[cityId.RawValue()];
    return sessions.contains(roomId) ? &sessions.at(roomId) : nullptr;
}

// Fails the request when there is none.
const AuctionSessionData* AuctionHouseService::RequireSession(const RequestMessage& request,
                                                              const std::string& roomId) {
    const AuctionSessionData* session = FindSession(roomId);
    // A session that exists but isn't valid is refused like a missing one. The request is answered
    // directly and not through Finish, so the caller just returns and work stays as it was.
    if (session && session->IsValid()) return session;
    Answer(request, OperationStatus::Failed, {}, AuctionOperationResults::AuctionSessionNotFound);
    return nullptr;
}

// --- the lobby ---

// What the last visit found is still on offer. A new lobby waits for the player, whom the HUD's badge calls.
void AuctionHouseService::RecallLots() {
    if (work != Work::Nothing || !auctionExpirationTimestamps.contains(cityId.RawValue())) return;
    // Lobby work without a currentRequest marks a recall; OnSavedRooms then knows that nobody
    // waits and doesn't search for a new lobby.
    work = Work::Lobby;
    Send(SavedAuctionRoomRequest{.cityId = cityId});
}

void AuctionHouseService::OnLoadSavedAuction(const LoadSavedAuctionRequest& request) {
    // Only a recall is waited for. The visit runs again from the queue once the recall has
    // finished.
    if (work == Work::Lobby && !currentRequest)
        return queuedActions.push_back([this, kept = Keep(request)] { OnLoadSavedAuction(*kept); });
    if (work != Work::Nothing) return;
    Begin(Work::Lobby, request);
    Send(SavedAuctionRoomRequest{.cityId = cityId});
}

void AuctionHouseService::OnSavedRooms(const SavedAuctionRoomResponse& response) {
    const bool isVisit = currentRequest != nullptr;
    // A visit without saved rooms goes on as if they had been deleted, which clears the city's old
    // results and starts the search.
    if (response.rooms.empty()) return isVisit ? OnRoomsDeleted({}) : Finish(OperationStatus::Succeeded);
    std::vector<Auction> lobby = JoinRooms(response);
    // The rooms have a record of their own, and the game may have ended between the two saves.
    for (const Auction& auction : lobby) {
        if (!auction.settledActions.empty() && !FindCompleted(auction.id))
            SaveCompletedAuction(auction.id, false);
    }
    if (!isVisit) {
        TellLots();
        return Finish(OperationStatus::Succeeded);
    }
    // An expiry further off than one full refill can't come from the present clock. With Now() at
    // 1000 and a refill of 300, 1300 is kept but 5000 is replaced by 1300.
    const auto expiry = auctionExpirationTimestamps.find(cityId.RawValue());
    // The clock may have been years ahead when the lobby opened.
    if (expiry == auctionExpirationTimestamps.end() ||
        expiry->second > Now() + auctionSettings->CardRefillTimer())
        RenewExpiration();

    TryAutoPausing();
    // The lookup can't fail here, because a missing expiry was just renewed. A lobby that expires
    // exactly now is still open, as it is in TellLots.
    if (auctionExpirationTimestamps.at(cityId.RawValue()) < Now()) return DeleteCurrentSessions();
    TellLots();
    ResumeAndSucceed(std::move(lobby));
}

void AuctionHouseService::OnSearchAuction(const SearchAuctionRequest& request) {
    if (work != Work::Nothing)
        return queuedActions.push_back([this, kept = Keep(request)] { OnSearchAuction(*kept); });
    Begin(Work::Lobby, request);
    Send(CityLevelAndWealthRequest{.cityId = cityId});
}

// First step to a new lobby: the answer goes to OnRoomsDeleted, which asks for the city's level,
// and OnCityLevel then asks for rooms.
void AuctionHouseService::DeleteCurrentSessions() {
    DeleteRoomsRequest request;
    for (const auto& [roomId, session] : currentSessionData[cityId.RawValue()]) {
        request.rooms.push_back(roomId);
        request.providerId = session.providerId;
    }
    Send(std::move(request));
}

void AuctionHouseService::OnRoomsDeleted(const DeleteRoomsResponse&) {
    const std::string city = cityId.RawValue();
    currentSessionData[city].clear();
    // The old results are emptied in any case, but the notice goes out only if there were some, so
    // a city with nothing stored causes no save.
    if (!std::exchange(completedSessionData[city], {}).empty())
        Send(AuctionClearSessionsSaveNotice{.cityId = city});
    Send(CityLevelAndWealthRequest{.cityId = cityId});
}

void AuctionHouseService::OnCityLevel(const CityLevelAndWealthResponse& response) {
    Send(AuctionRoomRequest{.cityId = cityId,
                            .stats = {player->PlayerId(), player->Name(), player->Picture(), response.level,
                                      static_cast<float>(player->EngagementScore())}});
}

void AuctionHouseService::OnRoomsFound(const AuctionHouseSearchRoomResponse& response) {
    if (response.status == OperationStatus::Failed) {
        DebugTools::LogError("Auction room not found");
        DebugTools::LogError("Search of a room failed");
        return Finish(OperationStatus::Failed);
    }
    // The new expiry has to stand before TellLots runs, since unfinished rooms count as on offer
    // only while the lobby is open.
    RenewExpiration();
    std::vector<Auction> lobby = JoinRooms(response);
    TellLots();
    ResumeAndSucceed(std::move(lobby));
}

std::vector<Auction> AuctionHouseService::JoinRooms(const AuctionRoomResponse& response) {
    std::vector<Auction> lobby;
    for (const RoomSequencePtr& room : response.rooms) {
        // Session and auction are stored as a pair, since TellLots looks up the auction of each
        // session with at() and would throw without it.
        currentSessionData[cityId.RawValue()][room->RoomId()] = {cityId.RawValue(), room->RoomId(),
                                                                 room->ProviderId()};
        lobby.push_back(Remember(*room));
    }
    return lobby;
}

void AuctionHouseService::RenewExpiration() {
    if (!auctionSettings) throw StateError("The auction settings haven't come");
    const std::uint64_t expiry = Now() + auctionSettings->CardRefillTimer();
    auctionExpirationTimestamps[cityId.RawValue()] = expiry;
    Send(AuctionGenerationTimestampSaveNotice{.cityId = cityId.RawValue(), .timestamp = expiry});
}

// Whoever sends the player here has to know what he can get.
void AuctionHouseService::TellLots() {
    AuctionLots lots;
    const auto expiry = auctionExpirationTimestamps.find(cityId.RawValue());
    const bool isOpen = expiry != auctionExpirationTimestamps.end() && expiry->second >= Now();
    for (const auto& [roomId, session] : currentSessionData[cityId.RawValue()]) {
        const AuctionSessionData* completed = FindCompleted(roomId);
        // Won rooms stay listed after expiry, lost ones are left out, and unfinished ones count
        // only while the lobby is open. With one room won, one lost and one unfinished after
        // expiry, only the won room's lots are sent.
        if (completed ? !completed->playerWon : !isOpen) continue;
        for (const auto& [lot, merchandise] : auctions.at(roomId).merchandises)
            (completed ? lots.won : lots.onOffer).push_back(lot);
    }
    // Lets RenewSoldOutAuctions tell a sold-out lobby from one with lots left.
    isOffering = !lots.onOffer.empty();
    Broadcast(std::move(lots));
}

// --- one auction ---

void AuctionHouseService::OnStartAuction(const AuctionHouseStartAuctionRequest& request) {
    if (work != Work::Nothing)
        return queuedActions.push_back([this, kept = Keep(request)] { OnStartAuction(*kept); });
    // Looked up only once the service is free, as the lobby may have changed while the request was
    // queued.
    const AuctionSessionData* session = RequireSession(request, request.auctionId);
    if (!session) return;
    Begin(Work::Start, request);
    // Old pauses are dropped before Now() is read, so the start time comes from the cleared clock.
    timeTracker->ClearPauseAccumulation();
    Send(UpdateStartTimeRequest{.sessionData = *session, .timestamp = Now()});
}

void AuctionHouseService::OnUpdateAuction(const UpdateAuctionRequest& request) {
    if (work != Work::Nothing) return;
    const AuctionSessionData* session = RequireSession(request, request.auctionId);
    if (!session) return;
    Begin(Work::Update, request);
    Send(UpdateRoomRequest{.sessionData = *session, .timestamp = Now()});
}

void AuctionHouseService::OnRoomUpdated(const AuctionHouseUpdateAuctionResponse& response) {
    if (response.status == OperationStatus::Failed) return Finish(OperationStatus::Failed);
    // An answer without rooms makes at(0) throw, which fails the request through OnAnswer.
    CheckSettlement(Remember(*response.rooms.at(0)));
    TryAutoPausing();
}

void AuctionHouseService::OnSendAction(const SendAuctionActionRequest& request) {
    AuctionAction action = request.actionTargeted;
    // Time and player are set here, whatever the request carried, so the checks and the room judge
    // the same values.
    action.timestamp = Now();
    action.playerId = player->PlayerId();

    // A bid doesn't wait for an update: Begin puts its request in the update's place, and the
    // update's answer is then dropped. During other work the bid fails at once and isn't queued.
    const bool isFree = work == Work::Nothing || work == Work::Update;  // whose place it takes
    if (!isFree || !CheckAction(request.roomId, action)) return Answer(request, OperationStatus::Failed);
    Begin(Work::Action, request);
    Send(PushActionRoomRequest{
        .actionTargeted = action, .sessionData = *FindSession(request.roomId), .timestamp = Now()});
}

bool AuctionHouseService::CheckAction(const std::string& roomId, const AuctionAction& action) {
    if (!auctions.contains(roomId) || !FindSession(roomId)) {
        DebugTools::LogError("Room with id {0} not found in the current list of Auctions loaded.", roomId);
        return false;
    }
    const Auction& auction = auctions.at(roomId);
    if (!auction.IsStillActive(action.timestamp) || FindCompleted(roomId)) {
        // The log shows whichever came first, the end or the attempt. With an end of 1000, an
        // attempt at 1300 logs 1000; one at 900, refused because the room is completed, logs 900.
        const std::uint64_t end = std::min(auction.auctionEndTimestamp, action.timestamp);
        DebugTools::LogRefusal("Auction is not active anymore: {0}",
                               DateTime::FromUnixSeconds(static_cast<std::int64_t>(end)));
        return false;
    }
    // Content that the auction doesn't list skips the currency check and is left to the validity
    // checks below.
    const auto merchandise = auction.merchandises.find(action.contentId);
    if (merchandise != auction.merchandises.end() &&
        !merchandise->second.content.CanCurrencyBeUsed(action.currency.type)) {
        DebugTools::LogError("The action {0} doesn't use the right currency.Received: {1}", action,
                             EnumName(action.currency.type));
        return false;
    }
    return action.type == AuctionActionTypes::Bid ? auction.IsBidActionValid(action, *player)
                                                  : auction.IsBuyoutActionValid(action, *player);
}

void AuctionHouseService::OnActionPushed(const AuctionHousePushActionResponse& response) {
    // Read from the request that was sent, so it has the time and player that OnSendAction set and
    // can be looked for in the room's new state.
    const AuctionAction& action = response.RequestAs<PushActionRoomRequest>().actionTargeted;
    if (response.status == OperationStatus::Failed) {
        DebugTools::LogError("Could not push the action requested: {0}", action);
        return Finish(OperationStatus::Failed);
    }
    const Auction& auction = Remember(*response.rooms.at(0));
    // The push can succeed while the action doesn't. The request then fails but still carries the
    // fresh auction, so the caller can see where it stands.
    if (!auction.IsPlayerActionSuccessful(action)) return Finish(OperationStatus::Failed, {auction});

    timeTracker->Set(TimeTrackerStatus::AutoPauseCueOn, false);
    TryAutoPausing();
    // A successful bid is answered right below. A buyout is handed on to settlement first, with
    // work still set to Action.
    if (action.type == AuctionActionTypes::Buyout) return CheckSettlement(auction);
    ResumeAndSucceed({auction});
}

void AuctionHouseService::OnLeaveAuction(const LeaveAuction& leave) {
    const AuctionSessionData* completed = FindCompleted(leave.auction.id);
    // A win that has been paid for can't be left: the reply says so, and the clock keeps its
    // setting.
    const bool isPaid = completed && completed->playerWon;
    Reply(leave, {.isLeft = !isPaid});
    if (isPaid) return;
    if (!completed) SaveCompletedAuction(leave.auction.id, false);
    // The room may be recording a win in these frames, but who leaves was told that it costs nothing.
    if (currentSettleAuctionRequest)
        std::erase_if(currentSettleAuctionRequest->actionsToSettle, &AuctionActionSettlement::IsWin);
    timeTracker->Set(TimeTrackerStatus::Enabled, false);
}

}  // namespace Velmora
