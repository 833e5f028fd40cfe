/*
 * Translates between content keys and their parts. The constructor takes a key apart into path and
 * version, while Init goes the other way and builds the keys from the stored localPath and
 * localVersion. Both set the versions through SetContentVersion, which keeps appVersion in step,
 * and build the app key last because it needs path and version.
 */
#include "engine/base/error.h"
#include "schema/core/content_local_save.h"

namespace Velmora {

namespace {

Version ReadVersion(std::string_view text) {
    const auto version = Version::Parse(text);
    if (!version) throw ArgumentError("\"" + std::string(text) + "\" is no version");
    return *version;
}

}  // namespace

// The member keeps the whole key while the loop uses up the parameter of the same name.
// "Database/Buildings-1.4.2" yields first the part with a slash, the path, then "1.4.2", the
// version. Parts with neither slash nor dot are passed over.
ContentInfo::ContentInfo(std::string_view contentKey) : contentKey(contentKey) {
    for (std::size_t end = 0; end != std::string_view::npos;
         contentKey.remove_prefix(std::min(end, contentKey.size()))) {
        end = contentKey.find('-');
        const std::string_view part = contentKey.substr(0, end);
        if (part.find('/') != std::string_view::npos) {
            localPath = part;
        } else if (part.find('.') != std::string_view::npos) {
            SetContentVersion(ReadVersion(part));
            localVersion = contentVersion.ToString();
        }
        // Steps over the dash. After the last part end stays npos, which ends the loop.
        if (end != std::string_view::npos) ++end;
    }
    appKey = BuildAppKey(localPath, appVersion);
}

void ContentInfo::Init() {
    SetContentVersion(ReadVersion(localVersion));
    contentKey = BuildContentKey(localPath, contentVersion);
    appKey = BuildAppKey(localPath, appVersion);
}

void ContentInfo::SetContentVersion(const Version& version) {
    contentVersion = version;
    appVersion = {version.major, version.minor};
}

std::string ContentInfo::BuildContentKey(std::string_view path, const Version& version) {
    // A negative build is written as 0.
    return std::string(path) + "-" +
           Version{version.major, version.minor, std::max(version.build, 0)}.ToString();
}

std::string ContentInfo::BuildAppKey(std::string_view path, const Version& version) {
    return std::string(path) + "-" + Version{version.major, version.minor}.ToString();
}

}  // namespace Velmora
