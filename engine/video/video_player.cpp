/*
 * Plays a clip by handing its stage to a picture and adding up frame time against the clip's
 * length. Play goes through Stop first, so a picture left from an earlier clip is off before
 * Prepare judges the new source. Reaching the length clears only the playing flag.
 */
#include "engine/video/video_player.h"

#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/stage_image.h"

namespace Velmora {

bool VideoPlayer::Prepare() {
    const auto* clip = std::get_if<std::shared_ptr<VideoClip>>(&source);
    if (!clip || !*clip) {
        const auto* url = std::get_if<std::string>(&source);
        errorReceived(url ? "There is no codec for '" + *url + "'" : "There is no video to play");
        return false;
    }
    if (picture) picture->stage = (*clip)->stage;
    return true;
}

void VideoPlayer::Play() {
    Stop();
    time = 0;
    isPlaying = Prepare();
    // A clip without a stage still runs its time, with the picture left off.
    if (isPlaying && picture && picture->stage) picture->SetEnabled(true);
}

void VideoPlayer::Stop() {
    isPlaying = false;
    if (picture) picture->SetEnabled(false);
}

void VideoPlayer::OnUpdate() {
    if (!isPlaying) return;
    time += Application::Current().GetClock().DeltaTime();
    const auto* clip = std::get_if<std::shared_ptr<VideoClip>>(&source);
    isPlaying = clip && *clip && time < (*clip)->length;
}

void VideoPlayer::Describe(Description& player) {
    player.AddOptional<&VideoPlayer::picture>();
}

void VideoClip::Describe(Description& clip) {
    using Self = VideoClip;
    clip.Add<&Self::length, &Self::stage>();
}

}  // namespace Velmora
