/*
 * Converts the game's build info once and keeps the result in the application, so later calls
 * share one object. While the asset is missing nothing is stored, and the next call looks again.
 */
#include "spare/store/framework/build_info.h"

#include "assets/build_info/build_info.h"
#include "engine/assets/assets.h"

namespace Velmora {

namespace {

struct LoadedBuildInfo {
    std::shared_ptr<FrameworkBuildInfo> loadedData;
};

}  // namespace

std::shared_ptr<FrameworkBuildInfo> FrameworkBuildInfo::LoadedData() {
    auto& loadedData = Application::Current().Get<LoadedBuildInfo>().loadedData;
    if (!loadedData && Application::Current().Get<Assets>().Has<BuildInfo>(BUILDINFO_FILENAME)) {
        const BuildInfo& build = BuildInfo::LoadedData();
        Version version = build.GetVersion();
        // Negative parts become 0, so a version 1.2 with build and revision at -1 is written as
        // 1.2.0.0.
        version.build = std::max(version.build, 0);
        version.revision = std::max(version.revision, 0);
        loadedData = std::make_shared<FrameworkBuildInfo>(
            FrameworkBuildInfo{build.iOSBuildNumber(), version.ToString()});
    }
    return loadedData;
}

std::string FrameworkBuildInfo::AppVersion() {
    return BuildInfo::AppVersion();
}

std::string FrameworkBuildInfo::EngineVersion() {
    return BuildInfo::EngineVersion();
}

}  // namespace Velmora
