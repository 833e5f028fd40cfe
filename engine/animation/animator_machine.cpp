/*
 * Plays a controller by cutting each step into pieces. Advance takes a transition if one fits, and
 * otherwise lets PlayOn go to the next event or the end of the movement, until the time is used
 * up, nothing moves or the listener says stop. Changes of state pass through GoTo, which keeps
 * leaving and entering in pairs. Handlers may call Play or set parameters in the middle of a step,
 * so the state is looked up anew in each round, and the caller has to keep the machine alive until
 * the call returns. Sample then makes the pose from whatever state and blend the step ended in.
 */
#include "engine/animation/animator_machine.h"

#include "engine/base/log.h"

namespace Velmora {

// The controller is shared and constant, so each machine has its own copy of the values, under the
// same indices.
AnimatorMachine::AnimatorMachine(std::shared_ptr<const AnimatorController> theController)
    : controller(std::move(theController)) {
    for (const auto& parameter : controller->parameters) parameters.push_back(parameter.value);
}

float AnimatorMachine::ElapsedShare() const {
    const float length = Now().Length();
    return length > 0 ? static_cast<float>(time) / length : 1;
}

// Without a blend length the pose jumps; otherwise the rest of a blend under way would go on into
// the new state. From share 0.5 of a movement of 2 seconds it begins at 1.
void AnimatorMachine::Play(int newState, float share, Listener& listener) {
    blendLength = 0;
    GoTo(newState, share * controller->states[newState].Length(), listener);
}

bool AnimatorMachine::Advance(double seconds, Listener& listener) {
    // Makes up for an entering that wasn't told yet: that of the first state, or one that was cut
    // short because the listener had stopped.
    if (!announced) GoTo(state, time, listener);
    blendTime += seconds;
    // Counted for each call. Two states whose conditions both hold and lead to each other use up
    // no time, so the loop would not end by itself.
    const int most = changes + 100;
    while (!listener.IsStopped(*this)) {
        if (changes > most) {
            WriteLog(LogSeverity::Error, "Animator '" + controller->name +
                                             "' changes its state in a circle, at '" + Now().name + "'");
            return true;
        }
        // Looks for a transition before any time passes, so a trigger set since the last step
        // works from the beginning of this one.
        if (const Transition* next = FindTransition())
            Take(*next, seconds, listener);
        else if (!PlayOn(seconds, listener))
            break;
    }
    return !atEnd || blendTime < blendLength;
}

// Up to the next event or the end of the movement. False when the time is used up, or nothing moves any more.
bool AnimatorMachine::PlayOn(double& secondsLeft, Listener& listener) {
    const AnimatorController::State& now = Now();
    if (atEnd || now.speed <= 0) return false;
    const bool hasEvent = now.clip && nextEvent < now.clip->events.size();
    const double next = hasEvent ? now.clip->events[nextEvent].time : now.Length();
    // At time 0.5 with speed 2, an event at 1.5 needs 0.5 seconds. With 0.2 seconds left the time
    // gets to 0.9 and the event waits for a later step.
    const double needed = std::max(0.0, next - time) / now.speed;
    if (needed > secondsLeft) {
        time += secondsLeft * now.speed;
        secondsLeft = 0;
        return false;
    }
    secondsLeft -= needed;
    // Set, not added up, so that rounding can't leave the time just short of the event.
    time = next;
    listener.ShowMoment();
    if (hasEvent) {
        // Holds the clip while its handler runs. The index moves on before the call, so a handler
        // that plays another state doesn't have its new index raised afterwards.
        const std::shared_ptr<const Clip> clip = now.clip;
        listener.OnClipEvent(*clip, clip->events[nextEvent++]);
        return true;
    }
    // Has to be set before the search, or transitions with "atEnd" would not fit. They go before
    // looping. A movement without length isn't repeated, since that would take no time. With
    // length 1, a step of 2.5 seconds from 0 goes round twice and stops at 0.5.
    atEnd = true;
    if (FindTransition() || !now.Loops() || now.Length() <= 0) return true;
    atEnd = false;
    time = 0;
    nextEvent = 0;
    return secondsLeft > 0;
}

// Those from any state go before the state's own, each list in its order. The pointer leads into
// the controller.
const AnimatorMachine::Transition* AnimatorMachine::FindTransition() {
    for (const Transition& transition : controller->fromAny) {
        // Into itself only on a trigger, or a condition that holds would begin it anew for ever.
        const bool hasTrigger = std::any_of(transition.conditions.begin(), transition.conditions.end(),
                                            [&](const auto& condition) {
                                                return controller->parameters[condition.parameter].kind ==
                                                       AnimatorController::Parameter::Kind::Trigger;
                                            });
        if ((transition.to != state || hasTrigger) && Fits(transition)) return &transition;
    }
    for (const Transition& transition : Now().transitions) {
        if (Fits(transition)) return &transition;
    }
    return nullptr;
}

// With no conditions it is enough that the end is reached. Equal and Unequal compare exactly,
// without a tolerance.
bool AnimatorMachine::Fits(const Transition& transition) const {
    using Test = AnimatorController::Condition::Test;
    if (transition.atEnd && !atEnd) return false;
    return std::all_of(transition.conditions.begin(), transition.conditions.end(),
                       [&](const auto& condition) {
                           const float value = parameters[condition.parameter];
                           switch (condition.test) {
                               case Test::Is:
                                   return value != 0;
                               case Test::IsNot:
                                   return value == 0;
                               case Test::Equal:
                                   return value == condition.value;
                               case Test::Unequal:
                                   return value != condition.value;
                               case Test::Above:
                                   return value > condition.value;
                               default:
                                   return value < condition.value;
                           }
                       });
}

void AnimatorMachine::Take(const Transition& transition, double secondsLeft, Listener& listener) {
    // Uses up the triggers of this transition; others stay set. It must come before GoTo, whose
    // handlers may set the same trigger again for what comes next.
    for (const auto& condition : transition.conditions) {
        if (controller->parameters[condition.parameter].kind == AnimatorController::Parameter::Kind::Trigger)
            parameters[condition.parameter] = 0;
    }
    blendLength = transition.blend;
    // The change happened this long before the end of the step, so the blend is already under way:
    // with 0.04 seconds left and a blend of 0.2, the share is 0.2.
    blendTime = secondsLeft;
    blendBegins = blendLength > 0;
    // The pose sampled last, which may itself be halfway through a blend, so a change during a
    // blend sets out from there without a jump.
    if (blendBegins) before = shown;
    GoTo(transition.to, 0, listener);
}

void AnimatorMachine::GoTo(int newState, double newTime, Listener& listener) {
    // A state whose entering was not told is left without a word.
    const int left = announced ? state : -1;
    state = newState;
    time = newTime;
    atEnd = false;
    nextEvent = 0;
    // Events up to and including the new time are passed over. At time 0 nothing is skipped, so an
    // event at 0 is still called.
    if (const auto& clip = Now().clip; clip && newTime > 0) {
        while (nextEvent < clip->events.size() && clip->events[nextEvent].time <= newTime) ++nextEvent;
    }
    // Cleared before the handler runs, so that a Play from inside it doesn't tell the same leaving
    // twice. The count shows afterwards whether that happened; if so, the inner call has already
    // dealt with entering.
    announced = false;
    const int change = ++changes;
    if (left >= 0) listener.OnStateExited(left);
    if (change != changes || listener.IsStopped(*this)) return;  // the listener went elsewhere
    // Set before the call, so that a handler that goes straight on to another state has this one's
    // leaving told.
    announced = true;
    listener.OnStateEntered(newState);
}

void AnimatorMachine::Sample(Rig& rig, Pose& pose) {
    const auto at = static_cast<float>(time);
    shown.Clear();
    if (Now().clip) rig.Sample(Now().clip, at, 1, shown);
    for (const AnimatorController::Blend& blend : Now().blends) {
        const float value = parameters[blend.parameter];
        // Becomes the index of the first clip above the value. Outside the range the outermost
        // clip shows alone.
        std::size_t above = 0;
        while (above < blend.clips.size() && blend.clips[above].first <= value) ++above;
        if (above == 0 || above == blend.clips.size()) {
            rig.Sample(blend.clips[above ? above - 1 : 0].second, at, 1, shown);
            continue;
        }
        const auto& [low, lowClip] = blend.clips[above - 1];
        const auto& [high, highClip] = blend.clips[above];
        // Between clips at 0 and 1, a value of 0.25 takes 0.75 of the lower and 0.25 of the
        // higher. The higher number is truly above the value here, so the difference can't be 0.
        const float share = (value - low) / (high - low);
        rig.Sample(lowClip, at, 1 - share, shown);
        rig.Sample(highClip, at, share, shown);
    }
    // Done once for each blend, and not before now, because it needs the pose of the new state,
    // which didn't exist when the transition was taken.
    if (blendBegins) rig.Complete(before, shown);
    blendBegins = false;
    if (blendTime < blendLength) shown.ComeFrom(before, static_cast<float>(blendTime / blendLength));
    pose.Add(shown, 1);
}

}  // namespace Velmora
