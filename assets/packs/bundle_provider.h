#pragma once

#include <functional>
#include <memory>

#include "assets/packs/asset_bundle.h"

namespace Velmora {

// One way to get at a bundle.
class AssetBundleResourceHandlerBase {
public:
    // A bundle, or else an error.
    using Completion = std::function<void(std::optional<AssetBundle> bundle, const std::string& error)>;

    virtual ~AssetBundleResourceHandlerBase() = default;
    virtual bool IsValidPath(const std::string& path) const = 0;
    virtual void BeginOperation(const std::string& path, Completion done) const = 0;
};

// Accepts the bundles that the asset "AssetPacks" names as packs.
class AssetPackAssetBundleResourceHandlerBase : public AssetBundleResourceHandlerBase {
public:
    bool IsValidPath(const std::string& path) const final;
    void BeginOperation(const std::string& path, Completion done) const final;

private:
    virtual void BeginOperationImpl(const std::string& pack, Completion done) const = 0;
};

// For packs that were installed with the game: reads their files without asking the application store, one in
// each frame. The provider below doesn't list it.
class VelmoraAssetPackSyncAssetBundleResourceHandler : public AssetPackAssetBundleResourceHandlerBase {
    void BeginOperationImpl(const std::string& pack, Completion done) const override;
};

// Gets each bundle through the first of its modules that accepts the path: a file on the device, a pack of the
// application store, a file inside the application's package ("jar:"), or the web.
class VelmoraAssetPackBundleSyncProvider {
public:
    // Files and packs then come inside the call, and a pack that isn't on the device yet is an error.
    bool handleSynchronously = true;

    std::vector<std::unique_ptr<AssetBundleResourceHandlerBase>> GetModules() const;
    void Provide(const std::string& path, AssetBundleResourceHandlerBase::Completion done) const;
};

}  // namespace Velmora
