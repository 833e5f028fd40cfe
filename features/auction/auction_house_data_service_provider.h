/*
 * Declares the save provider of the auction house and the record type it reads and writes, which
 * loading tells apart from other saves by its class.
 */
#pragma once

#include "data/game_data/game_data_service.h"
#include "data/save/protocol_app_save.h"
#include "features/auction/auction_messages.h"
#include "schema/save/auction_house/auction_house_data.h"

namespace Velmora {

class AuctionHouseAppSave : public ProtocolAppSave<AuctionHouseData> {};

// Keeps, for each city, which rooms the player has finished and when the lobby expires.
class AuctionHouseDataServiceProvider : public GameDataServiceProvider {
public:
    int Priority() const override { return 0; }
    bool HasRequestForNotice(const GameLoadingNotice& notice) const override;
    bool LoadData(AppSave& save) override;
    void RetrieveLoadableData(AppSaveList& saves) override;
    void RetrieveSaveData(AppSaveList& saves) override;

private:
    void SetupCommunicatorCallback() override;
    void OnSessionsFinished(const AuctionSessionDataSaveNotice& notice);
    AuctionHouseData& Change();

    // LoadData replaces this whole, format version included; until then it has only the version it
    // was built with.
    AuctionHouseData auctionHouseData{FormatVersionOf<AuctionHouseData>};
};

}  // namespace Velmora
