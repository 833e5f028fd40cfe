#include "engine/video/video_player.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void VideoPlayer::Play() {
    isPlaying = true;
    time = 0;
}

void VideoPlayer::OnUpdate() {
    if (!isPlaying) return;
    time += Application::Current().GetClock().DeltaTime();
    const auto* clip = std::get_if<std::shared_ptr<VideoClip>>(&source);
    if (clip && *clip && time >= (*clip)->length) Stop();
}

void VideoClip::Describe(Description& clip) {
    clip.Add("length", &VideoClip::length);
}

}  // namespace Velmora
