/*
 * Declares a large reward card with a common base for turning over, leaving and skipping, and two
 * kinds that differ in what comes before the turn. The owner calls Initialize first, sets the
 * callbacks, and then plays or skips the reveal.
 */
#pragma once

#include "engine/animation/tween.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "screens/card_packs/card_pack_opening_rewards.h"

namespace Velmora {

class CanvasGroup;
class CardPackOpeningCardCopies;
class Director;
class MenuCard;
class StarGroup;

// A large card that shows its back first.
class CardPackOpeningRevealableReward : public Component {
public:
    // The first is called by a reveal that isn't skipped, the second when the move off the screen
    // completes.
    std::function<void()> revealAnimationFinished, cardOffscreenFinished;

    virtual void Initialize(const CardPackRewardData& entry);
    virtual void PlayRevealAnimation() = 0;
    virtual void PlayCardEffects() {}
    virtual void SkipRevealAnimation();  // tells nobody
    void PlayCardMoveOffScreen();

    void OnDisabled() override;

    static void Describe(Description& card);

protected:
    Sequence TurnOver();
    void FinishReveal();

    Ref<MenuCard> menuCard;

private:
    void ShowFace(bool isShown);
    void ShowSide(bool isFace);  // and leaves a turn running

    Ref<CanvasGroup> canvasGroup, silhouetteCanvasGroup;
    Ref<CardPackOpeningCardCopies> cardCopiesComponent;
    float tweenSequenceDuration = 0.5f;
    int cardTranslationX = -150;
    float cardTranslationTime = 0.5f;
    // Handles to the running tweens, which OnDisabled kills.
    Sequence turning;
    Tween leaving;
};

// Counts its stars before it turns over.
class CardPackOpeningRevealableBuildingCard : public CardPackOpeningRevealableReward {
public:
    void Initialize(const CardPackRewardData& entry) override;
    void PlayRevealAnimation() override;
    void PlayCardEffects() override;
    void SkipRevealAnimation() override;

    static void Describe(Description& card);

private:
    Routine RevealStars();
    void ShowAllStarsImmediately();

    Ref<StarGroup> stars;
    Ref<Director> cardEffectsTimeline;
    std::vector<std::string> starReveal;
    // Taken from the entity's tier in Initialize; the reveal and the skip both read it.
    int numberOfStars = 0;
    RoutineHandle starRoutine;
};

// Turns over at once and reports the end only when the fade is complete.
class CardPackOpeningRevealablePropertyCard : public CardPackOpeningRevealableReward {
public:
    void PlayRevealAnimation() override;
};

}  // namespace Velmora
