/*
 * Puts the store together and ties its life and its record to the game. When gameplay loads, the
 * service asks for the saved data and initializes its providers, which boots the store with its
 * connectors. The shop's record travels as text: unpacked into the application's copy after
 * loading, and packed again when the game saves.
 */
#include "store/connectors/game_initializer.h"

#include "data/packing/packed_text.h"
#include "data/save/protocol_app_save.h"
#include "schema/save/shop/game_store_save.h"
#include "store/backend/shop_record_keeper.h"
#include "store/boot/secondary_core_initializer.h"
#include "store/core/game_store.h"

namespace Velmora {
namespace {

// The connectors go in as early items and the store itself as a late one, since it works through
// the bridges they serve.
void CreateCoreItems(SecondaryCoreInitializer& core) {
    core.AddEarlyItem(MakeRewardBridgeConnector());
    core.AddEarlyItem(MakeViewsBridgeConnector());
    core.AddEarlyItem(MakePlayerDataBridgeConnector());
    core.AddEarlyItem(MakeWalletBridgeConnector());
    core.AddEarlyItem(MakeCardInventoryBridgeConnector());
    core.AddEarlyItem(MakeAdsBridgeConnector());
    core.AddEarlyItem(MakeCommunicationBridgeConnector());
    core.AddLateItem(*GameStore::Instance());
}

class GameStoreAppSave : public ProtocolAppSave<GameStoreSave> {};

// Returns a reference to the application's single copy, so loading writes through it and saving
// reads from it.
std::string& ShopRecord() {
    return Application::Current().Get<ShopRecordInSave>().json;
}

}  // namespace

void BridgeService::SetupCommunicatorCallback() {
    On<GameLoadingGameplayNotice>([this] {
        SendRequestForLoading();
        for (auto& provider : GetAllProviders()) provider.Initialize();
    });
    OnLoadResponse(&BridgeService::OnRecordsLoaded);
    SaveOnMandatorySave();
}

// A record that can't be unpacked becomes an empty one, so loading goes on and nothing of the
// earlier record is left.
void BridgeService::OnRecordsLoaded(const LoadDataResponse& response) {
    ShopRecord() = UnpackText(response.Get<GameStoreAppSave>().data.record).value_or("");
}

// Compares the current record with the one packed last. If they differ, the assignment inside the
// call updates the copy and packs it in one step; if not, the earlier packed text is used again.
void SecondaryCoreBootStrapServiceProvider::RetrieveSaveData(AppSaveList& saves) {
    // Packing it takes a millisecond, and most saves find it as it was.
    if (savedRecord != ShopRecord()) packedRecord = PackText(savedRecord = ShopRecord());
    const auto save = NewSave<GameStoreAppSave>();
    save->data.record = packedRecord;
    saves.push_back(save);
}

// An empty save object, to tell the loader which type to fill.
void SecondaryCoreBootStrapServiceProvider::RetrieveLoadableData(AppSaveList& saves) {
    saves.push_back(NewSave<GameStoreAppSave>());
}

void GameInitializer::Intialize() {
    SecondaryCoreInitializer& core = *SecondaryCoreInitializer::Instance();
    // Set before Boot, so that it is in place whenever booting completes. Callbacks are registered
    // before the database is loaded.
    core.onInitializationComplete = [] {
        GameStore::Instance()->RegisterCallbacks();
        GameStore::Instance()->LoadDatabase();
    };
    core.Boot([&] { CreateCoreItems(core); });
}

void SecondaryCoreBootStrapServiceProvider::OnSoftRestart() {
    // Asks for an existing instance only, so a restart doesn't create a core just to end it.
    if (const auto core = SecondaryCoreInitializer::ExistingInstance()) core->OnSoftRestart();
}

}  // namespace Velmora
