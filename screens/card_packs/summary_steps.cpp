/*
 * Plays two steps of a pack opening: a row of all cards with a claim button, then the flight of
 * cards to the build menu's button. The first takes its cards from the pools, shrinks the row or
 * lets it scroll, and calls claimAction on a click or the back key. The second is driven by its
 * timelines: the end of the collapse starts the flights, their end starts the fade, and the end of
 * the fade calls onComplete. Initialize comes before Run in both, and ResetStep prepares them for
 * another pack.
 */
#include "screens/card_packs/summary_steps.h"

#include "engine/animation/director.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/app/application.h"
#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/input/input.h"
#include "engine/scene/field_kinds.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/layout.h"
#include "engine/ui/layout_groups.h"
#include "engine/ui/scroll_view.h"
#include "screens/card_packs/final_rewards.h"
#include "screens/ceremonies/presentation.h"
#include "services/audio/audio_service.h"

namespace Velmora {

namespace {

bool IsBackHeld() {
    return Application::Current().Get<Input>().IsBackHeld();
}

// Those lie in a fan, like a hand of cards, and the one on top tells their number.
bool AreCopies(const CardPackRewardData& first, const CardPackRewardData& second) {
    // Only upgrade tokens are grouped; two other rewards with the same id stay apart.
    return first.isUpgradeToken && second.isUpgradeToken && first.id == second.id;
}

void DestroyChildren(const SceneObject& parent) {
    for (const Ref<SceneObject>& child : parent.Children()) child->Destroy();
}

}  // namespace

void CardPackOpeningFinalRevealStep::Describe(Description& step) {
    using Self = CardPackOpeningFinalRevealStep;
    step.Add<&Self::tweenCardRevealTime, &Self::scrollPanel, &Self::claimButton,
             &Self::cardHorizontalLayoutGroup, &Self::txtWellDone, &Self::finalReveal,
             &Self::sumUpScreenBegin>();
}

UiRect& CardPackOpeningFinalRevealStep::Row() const {
    return *cardHorizontalLayoutGroup->Object().GetRect();
}

void CardPackOpeningFinalRevealStep::Initialize(std::vector<CardPackRewardData> rewards,
                                                std::function<void()> onClaim) {
    rewardData = std::move(rewards);
    claimAction = std::move(onClaim);
}

void CardPackOpeningFinalRevealStep::Run() {
    AudioService::Post(sumUpScreenBegin);
    ShowElements(true);
    claimButton->clicked.Add(this, &CardPackOpeningFinalRevealStep::Claim);
    isBackButtonPressed = IsBackHeld();  // the press that led here doesn't claim as well
    revealRoutine = StartRoutine(*this, RevealCards());
}

void CardPackOpeningFinalRevealStep::ShowElements(bool areShown) {
    claimButton->SetInteractable(areShown);
    claimButton->Object().SetActive(areShown);
    txtWellDone->SetActive(areShown);
    scrollPanel->Object().SetActive(areShown);
    scrollPanel->SetEnabled(false);
}

Routine CardPackOpeningFinalRevealStep::RevealCards() {
    const int count = static_cast<int>(rewardData.size());
    for (int index = 0; index < count; ++index) {
        RevealCard(index);
        // While the row still fits, the cards are all added in one frame; from the one that makes
        // it scroll on, each waits a frame.
        if (FitRow()) co_await NextFrame();
    }
    if (!isContentPivotOffset) co_return;
    // The row follows its cards as they appear.
    const float seconds = tweenCardRevealTime * static_cast<float>(count);
    // With ten cards and 0.2 seconds each, the row rests for one second and then takes one second
    // to reach position 1.
    tweenSequences.push_back(GetTweens()
                                 .To(scrollPanel, &ScrollView::HorizontalPosition,
                                     &ScrollView::SetHorizontalPosition, 1.0f, seconds / 2)
                                 .SetDelay(seconds / 2)
                                 .SetEase(Ease::InOutSine));
}

void CardPackOpeningFinalRevealStep::RevealCard(int index) {
    const Ref<CardPackOpeningFinalReward> card = CardOpeningCardPools::Acquire(rewardData[index].category);
    if (!card) return;
    finalRewards.push_back(card);
    card->Object().SetParent(&Row().Object(), false);
    card->Show();
    // A copy, so that raising the amount below leaves rewardData as it was.
    CardPackRewardData entry = rewardData[index];
    const bool isCovered = index + 1 < std::ssize(rewardData) && AreCopies(entry, rewardData[index + 1]);
    // The last card of a run of copies adds one for each copy before it. For rewards A, B, B, B
    // with one token in each B, the cards at 1 and 2 are covered, and the card at 3 looks back
    // over 2 and 1, raises its amount to 3 and stops at A.
    for (int below = index; !isCovered && below > 0 && AreCopies(rewardData[below - 1], entry); --below)
        ++entry.amountReceived;
    card->Initialize(entry);
    if (isCovered) card->CoverWithNext();
    tweenSequences.push_back(card->GetCardRevealSequence()
                                 .SetDelay(tweenCardRevealTime * static_cast<float>(index))
                                 .OnComplete([this, index] { Presentation::PostNth(finalReveal, index); }));
}

bool CardPackOpeningFinalRevealStep::FitRow() {
    // The row's width has to include the card just added before it is measured.
    LayoutNow();
    const float panelWidth = scrollPanel->Object().GetRect()->Width();
    // A panel of 1000 and a row of 1250 give 0.8, so the row shrinks; a row of 2000 gives 0.5,
    // below SMALLEST_SCALE, so it scrolls at full size. The cap of 1 keeps short rows from
    // growing.
    const float fitting = std::min(1.0f, panelWidth / Row().Width());
    if (!isContentPivotOffset && fitting >= SMALLEST_SCALE) {
        Row().GetTransform().SetLocalScale(Vector3(fitting));
    } else if (!isContentPivotOffset) {
        isContentPivotOffset = true;
        Row().GetTransform().SetLocalScale(Vector3(1));
        Row().SetPivot({LEFTMOST_PIVOT_POSITION, 0.5f});
        // The left edge of the row is pinned here, so cards added later extend it to the right
        // only.
        Row().SetAnchoredPosition({-panelWidth / 2, 0});
        scrollPanel->SetEnabled(true);
    }
    return isContentPivotOffset;
}

void CardPackOpeningFinalRevealStep::Claim() {
    claimButton->Object().SetActive(false);
    scrollPanel->SetEnabled(false);
    if (std::exchange(isContentPivotOffset, false)) {
        Row().SetPivot({CENTRAL_PIVOT_POSITION, 0.5f});
        // Moving the pivot alone would shift the row by half its width. At x = -300 and 1000 wide
        // it spans -300 to 700 from a left pivot, and so it does from a central pivot at x = 200.
        Row().SetAnchoredPosition(Row().AnchoredPosition() + Vector2(Row().Width() / 2, 0));
        MoveLocallyTo(Row().Object(), Axis::X, 0, 0.3f);  // the pile forms in the middle
    }
    ScaleTo(Row().Object(), Vector3(1), 0.3f);  // as large as the cards that will fly
    Presentation::Call(claimAction);
}

// The scene lies outside of the views, so nobody passes the back key on to it.
void CardPackOpeningFinalRevealStep::OnUpdate() {
    const bool isHeld = IsBackHeld();
    // True only in the frame in which the key goes down; the exchange stores the current state for
    // the next one.
    if (!std::exchange(isBackButtonPressed, isHeld) && isHeld) Presentation::ClickIfUsable(claimButton);
}

void CardPackOpeningFinalRevealStep::Clean() {
    revealRoutine.Stop();
    for (const Tween& tween : std::exchange(tweenSequences, {})) tween.Kill();
}

void CardPackOpeningFinalRevealStep::ResetStep() {
    // The tweens must stop first, because the cards they animate are recycled next.
    Clean();
    for (const auto& card : std::exchange(finalRewards, {})) {
        if (card) card->Recycle();
    }
    // Run adds the handler again, so a second run would otherwise claim twice.
    claimButton->clicked.RemoveAll(this);
    isContentPivotOffset = false;
    Row().SetPivot({CENTRAL_PIVOT_POSITION, 0.5f});
    Row().SetAnchoredPosition({0, 0});
    Row().GetTransform().SetLocalScale(Vector3(1));
    ShowElements(false);
}

// --- to the build menu ---

void CardPackOpeningSendCardsToBuildMenuStep::Describe(Description& step) {
    using Self = CardPackOpeningSendCardsToBuildMenuStep;
    step.Add<&Self::dummyBuildMenuButtonCanvasGroup, &Self::flyingCardBlueprint,
             &Self::flyingCardLandingVFXBlueprint, &Self::flyingCardAnchorParent, &Self::flyingCardAnchors,
             &Self::horizontalCollapseTimeline, &Self::buildMenuButtonBounceTimeline, &Self::fadeOutTimeline,
             &Self::maxFlyingCardCount, &Self::flyingCardInitialOffsetDuration,
             &Self::flyingCardOffsetDuration, &Self::flyingCardDuration, &Self::finalFlyingCardRotation,
             &Self::finalFlyingCardScale, &Self::finalFlyingCardTarget, &Self::cardsPutTogether,
             &Self::cardsDistributed>();
}

std::vector<AwaitedSignal> CardPackOpeningSendCardsToBuildMenuStep::AwaitedSignals() {
    // The end of the fade takes onComplete out before calling it, so it runs once per Initialize.
    return {{horizontalCollapseTimeline, "EndOfHorizontalCollapse", [this] { OnEndOfHorizontalCollapse(); }},
            {fadeOutTimeline, "EndOfFadeOut",
             [this] { Presentation::Call(std::exchange(onComplete, nullptr)); }}};
}

void CardPackOpeningSendCardsToBuildMenuStep::Initialize(int cardCount, std::function<void()> complete) {
    totalCardCount = cardCount;
    onComplete = std::move(complete);
}

void CardPackOpeningSendCardsToBuildMenuStep::Run() {
    AudioService::Post(cardsPutTogether);
    Presentation::Play(*horizontalCollapseTimeline);
}

void CardPackOpeningSendCardsToBuildMenuStep::OnEndOfHorizontalCollapse() {
    flyingCardAnchorParent->SetActive(true);
    flights = GetTweens().NewSequence(this);
    // With the defaults the cards start at 1.0, 1.1 and so on up to 1.4 seconds, and the fifth
    // lands at 1.9. Further cards don't fly; with no cards, the fade has no flight to wait for.
    for (int index = 0; index < std::min(totalCardCount, maxFlyingCardCount); ++index)
        FlyCard(index,
                flyingCardInitialOffsetDuration + flyingCardOffsetDuration * static_cast<float>(index));
    flights.AppendCallback([this] { Presentation::Play(*fadeOutTimeline); });
    Presentation::Play(*buildMenuButtonBounceTimeline);
}

void CardPackOpeningSendCardsToBuildMenuStep::FlyCard(int index, float start) {
    // Cards beyond the anchors share the last one: with three anchors, index 4 uses the anchor at
    // 2.
    SceneObject& anchor = *flyingCardAnchors[std::min<std::size_t>(index, flyingCardAnchors.size() - 1)];
    SceneObject& card = flyingCardBlueprint->Instantiate(&anchor);
    const Vector3 target = finalFlyingCardTarget->GetTransform().Position();
    const Quaternion turn = glm::angleAxis(glm::radians(finalFlyingCardRotation), Vector3(0, 0, 1));
    flights.InsertCallback(start, [this, index] { Presentation::PostNth(cardsDistributed, index); })
        .Insert(start, MoveTo(card, Axis::X, target.x, flyingCardDuration).SetEase(Ease::Linear))
        .Insert(start, MoveTo(card, Axis::Y, target.y, flyingCardDuration).SetEase(Ease::InBack))
        .Insert(start, TurnTo(card, turn, flyingCardDuration))
        .Insert(start, ScaleTo(card, finalFlyingCardScale, flyingCardDuration).SetEase(Ease::InQuad))
        .InsertCallback(start + flyingCardDuration, [this, landed = Ref(&card)] {
            // The card is only hidden here; ResetStep destroys it.
            landed->SetActive(false);
            flyingCardLandingVFXBlueprint->Instantiate(&*finalFlyingCardTarget).SetFirstSibling();
        });
}

void CardPackOpeningSendCardsToBuildMenuStep::Skip() {
    Presentation::SkipToEnd(*horizontalCollapseTimeline);
    horizontalCollapseTimeline->Object().SetActive(false);
}

void CardPackOpeningSendCardsToBuildMenuStep::ResetStep() {
    flights.Kill();
    for (const auto& timeline : {fadeOutTimeline, buildMenuButtonBounceTimeline, horizontalCollapseTimeline})
        Presentation::Rewind(*timeline);
    dummyBuildMenuButtonCanvasGroup->SetOpacity(0);
    // The flown cards hang below the anchors and the landing effects below the target, so nothing
    // lasting may be placed there.
    for (const Ref<SceneObject>& anchor : flyingCardAnchors) DestroyChildren(*anchor);
    DestroyChildren(*finalFlyingCardTarget);
    flyingCardAnchorParent->SetActive(false);
}

}  // namespace Velmora
