#pragma once

#include "store/connectors/bridge_service.h"

namespace Velmora {

// Knows what the store consists of.
struct GameInitializer {
    static void Intialize();  // boots the store, in place of one that runs
};

class SecondaryCoreBootStrapServiceProvider;

class BridgeService
    : public ServiceCommunicatorBehaviour<BridgeService, SecondaryCoreBootStrapServiceProvider> {
    void SetupCommunicatorCallback() override;
    void OnRecordsLoaded(const LoadDataResponse& response);
};

// Boots the store whenever a city is loaded, and ends it when the game restarts. Keeps its record in the game's
// save.
class SecondaryCoreBootStrapServiceProvider
    : public ProviderFor<BridgeService, SecondaryCoreBootStrapServiceProvider> {
public:
    int Priority() const override { return 0; }
    void Initialize() { GameInitializer::Intialize(); }
    void OnDestroyed() override { OnSoftRestart(); }
    void RetrieveSaveData(AppSaveList& saves) override;
    void RetrieveLoadableData(AppSaveList& saves) override;

private:
    void OnSoftRestart() override;

    std::string savedRecord, packedRecord;
};

}  // namespace Velmora
