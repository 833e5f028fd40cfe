/*
 * Shows and hides blocks of a card through their canvas group, and fills the copy counter either
 * at once or over time. Both ways share ShareOf and ShowCount; target and nextLevel outlive the
 * call that animates, so that finishing or stopping can end on the exact values.
 */
#include "screens/cards/widgets/visibility_groups.h"

#include "engine/animation/movement.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

// Nothing needed counts as full, which also avoids a division by zero.
float ShareOf(float count, int needed) {
    return needed > 0 ? count / static_cast<float>(needed) : 1;
}

}  // namespace

void VisibilityControlGroup::SetVisible(bool isVisible) {
    canvasGroup->SetOpacity(isVisible ? 1 : 0);
    // The configured flags count only while the block is visible, so a transparent one takes no
    // touches.
    canvasGroup->blocksTouches = isVisible && blocksRaycasts;
    canvasGroup->interactable = isVisible && interactable;
    if (isVisible) Object().SetActive(true);
}

void VisibilityControlGroup::Describe(Description& group) {
    using Self = VisibilityControlGroup;
    group.Add<&Self::canvasGroup, &Self::blocksRaycasts, &Self::interactable>();
}

void CardCounterControlGroup::ShowCount(int count, int needed) {
    cardCounterText->LocalizeKeyWithParameters(cardCounterFractionKey,
                                               {std::to_string(count), std::to_string(needed)});
}

void CardCounterControlGroup::SetCounterValues(int current, int needed) {
    ShowCount(current, needed);
    cardCounterGauge->SetFillAmount(ShareOf(current, needed));
    cardCounterGauge->SetColor(current >= needed ? fullGaugeColor : defaultGaugeColor);
}

void CardCounterControlGroup::LockIt(const std::string& reasonKey) {
    cardCounterText->LocalizeKey(reasonKey);
    cardCounterGauge->SetFillAmount(0);
    cardCounterGauge->SetColor(lockedGaugeColor);
}

void CardCounterControlGroup::AnimateCounterGauge(int start, int end, int needed) {
    // An earlier run would go on writing to the same gauge.
    filling.Kill();
    target = end;
    nextLevel = needed;
    const auto show = [this, start](float share) {
        progress = share;
        // At share 0.25 from 2 to 6 of 8 the count is 3, so the gauge stands at 0.375; between
        // whole copies the text drops the fraction.
        const float count = std::lerp(static_cast<float>(start), static_cast<float>(target), share);
        cardCounterGauge->SetFillAmount(ShareOf(count, nextLevel));
        ShowCount(static_cast<int>(count), nextLevel);
    };
    // Puts progress back to 0, where the tween starts reading, and shows the start value at once.
    show(0);
    filling = GetTweens()
                  .To(
                      this, [this] { return progress; }, show, 1.0f, fillingDuration)
                  .SetEase(Ease::Linear)
                  .OnComplete([this] { SetCounterValues(target, nextLevel); });
}

void CardCounterControlGroup::StopAnimation() {
    filling.Kill();
    SetCounterValues(target, nextLevel);
}

void CardCounterControlGroup::Describe(Description& group) {
    using Self = CardCounterControlGroup;
    VisibilityControlGroup::Describe(group);
    group.Add<&Self::cardCounterText, &Self::cardCounterFractionKey, &Self::cardCounterGauge,
              &Self::defaultGaugeColor, &Self::fullGaugeColor, &Self::lockedGaugeColor,
              &Self::fillingDuration>();
}

}  // namespace Velmora
