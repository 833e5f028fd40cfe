#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/assets/asset_reference.h"
#include "engine/video/video_player.h"

namespace Velmora {

struct Timeline;

// A film of the game, and what is said in it. Take one from the VideoSettings, load it, then have a player
// set up. A copy has to be loaded for itself.
class VideoData {
public:
    enum class Mode { StreamingAsset, AssetReference };

    VideoData() = default;
    VideoData(const VideoData& other);
    VideoData& operator=(const VideoData& other);

    std::string Name() const;
    const std::shared_ptr<const Timeline>& SubtitlePlayableAsset() const { return subtitlePlayableAsset; }
    const std::vector<std::string>& SubtitleKeys() const { return subtitleKeys; }

    // Calls back when it can be shown: inside this call, or in a later frame when a clip has to be loaded.
    // Without HasLoaded then, there is nothing to show. Destroying it or releasing the clip ends the wait.
    void LoadAssetAsync(std::function<void(VideoData&)> onLoaded);
    void ReleaseAsset();
    bool HasLoaded() const { return mode == Mode::StreamingAsset || videoClip; }
    void SetupPlayer(VideoPlayer& player) const;

    static void Describe(Description& video);

private:
    Mode mode = Mode::StreamingAsset;
    std::string url;  // of a file below the content folder
    AssetReference<VideoClip> videoAssetReference;
    std::shared_ptr<const Timeline> subtitlePlayableAsset;
    std::vector<std::string> subtitleKeys;  // texts, line by line
    std::shared_ptr<VideoClip> videoClip;   // once it is loaded
};

// All films, by name, and how their subtitles appear.
class VideoSettings {
public:
    bool TypingMode() const { return typingMode; }  // letter by letter
    float InBetweenLetterDelay() const { return inBetweenLetterDelay; }
    float DialogEndDelay() const { return dialogEndDelay; }  // how long a finished line stays

    std::optional<VideoData> TryGetVideoData(std::string_view id) const;

    static void Describe(Description& settings);

private:
    struct VideoInfo {
        std::string id;
        VideoData data;
        static void Describe(Description& info);
    };

    bool typingMode = true;
    float inBetweenLetterDelay = 0.5f;
    float dialogEndDelay = 3;
    std::vector<VideoInfo> videos;
};

}  // namespace Velmora
