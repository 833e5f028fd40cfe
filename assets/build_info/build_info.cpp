/*
 * Finds the game's build record among the assets and reads a version from its text, each on first
 * use and then kept.
 */
#include "assets/build_info/build_info.h"

#include "engine/app/application.h"
#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

const BuildInfo& BuildInfo::LoadedData() {
    struct Slot {
        std::shared_ptr<const BuildInfo> info;
    };
    Application& application = Application::Current();
    // The slot belongs to the application, so another one looks its record up anew. After a throw
    // it stays empty and the next call tries again.
    auto& info = application.Get<Slot>().info;
    if (!info) {
        Assets& assets = application.Get<Assets>();
        if (!assets.Has<BuildInfo>("BuildInfo")) {
            throw AssetError(
                "Could not find the BuildInfo object. It should exist in the root of a Resources folder.");
        }
        info = assets.Get<BuildInfo>("BuildInfo");
    }
    return *info;
}

const Version& BuildInfo::GetVersion() const {
    // A text that doesn't parse leaves the version empty, so later calls throw too until the
    // number is changed.
    if (!version) version = Version::Parse(iosBuildNumber);
    if (!version) throw ArgumentError("'" + iosBuildNumber + "' is no version");
    return *version;
}

std::string BuildInfo::AppVersion() {
    return Application::Current().Get<Device>().appVersion;
}

void BuildInfo::Describe(Description& info) {
    info.Add<&BuildInfo::iosBuildNumber>();
}

}  // namespace Velmora
