/*
 * Runs one row of the upgrade screen through its reveal, its count and its way out. Signals in the
 * timelines, and the end of the count, call the row's hooks, through which an owner starts the
 * next row or learns of the end. The derived rows fill in their texts and pass the values before
 * and after to SetValues, which has to come before the count. The immediate methods clear the
 * hooks of their stage and then jump to its end state.
 */
#include "screens/card_upgrade/upgrade_ceremony_stats.h"

#include "engine/animation/director.h"
#include "engine/animation/movement.h"
#include "engine/scene/field_kinds.h"
#include "screens/ceremonies/presentation.h"
#include "screens/ceremonies/upgrade_ceremonies.h"
#include "services/audio/audio_service.h"
#include "ui/text/localized_text.h"
#include "ui/widgets/small_widgets.h"

namespace Velmora {

void UpgradeCeremonyStat::Describe(Description& row) {
    using Self = UpgradeCeremonyStat;
    row.Add<&Self::statRevealTimeline, &Self::postLerpTimeline, &Self::transitionOutTimeline, &Self::visuals,
            &Self::valueText, &Self::incrementText, &Self::upgradeEvent>();
}

std::vector<AwaitedSignal> UpgradeCeremonyStat::AwaitedSignals() {
    using Presentation::Call;
    // The lambdas read the hooks when a signal arrives, so hooks can be set or cleared after this
    // list was made.
    return {{statRevealTimeline, "RevealNextStat", [this] { Call(onRevealNextStat); }},
            {statRevealTimeline, "EndOfReveal", [this] { Call(onCompleteReveal); }},
            {postLerpTimeline, "EndOfPostLerp", [this] { Call(onPostLerpTimelineComplete); }},
            {transitionOutTimeline, "TransitionNextStat", [this] { Call(onTranstionNextStat); }}};
}

void UpgradeCeremonyStat::SetValues(int before, int after) {
    // Set first, because ShowValue takes the gain from it: 10 and 15 show 10 with a gain of 5, and
    // at 12 the gain is 3.
    finalValue = after;
    ShowValue(before);
}

void UpgradeCeremonyStat::ShowValue(int value) {
    shownValue = value;
    valueText->Localize({std::to_string(value)});
    incrementText->Localize({std::to_string(finalValue - value)});
}

void UpgradeCeremonyStat::ShowFinalValues() {
    ShowValue(finalValue);
    incrementText->Object().SetActive(false);
}

void UpgradeCeremonyStat::PlayOnly(Director& timeline) {
    for (const auto& other : {statRevealTimeline, postLerpTimeline, transitionOutTimeline}) other->Stop();
    Presentation::Play(timeline);
}

void UpgradeCeremonyStat::LerpUpgradeChanges(float seconds) {
    AudioService::Post(upgradeEvent);
    counting = GetTweens()
                   .To(
                       this, [this] { return shownValue; }, [this](int value) { ShowValue(value); },
                       finalValue, seconds)
                   .OnComplete([this] {
                       // The final values stand before the hook can start the next row's count.
                       // This row's postLerpTimeline then plays beside that count.
                       ShowFinalValues();
                       Presentation::Call(onCompleteLerp);
                       PlayOnly(*postLerpTimeline);
                   });
}

void UpgradeCeremonyStat::HoldRevealed() {
    postLerpTimeline->Stop();
    Presentation::SkipToEnd(*statRevealTimeline);
}

void UpgradeCeremonyStat::CompleteRevealImmediately() {
    // Cleared before the skip, so that a reveal signal it sets off can't start another row or
    // report the end.
    onRevealNextStat = onCompleteReveal = nullptr;
    HoldRevealed();
}

void UpgradeCeremonyStat::CompleteLerpImmediately() {
    onCompleteLerp = onPostLerpTimelineComplete = nullptr;
    HoldRevealed();
    // Stopped before the final values are shown, so that no later step of the count overwrites
    // them.
    counting.Kill();
    ShowFinalValues();
}

void NeedUpgradeVisualsController::Describe(Description& row) {
    using Self = NeedUpgradeVisualsController;
    UpgradeCeremonyStat::Describe(row);
    row.Add<&Self::needNameText, &Self::needIconItem>();
}

void NeedUpgradeVisualsController::Initialize(const NeedDependency& need, int levelPreUpgrade) {
    needIconItem->SetIconVisible(need.info->UniqueIdT());
    needNameText->LocalizeKey(need.info->name);
    // With levelPreUpgrade 3 the row counts from the value of level 3 to that of level 4.
    SetValues(ValueForLevel(*need.data, levelPreUpgrade), ValueForLevel(*need.data, levelPreUpgrade + 1));
}

void RevenueUpgradeVisualsController::Describe(Description& row) {
    UpgradeCeremonyStat::Describe(row);
    row.Add<&RevenueUpgradeVisualsController::maxIncomeText>();
}

void RevenueUpgradeVisualsController::Initialize(const CardUpgradeCeremonyData& data) {
    // An income that is missing shows as 0.
    maxIncomeText->Localize({std::to_string(data.TryGetMaxIncome().value_or(0))});
    SetValues(data.TryGetPreUpgradeBaseIncome().value_or(0), data.TryGetPostUpgradeBaseIncome().value_or(0));
}

}  // namespace Velmora
