#pragma once

#include "assets/packs/asset_bundle.h"
#include "assets/resources/resource_service.h"
#include "engine/assets/assets.h"

namespace Velmora {

// Brings in every asset that lies in a folder, those of bundles too. It lives for the whole run: when a restart of the game loads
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
    void OnBundleProvided(const std::string& path, const std::optional<AssetBundle>& bundle,
                          const std::string& error);
    void ExtractKeys();
    static void Report(LoadingTrackingStatus status);

    int pendingBundles = 0;
    bool isInitialized = false;
    std::deque<AssetKey> keys;  // that have no loader yet
};

}  // namespace Velmora
