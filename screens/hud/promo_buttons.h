#pragma once

#include <functional>
#include <memory>

#include "core/time/countdown_timer.h"
#include "engine/animation/ease.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer_events.h"
#include "ui/text/time_formatter.h"

namespace Velmora {

class Button;
class LocalizedText;
class ScrollView;

// The button of a promotion, with the time that is left. It hides itself when that is up.
class TimedPromoUI : public Component {
public:
    std::function<void()> onTimerElapsed;

    const Ref<Button>& GetButton() const { return button; }
    void UpdateTimer(std::shared_ptr<const CountdownTimer> newTimer) { timer = std::move(newTimer); }

    void OnUpdate() override;
    static void Describe(Description& promo);

private:
    Ref<LocalizedText> timerText;
    Ref<Button> button;
    std::string timeFormatDaysHoursMinutesSecondsKey, timeFormatHoursMinutesSecondsKey,
        timeFormatMinutesSecondsKey, timeFormatSecondsKey;

    std::shared_ptr<const CountdownTimer> timer;
    int secondsShown = -1;
    bool showsSeconds = true;
};

// Shows the children of a row one at a time, in turn. It stands still under a finger; one that comes down while it
// turns presses what it touches.
class ButtonCarousel : public Component, public DragHandler {
public:
    void ForceRefreshSizeDelta();  // after a child has come or gone

    void OnUpdate() override;
    void OnTouched(PointerEvent& event) override;
    static void Describe(Description& carousel);

private:
    void ScrollToNext();
    void Scroll();
    void Show(bool next);  // ends the turn at once
    bool IsTouched() const;

    Ref<ScrollView> scrollRect;
    Ref<SceneObject> horizontalLayoutGroup;
    int autoScrollDelay = 4;  // seconds
    float singleCellScrollDuration = 0.5f;
    Ease easingType = Ease::InOutExpo;

    CountdownTimer cycleCooldownTracker;
    struct Scrolling {
        float time = 0, end, widthBefore, widthAfter;
    };
    std::optional<Scrolling> scroll;  // to the next child
    std::shared_ptr<PointerEvent> lastTouch;
};

}  // namespace Velmora
