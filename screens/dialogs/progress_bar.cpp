/*
 * Shows progress towards conditions as a filled bar and a text, or hides itself when there is
 * nothing worth counting.
 */
#include "screens/dialogs/progress_bar.h"

#include "engine/base/format.h"
#include "engine/scene/field_kinds.h"
#include "simulation/conditions/condition_set.h"

namespace Velmora {

void ProgressBar::Describe(Description& bar) {
    using Self = ProgressBar;
    bar.Add<&Self::fillImage, &Self::progressText>();
}

void ProgressBar::Initialize(const ConditionSet* conditions, const IConditionProgress& progress) {
    // A target of 1 is simply met or not, so targets 1 and 1 hide the bar, while 1 and 5 show it.
    // A null or empty set hides it too.
    const auto counts = [](const auto& condition) { return condition->TargetValue() > 1; };
    if (conditions && std::ranges::any_of(conditions->Conditions(), counts))
        SetProgress(progress);
    else
        Object().SetActive(false);
}

void ProgressBar::SetProgress(const IConditionProgress& progress) {
    progressText->Localize({ToText(progress.ProgressValue()), ToText(progress.ProgressTotal())});
    fillImage->SetFillAmount(progress.ProgressPercent());
}

}  // namespace Velmora
