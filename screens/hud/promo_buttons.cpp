/*
 * Runs the countdown of a promotion and the row that shows promotions in turn. TimedPromoUI
 * rewrites its text only when it can have changed. ButtonCarousel waits, slides to the second
 * child over several frames, then moves the first to the end and sets the position back to 0, so
 * at rest the first child is the one in view. While scroll has a value a turn is under way; a
 * touch ends it and hands the press to the button that was hit.
 */
#include "screens/hud/promo_buttons.h"

#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_rect.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void TimedPromoUI::Describe(Description& promo) {
    using Self = TimedPromoUI;
    promo.Add<&Self::timerText, &Self::button, &Self::timeFormatDaysHoursMinutesSecondsKey,
              &Self::timeFormatHoursMinutesSecondsKey, &Self::timeFormatMinutesSecondsKey,
              &Self::timeFormatSecondsKey>();
}

void TimedPromoUI::OnUpdate() {
    if (!timer || !timer->IsRunning()) return;
    if (timer->TimeReached()) {
        timer = nullptr;
        Object().SetActive(false);
        // Both timer and callback are emptied before the call, so it runs once, and whatever new
        // ones it sets are kept.
        if (const auto elapsed = std::exchange(onTimerElapsed, nullptr)) elapsed();
        return;
    }
    const TimeSpan remaining = timer->TimeRemaining();
    const int seconds = static_cast<int>(remaining.TotalSeconds());
    const int before = std::exchange(secondsShown, seconds);
    // For a text without seconds only a new minute counts: 7199 to 7198 stays in minute 119, while
    // 7140 to 7139 goes from 119 to 118.
    if (before == seconds || (!showsSeconds && before / 60 == seconds / 60)) return;
    // A text that stays the same for a second hasn't any in it, and can change only with the minute.
    const std::string oldText = timerText->Text();
    TimeFormatter::SetTimerToText(*timerText, remaining,
                                  {timeFormatDaysHoursMinutesSecondsKey, timeFormatHoursMinutesSecondsKey,
                                   timeFormatMinutesSecondsKey, timeFormatSecondsKey});
    // A new minute sets this even for a text like 1h 59m; the next second finds the same text and
    // clears it again.
    showsSeconds = timerText->Text() != oldText;
}

void ButtonCarousel::Describe(Description& carousel) {
    using Self = ButtonCarousel;
    carousel.Add<&Self::scrollRect, &Self::horizontalLayoutGroup, &Self::autoScrollDelay,
                 &Self::singleCellScrollDuration, &Self::easingType>();
}

void ButtonCarousel::OnUpdate() {
    if (IsTouched()) return;
    if (scroll) return Scroll();
    if (cycleCooldownTracker.IsRunning() && !cycleCooldownTracker.TimeReached()) return;
    if (const auto image = scrollRect->viewport->Object().Get<Image>())
        image->SetTouchTarget(horizontalLayoutGroup->ChildCount() > 0);
    ScrollToNext();
    // Counts from the start of the turn: with a delay of 4 seconds and a turn of 0.5, a child
    // rests for 3.5.
    cycleCooldownTracker.SetCountdownDuration(autoScrollDelay);
}

void ButtonCarousel::ScrollToNext() {
    if (horizontalLayoutGroup->ChildCount() < 2) return scrollRect->SetHorizontalPosition(0);
    const float first = horizontalLayoutGroup->Child(0).GetRect()->Width();
    const float second = horizontalLayoutGroup->Child(1).GetRect()->Width();
    // The viewport ends as wide as the second child, so that width is what the content can't
    // scroll. Children of 200, 300 and 300 make a content of 800, a range of 500 and an end of 200
    // / 500 = 0.4.
    const float range = scrollRect->content->Width() - second;
    if (range <= 0) return;
    scroll = {.end = first / range, .widthBefore = scrollRect->viewport->Width(), .widthAfter = second};
}

// Without tweens, which take memory each time: the row moves on for as long as the city is open.
void ButtonCarousel::Scroll() {
    scroll->time += static_cast<float>(Application::Current().GetClock().DeltaTime());
    const float share = Eased(easingType, std::min(scroll->time / singleCellScrollDuration, 1.0f));
    scrollRect->viewport->SetWidth(std::lerp(scroll->widthBefore, scroll->widthAfter, share));
    scrollRect->SetHorizontalPosition(scroll->end * share);
    if (scroll->time >= singleCellScrollDuration) Show(true);
}

// Needs a turn under way, since it reads the widths from scroll before clearing it.
void ButtonCarousel::Show(bool next) {
    scrollRect->viewport->SetWidth(next ? scroll->widthAfter : scroll->widthBefore);
    scroll.reset();
    if (next) horizontalLayoutGroup->Child(0).SetLastSibling();
    scrollRect->SetHorizontalPosition(0);
}

bool ButtonCarousel::IsTouched() const {
    return lastTouch &&
           Application::Current().Get<PointerEvents>().Find(lastTouch->finger) == lastTouch.get();
}

void ButtonCarousel::OnTouched(PointerEvent& event) {
    lastTouch = event.Keep();
    cycleCooldownTracker.SetCountdownDuration(autoScrollDelay);
    if (!scroll) return;
    // If the finger is on the second child the turn is completed, otherwise it is taken back, so
    // the touched child comes to rest as the first.
    Show(horizontalLayoutGroup->Child(1).GetRect()->Contains(event.position, event.pressCamera));
    const Ref<Button> button = horizontalLayoutGroup->Child(0).GetBelow<Button>();
    if (!button) return;
    // The row has just jumped beneath the finger, so the press and its place are set anew for this
    // button.
    event.pressed = event.clickTarget = &button->Object();
    button->GetRect().ScreenToLocal(event.position, event.pressCamera, event.clickPlace);
}

void ButtonCarousel::ForceRefreshSizeDelta() {
    scroll.reset();
    if (horizontalLayoutGroup->ChildCount() == 0) return;
    // The width of a new first child is known only after the layout has run.
    LayoutNow();
    scrollRect->viewport->SetWidth(horizontalLayoutGroup->Child(0).GetRect()->Width());
    scrollRect->SetHorizontalPosition(0);
}

}  // namespace Velmora
