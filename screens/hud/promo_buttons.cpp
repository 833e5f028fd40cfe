#include "screens/hud/promo_buttons.h"

#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui_rect.h"
#include "ui/text/localized_text.h"

namespace Velmora {

void TimedPromoUI::Describe(Description& promo) {
    promo.Add("timerText", &TimedPromoUI::timerText);
    promo.Add("button", &TimedPromoUI::button);
    promo.Add("timeFormatDaysHoursMinutesSecondsKey", &TimedPromoUI::timeFormatDaysHoursMinutesSecondsKey);
    promo.Add("timeFormatHoursMinutesSecondsKey", &TimedPromoUI::timeFormatHoursMinutesSecondsKey);
    promo.Add("timeFormatMinutesSecondsKey", &TimedPromoUI::timeFormatMinutesSecondsKey);
    promo.Add("timeFormatSecondsKey", &TimedPromoUI::timeFormatSecondsKey);
}

void TimedPromoUI::OnUpdate() {
    if (!timer || !timer->IsRunning()) return;
    if (timer->TimeReached()) {
        timer = nullptr;
        Object().SetActive(false);
        if (const auto elapsed = std::exchange(onTimerElapsed, nullptr)) elapsed();
        return;
    }
    const TimeSpan remaining = timer->TimeRemaining();
    const int seconds = static_cast<int>(remaining.TotalSeconds());
    const int before = std::exchange(secondsShown, seconds);
    if (before == seconds || (!showsSeconds && before / 60 == seconds / 60)) return;
    // A text that stays the same for a second hasn't any in it, and can change only with the minute.
    const std::string oldText = timerText->Text();
    TimeFormatter::SetTimerToText(*timerText, remaining,
                                  {timeFormatDaysHoursMinutesSecondsKey, timeFormatHoursMinutesSecondsKey,
                                   timeFormatMinutesSecondsKey, timeFormatSecondsKey});
    showsSeconds = timerText->Text() != oldText;
}

void ButtonCarousel::Describe(Description& carousel) {
    carousel.Add("scrollRect", &ButtonCarousel::scrollRect);
    carousel.Add("horizontalLayoutGroup", &ButtonCarousel::horizontalLayoutGroup);
    carousel.Add("autoScrollDelay", &ButtonCarousel::autoScrollDelay);
    carousel.Add("singleCellScrollDuration", &ButtonCarousel::singleCellScrollDuration);
    carousel.Add("easingType", &ButtonCarousel::easingType);
}

void ButtonCarousel::OnUpdate() {
    if (cycleCooldownTracker.IsRunning() && !cycleCooldownTracker.TimeReached()) return;
    if (const auto image = scrollRect->viewport->Object().Get<Image>())
        image->SetTouchTarget(horizontalLayoutGroup->ChildCount() > 0);
    ScrollToNext();
    cycleCooldownTracker.SetCountdownDuration(autoScrollDelay);
}

void ButtonCarousel::ScrollToNext() {
    if (scrollTween) return;
    if (horizontalLayoutGroup->ChildCount() < 2) return scrollRect->SetHorizontalPosition(0);
    const float first = horizontalLayoutGroup->Child(0).GetRect()->Width();
    const float second = horizontalLayoutGroup->Child(1).GetRect()->Width();
    const float range = scrollRect->content->Width() - second;
    if (range <= 0) return;
    viewportTween =
        GetTweens()
            .To(scrollRect->viewport, &UiRect::Width, &UiRect::SetWidth, second, singleCellScrollDuration)
            .SetEase(easingType);
    scrollTween = GetTweens()
                      .To(scrollRect, &ScrollView::HorizontalPosition, &ScrollView::SetHorizontalPosition,
                          first / range, singleCellScrollDuration)
                      .SetEase(easingType)
                      .SetOwner(this)
                      .OnComplete([this] {
                          horizontalLayoutGroup->Child(0).SetLastSibling();
                          scrollRect->SetHorizontalPosition(0);
                      });
}

void ButtonCarousel::ForceRefreshSizeDelta() {
    Stop();
    if (horizontalLayoutGroup->ChildCount() == 0) return;
    LayoutNow();
    scrollRect->viewport->SetWidth(horizontalLayoutGroup->Child(0).GetRect()->Width());
    scrollRect->SetHorizontalPosition(0);
}

void ButtonCarousel::Stop() {
    scrollTween.Kill();
    viewportTween.Kill();
}

}  // namespace Velmora
