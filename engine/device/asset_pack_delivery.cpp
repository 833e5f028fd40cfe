/*
 * Finds asset packs in the persistent data folder and treats those in notDownloaded as absent
 * until Retrieve is called for them.
 */
#include "engine/device/asset_pack_delivery.h"

#include "engine/files/folders.h"

namespace Velmora {

std::unique_ptr<AssetPackDelivery> AssetPackDelivery::MakeDefault() {
    return std::make_unique<LocalAssetPackDelivery>();
}

std::optional<AssetPackDelivery::Location> LocalAssetPackDelivery::Find(const std::string& pack) {
    const Path file = Application::Current().Get<Folders>().persistentData / "AssetPacks" / (pack + ".pack");
    if (notDownloaded.contains(pack) || !FileExists(file)) return std::nullopt;
    return Location{file};
}

void LocalAssetPackDelivery::Retrieve(const std::string& pack,
                                      std::function<void(std::optional<Location>)> answer) {
    // Must come before Find, which would otherwise still report the pack as absent. The location
    // is settled here; the posted step only passes it on.
    notDownloaded.erase(pack);
    Application::Current().Post([answer = std::move(answer), location = Find(pack)] { answer(location); });
}

}  // namespace Velmora
