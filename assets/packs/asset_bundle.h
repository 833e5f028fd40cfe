#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/files.h"

namespace Velmora {

class Description;

// Files of assets as one file: the tag "VLMB", their number (uint32), then name and content of each as texts.
struct AssetBundle {
    std::map<std::string, std::string> files;  // by their paths below an asset root

    // Nothing when it is broken, or names a file outside of its root.
    static std::optional<AssetBundle> Read(std::string_view bytes);
    std::string Write() const;
    // Replaces what the folder holds.
    void UnpackTo(const Path& folder) const;
};

// The asset "AssetPacks", which a build may have: the bundles that join the game's assets at the start.
struct AssetPackBundleConfig {
    std::vector<std::string> bundles;  // addresses, or paths from the runtime path on
    std::vector<std::string> packs;    // names of those that the application store delivers

    static void Describe(Description& config);
};

namespace AddressedAssetDelivery {
const AssetPackBundleConfig& Config();  // loaded once; empty without the asset
bool IsPack(std::string_view bundleName);
Path RuntimePath();
}  // namespace AddressedAssetDelivery

}  // namespace Velmora
