#pragma once

#include <functional>
#include <optional>
#include <set>

#include "engine/device/device_service.h"
#include "engine/files/files.h"

namespace Velmora {

// The application store's service that hands out packs of assets which aren't part of the first download.
class AssetPackDelivery : public DeviceService<AssetPackDelivery> {
public:
    static std::unique_ptr<AssetPackDelivery> MakeDefault();

    // A pack may be a section of a larger file.
    struct Location {
        Path path;
        std::size_t offset = 0;
    };
    // Of a pack that is on the device already.
    virtual std::optional<Location> Find(const std::string& pack) = 0;
    // Downloads it if need be; nothing when there is no such pack.
    virtual void Retrieve(const std::string& pack, std::function<void(std::optional<Location>)> answer) = 0;
};

// Serves the files "AssetPacks/<pack>.pack" of the data folder.
class LocalAssetPackDelivery : public AssetPackDelivery {
public:
    std::set<std::string> notDownloaded;  // until they are retrieved

    std::optional<Location> Find(const std::string& pack) override;
    void Retrieve(const std::string& pack, std::function<void(std::optional<Location>)> answer) override;
};

}  // namespace Velmora
