#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace Velmora {

class Description;

// What the build says about itself, in the text asset "BuildInfo".
struct FrameworkBuildInfo {
    static constexpr std::string_view BUILDINFO_FILENAME = "BuildInfo";

    std::string iosBuildNumber;
    std::string androidVersion;  // four parts

    static std::shared_ptr<FrameworkBuildInfo> LoadedData();  // empty while the asset is missing
    static std::string AppVersion();
    static std::string EngineVersion() { return AppVersion(); }  // they are released together
    const std::string& DotSeparatedFullVersion() const { return androidVersion; }

    static void Describe(Description& info);
};

namespace PlatformUtils {
void OpenStorePage();  // the game's own
}

}  // namespace Velmora
