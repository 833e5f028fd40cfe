/*
 * Runs a video beside a timeline of subtitles and lets the timeline decide when the view is over.
 * SetViewData starts both; a signal from the timeline brings up the next subtitle, and the
 * director's stopped event leads to Finish. Skipping stops the director and so takes the same way
 * out. Finish and DestroyView share one flag, so the tutorials that OnCreated paused are resumed
 * once, whichever comes first.
 */
#include "screens/video/video_view.h"

#include "assets/video/video_data.h"
#include "core/log/debug_tools.h"
#include "core/messaging/message_service.h"
#include "engine/animation/director.h"
#include "engine/assets/field_kinds.h"
#include "engine/ui/control.h"
#include "messages/tutorial_control.h"
#include "services/audio/audio_service.h"
#include "ui/text/subtitle.h"

namespace Velmora {

namespace {

constexpr std::string_view NextSubtitleSignal = "NextSubtitle";

}  // namespace

void VideoView::Describe(Description& view) {
    using Self = VideoView;
    view.Add<&Self::settings, &Self::director, &Self::skipButton, &Self::subtitle, &Self::videoPlayer,
             &Self::skip>();
}

void VideoView::OnCreated() {
    skipButton->clicked.Add(this, &VideoView::Skip);
    // An error is only logged: the timeline runs on without the picture and still brings the view
    // to its end.
    videoPlayer->errorReceived.Add(
        this, [this]([[maybe_unused]] const std::string& error) { DEV_LOG_WARNING(this, error); });
    if (settings)
        subtitle->SetSettings(settings->TypingMode(), settings->InBetweenLetterDelay(),
                              settings->DialogEndDelay());
    director->stopped.Add(this, &VideoView::Finish);
    director->Object().GetOrAdd<SignalReceiver>().Add(NextSubtitleSignal, this,
                                                      [this] { ShowNextSubtitle(); });
    Bus().Send(PauseTutorialProcess{});
}

void VideoView::SetViewData(const VideoViewData& data) {
    // Stored before the check below, because Finish reads the player from it.
    currentVideoViewData = data;
    // Without a subtitle timeline there would be nothing to stop the director, so the view
    // finishes at once.
    if (!data.videoData || !data.videoData->SubtitlePlayableAsset()) return Finish();

    videoPlayer->Stop();
    data.videoData->SetupPlayer(*videoPlayer);
    videoPlayer->Play();

    director->SetTimeline(data.videoData->SubtitlePlayableAsset());
    for (int track = 0; track < director->TrackCount(); ++track) {
        if (director->IsSignalTrack(track)) director->SetSignal(track, NextSubtitleSignal);
    }
    director->Play(Director::AtEnd::Stop);
}

void VideoView::ShowNextSubtitle() {
    const std::vector<std::string>& keys = currentVideoViewData.videoData->SubtitleKeys();
    // Signals beyond the last key leave the last subtitle standing: with two keys, a third signal
    // finds the index at 2 and changes nothing.
    if (subtitleIndex < keys.size()) subtitle->SetText(keys[subtitleIndex++]);
}

void VideoView::OnAndroidBackButtonPressed(bool) {
    // Finish hides the skip button, and from then on the back button does nothing either.
    if (skipButton->Object().IsActive()) Skip();
}

void VideoView::Skip() {
    if (!skip.empty()) AudioService::Post(skip);
    director->Stop();
}

void VideoView::Finish() {
    if (std::exchange(isFinished, true)) return;
    skipButton->Object().SetActive(false);
    if (currentVideoViewData.player) currentVideoViewData.player->VideoFinished();
    Bus().Send(ResumeTutorialProcess{});
}

// Taken away before its end, it must not leave the tutorials paused.
void VideoView::DestroyView() {
    if (!std::exchange(isFinished, true)) Bus().Send(ResumeTutorialProcess{});
}

}  // namespace Velmora
