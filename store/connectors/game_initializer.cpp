#include "store/connectors/game_initializer.h"

#include "store/boot/core_database_loader.h"
#include "store/boot/save_manager.h"
#include "store/boot/secondary_core_initializer.h"
#include "store/core/game_store.h"

namespace Velmora {
namespace {

// A hard restart destroys singletons, and they don't come back unasked.
template <class Singleton>
Singleton& Revived() {
    Singleton::InstantiateAndInitialize();
    return *Singleton::Instance();
}

void CreateCoreItems(SecondaryCoreInitializer& core) {
    core.AddEarlyItem(std::make_unique<CoreDatabaseLoader>());
    core.AddEarlyItem(Revived<SaveManager>());
    core.AddEarlyItem(MakeRewardBridgeConnector());
    core.AddEarlyItem(MakeViewsBridgeConnector());
    core.AddEarlyItem(MakePlayerDataBridgeConnector());
    core.AddEarlyItem(MakeWalletBridgeConnector());
    core.AddEarlyItem(MakeCardInventoryBridgeConnector());
    core.AddEarlyItem(MakeAdsBridgeConnector());
    core.AddEarlyItem(MakeCommunicationBridgeConnector());
    core.AddLateItem(Revived<GameStore>());
}

}  // namespace

void GameInitializer::Intialize() {
    SecondaryCoreInitializer& core = Revived<SecondaryCoreInitializer>();
    core.onInitializationComplete = [] {
        GameStore::Instance()->RegisterCallbacks();
        GameStore::Instance()->LoadDatabase();
    };
    core.Boot([&] { CreateCoreItems(core); });
}

void SecondaryCoreBootStrapServiceProvider::OnSoftRestart() {
    if (SecondaryCoreInitializer::IsInstanceNull()) return;
    if (const auto core = SecondaryCoreInitializer::Instance()) core->OnSoftRestart();
}

}  // namespace Velmora
