#pragma once

#include "store/connectors/bridge_service.h"

namespace Velmora {

// Knows what the store consists of.
struct GameInitializer {
    static void Intialize();  // boots the store, in place of one that runs
};

class SecondaryCoreBootStrapServiceProvider;
using BridgeService = BridgeServiceOf<SecondaryCoreBootStrapServiceProvider, GameLoadingGameplayNotice>;

// Boots the store whenever a city is loaded, and ends it when the game restarts.
class SecondaryCoreBootStrapServiceProvider
    : public ProviderFor<BridgeService, SecondaryCoreBootStrapServiceProvider> {
public:
    int Priority() const override { return 0; }
    void Initialize() { GameInitializer::Intialize(); }
    void OnDestroyed() override { OnSoftRestart(); }

private:
    void OnSoftRestart() override;
};

}  // namespace Velmora
