/*
 * Declares the rows that show what an upgrade changes. The base class holds the timelines, the
 * count and the hooks, and the derived rows add their own texts and hand their values to
 * SetValues. An owner sets the hooks before it calls Reveal, LerpUpgradeChanges or TransitionOut,
 * because these report their progress only through them.
 */
#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/component.h"
#include "ui/views/awaited_signals.h"

namespace Velmora {

class CardUpgradeCeremonyData;
class IconItem;
class LocalizedText;
struct NeedDependency;

// A row of the upgrade's screen: a value that counts up while its gain counts down.
class UpgradeCeremonyStat : public Component, public ISignalListener {
public:
    // onCompleteLerp comes from the end of the count, the others from timeline signals.
    // CompleteRevealImmediately and CompleteLerpImmediately each clear the two hooks of their own
    // stage.
    std::function<void()> onRevealNextStat, onCompleteReveal, onCompleteLerp, onPostLerpTimelineComplete,
        onTranstionNextStat;

    void Hide() { visuals->SetActive(false); }  // until its reveal
    void Reveal() { PlayOnly(*statRevealTimeline); }
    void LerpUpgradeChanges(float seconds);
    void TransitionOut() { PlayOnly(*transitionOutTimeline); }
    void CompleteRevealImmediately();
    void CompleteLerpImmediately();

    std::vector<AwaitedSignal> AwaitedSignals() override;

    static void Describe(Description& row);

protected:
    void SetValues(int before, int after);

private:
    void PlayOnly(Director& timeline);
    void HoldRevealed();
    void ShowValue(int value);
    void ShowFinalValues();

    Ref<Director> statRevealTimeline, postLerpTimeline, transitionOutTimeline;
    Ref<SceneObject> visuals;
    Ref<LocalizedText> valueText, incrementText;
    std::string upgradeEvent;
    // The gain on screen is finalValue - shownValue, so it reaches 0 as the count ends.
    int shownValue = 0, finalValue = 0;
    // Kept so that CompleteLerpImmediately can stop the count halfway.
    Tween counting;
};

class NeedUpgradeVisualsController : public UpgradeCeremonyStat {
public:
    void Initialize(const NeedDependency& need, int levelPreUpgrade);

    static void Describe(Description& row);

private:
    Ref<LocalizedText> needNameText;
    Ref<IconItem> needIconItem;
};

class RevenueUpgradeVisualsController : public UpgradeCeremonyStat {
public:
    void Initialize(const CardUpgradeCeremonyData& data);

    static void Describe(Description& row);

private:
    Ref<LocalizedText> maxIncomeText;
};

}  // namespace Velmora
