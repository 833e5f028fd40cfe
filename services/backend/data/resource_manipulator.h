#pragma once

#include <algorithm>

#include "schema/core/content_local_save.h"
#include "services/backend/data/backend_data_manipulator.h"

namespace Velmora {

// Content that the backend may replace without a new version of the game. Its list names versions of pieces,
// "Localization/English-1.4.2", each a title-data key of its own. A game takes those made for its own major
// and minor version.
class ResourceManipulator : public BackendDataManipulator {
public:
    using BackendDataManipulator::SetLoginData;
    void SetLoginData(const std::string& value) override;
    bool ContentIsLoaded() override;  // only what is marked

    // The next load brings the newest version of a piece, or of all pieces, if it is newer than what the
    // game has already.
    void MarkContentForLoading(const std::string& path);
    void MarkAllContentForLoading();
    // Whether a piece that the game has is still listed; if it isn't older than the listed one, no download
    // is needed.
    bool TryUnmarkingContent(const ContentInfo& cached);

    // All that was downloaded and belongs to this version of the game.
    std::vector<ContentInfo> LoadedContent() const;
    const std::vector<ContentInfo>& ContentInfos() const { return contentInfos; }
    bool IsMarked(const ContentInfo& info) const {
        return std::find(keysToLoad.begin(), keysToLoad.end(), info.ContentKey()) != keysToLoad.end();
    }
    BackendDataStatus GetStatus(const ContentInfo& info) const {
        return Storage().GetStatus(info.ContentKey());
    }

    static Version AppVersion();  // major and minor of the running game

protected:
    using BackendDataManipulator::BackendDataManipulator;

private:
    std::vector<ContentInfo> contentInfos;  // the newest of each path for this version of the game
    std::vector<std::string> keysToLoad;
};

struct DatabaseManipulator : ResourceManipulator {
    DatabaseManipulator() : ResourceManipulator(StringPairType::TitleData, "Database.TableOfContent") {}
};
struct LocalizationManipulator : ResourceManipulator {
    LocalizationManipulator()
        : ResourceManipulator(StringPairType::TitleData, "Localization.TableOfContent") {}
};
struct SegmentedSettingsManipulator : ResourceManipulator {
    SegmentedSettingsManipulator()
        : ResourceManipulator(StringPairType::TitleData, "SegmentedSettings.TableOfContent") {}
};
struct MinigameDataManipulator : ResourceManipulator {
    MinigameDataManipulator() : ResourceManipulator(StringPairType::TitleData, "Minigames.TableOfContents") {}
};

}  // namespace Velmora
