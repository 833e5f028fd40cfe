#pragma once

#include <string>

#include "core/util/version.h"

namespace Velmora {

class Description;

// Which build of the game this is; the asset "BuildInfo". Major and minor version choose the content that the
// backend has for it.
class BuildInfo {
public:
    // Throws when the asset is missing.
    static const BuildInfo& LoadedData();

    const Version& GetVersion() const;  // read once; throws when the text isn't a version
    Version BackendVersion() const { return {GetVersion().major, GetVersion().minor}; }
    std::string DotSeparatedFullVersion() const { return GetVersion().ToString(); }
    int AndroidBundleVersion() const { return GetVersion().revision; }  // -1 without one

    std::string iOSBuildNumber() const { return DotSeparatedFullVersion(); }
    void SetIOSBuildNumber(std::string number) { iosBuildNumber = std::move(number), version.reset(); }

    static std::string EngineVersion() { return "1.0"; }
    static std::string AppVersion();  // as the device knows it

    static void Describe(Description& info);

private:
    std::string iosBuildNumber;  // "1.4.2.133"
    mutable std::optional<Version> version;
};

}  // namespace Velmora
