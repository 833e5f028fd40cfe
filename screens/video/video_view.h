#pragma once

#include "messages/view_data.h"
#include "ui/views/base_view.h"

namespace Velmora {

class Button;
class Director;
class Subtitle;
class VideoPlayer;
class VideoSettings;

// Plays a video with its subtitles. The subtitles' timeline ends it, whatever becomes of the picture; then its
// player is told, and decides what follows.
class VideoView : public BaseView, public IViewDataReceiver<VideoViewData> {
public:
    void SetViewData(const VideoViewData& data) override;
    void DestroyView() override;
    void OnAndroidBackButtonPressed(bool) override;
    void OnCreated() override;

    static void Describe(Description& view);

private:
    void ShowNextSubtitle();
    void Skip();
    void Finish();

    std::shared_ptr<const VideoSettings> settings;
    Ref<Director> director;
    Ref<Button> skipButton;
    Ref<Subtitle> subtitle;
    Ref<VideoPlayer> videoPlayer;
    std::string skip = "Evt_Whoosh";  // a sound

    VideoViewData currentVideoViewData;
    std::size_t subtitleIndex = 0;
    bool isFinished = false;
};

}  // namespace Velmora
