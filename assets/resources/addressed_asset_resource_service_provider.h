#pragma once

#include "assets/resources/resource_service.h"
#include "engine/assets/assets.h"

namespace Velmora {

// Brings in every asset that lies in a folder. It lives for the whole run: when a restart of the game loads
// its scene again, the new one gives way.
class AddressedAssetResourceServiceProvider : public ResourceServiceProvider {
public:
    int Priority() const override { return 10; }

    void Init() override;
    bool IsInitialized() const override { return isInitialized; }
    void ResourceTriage(std::deque<std::shared_ptr<ResourceLoader>>& queue) override;
    bool HasStoredResource() const override { return isInitialized && keys.empty(); }

    void OnCreated() override;

private:
    static void Report(LoadingTrackingStatus status);

    bool isInitialized = false;
    std::deque<AssetKey> keys;  // that have no loader yet
};

}  // namespace Velmora
