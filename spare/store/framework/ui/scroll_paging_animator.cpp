/*
 * Turns the pages of a scroll view by tweening a normalized position between 0 and 1.
 * InitialiseTweener schedules the count that sets the range of pages; GoTo clamps a page into it,
 * starts a tween from the current value and reports the page. Show writes each step to the view.
 * Before the first count, the range is page 0 alone.
 */
#include "spare/store/framework/ui/scroll_paging_animator.h"

#include "engine/animation/movement.h"
#include "spare/store/framework/framework_routine_runner.h"

namespace Velmora {

void ScrollPagingAnimator::InitialiseTweener() {
    FrameworkRoutineRunner::RunRoutine(CountPages(this));
}

Routine ScrollPagingAnimator::CountPages(Ref<ScrollPagingAnimator> pages) {
    co_await EndOfFrame();
    // The component may be destroyed during the wait, hence a static routine with a Ref.
    if (!pages) co_return;
    pages->currentItem = 0;
    pages->currentValue = 0;
    // An index, not a count: 5 children give 4, and none gives 0.
    pages->lastItem = std::max(0, pages->content->ChildCount() - 1);
}

void ScrollPagingAnimator::ResetScroll() {
    Object().Get<ScrollView>()->SetHorizontalPosition(0);
}

void ScrollPagingAnimator::GoToIndex(int index) {
    // Compared before clamping, so an index past the end raises onScroll even on the last page.
    if (index != currentItem) GoTo(index);
}

void ScrollPagingAnimator::GoTo(int page) {
    currentItem = std::clamp(page, 0, lastItem);
    // Of 5 pages, page 3 lies at 3 / 4 = 0.75. A single page would divide by zero.
    const float targetValue =
        lastItem > 0 ? static_cast<float>(currentItem) / static_cast<float>(lastItem) : 0;
    scrollTween.Kill();
    scrollTween = GetTweens().To(
        this, [this] { return currentValue; }, &ScrollPagingAnimator::Show, targetValue, duration);
    onScroll(currentItem);  // last: a listener may turn the page again
}

void ScrollPagingAnimator::Show(float value) {
    currentValue = value;
    const Ref<ScrollView> scrollRect = Object().Get<ScrollView>();
    if (direction == ScrollRectDirection::vertical)
        scrollRect->SetVerticalPosition(value);
    else
        scrollRect->SetHorizontalPosition(value);
}

void ScrollPagingAnimator::Describe(Description& pages) {
    using Self = ScrollPagingAnimator;
    pages.Add<&Self::onScroll, &Self::direction, &Self::duration, &Self::content>();
    pages.AddOperation<&Self::GoToNext, &Self::GoToPrevious>();
}

}  // namespace Velmora
