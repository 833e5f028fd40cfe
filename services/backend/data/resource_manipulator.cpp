/*
 * Picks from a login's list the pieces that fit the running game and tracks which of them to
 * download. SetLoginData builds the choice and drops all marks, so marking comes after it.
 * ContentIsLoaded then requests the marked keys, and LoadedContent hands out the pieces whose
 * values are up to date.
 */
#include "services/backend/data/resource_manipulator.h"

#include <algorithm>

#include "core/log/debug_tools.h"
#include "engine/app/application.h"
#include "engine/device/device.h"

namespace Velmora {

Version ResourceManipulator::AppVersion() {
    const auto version = Version::Parse(Application::Current().Get<Device>().appVersion);
    // Only major and minor are kept, so 1.4.2 and 1.4.7 compare as the same game version.
    return version ? Version{version->major, version->minor} : Version{};
}

void ResourceManipulator::SetLoginData(const std::string& value) {
    BackendDataManipulator::SetLoginData(value);
    tableOfContent = SplitKeys(value);
    contentInfos.clear();
    keysToLoad.clear();
    for (const std::string& key : tableOfContent) {
        // An entry that ContentInfo refuses is logged and skipped; the rest of the list still
        // counts.
        try {
            ContentInfo info(key);
            if (info.AppVersion() != AppVersion()) continue;
            // One entry per path, whatever the order of the list: of content versions 2 and 3 the
            // 3 stays, and of two equal ones the first.
            const auto same = std::ranges::find(contentInfos, info.localPath, &ContentInfo::localPath);
            if (same == contentInfos.end()) {
                contentInfos.push_back(std::move(info));
            } else if (same->ContentVersion() < info.ContentVersion()) {
                *same = std::move(info);
            }
        } catch (const ArgumentError& error) {
            DebugTools::LogError("{0}: {1}", ContentKey(), error.what());
        }
    }
}

bool ResourceManipulator::ContentIsLoaded() {
    for (const std::string& key : keysToLoad) LoadKeyData(key);
    // With nothing marked this is true at once. A key that also waits for an upload doesn't count
    // as loaded here, unlike in AreLoaded.
    return std::ranges::all_of(keysToLoad,
                               [this](const std::string& key) { return Storage().IsDataUpToDate(key); });
}

void ResourceManipulator::MarkContentForLoading(const std::string& path) {
    for (const ContentInfo& info : contentInfos) {
        const bool isMarked = std::ranges::find(keysToLoad, info.ContentKey()) != keysToLoad.end();
        if (info.localPath == path && !isMarked) keysToLoad.push_back(info.ContentKey());
    }
}

void ResourceManipulator::MarkAllContentForLoading() {
    for (const ContentInfo& info : contentInfos) MarkContentForLoading(info.localPath);
}

bool ResourceManipulator::TryUnmarkingContent(const ContentInfo& cached) {
    const auto listed = std::ranges::find(contentInfos, cached.AppKey(), &ContentInfo::AppKey);
    if (listed == contentInfos.end() || cached.localData.empty()) return false;
    // True doesn't mean that no download is needed: cached 3 against listed 3 takes the mark away,
    // but against listed 4 the mark stays.
    if (listed->ContentVersion() <= cached.ContentVersion()) std::erase(keysToLoad, listed->ContentKey());
    return true;
}

std::vector<ContentInfo> ResourceManipulator::LoadedContent() const {
    std::vector<ContentInfo> loaded;
    for (const ContentInfo& info : contentInfos) {
        const StringPair* const pair = Storage().GetData(info.ContentKey());
        if (!pair || pair->status != BackendDataStatus::IsUpToDate) continue;
        loaded.push_back(info);
        loaded.back().localData = pair->value;
    }
    return loaded;
}

}  // namespace Velmora
