/*
 * Defines the auction room that the daemon, the bots and the database code share. Each merchandise
 * has a report with its bid prices and three action lists, found by the id of its content. The
 * read interface is open from construction on, but the director and the active content are filled
 * in later and have to be set before their accessors are used. Most setters change a single part,
 * leaving the caller to keep the order and to save the result.
 */
#pragma once

#include "features/auction/rooms/ai_director.h"
#include "features/auction/rooms/room_messages.h"

namespace Velmora {

// A forward declaration is enough here, as the constructor takes the metadata by reference.
struct RoomMetadata;

struct RoomAiInfo {
    std::string roomAiId;
    // When a room is stored, a new seed drawn from the director's random generator is written, not
    // this one.
    std::int32_t seed = 0;
};

struct RoomBidInfos {
    Currency minimumPrice, bidPrice, contentPrice, buyoutPrice;  // bidPrice is the step between two bids
};

// What has happened to one merchandise.
struct RoomActionReport final : ISequenceReport {
    RoomBidInfos bidInfos;
    // Kept apart because the two are stored in separate tables of the database.
    std::vector<AuctionAction> playerActions, botActions;
    std::vector<AuctionAction> allActions;  // the player's, and those of the bots that fit in

    const std::vector<AuctionAction>& Actions() const override { return allActions; }
    std::uint64_t BidStep() const override { return bidInfos.bidPrice.amount; }
    void CalculateBidInfos(const AuctionContent& content, AiDirector& director);
};

// An auction that runs on the device.
class Room final : public IRoomActionSequence {
public:
    Room(std::string providerId, UniqueId cityId, RoomAiInfo aiInfo, std::vector<AuctionContent> contents,
         std::vector<AuctionParticipant> participants);
    // Rebuilds a stored room under its old id and with its old times.
    Room(std::string roomId, const RoomMetadata& metadata, RoomAiInfo aiInfo,
         std::vector<AuctionContent> contents, std::vector<AuctionParticipant> participants);

    const std::string& RoomId() const override { return roomId; }
    const std::string& ProviderId() const override { return providerId; }
    const UniqueId& CityId() const override { return cityId; }
    std::uint64_t AuctionStartedTimestamp() const override { return auctionStartedTimestamp; }
    std::uint64_t AuctionEndTimestamp() const override { return auctionEndTimestamp; }
    std::uint64_t AuctionLastUpdateTimestamp() const override { return auctionLastUpdateTimestamp; }
    const std::vector<AuctionContent>& AuctionContents() const override { return auctionContents; }
    const std::vector<AuctionParticipant>& Participants() const override { return participants; }
    const ISequenceReport* FindSequenceReport(const UniqueId& contentId) const override;
    std::vector<AuctionActionSettlement> GetSettledActions(const std::string& participantId) const override;

    std::uint64_t WinDuration() const { return auctionWinDuration; }
    const RoomAiInfo& AiInfo() const { return aiInfo; }
    // Throws when SetDirector has not been called yet.
    AiDirector& GetAiDirector() { return aiDirector.value(); }
    const AuctionContent& ActiveContent() const { return activeContent; }
    // Needs a selected content, because the lookup goes by the active content's id and does not
    // add a missing report.
    const RoomActionReport& ActiveSequence() const { return actionSequencesPerId.at(activeContent.id); }
    // Gives write access to the reports, so lists changed through it alter the room directly.
    OrderedMap<UniqueId, RoomActionReport>& Reports() { return actionSequencesPerId; }
    // True as soon as one participant has a settlement, not when all of them have.
    bool IsSettled() const { return !settledActions.empty(); }

    void Start(const AuctionScheduleTime& slot);
    void Reset();  // keeps the player and the merchandises
    void SelectActiveContent(const UniqueId& contentId);
    void SetDirector(AiDirector director);  // draws the bid steps
    // Changes memory only; the stored time follows when SaveAction copies it.
    void SetLastUpdate(std::uint64_t timestamp) { auctionLastUpdateTimestamp = timestamp; }
    void AddParticipants(const std::vector<AuctionParticipant>& more);
    void AddPlayerAction(const AuctionAction& action);
    void AddBotAction(const AuctionAction& action);
    void AddSettledActions(const std::string& participantId,
                           const std::vector<AuctionActionSettlement>& more);
    // Has to be called again after allActions changes, since nothing here recomputes the end by
    // itself.
    void AdjustEndTime();

    std::string ToString() const;

private:
    std::string roomId, providerId;
    UniqueId cityId;
    RoomAiInfo aiInfo;
    std::vector<AuctionContent> auctionContents;
    std::vector<AuctionParticipant> participants;
    // A copy of one entry of auctionContents. Its id is empty until a selection succeeds, which
    // loading uses to detect a missing merchandise.
    AuctionContent activeContent;  // what the bots bid on
    OrderedMap<UniqueId, RoomActionReport> actionSequencesPerId;
    OrderedMap<std::string, std::vector<AuctionActionSettlement>> settledActions;
    std::optional<AiDirector> aiDirector;
    std::uint64_t auctionStartedTimestamp = UnsetAuctionTime;
    // Unset after Start and Reset, until AdjustEndTime works it out.
    std::uint64_t auctionEndTimestamp = UnsetAuctionTime;
    std::uint64_t auctionLastUpdateTimestamp = UnsetAuctionTime;
    std::uint64_t auctionWinDuration = 0;
};

using RoomPtr = std::shared_ptr<Room>;

}  // namespace Velmora
