/*
 * Plays a small animation on an object to draw the player's eye, once or in an endless loop.
 * StartPrompt stores the resting pose, builds a sequence for the chosen option and puts the pose
 * back when the sequence is killed. OnUpdate silences a looping prompt while the input blocker
 * covers it and starts it again afterwards. Calls made before OnStart are only remembered in
 * runOnStart.
 */
#include "ui/widgets/animated_call_to_action.h"

#include "core/scene/transform_extensions.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/scene/world.h"
#include "engine/ui/field_kinds.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/ui_rect.h"
#include "ui/blocking/input_blocker.h"

namespace Velmora {

namespace {

constexpr float Beat = 0.14f;  // seconds

}  // namespace

void AnimatedCallToAction::OnStart() {
    // Must be set first, or StartPrompt would only note the wish and return.
    hasStarted = true;
    if (runOnStart) StartLoopingPrompt();
}

void AnimatedCallToAction::StartLoopingPrompt() {
    StartPrompt();
    sequence.SetLoops(Endless);
    // Set after StartPrompt, because the StopPrompt inside it clears the flag.
    isLooping = true;
}

void AnimatedCallToAction::OnUpdate() {
    constexpr int Frames = 15;
    const Clock& clock = Application::Current().GetClock();
    // The hit test runs on every 15th frame, about four times a second at 60 frames. A prompt that
    // plays only once is never silenced.
    if (!(isLooping || isSilent) || clock.FrameCount() % Frames != 0) return;
    const bool isBlocked = IsBlocked();
    if (isBlocked == isSilent) return;
    isBlocked ? StopPrompt() : StartLoopingPrompt();
    // Set last, because both branches go through StopPrompt, which clears it.
    isSilent = isBlocked;
}

bool AnimatedCallToAction::IsBlocked() {
    if (!lesson) lesson = Application::Current().GetWorld().FindFirst<InputBlocker>();
    const UiRect* rect = Object().GetRect();
    // Without a rectangle, a blocker in the world or active blocking, the prompt counts as free.
    if (!rect || !lesson || !lesson->GetScreenBlocker().IsBlocking()) return false;
    const Vector2 middle = rect->LocalToScreen(rect->LocalRect().Center(), rect->EventCamera());
    // Only the middle of the rectangle is tested. Another object on top of the blocker there means
    // that the prompt isn't covered.
    return Application::Current().Get<PointerEvents>().TopHitAt(middle).object == Ref(&lesson->Object());
}

void AnimatedCallToAction::StopPrompt() {
    // A stop before the start also cancels the remembered wish to run.
    if (!hasStarted) runOnStart = false;
    isLooping = isSilent = false;
    sequence.Complete();
    // Killing runs the OnKill callback, which restores the resting pose.
    sequence.Kill();
}

void AnimatedCallToAction::StartPrompt() {
    if (!hasStarted) {
        runOnStart = true;
        return;
    }
    // The old prompt must end before the snapshot, or a pose from the middle of a swing would be
    // taken for the resting one.
    StopPrompt();
    TransformLocalSnapshot rest;
    rest.TakeSnapshot(GetTransform());
    // A layout may move the object meanwhile, so its place is put back only where the prompt has changed it.
    const bool moves = callToActionOption == CallToActionOption::Bounce;
    // The pause belongs to the sequence, so it comes before each round of a loop. The callback
    // holds copies, as it runs after this method has returned.
    sequence = GetTweens().NewSequence(this).AppendInterval(restInterval).OnKill([this, rest, moves] {
        if (moves) GetTransform().SetLocalPosition(rest.position);
        GetTransform().SetLocalRotation(rest.rotation);
        GetTransform().SetLocalScale(rest.scale);
    });
    switch (callToActionOption) {
        case CallToActionOption::PopTwice:
            for (int pop = 0; pop < 2; ++pop)
                sequence.Append(Grow(maxScale, 0.17f)).Append(Grow(DEFAULT_UNIFORM_SCALE, 0.17f));
            break;
        case CallToActionOption::SquishStretch:
            AddSquishStretch();
            break;
        case CallToActionOption::Shake:
            AddShake();
            break;
        case CallToActionOption::Bounce:
            AddBounce();
            break;
        case CallToActionOption::SlowScale:
            sequence.Append(Grow(maxScale, 0.5f)).Append(Grow(DEFAULT_UNIFORM_SCALE, 0.5f));
            break;
    }
}

Tween AnimatedCallToAction::Grow(float scale, float seconds) const {
    return ScaleTo(Object(), Vector3(scale), seconds);
}

Tween AnimatedCallToAction::Squeeze(const Vector2& scale) const {
    return ScaleTo(Object(), {scale, 1}, Beat).SetEase(Ease::OutCubic);
}

void AnimatedCallToAction::AddSquishStretch() const {
    // The squeeze joined to the turn lasts one beat of the turn's two, and the last squeeze
    // follows the turn. One swing thus takes 0.28 + 0.14 = 0.42 seconds, and the three take 1.26.
    const auto swing = [this](float degrees, Ease ease, const Vector2& scaleAfter) {
        sequence.Append(TurnLocallyTo(Object(), FromEuler({0, 0, degrees}), 2 * Beat).SetEase(ease))
            .Join(Squeeze(squish))
            .Append(Squeeze(scaleAfter));
    };
    swing(rotationExtreme, Ease::InQuart, stretch);
    swing(-rotationExtreme, DefaultEase, stretch);
    // The last swing ends upright and at normal size, so a loop goes on without a jump.
    swing(0, Ease::OutQuart, Vector2(DEFAULT_UNIFORM_SCALE));
}

void AnimatedCallToAction::AddShake() const {
    sequence.Append(Grow(1.05f, 0.15f))
        .Append(ShakeRotation(Object(), {0, 0, shakeAmplitude}, 0.7f, 30))
        .Append(Grow(DEFAULT_UNIFORM_SCALE, 0.15f));
}

void AnimatedCallToAction::AddBounce() const {
    // Heights count from the present place, so the bounce works wherever the object lies.
    const float ground = GetTransform().LocalPosition().y;
    const auto up = [&](float share, float seconds) {
        return MoveLocallyTo(Object(), Axis::Y, ground + share * bounceHeight, seconds)
            .SetEase(Ease::OutCirc);
    };
    const auto down = [&] { return MoveLocallyTo(Object(), Axis::Y, ground, Beat).SetEase(Ease::InCirc); };
    sequence.Append(Squeeze({1.1f, 0.9f})).Append(Squeeze({0.8f, 1.05f})).Append(Squeeze({1, 1}));
    // Insert counts from the start of the sequence, so the pause is added. The three squeezes end
    // 0.42 seconds after the pause; the jump starts at 0.315, during the third, and peaks at
    // 0.455.
    sequence.Insert(restInterval + 0.315f, up(1, Beat)).Append(down());
    // Each rebound is lower and shorter: with a bounceHeight of 30 the peaks are 30, 20.1 and 9.9.
    sequence.Append(up(0.67f, 0.07f)).Append(down()).Append(up(0.33f, 0.0462f)).Append(down());
}

void AnimatedCallToAction::Describe(Description& prompt) {
    using Self = AnimatedCallToAction;
    prompt.Add<&Self::callToActionOption, &Self::restInterval, &Self::runOnStart, &Self::maxScale,
               &Self::bounceHeight, &Self::squish, &Self::stretch, &Self::rotationExtreme,
               &Self::shakeAmplitude>();
    prompt.AddOperation<&Self::StartPrompt, &Self::StartLoopingPrompt, &Self::StopPrompt>();
}

}  // namespace Velmora
