/*
 * Takes a large reward card from its silhouette to its face and then off the screen. Initialize
 * fills the menu card and covers it; PlayRevealAnimation leads to a cross-fade of the two canvas
 * groups, and the callbacks tell the owner when the reveal and the exit are done. A building first
 * counts its stars in a routine, while a property turns over at once. Skipping goes straight to
 * the end state without a callback.
 */
#include "screens/card_packs/revealable_rewards.h"

#include "engine/animation/director.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "screens/card_packs/final_rewards.h"
#include "screens/cards/card_ui.h"
#include "screens/cards/game_menu_card.h"
#include "screens/ceremonies/presentation.h"
#include "simulation/entities/game_entity.h"
#include "simulation/modules/info/info_module.h"

namespace Velmora {

namespace {
constexpr double SecondsPerStar = 0.3;
}

void CardPackOpeningRevealableReward::Describe(Description& card) {
    using Self = CardPackOpeningRevealableReward;
    card.Add<&Self::menuCard, &Self::canvasGroup, &Self::silhouetteCanvasGroup, &Self::cardCopiesComponent,
             &Self::tweenSequenceDuration, &Self::cardTranslationX, &Self::cardTranslationTime>();
}

void CardPackOpeningRevealableReward::Initialize(const CardPackRewardData& entry) {
    ShowAsReceived(*menuCard, entry);
    menuCard->SetVisibleCopiesEarned(false, 0);
    cardCopiesComponent->Init(entry);
    ShowFace(false);
}

void CardPackOpeningRevealableReward::ShowFace(bool isShown) {
    // A turn still running would go on writing both opacities over the values set here.
    turning.Kill();
    canvasGroup->SetOpacity(isShown ? 1 : 0);
    silhouetteCanvasGroup->SetOpacity(isShown ? 0 : 1);
}

Sequence CardPackOpeningRevealableReward::TurnOver() {
    // Join starts the second fade together with the first, so the turn takes
    // tweenSequenceDuration, not twice that. The handle is kept for Kill and returned so that a
    // caller can add OnComplete.
    return turning = GetTweens()
                         .NewSequence(this)
                         .Append(Presentation::Fade(*canvasGroup, 1, tweenSequenceDuration))
                         .Join(Presentation::Fade(*silhouetteCanvasGroup, 0, tweenSequenceDuration));
}

void CardPackOpeningRevealableReward::FinishReveal() {
    Presentation::Call(revealAnimationFinished);
}

void CardPackOpeningRevealableReward::SkipRevealAnimation() {
    // The callback is dropped, not just passed over, so the owner must set it again before another
    // reveal.
    revealAnimationFinished = nullptr;
    ShowFace(true);
}

void CardPackOpeningRevealableReward::PlayCardMoveOffScreen() {
    leaving.Kill();
    leaving = MoveTo(Object(), Axis::X, static_cast<float>(cardTranslationX), cardTranslationTime)
                  .SetEase(Ease::InBack)
                  .OnComplete([this] { Presentation::Call(cardOffscreenFinished); });
}

void CardPackOpeningRevealableReward::OnDisabled() {
    turning.Kill();
    leaving.Kill();
}

// --- a building ---

void CardPackOpeningRevealableBuildingCard::Describe(Description& card) {
    using Self = CardPackOpeningRevealableBuildingCard;
    // The base adds its own fields, some of which are private to it.
    CardPackOpeningRevealableReward::Describe(card);
    card.Add<&Self::stars, &Self::cardEffectsTimeline, &Self::starReveal>();
}

void CardPackOpeningRevealableBuildingCard::Initialize(const CardPackRewardData& entry) {
    CardPackOpeningRevealableReward::Initialize(entry);
    numberOfStars = entry.entity->Require<InfoModule>().Tier();
    Presentation::Rewind(*cardEffectsTimeline);
    stars->Hide();
    menuCard->Object().GetBelow<CardUI>()->HideTierStars();
}

void CardPackOpeningRevealableBuildingCard::PlayRevealAnimation() {
    starRoutine = StartRoutine(*this, RevealStars());
}

Routine CardPackOpeningRevealableBuildingCard::RevealStars() {
    stars->ShowTier(numberOfStars);
    stars->HideAllStars();
    // The list has one entry per tier: three stars post the entry at index 2, and the stars then
    // appear after 0.3, 0.6 and 0.9 seconds.
    Presentation::PostNth(starReveal, numberOfStars - 1);
    for (int star = 0; star < numberOfStars; ++star) {
        co_await Seconds(SecondsPerStar);
        stars->ShowStar(star);
        PunchScale(stars->Object().Child(star), Vector3(0.7f), 0.25f, 2);
    }
    menuCard->Object().GetBelow<CardUI>()->ShowTierStars(numberOfStars);
    // Nobody waits for this turn: the reveal counts as finished while the card still fades in.
    TurnOver();
    FinishReveal();
}

void CardPackOpeningRevealableBuildingCard::PlayCardEffects() {
    Presentation::Play(*cardEffectsTimeline);
}

void CardPackOpeningRevealableBuildingCard::SkipRevealAnimation() {
    CardPackOpeningRevealableReward::SkipRevealAnimation();
    // Otherwise the routine would go on to show more stars and turn the card over again.
    starRoutine.Stop();
    ShowAllStarsImmediately();
    Presentation::SkipToEnd(*cardEffectsTimeline);
}

void CardPackOpeningRevealableBuildingCard::ShowAllStarsImmediately() {
    stars->Hide();
    menuCard->Object().GetBelow<CardUI>()->ShowTierStars(numberOfStars);
}

// --- a property ---

void CardPackOpeningRevealablePropertyCard::PlayRevealAnimation() {
    TurnOver().OnComplete([this] { FinishReveal(); });
}

}  // namespace Velmora
