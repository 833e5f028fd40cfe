#pragma once

#include "core/util/version.h"

namespace Velmora {

// One piece of downloadable content. Its content key, "Database/Buildings-1.4.2", names one version; its app
// key, "Database/Buildings-1.4", all that one version of the game can use.
struct ContentInfo : ContentInfoFields {
    ContentInfo() = default;
    // Takes path and version from a content key. Throws ArgumentError when the version can't be read.
    explicit ContentInfo(std::string_view contentKey);

    // Finds the keys and versions of an info that was read from a file. Throws as above.
    void Init();

    const std::string& ContentKey() const { return contentKey; }
    const std::string& AppKey() const { return appKey; }
    const Version& ContentVersion() const { return contentVersion; }
    const Version& AppVersion() const { return appVersion; }
    void SetContentVersion(const Version& version);

    static std::string BuildContentKey(std::string_view path, const Version& version);
    static std::string BuildAppKey(std::string_view path, const Version& version);

private:
    std::string contentKey;
    std::string appKey;
    Version contentVersion;
    Version appVersion;
};

}  // namespace Velmora
