/*
 * Sizes the container to the largest picture of the video's ratio that fits this element.
 */
#include "spare/screens/video/video_size_fitter.h"

#include "engine/scene/field_kinds.h"

namespace Velmora {

void VideoSizeFitter::Describe(Description& fitter) {
    fitter.Add<&VideoSizeFitter::videoContainer>();
}

void VideoSizeFitter::OnResized() {
    // In 1600 by 1000 the width decides: the height is 900.
    const float height = std::min(GetRect().Height(), GetRect().Width() / VIDEO_RATIO);
    if (videoContainer) videoContainer->SetSize({height * VIDEO_RATIO, height});
}

}  // namespace Velmora
