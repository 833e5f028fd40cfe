/*
 * Provides the build numbers from a JSON asset, the app's version from the device, and a way to
 * open the store page. The JSON is read on first use and then kept with the Application.
 */
#include "store/framework/build_info.h"

#include "engine/assets/assets.h"
#include "engine/assets/text_asset.h"
#include "engine/device/device.h"
#include "engine/scene/json.h"

namespace Velmora {

namespace {

constexpr std::string_view StorePage = "https://store.example/apps/details?id=";
constexpr std::string_view ApplicationIdentifier = "com.trabent.velmora";

// Held by the Application and not in a static, so a new Application starts without it.
struct LoadedBuildInfo {
    std::shared_ptr<FrameworkBuildInfo> loadedData;
};

}  // namespace

std::shared_ptr<FrameworkBuildInfo> FrameworkBuildInfo::LoadedData() {
    auto& loadedData = Application::Current().Get<LoadedBuildInfo>().loadedData;
    Assets& assets = Application::Current().Get<Assets>();
    if (!loadedData && assets.Has<TextAsset>(BUILDINFO_FILENAME)) {
        // Filled as a local first, so that nothing half read is kept if reading throws.
        FrameworkBuildInfo info;
        ReadJson(assets.Get<TextAsset>(BUILDINFO_FILENAME)->text, info);
        loadedData = std::make_shared<FrameworkBuildInfo>(info);
    }
    // Null as long as the asset is missing, so callers must check; the next call looks for it
    // again.
    return loadedData;
}

std::string FrameworkBuildInfo::AppVersion() {
    return Application::Current().Get<Device>().appVersion;
}

void FrameworkBuildInfo::Describe(Description& info) {
    info.Add("iosBuildNumber", &FrameworkBuildInfo::iosBuildNumber);
    info.Add("androidVersion", &FrameworkBuildInfo::androidVersion);
}

void PlatformUtils::OpenStorePage() {
    Application::Current().Get<Device>().OpenAddress(std::string(StorePage).append(ApplicationIdentifier));
}

}  // namespace Velmora
