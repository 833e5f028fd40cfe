#pragma once

#include "messages/live_events.h"
#include "screens/hud/badges/popup_event_service.h"

namespace Velmora {

// Counts down to the end of the rent race, and turns into a badge when its rewards can be claimed.
class LeaderboardPopupEventServiceProvider : public HighlightablePopupEventServiceProvider {
public:
    static constexpr int UPDATE_FRAME_COUNT = 30;
    static constexpr double TIMER_VISIBILITY_THRESHOLD = 1;  // seconds

    void OnEnabled() override { RequestController(); }
    void OnUpdate() override;
    void OnFocusChanged(bool hasFocus) override;
    void OnPauseChanged(bool isPaused) override { OnFocusChanged(!isPaused); }
    static void Describe(Description& provider);

private:
    void Init() override;
    void RequestController();
    void ShowEvent();

    Ref<SceneObject> timerDisplay, notificationIcon;
    Ref<LocalizedText> timerText;

    Ref<IVuruvodirController> controller;
    LiveEvent event;  // the one that is shown, or the last one
    TimeSpan timeShown;
    int frameCounter = 0;
};

}  // namespace Velmora
