/*
 * Keeps the auction house's saved record in memory, turns it into session data on load and folds
 * later results back in. LoadData fills auctionHouseData and sends an AuctionSessionDataSetup.
 * From then on the save notices edit the record through Change(), which flags a pending save, and
 * RetrieveSaveData hands out a copy.
 */
#include "features/auction/auction_house_data_service_provider.h"

namespace Velmora {
namespace {

// The record has it this way round.
constexpr std::uint32_t StoredAsWon = 0, StoredAsLost = 1;

}  // namespace

void AuctionHouseDataServiceProvider::SetupCommunicatorCallback() {
    On(&AuctionHouseDataServiceProvider::OnSessionsFinished);
    On<AuctionGenerationTimestampSaveNotice>([this](const AuctionGenerationTimestampSaveNotice& notice) {
        Change().auctionExpirationTimestamps[notice.cityId] = notice.timestamp;
    });
    On<AuctionClearSessionsSaveNotice>(
        [this](const AuctionClearSessionsSaveNotice& notice) { Change().auctions.erase(notice.cityId); });
}

AuctionHouseData& AuctionHouseDataServiceProvider::Change() {
    dataSavePending = true;
    return auctionHouseData;
}

void AuctionHouseDataServiceProvider::OnSessionsFinished(const AuctionSessionDataSaveNotice& notice) {
    for (const AuctionSessionData& session : notice.sessionDatas) {
        // A room reported again updates its own entry instead of adding a second one. The
        // reference below may point into the vector, so it is used only until the next pass, when
        // emplace_back can move the elements.
        std::vector<AuctionData>& list = Change().auctions[session.cityId].list;
        const auto known = std::ranges::find(list, session.roomId, &AuctionData::roomId);
        AuctionData& data = known != list.end() ? *known : list.emplace_back();
        data.cityId = session.cityId;
        data.roomId = session.roomId;
        data.playerWon = session.playerWon ? StoredAsWon : StoredAsLost;
    }
}

bool AuctionHouseDataServiceProvider::HasRequestForNotice(const GameLoadingNotice& notice) const {
    return notice.As<GameLoadingPrerequisiteNotice>();
}

bool AuctionHouseDataServiceProvider::LoadData(AppSave& save) {
    const auto* record = dynamic_cast<const AuctionHouseAppSave*>(&save);
    if (!record) return false;
    // Written directly and not through Change(), since what was just loaded needs no saving.
    auctionHouseData = record->data;
    AuctionSessionDataSetup setup{.auctionExpirationTimestamps =
                                      auctionHouseData.auctionExpirationTimestamps};
    for (const auto& [city, auctions] : auctionHouseData.auctions) {
        // Only a stored 0 comes back as won; 1 or any other value comes back as lost.
        for (const AuctionData& data : auctions.list)
            setup.auctions[city].push_back(
                {.cityId = data.cityId, .roomId = data.roomId, .playerWon = data.playerWon == StoredAsWon});
    }
    Send(std::move(setup));
    return true;
}

void AuctionHouseDataServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<AuctionHouseAppSave>());
}

void AuctionHouseDataServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    const auto save = NewSave<AuctionHouseAppSave>();
    save->data = auctionHouseData;
    saves.push_back(save);
}

}  // namespace Velmora
