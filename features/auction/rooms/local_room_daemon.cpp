/*
 * Runs auction rooms locally: it loads, creates, updates, resets and deletes them and keeps their
 * stored record. Start requests the AI behaviours, their answer triggers the load of the database,
 * and only then is the daemon ready. Lobby requests queue up and are served one at a time through
 * currentRequest, with each step continuing in the handler of an answer message. The live rooms
 * and the database are separate, so a change that should last has to be made in both and followed
 * by Save.
 */
#include "features/auction/rooms/local_room_daemon.h"

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"
#include "core/time/time_service.h"
#include "features/auction/merchandise_selection.h"
#include "features/auction/rooms/bot_controller.h"
#include "features/auction/rooms/room_database_service_provider.h"
#include "features/auction/rooms/room_service.h"
#include "messages/cards.h"
#include "messages/entities.h"
#include "simulation/entities/game_entity.h"

namespace Velmora {
namespace {

// A type of its own tells the answer to this daemon's request apart from other answers with the
// same base.
struct AuctionHouseRoomAiBehaviourResponse : GameEntityByIdResponse {};

void RunBots(Room& room, std::uint64_t now) {
    // Two clocks go in: the auction time from the caller, and the game's UTC time, beyond which
    // bids are held back.
    BotController::UpdateBotAi(room, now, static_cast<std::uint64_t>(TimeService::UtcNowEpochSeconds()));
}

}  // namespace

void LocalRoomDaemon::Start(std::shared_ptr<const RoomContentParameterModule> content,
                            const AuctionBotModule& bots, RoomDatabaseServiceProvider& records) {
    roomContentParameter = std::move(content);
    for (const auto& row : bots.PictureData()) botPictures.push_back(row->picture);
    databaseProvider = &records;

    // The handlers are in place before the request goes out, so that even an immediate answer
    // finds them.
    On<AuctionHouseRoomAiBehaviourResponse>(&LocalRoomDaemon::OnBehaviours);
    On(&LocalRoomDaemon::OnProperties);
    On(&LocalRoomDaemon::OnCreationSlot);
    On(&LocalRoomDaemon::OnResetSlot);
    Send(RequestEntities<AuctionHouseRoomAiBehaviourResponse>({ConstsFilter::AuctionHouseAi},
                                                              TagMatchResultType::MatchFull));
}

void LocalRoomDaemon::OnBehaviours(const GameEntityByIdResponse& response) {
    if (response.content.empty()) throw StateError("Could not find room AI behaviour using the id ");
    // If two entities share a content id, try_emplace keeps the first.
    for (const GameEntityPtr& entity : response.content)
        aiBehaviours.try_emplace(entity->ContentId(),
                                 entity->Require<RoomAiBehaviourModule>().RoomAiBehaviour());
    // The stored rooms are rebuilt with these behaviours, so the load can't start any earlier.
    currentStatus = Status::LoadingDatabase;
    // The load may end after the daemon is gone, hence the test of the reference before the call.
    databaseProvider->LoadData([daemon = Ref(this)](const RoomDatabase& record) {
        if (daemon) daemon->OnDatabaseLoaded(record);
    });
}

void LocalRoomDaemon::OnDatabaseLoaded(const RoomDatabase& record) {
    database = record;
    rooms = RoomDatabaseExtensions::LoadRooms(database, aiBehaviours);
    currentStatus = Status::Ready;
    // Requests made during loading have only been queued, so the first of them has to be started
    // here.
    ServeNextRequest();
}

// --- lobbies ---

void LocalRoomDaemon::GetLoadedRooms(const UniqueId& cityId, RoomsFound done) {
    // The creation behaviour stays unset, which OnProperties takes as a search among existing
    // rooms.
    queuedRequests.push_back({.cityId = cityId, .onRoomFound = std::move(done)});
    ServeNextRequest();
}

void LocalRoomDaemon::GetRoom(const AuctionHousePlayerStats& stats, const UniqueId& cityId, RoomsFound done,
                              CreationBehaviour creation) {
    queuedRequests.push_back({creation, stats, cityId, std::move(done)});
    ServeNextRequest();
}

void LocalRoomDaemon::ServeNextRequest() {
    // Calls made while a request is in progress end here; FinishRequest comes back for the rest of
    // the queue.
    if (currentStatus != Status::Ready || queuedRequests.empty()) return;
    currentRequest = std::move(queuedRequests.front());
    queuedRequests.pop_front();
    // Changed before the message is sent, so that a request arriving meanwhile only joins the
    // queue.
    currentStatus = Status::CreatingRoom;
    // The player may be in the next city when the answer comes.
    Send(EntityInInventoryRequest{.uniqueIds = {UniqueId(currentRequest->cityId).AddTag(Tags::Property)},
                                  .idMatchRequirement = TagMatchResultType::MatchFull});
}

void LocalRoomDaemon::OnProperties(const EntityInInventoryResponse& response) {
    if (!currentRequest->creationBehaviour) return FindHeldRooms(response);
    // A failed choice still has to finish the request with an empty result; otherwise the status
    // would never return to Ready and the queue would stop.
    if (!Guard("choosing lots for an auction", [&] { ChooseMerchandises(response); })) FinishRequest({});
}

void LocalRoomDaemon::FindHeldRooms(const EntityInInventoryResponse& properties) {
    const auto exists = [&](const AuctionContent& content) {
        return std::ranges::count(properties.content, content.id, &GameEntity::ContentId) > 0;
    };
    std::vector<RoomSequencePtr> found;
    std::vector<std::string> gone;
    for (const auto& [id, room] : rooms) {
        if (room->CityId() != currentRequest->cityId) continue;
        // No properties at all means that the tables are missing for this start, not that they have changed.
        if (properties.content.empty() || std::ranges::all_of(room->AuctionContents(), exists)) {
            found.push_back(room);
        } else {
            DebugTools::LogRefusal("The auction room {0} is dropped: its lot no longer exists", id);
            gone.push_back(id);
        }
    }
    // Deleted only after the loop, because erasing a room inside it would invalidate the iterator
    // in use.
    if (!gone.empty()) DeleteRooms(gone);
    FinishRequest(std::move(found));
}

void LocalRoomDaemon::ChooseMerchandises(const EntityInInventoryResponse& properties) {
    RoomRequest& request = *currentRequest;
    request.parameter =
        roomContentParameter->TryFindParameter(request.stats.level, request.stats.engagementScore);
    // The exception ends in the Guard of OnProperties, so the requester gets an empty list.
    if (!request.parameter) {
        throw KeyError(Format("Could not find parameter to match player. Settings.Parameters count: {0}",
                              roomContentParameter->ParametersCount()));
    }
    request.contents = MerchandiseSelection::CalculateProperties(
        MerchandiseSelection::ChooseProperties(properties.content, *roomContentParameter, request.stats.level,
                                               request.parameter->numCardsToDisplay));
    // The chosen lots wait in currentRequest until OnCreationSlot receives the schedule.
    Send(AuctionSlotTimestampsRequestFor<AuctionCreationSlotTimestampsResponse>{});
}

void LocalRoomDaemon::OnCreationSlot(const AuctionCreationSlotTimestampsResponse& slot) {
    std::vector<RoomSequencePtr> created;
    const auto create = [&](std::vector<AuctionContent> contents) {
        // Each room has its own Guard, so one that fails doesn't cost the requester the others.
        Guard("creating an auction room",
              [&] { created.push_back(CreateRoom(std::move(contents), slot.schedule)); });
    };
    // Three lots become three rooms with one lot each in this mode, and one room with three lots
    // in the other. No lots means no room, as CreateRoom needs a first entry to activate.
    if (currentRequest->creationBehaviour == CreationBehaviour::OneRoomPerContent) {
        for (const AuctionContent& content : currentRequest->contents) create({content});
    } else if (!currentRequest->contents.empty()) {
        create(currentRequest->contents);
    }
    Save();
    FinishRequest(std::move(created));
}

RoomPtr LocalRoomDaemon::CreateRoom(std::vector<AuctionContent> contents, const AuctionScheduleTime& slot) {
    // The seed is drawn once and kept with the room, so that its bot generator can be started
    // again from the same point.
    const RoomAiInfo aiInfo{currentRequest->parameter->roomAiUniqueId, Random().Range(0, INT32_MAX)};
    RoomPtr room;
    do {  // a run with a fixed seed draws the ids of the stored rooms again
        // The lots are copied and not moved, because another pass of the loop, and the selection
        // after it, still need them.
        room = std::make_shared<Room>(RoomService::DEFAULT_PROVIDER_ID, currentRequest->cityId, aiInfo,
                                      contents, std::vector{currentRequest->stats.ToParticipant()});
    } while (rooms.contains(room->RoomId()));
    room->SelectActiveContent(contents.front().id);
    OpenRoom(*room, slot);
    // Added to the map only after OpenRoom, so an exception there leaves no half-opened room
    // behind.
    return rooms[room->RoomId()] = room;
}

void LocalRoomDaemon::OpenRoom(Room& room, const AuctionScheduleTime& slot) {
    // The order matters: the director takes the room's start time as its base, and the record is
    // pushed last, when the bots are in the room.
    room.Start(slot);
    BotController::GenerateBotAndActions(room, aiBehaviours.at(UniqueId(room.AiInfo().roomAiId)),
                                         botPictures);
    RoomDatabaseExtensions::PushRoom(database, room);
}

void LocalRoomDaemon::FinishRequest(std::vector<RoomSequencePtr> found) {
    // The request is cleared and the status reset before the callback runs, so the callback may
    // ask for another room. That request can then start at once, and the call at the end finds the
    // daemon busy and returns.
    const RoomsFound done = std::exchange(currentRequest, std::nullopt)->onRoomFound;
    currentStatus = Status::Ready;
    done(std::move(found));
    ServeNextRequest();
}

// --- one room ---

RoomPtr LocalRoomDaemon::FindRoom(const std::string& roomId) const {
    // An unknown id is logged and gives null, which the methods that use this pass on to their
    // callers.
    if (rooms.contains(roomId)) return rooms.at(roomId);
    DebugTools::LogError("Room {0} not found", roomId);
    return nullptr;
}

RoomPtr LocalRoomDaemon::PushAction(const std::string& roomId, std::uint64_t timestamp,
                                    const AuctionAction& action) {
    const RoomPtr room = FindRoom(roomId);
    if (!room) return nullptr;
    // Added before the bots run, so that the history rebuilt there takes the player's action into
    // account.
    room->AddPlayerAction(action);
    room->SetLastUpdate(action.timestamp);
    RunBots(*room, timestamp);
    RoomDatabaseExtensions::SaveAction(database, *room, action);
    Save();
    return room;
}

RoomPtr LocalRoomDaemon::SettleActions(const std::string& roomId, const std::string& participantId,
                                       const std::vector<AuctionActionSettlement>& settlements) {
    const RoomPtr room = FindRoom(roomId);
    if (!room) return nullptr;
    room->AddSettledActions(participantId, settlements);
    RoomDatabaseExtensions::SaveSettledAction(database, *room, participantId, settlements);
    Save();
    return room;
}

RoomPtr LocalRoomDaemon::UpdateRoom(const std::string& roomId, std::uint64_t timestamp) {
    const RoomPtr room = FindRoom(roomId);
    // Moves only the live room forward; nothing is written to the database here.
    if (room) RunBots(*room, timestamp);
    return room;
}

RoomPtr LocalRoomDaemon::UpdateStartTime(const std::string& roomId, std::uint64_t timestamp) {
    const RoomPtr room = FindRoom(roomId);
    // Only the start moves, and only in the live room. The director allows for a later start
    // itself when it plans its next burst.
    if (room) room->Start({.start = timestamp, .winDuration = room->WinDuration()});
    return room;
}

void LocalRoomDaemon::ResetRooms(const std::string& roomId) {
    // Unlike FindRoom, at throws for an unknown id. OnResetSlot takes the oldest entry of this
    // queue, so each request needs exactly one answer, in the same order.
    roomsBeingReset.push_back(rooms.at(roomId));
    Send(AuctionSlotTimestampsRequestFor<AuctionResetSlotTimestampsResponse>{});
}

void LocalRoomDaemon::OnResetSlot(const AuctionResetSlotTimestampsResponse& slot) {
    const RoomPtr room = roomsBeingReset.front();
    roomsBeingReset.pop_front();
    // The room may have been deleted or settled while the answer was on its way. The queue's
    // pointer keeps the object alive, but such a room must not be opened again.
    if (!rooms.contains(room->RoomId()) || room->IsSettled()) return;
    room->Reset();
    // OpenRoom pushes a fresh record, so the old one goes first.
    RoomDatabaseExtensions::DeleteRoom(database, room->RoomId());
    OpenRoom(*room, slot.schedule);
    Save();
}

void LocalRoomDaemon::DeleteRooms(const std::vector<std::string>& roomIds) {
    for (const std::string& id : roomIds) {
        RoomDatabaseExtensions::DeleteRoom(database, id);
        rooms.erase(id);
    }
    // One write after the loop covers all the ids.
    Save();
}

void LocalRoomDaemon::Save() {
    // Relies on the order of the Status values. Until the load is done, database is still empty,
    // and writing it would replace the stored rooms.
    if (currentStatus > Status::LoadingDatabase) databaseProvider->SaveData(database);
}

}  // namespace Velmora
