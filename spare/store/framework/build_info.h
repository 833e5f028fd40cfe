#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace Velmora {

// The game's BuildInfo, with the version in the four parts that the database compares.
struct FrameworkBuildInfo {
    static constexpr std::string_view BUILDINFO_FILENAME = "BuildInfo";

    std::string iosBuildNumber;
    std::string androidVersion;

    static std::shared_ptr<FrameworkBuildInfo> LoadedData();  // empty while the asset is missing
    static std::string AppVersion();
    static std::string EngineVersion();
    const std::string& DotSeparatedFullVersion() const { return androidVersion; }
};

}  // namespace Velmora
