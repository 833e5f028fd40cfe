#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "schema/core/content_local_save.h"
#include "services/backend/backend_patience.h"

namespace Velmora {

class ResourceManipulator;

// One kind of content that the backend replaces, such as texts. Keeps on the device what was downloaded last,
// and downloads only what is newer. An update counts as a whole: until all of it is here, the last one serves.
class BackendContent {
public:
    // The check throws when a piece can't be read.
    BackendContent(std::string fileName, std::function<void(const std::string& data)> check)
        : localFilename(std::move(fileName)), check(std::move(check)) {}

    void Init();  // reads what is on the device
    void SetManipulator(std::shared_ptr<ResourceManipulator> manipulator);
    bool HasManipulator() const { return contentManipulator != nullptr; }

    // Begins to bring a piece up to date, or all of them.
    void MarkContentForLoading(const std::string& path);
    void MarkAllContentForLoading();
    void Update();  // every frame
    // Everything that is marked is here, or was waited for long enough.
    bool IsInitialized() const { return isInitialized; }

    // Runs a function for each piece for this version of the game, or for the one of a path. Answers their
    // highest version, without a build when there are none.
    Version RetrieveData(const std::string& path,
                         const std::function<void(const ContentInfo&)>& action) const;
    void DeleteLocalCache();

    const ContentLocalSave& Cache() const { return cache; }
    const ResourceManipulator* Manipulator() const { return contentManipulator.get(); }

private:
    void BeginToLoad();
    void FinalizeLoading();

    const std::string localFilename;
    const std::function<void(const std::string& data)> check;
    ContentLocalSave cache;
    std::shared_ptr<ResourceManipulator> contentManipulator;
    BackendPatience patience;
    bool isInitialized = false;
    bool isUnderWay = false;  // also after the wait, for the next start
};

// Which versions of the backend's content the game uses, for players who ask for help.
struct BackendVersionInfo {
    std::optional<Version> resources;
    std::optional<Version> localization;
    std::optional<Version> segmentedSettings;

    static BackendVersionInfo& Current();
};

}  // namespace Velmora
