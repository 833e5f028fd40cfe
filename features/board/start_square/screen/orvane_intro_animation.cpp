/*
 * Plays the opening of the week's screen and keeps the calendar in the host's hand while he idles.
 * Play puts the mask, the arrow and the host at their start values and moves them in one sequence,
 * while a second one brings in the rewards and the tap hint. Skip is the common end: a finished
 * sequence and an early caller both go through it, which sets the end values and runs the
 * callback. The character controller works apart from this and hangs the calendar on the hand or
 * back on its anchor.
 */
#include "features/board/start_square/screen/orvane_intro_animation.h"

#include "engine/animation/animator.h"
#include "engine/animation/movement.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/ui_rect.h"

namespace Velmora {

namespace {

constexpr std::string_view CALENDAR_NAME = "TemporaryProp";

}  // namespace

void OrvaneIntroAnimation::Describe(Description& intro) {
    using Self = OrvaneIntroAnimation;
    intro.Add<&Self::maskTransform, &Self::orvaneArrow, &Self::mrFendrakeAnchor, &Self::rewardsCanvasGroup,
              &Self::tapToClaimCanvasGroup, &Self::introAnimationDuration, &Self::introAnimationDelay,
              &Self::maskRightAnchorStartWidth, &Self::maskRightAnchorEndValue, &Self::arrowWidthStartValue,
              &Self::arrowWidthEndValue, &Self::arrowAnimationStartDelay, &Self::mrFendrakeStartPos,
              &Self::mrFendrakeEndPos, &Self::mrFendrakeAnimationStartDelay,
              &Self::tapToClaimRevealDuration>();
}

// A negative hidden width makes the mask wider than its parent. With a parent 1920 wide, 2000
// gives max(0, -80) = 0 and -300 gives 2220.
void OrvaneIntroAnimation::SetMaskValue(float hiddenWidth) {
    maskTransform->SetWidth(std::max(0.0f, maskTransform->Parent()->Width() - hiddenWidth));
}

void OrvaneIntroAnimation::SetHostPosition(float x) {
    mrFendrakeAnchor->SetAnchoredPosition({x, mrFendrakeAnchor->AnchoredPosition().y});
}

void OrvaneIntroAnimation::Play(std::function<void()> onCompleted) {
    onIntroAnimationCompleted = std::move(onCompleted);
    moves.Kill();
    fades.Kill();
    Tweens& tweens = GetTweens();
    const float start = introAnimationDelay, end = start + introAnimationDuration;

    moves = tweens.NewSequence(this);
    // The start value is set at once because the tween waits for its delay. The tween lasts the
    // duration less that delay, so the three moves end together: by default the arrow runs from
    // 0.55 for 1.0 and the host from 0.8 for 0.75, both to 1.55. A delay must stay below the
    // duration.
    const auto move = [&](float delay, float from, float to, auto set) {
        set(from);
        moves.Insert(start + delay,
                     tweens.To(this, [from] { return from; }, set, to, introAnimationDuration - delay));
    };
    move(0, maskRightAnchorStartWidth, maskRightAnchorEndValue, [this](float value) { SetMaskValue(value); });
    move(arrowAnimationStartDelay, arrowWidthStartValue, arrowWidthEndValue,
         [this](float width) { orvaneArrow->SetWidth(width); });
    move(mrFendrakeAnimationStartDelay, mrFendrakeStartPos.x, mrFendrakeEndPos.x,
         [this](float x) { SetHostPosition(x); });
    moves.OnComplete([this] { Skip(); });

    rewardsCanvasGroup->SetOpacity(0);
    tapToClaimCanvasGroup->SetOpacity(0);
    // Kept apart from the moves so that Skip does not cut it short. By default the tap hint fades
    // in from 1.55 to 1.7 seconds.
    fades = tweens.NewSequence(this)
                .InsertCallback(start, [this] { rewardsCanvasGroup->SetOpacity(1); })
                .Insert(end, tweens.To(tapToClaimCanvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity,
                                       1.0f, tapToClaimRevealDuration));
}

void OrvaneIntroAnimation::Skip() {
    moves.Kill();
    SetMaskValue(maskRightAnchorEndValue);
    orvaneArrow->SetWidth(arrowWidthEndValue);
    SetHostPosition(mrFendrakeEndPos.x);
    // The member is emptied before the call, so a second Skip runs nothing and a callback that
    // starts Play again keeps its new callback.
    if (const auto completed = std::exchange(onIntroAnimationCompleted, nullptr)) completed();
}

void OrvaneCharacterController::Describe(Description& host) {
    using Self = OrvaneCharacterController;
    CharacterStateController::Describe(host);
    host.Add<&Self::idleTrigger, &Self::calendarTransform, &Self::characterHandTransform,
             &Self::calendarAnchor, &Self::positionInHand, &Self::rotationInHand>();
    host.AddOperation<&Self::PlayIdle>();
}

void OrvaneCharacterController::PlayIdle() {
    characterAnimator->SetTrigger(idleTrigger);
}

void OrvaneCharacterController::OnStateEnter(CharacterStates state) {
    if (state != CharacterStates::Idle) return;
    SetItemInRightHand(std::string(CALENDAR_NAME));
    ResetIdleTime();
}

void OrvaneCharacterController::SetItemInRightHand(const std::string& item) {
    if (item == CALENDAR_NAME) PutCalendar(*characterHandTransform, positionInHand, rotationInHand);
}

void OrvaneCharacterController::RemoveItemInRightHand(const std::string& item) {
    if (item == CALENDAR_NAME) PutCalendar(*calendarAnchor, Vector3(0), Vector3(0));
}

void OrvaneCharacterController::PutCalendar(SceneObject& holder, const Vector3& position,
                                            const Vector3& angles) {
    // Position and angles are relative to the holder, so the parent changes first.
    calendarTransform->SetParent(&holder, false);
    calendarTransform->GetTransform().SetLocalPosition(position);
    calendarTransform->GetTransform().SetLocalAngles(angles);
}

}  // namespace Velmora
