/*
 * Keeps the state of one auction: its merchandises, participants, actions, settlements and times.
 * A room is built with an empty report for each merchandise, then given a director, which fixes
 * the bid steps, and a schedule slot through Start. Actions are collected per merchandise, and
 * AdjustEndTime derives the end from the merged action lists. Resetting empties the reports, bid
 * steps included, so SetDirector has to run again before bidding resumes.
 */
#include "features/auction/rooms/room.h"

#include "schema/save/auction_house/room_metadata.h"

namespace Velmora {

void RoomActionReport::CalculateBidInfos(const AuctionContent& content, AiDirector& director) {
    const Currency& least = content.minimumPrice;
    // The amounts are unsigned, so without this check the subtraction below would wrap around to a
    // huge range.
    if (content.contentPrice.amount < least.amount) {
        throw ArgumentError(Format("bid price {0} cannot be bigger than Content price {1} for content {2}",
                                   least.amount, content.contentPrice.amount, content.id));
    }
    // The step starts at zero and stays so for the two currency types that return below.
    bidInfos = {least, {}, content.contentPrice, content.buyoutPrice};
    if (least.type == CurrencyType::Nothing || least.type == CurrencyType::Max) return;

    const RoomAiBehaviour& behaviour = director.Behaviour();
    // The step is a drawn share of the gap between the two prices, cut to a whole number. With
    // prices 100 and 500, a share of 0.1 gives 40, while 0.001 gives 0.4, which is cut to 0 and
    // then raised to 1.
    const double share = director.Draw(behaviour.bidPercentAmountMin, behaviour.bidPercentAmountMax);
    const auto step =
        static_cast<std::uint64_t>(share * static_cast<double>(content.contentPrice.amount - least.amount));
    // Without a step the bots would match each other's bids for ever.
    bidInfos.bidPrice = {least.type, std::max<std::uint64_t>(step, 1)};
}

Room::Room(std::string providerId, UniqueId cityId, RoomAiInfo aiInfo, std::vector<AuctionContent> contents,
           std::vector<AuctionParticipant> participants)
    : roomId(SharedRandom().Guid()),
      providerId(std::move(providerId)),
      cityId(std::move(cityId)),
      aiInfo(std::move(aiInfo)),
      auctionContents(std::move(contents)),
      participants(std::move(participants)) {
    // Reads the member, as the parameter has been moved from. Having a report for each merchandise
    // from the start lets lookups succeed before the first action.
    for (const AuctionContent& content : auctionContents) actionSequencesPerId.try_emplace(content.id);
}

// The other constructor draws a fresh id, which the stored one then replaces. Actions,
// settlements, the active content and the director are not restored here; the loading code adds
// them afterwards.
Room::Room(std::string storedId, const RoomMetadata& metadata, RoomAiInfo aiInfo,
           std::vector<AuctionContent> contents, std::vector<AuctionParticipant> participants)
    : Room(metadata.providerId, UniqueId(metadata.cityUniqueId), std::move(aiInfo), std::move(contents),
           std::move(participants)) {
    roomId = std::move(storedId);
    auctionStartedTimestamp = metadata.startTimestamp;
    auctionEndTimestamp = metadata.endTimestamp;
    auctionLastUpdateTimestamp = metadata.lastUpdateTimestamp;
    auctionWinDuration = metadata.winDuration;
}

const ISequenceReport* Room::FindSequenceReport(const UniqueId& contentId) const {
    const auto found = actionSequencesPerId.find(contentId);
    return found != actionSequencesPerId.end() ? &found->second : nullptr;
}

std::vector<AuctionActionSettlement> Room::GetSettledActions(const std::string& participantId) const {
    const auto found = settledActions.find(participantId);
    return found != settledActions.end() ? found->second : std::vector<AuctionActionSettlement>();
}

// The end stays unset until AdjustEndTime runs, which needs the start and win duration set here.
void Room::Start(const AuctionScheduleTime& slot) {
    auctionStartedTimestamp = auctionLastUpdateTimestamp = slot.start;
    auctionWinDuration = slot.winDuration;
    auctionEndTimestamp = UnsetAuctionTime;
}

void Room::Reset() {
    settledActions.clear();
    for (auto& [id, report] : actionSequencesPerId) report = {};
    // Keeps the first participant, so the player has to be at the front. The size check matters
    // because resize would add a blank participant to an empty list.
    if (participants.size() > 1) participants.resize(1);
    auctionEndTimestamp = UnsetAuctionTime;
}

// An unknown id leaves the earlier selection in place without any error.
void Room::SelectActiveContent(const UniqueId& contentId) {
    const auto found = std::ranges::find(auctionContents, contentId, &AuctionContent::id);
    if (found != auctionContents.end()) activeContent = *found;
}

void Room::SetDirector(AiDirector director) {
    aiDirector = std::move(director);
    for (const AuctionContent& content : auctionContents)
        actionSequencesPerId[content.id].CalculateBidInfos(content, *aiDirector);
}

void Room::AddParticipants(const std::vector<AuctionParticipant>& more) {
    participants.insert(participants.end(), more.begin(), more.end());
}

// Goes into the player's list only; allActions, from which the end time is worked out, is not
// touched.
void Room::AddPlayerAction(const AuctionAction& action) {
    actionSequencesPerId[action.contentId].playerActions.push_back(action);
}

void Room::AddBotAction(const AuctionAction& action) {
    actionSequencesPerId[action.contentId].botActions.push_back(action);
}

void Room::AddSettledActions(const std::string& participantId,
                             const std::vector<AuctionActionSettlement>& more) {
    // The entry is created inside the loop, so an empty list adds none and IsSettled stays false.
    for (const AuctionActionSettlement& settlement : more)
        settledActions[participantId].push_back(settlement);
}

// Looks only at the last action of each report, so allActions has to be in time order. With a
// start of 1000, a win duration of 60 and last bids at 1020 and 1050, the end is 1110; without
// actions it is 1060. A last action that is a buyout closes the auction with no win duration
// added.
void Room::AdjustEndTime() {
    std::uint64_t latest = auctionStartedTimestamp;
    for (const auto& [id, report] : actionSequencesPerId) {
        if (report.allActions.empty()) continue;
        const AuctionAction& last = report.allActions.back();
        latest = std::max(latest, last.timestamp);
        if (last.type == AuctionActionTypes::Buyout) {
            auctionEndTimestamp = latest;
            return;
        }
    }
    auctionEndTimestamp = latest + auctionWinDuration;
}

std::string Room::ToString() const {
    return Format("<id: {0}, started: {1}, end: {2}>", roomId, auctionStartedTimestamp, auctionEndTimestamp);
}

}  // namespace Velmora
