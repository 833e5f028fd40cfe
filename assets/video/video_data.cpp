/*
 * Looks up films by id, loads the clip where one is needed and sets up a player with it. A
 * streamed film has nothing to load and plays from a path below the content folder; for the other
 * mode LoadAssetAsync must have finished before SetupPlayer has a clip to give.
 */
#include "assets/video/video_data.h"

#include "core/log/debug_tools.h"
#include "engine/assets/field_kinds.h"
#include "engine/files/folders.h"

namespace Velmora {

VideoData::VideoData(const VideoData& other) {
    *this = other;
}

VideoData& VideoData::operator=(const VideoData& other) {
    mode = other.mode;
    url = other.url;
    videoAssetReference = other.videoAssetReference;
    subtitlePlayableAsset = other.subtitlePlayableAsset;
    subtitleKeys = other.subtitleKeys;
    // Also drops a clip the target held, since it belonged to the reference just overwritten.
    videoClip = nullptr;
    return *this;
}

std::string VideoData::Name() const {
    const std::string& path = mode == Mode::StreamingAsset ? url : videoAssetReference.Key();
    // Without a slash, npos + 1 wraps to 0 and the whole path is the name; "films/intro.mp4" gives
    // "intro.mp4".
    return path.substr(path.find_last_of('/') + 1);
}

void VideoData::LoadAssetAsync(std::function<void(VideoData&)> onLoaded) {
    if (mode == Mode::StreamingAsset) return onLoaded(*this);
    // The callback holds this, so the object has to stay where it is until onLoaded has run.
    videoAssetReference.Load().OnCompleted([this, onLoaded = std::move(onLoaded)](AssetLoad& load) {
        videoClip = videoAssetReference.Asset();
        if (!videoClip)
            DebugTools::LogError("The video '{0}' can't be loaded: {1}", Name(), load.ErrorText());
        onLoaded(*this);
    });
}

void VideoData::ReleaseAsset() {
    videoAssetReference.Release();
    videoClip = nullptr;
}

void VideoData::SetupPlayer(VideoPlayer& player) const {
    if (mode == Mode::AssetReference)
        player.SetClip(videoClip);
    else
        player.SetUrl(Application::Current().Get<Folders>().content.string() + "/" + url);
}

std::optional<VideoData> VideoSettings::TryGetVideoData(std::string_view id) const {
    // If two entries share an id, the first one wins.
    const auto found = std::ranges::find(videos, id, &VideoInfo::id);
    return found == videos.end() ? std::nullopt : std::optional(found->data);
}

void VideoData::Describe(Description& video) {
    using Self = VideoData;
    video.Add<&Self::mode, &Self::url>();
    video.Add("clip", &VideoData::videoAssetReference);
    video.Add("subtitles", &VideoData::subtitlePlayableAsset);
    video.Add<&Self::subtitleKeys>();
}

void VideoSettings::VideoInfo::Describe(Description& info) {
    using Self = VideoInfo;
    info.Add<&Self::id, &Self::data>();
}

void VideoSettings::Describe(Description& settings) {
    using Self = VideoSettings;
    settings.Add<&Self::typingMode, &Self::inBetweenLetterDelay, &Self::dialogEndDelay, &Self::videos>();
}

}  // namespace Velmora
