/*
 * Declares two ceremony steps that share one shape: Initialize hands over the data and a callback,
 * Run starts the show, and ResetStep takes back what it built. The first holds the cards it takes
 * from the pools until it is reset; the second instantiates its own flying cards and is told only
 * how many there are.
 */
#pragma once

#include "engine/animation/tween.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "screens/card_packs/card_pack_opening_rewards.h"
#include "screens/ceremonies/ceremony_step_controller.h"
#include "ui/views/awaited_signals.h"

namespace Velmora {

class Button;
class CanvasGroup;
class CardPackOpeningFinalReward;
class RowLayout;
class ScrollView;
class Template;
class UiRect;

// All cards of the pack in one row, and the button that claims them.
class CardPackOpeningFinalRevealStep : public Component, public ICeremonyStep {
public:
    static constexpr float LEFTMOST_PIVOT_POSITION = 0, CENTRAL_PIVOT_POSITION = 0.5f;
    static constexpr float SMALLEST_SCALE = 0.68f;  // a longer row scrolls

    void Initialize(std::vector<CardPackRewardData> rewards, std::function<void()> onClaim);

    void Run() override;
    void Clean() override;  // the cards stay as they are
    void Skip() override {}
    void ResetStep() override;

    void OnUpdate() override;

    static void Describe(Description& step);

private:
    Routine RevealCards();
    void RevealCard(int index);
    bool FitRow();  // true when it has to scroll
    void Claim();
    void ShowElements(bool areShown);
    UiRect& Row() const;

    float tweenCardRevealTime = 0.2f;
    Ref<ScrollView> scrollPanel;
    Ref<Button> claimButton;
    Ref<RowLayout> cardHorizontalLayoutGroup;
    Ref<SceneObject> txtWellDone;
    std::vector<std::string> finalReveal;
    std::string sumUpScreenBegin;

    std::vector<CardPackRewardData> rewardData;
    std::function<void()> claimAction;
    // Kept so that ResetStep can recycle them.
    std::vector<Ref<CardPackOpeningFinalReward>> finalRewards;
    // Includes the scrolling of the row, so that Clean stops it as well.
    std::vector<Tween> tweenSequences;
    RoutineHandle revealRoutine;
    // The first is set once the row is too long and stays set until Claim or ResetStep, so the row
    // doesn't go back to shrinking. The second holds the back key's state as last seen, to tell a
    // new press from a held key.
    bool isContentPivotOffset = false, isBackButtonPressed = false;
};

// The row folds into a pile, whose cards fly to a copy of the build menu's button.
class CardPackOpeningSendCardsToBuildMenuStep : public Component,
                                                public ICeremonyStep,
                                                public ISignalListener {
public:
    void Initialize(int totalCardCount, std::function<void()> onComplete);

    void Run() override;
    void Clean() override {}
    void Skip() override;
    void ResetStep() override;

    std::vector<AwaitedSignal> AwaitedSignals() override;

    static void Describe(Description& step);

private:
    void OnEndOfHorizontalCollapse();
    void FlyCard(int index, float start);

    Ref<CanvasGroup> dummyBuildMenuButtonCanvasGroup;
    std::shared_ptr<Template> flyingCardBlueprint, flyingCardLandingVFXBlueprint;
    Ref<SceneObject> flyingCardAnchorParent, finalFlyingCardTarget;
    std::vector<Ref<SceneObject>> flyingCardAnchors;
    Ref<Director> horizontalCollapseTimeline, buildMenuButtonBounceTimeline, fadeOutTimeline;
    // A pack with more cards still sends only this many.
    int maxFlyingCardCount = 5;
    // In seconds. Flight n, counted from zero, starts at the initial offset plus n times the
    // offset.
    float flyingCardInitialOffsetDuration = 1, flyingCardOffsetDuration = 0.1f, flyingCardDuration = 0.5f;
    float finalFlyingCardRotation = 0;
    Vector3 finalFlyingCardScale{1, 1, 1};
    std::string cardsPutTogether;
    std::vector<std::string> cardsDistributed;

    int totalCardCount = 0;
    // Called and emptied at the end of the fade out.
    std::function<void()> onComplete;
    Sequence flights;
};

}  // namespace Velmora
