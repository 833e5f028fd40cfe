/*
 * Translates between live rooms and the plain tables of the database, which are all keyed by room
 * id. PushRoom creates the entries of a new room, SaveAction and SaveSettledAction append to them,
 * and LoadRooms builds rooms back from them. The append functions look entries up without creating
 * them, so a room has to be pushed first. A room that cannot be rebuilt is logged and deleted, and
 * the others still load.
 */
#include "features/auction/rooms/room_database_extensions.h"

#include "core/log/debug_tools.h"
#include "engine/base/enum.h"
#include "features/auction/rooms/bot_controller.h"

namespace Velmora {
namespace {

void Append(ListOfActions& actions, const AuctionAction& action) {
    AuctionActionData& data = actions.list.emplace_back();
    data.playerId = action.playerId;
    // Stored by name, so the saved text does not depend on the numeric values of the enum.
    data.action = EnumName(action.type);
    data.money = action.currency.amount;
    data.timestamp = action.timestamp;
    data.currency = action.currency.type;
}

// The room cannot be const, because taking a seed advances its director's random generator.
// Building the metadata twice can therefore store two different seeds.
RoomMetadata MetadataOf(Room& room) {
    RoomMetadata metadata;
    metadata.startTimestamp = room.AuctionStartedTimestamp();
    metadata.endTimestamp = room.AuctionEndTimestamp();
    metadata.lastUpdateTimestamp = room.AuctionLastUpdateTimestamp();
    metadata.providerId = room.ProviderId();
    metadata.aiData.emplace().roomAiId = room.AiInfo().roomAiId;
    metadata.aiData->seed = room.GetAiDirector().GetRandom().Range(0, INT32_MAX);
    metadata.cityUniqueId = room.CityId().RawValue();
    metadata.winDuration = room.WinDuration();
    metadata.selectedContent = room.ActiveContent().id.RawValue();
    for (const AuctionContent& content : room.AuctionContents()) {
        ContentData& data = metadata.contents.emplace_back();
        data.uniqueId = content.id.RawValue();
        data.quantity = content.quantity;
        // One type is stored for both the minimum and the content price, and ReadContents gives it
        // to both. A content price in another currency would come back with the type of the
        // minimum price.
        data.bidType = content.minimumPrice.type;
        data.minimumPrice = content.minimumPrice.amount;
        data.contentPrice = content.contentPrice.amount;
        data.buyoutType = content.buyoutPrice.type;
        data.buyoutPrice = content.buyoutPrice.amount;
    }
    return metadata;
}

// The error thrown for a missing entry ends the loading of that one room, since LoadRooms catches
// it. The reference returned points into the map and lives no longer than the entry.
template <class Entry>
const Entry& RequireEntry(const OrderedMap<std::string, Entry>& map, const std::string& roomId,
                          std::string_view what) {
    if (!map.contains(roomId)) throw KeyError(Format("Could not find {0} of room {1}", what, roomId));
    return map.at(roomId);
}

// The result runs content by content, so it is not in overall time order. An action name that
// cannot be parsed is read as a bid rather than failing the room.
std::vector<AuctionAction> ReadActions(const RoomActions& stored) {
    std::vector<AuctionAction> actions;
    for (const auto& [contentId, list] : stored.content) {
        for (const AuctionActionData& data : list.list) {
            actions.emplace_back(data.playerId,
                                 EnumParse<AuctionActionTypes>(data.action).value_or(AuctionActionTypes::Bid),
                                 Currency(data.currency, data.money), data.timestamp, UniqueId(contentId));
        }
    }
    return actions;
}

std::vector<AuctionContent> ReadContents(const RoomMetadata& metadata) {
    std::vector<AuctionContent> contents;
    for (const ContentData& data : metadata.contents) {
        contents.push_back({UniqueId(data.uniqueId),
                            data.quantity,
                            {data.bidType, data.minimumPrice},
                            {data.bidType, data.contentPrice},
                            {data.buyoutType, data.buyoutPrice}});
    }
    return contents;
}

std::vector<AuctionParticipant> ReadParticipants(const RoomDatabase& database, const std::string& id) {
    std::vector<AuctionParticipant> participants;
    // Missing players give an empty list, unlike missing actions, settlements or bot states, which
    // make the room fail to load.
    if (!database.roomPlayers.contains(id)) return participants;
    for (const auto& [key, data] : database.roomPlayers.at(id).playersMap)
        participants.push_back({data.playerId, data.name, data.picture});
    return participants;
}

std::vector<AuctionActionSettlement> ReadSettlements(const ListOfActionsSolved& stored) {
    std::vector<AuctionActionSettlement> settlements;
    for (const SettledActionData& data : stored.list) {
        const auto type =
            EnumParse<ActionSettlementType>(data.action).value_or(ActionSettlementType::UnsuccessfulBid);
        settlements.push_back(
            {data.playerId, UniqueId(data.contentId), type, {data.currency, data.money}, data.timestamp});
    }
    return settlements;
}

// Rebuilds a room in steps: the metadata and contents first, then actions and settlements, then
// the selected merchandise, and last the AI system, which is handed the room with all of that in
// place. Each failed check throws, and LoadRooms then drops the room.
RoomPtr LoadRoom(const RoomDatabase& database, const std::string& id, const RoomAiBehaviours& behaviours) {
    const RoomMetadata& metadata = database.roomMetadata.at(id);
    const RoomAiInfo aiInfo =
        metadata.aiData ? RoomAiInfo{metadata.aiData->roomAiId, metadata.aiData->seed} : RoomAiInfo{};
    const auto room =
        std::make_shared<Room>(id, metadata, aiInfo, ReadContents(metadata), ReadParticipants(database, id));

    for (const AuctionAction& action : ReadActions(RequireEntry(database.roomActions, id, "actions")))
        room->AddPlayerAction(action);
    for (const auto& [participant, list] :
         RequireEntry(database.roomActionsSolved, id, "actions solved").content)
        room->AddSettledActions(participant, ReadSettlements(list));
    // The bot table may lack the room, but an entry that exists must name at least one content.
    // PushRoom meets this by writing a list for each report, even when the bots have not acted.
    if (database.roomBotActions.contains(id)) {
        if (database.roomBotActions.at(id).content.empty())
            throw KeyError("Could not find bot actions of room " + id);
        for (const AuctionAction& action : ReadActions(database.roomBotActions.at(id)))
            room->AddBotAction(action);
    }
    room->SelectActiveContent(UniqueId(metadata.selectedContent));
    // SelectActiveContent ignores an unknown id, so an id that is still empty shows that the
    // stored selection matches none of the contents.
    if (room->ActiveContent().id.IsEmpty())
        throw KeyError("Could not find the merchandise " + metadata.selectedContent);

    const auto behaviour = behaviours.find(UniqueId(aiInfo.roomAiId));
    if (behaviour == behaviours.end())
        throw KeyError("Could not find room AI behaviour using the id " + aiInfo.roomAiId);
    std::vector<BotStatus> bots;
    for (const RoomBotInfos& bot : RequireEntry(database.roomBotStatus, id, "bots").botInfos)
        bots.push_back({bot.id, bot.walletSize});
    BotController::LoadAiSystem(*room, behaviour->second, std::move(bots));
    return room;
}

}  // namespace

void RoomDatabaseExtensions::PushRoom(RoomDatabase& database, Room& room) {
    const std::string& id = room.RoomId();
    // Checked before the first write, so a refused room leaves the database unchanged.
    if (database.roomMetadata.contains(id) || database.roomActions.contains(id))
        throw StateError("You are trying to add a room with an Id that already exist! Id: " + id);

    database.roomMetadata[id] = MetadataOf(room);
    // The empty entries are needed: SaveAction and SaveSettledAction look them up with at, and
    // LoadRoom refuses a room without them. Actions the player has already made are not copied
    // here.
    database.roomActions[id] = {};
    database.roomActionsSolved[id] = {};
    RoomPlayers& players = database.roomPlayers[id] = {};
    for (const AuctionParticipant& participant : room.Participants()) {
        // Keyed by participant id, so two participants with the same id end up as one entry
        // holding the later data.
        AuctionPlayerData& data = players.playersMap[participant.id];
        data.playerId = participant.id;
        data.name = participant.name;
        data.picture = participant.picture;
    }
    RoomActions& botActions = database.roomBotActions[id] = {};
    for (const auto& [contentId, report] : room.Reports()) {
        // Taken before the loop so that a content without bot actions still gets its empty list,
        // which loading relies on.
        ListOfActions& list = botActions.content[contentId.RawValue()];
        for (const AuctionAction& action : report.botActions) Append(list, action);
    }
    RoomBotStatus& status = database.roomBotStatus[id] = {};
    for (const BotStatus& bot : room.GetAiDirector().BotStatuses()) {
        RoomBotInfos& data = status.botInfos.emplace_back();
        data.id = bot.id;
        data.walletSize = bot.walletSize;
    }
}

// The id is taken by value so that it stays valid even if the caller passes a string held in one
// of the entries erased here. The metadata decides whether the room exists: when it has none, the
// other tables are left alone.
void RoomDatabaseExtensions::DeleteRoom(RoomDatabase& database, std::string roomId) {
    if (database.roomMetadata.erase(roomId) == 0) return;
    database.roomActions.erase(roomId);
    database.roomActionsSolved.erase(roomId);
    database.roomPlayers.erase(roomId);
    database.roomBotActions.erase(roomId);
    database.roomBotStatus.erase(roomId);
}

// Writes to the table that loading reads back as player actions, so bot actions do not belong
// here. The update time is copied from the room, which therefore has to be set before this call.
void RoomDatabaseExtensions::SaveAction(RoomDatabase& database, const Room& room,
                                        const AuctionAction& action) {
    Append(database.roomActions.at(room.RoomId()).content[action.contentId.RawValue()], action);
    database.roomMetadata.at(room.RoomId()).lastUpdateTimestamp = room.AuctionLastUpdateTimestamp();
}

void RoomDatabaseExtensions::SaveSettledAction(RoomDatabase& database, const Room& room,
                                               const std::string& participantId,
                                               const std::vector<AuctionActionSettlement>& settlements) {
    // An empty settlement list still creates the participant's entry, but loading adds nothing for
    // it, so the room does not come back as settled.
    ListOfActionsSolved& stored = database.roomActionsSolved.at(room.RoomId()).content[participantId];
    for (const AuctionActionSettlement& settlement : settlements) {
        SettledActionData& data = stored.list.emplace_back();
        data.contentId = settlement.contentId.RawValue();
        data.action = EnumName(settlement.type);
        data.money = settlement.currency.amount;
        data.timestamp = settlement.timestamp;
        data.currency = settlement.currency.type;
        // The participant passed in is stored as the player, whatever the settlement itself names.
        data.playerId = participantId;
    }
}

OrderedMap<std::string, RoomPtr> RoomDatabaseExtensions::LoadRooms(RoomDatabase& database,
                                                                   const RoomAiBehaviours& behaviours) {
    OrderedMap<std::string, RoomPtr> rooms;
    // Collected first and deleted after the loop, because erasing from roomMetadata while
    // iterating over it could invalidate the iteration.
    std::vector<std::string> broken;
    for (const auto& [id, metadata] : database.roomMetadata) {
        // Guards each room separately: if the second of three rooms lacks its bot states, the
        // first and third are still returned and only the second is deleted.
        try {
            rooms.try_emplace(id, LoadRoom(database, id, behaviours));
        } catch (const Error& error) {
            DebugTools::LogRefusal("The auction room {0} is dropped: {1}", id, error.what());
            broken.push_back(id);
        }
    }
    for (const std::string& id : broken) DeleteRoom(database, id);
    return rooms;
}

}  // namespace Velmora
