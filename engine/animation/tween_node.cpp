/*
 * Works out what a tween or sequence shows at a given time and runs its hooks. Advance adds up the
 * time of a node that stands alone and hands it to MoveTo, which takes off the delay, finds the
 * pass and the eased share and calls Show. A sequence's Show plays from event to event and calls
 * MoveTo on its parts, so nesting repeats the same path. Hooks and callbacks may end or extend
 * things on the way, hence the checks that follow such calls.
 */
#include "engine/animation/tween_node.h"

#include <limits>

#include "engine/base/guard.h"

namespace Velmora {

TweenNode::~TweenNode() = default;

double TweenNode::Length() const {
    return loops == Endless ? std::numeric_limits<double>::infinity() : delay + duration * loops;
}

void TweenNode::MoveTo(double at, TweenMotion motion) {
    at -= delay;
    if (at < 0) {
        // Still waiting, so nothing is read or written yet. Once begun, winding back into the
        // delay shows the very start instead.
        if (!begun) return;
        at = 0;
    }
    // What stands alone always says that it starts and ends; inside a sequence that is one of the calls that
    // a skip leaves out.
    const bool tells = motion.calls || !sequence;
    if (tells && !started) {
        started = true;
        Run(&Hooks::start, motion.farewell);
        if (IsDestroyed()) return;
    }
    if (!begun) {
        // Stays set through Rearm, so later passes of a surrounding sequence start from the value
        // read the first time. If Begin fails, missing makes IsAlive false and the tween no longer
        // moves.
        begun = true;
        missing = !Guard("the start of a tween", [&] { Begin(); });
        if (missing) return;
    }

    const bool atEnd = loops != Endless && at >= duration * loops;
    int pass = 0;
    double position = std::min(at, duration);
    // With 3 passes of 2 seconds, time 5 is pass 2 at position 1. Time 6 would divide to a pass 3
    // that doesn't exist, so the end is held in pass 2 at position 2.
    if (atEnd) {
        pass = loops - 1;
        position = duration;
    } else if (loops != 1 && duration > 0) {
        pass = static_cast<int>(std::min(at / duration, 1e9));
        position = std::clamp(at - pass * duration, 0.0, duration);
    }
    float share = duration > 0 ? static_cast<float>(position) / static_cast<float>(duration) : motion.forward;
    if (RunsBackwards(pass)) {
        position = duration - position;
        share = 1 - share;
    }
    const float eased = easeCurve ? easeCurve->At(share) : Eased(ease, share);
    Guard("a tween's step", [&] { Show(pass, position, eased, motion); });
    if (!hooks || IsDestroyed()) return;

    Run(&Hooks::update, motion.farewell);
    if (IsDestroyed() || completed || !tells || !(motion.forward ? atEnd : at <= 0)) return;
    completed = true;
    Run(&Hooks::complete, motion.farewell);
}

// Length is asked after MoveTo, so a sequence that a callback has just extended goes on. If the
// owner or target is gone, the tween ends without its completion hooks.
void TweenNode::Advance(double step) {
    if (IsAlive()) {
        time += step;
        MoveTo(time, {});
        if (time < Length()) return;
    }
    End();
}

void TweenNode::Complete(bool callbacks) {
    if (IsDestroyed() || sequence || loops == Endless) return;
    if (IsAlive(true)) MoveTo(Length(), {.forward = true, .calls = callbacks, .farewell = true});
    End();
}

void TweenNode::End() {
    if (IsDestroyed()) return;
    // Marked first, so that a kill hook calling End or Complete on this node finds it ended and
    // changes nothing.
    MarkDestroyed();
    EndContent();
    Run(&Hooks::kill, true);
}

float TweenNode::ElapsedShare() const {
    const double passed = time - delay;
    if (passed <= 0) return 0;
    if (loops == Endless)
        return duration > 0 ? static_cast<float>(std::fmod(passed, duration) / duration) : 0;
    return passed >= duration * loops ? 1 : static_cast<float>(passed / (duration * loops));
}

void TweenNode::SetLoops(int passes, LoopKind kind) {
    if (passes < 1 && passes != Endless) throw ArgumentError("A tween runs at least once");
    if (passes == Endless && sequence)
        throw ArgumentError("What loops endlessly can't be part of a sequence");
    loops = passes;
    loopKind = kind;
}

void TweenNode::Remeasure() {
    Measure();
    if (sequence) sequence->Remeasure();
}

TweenNode::Hooks& TweenNode::EditHooks() {
    if (!hooks) hooks = std::make_unique<Hooks>();
    return *hooks;
}

void TweenNode::Run(HookList Hooks::* list, bool farewell) {
    if (!hooks) return;
    // They belong to the nearest owner that was named, or else to what the tween writes to.
    const TweenNode* owned = this;
    while (owned && owned->owner.InstanceId() == 0) owned = owned->sequence;
    if (!Exists(owned ? owned->owner : target, farewell)) return;
    for (const auto& hook : hooks.get()->*list) Guard("a tween's hook", hook);
}

void SequenceNode::Put(double start, std::unique_ptr<TweenNode> tween) {
    tween->sequence = this;
    tween->home = nullptr;
    lastStart = start;
    items.push_back({start, std::move(tween), nullptr});
    Remeasure();
}

void SequenceNode::AppendInterval(double seconds) {
    // A tween joined next begins together with the interval, not after it.
    lastStart = duration;
    reserved = duration + seconds;
    Remeasure();
}

void SequenceNode::PrependInterval(double seconds) {
    for (Item& item : items) item.start += seconds;
    reserved += seconds;
    lastStart += seconds;
    Remeasure();
}

void SequenceNode::InsertCallback(double time, std::function<void()> callback) {
    // A tween joined next begins at the moment of the callback.
    lastStart = time;
    items.push_back({time, nullptr, std::make_shared<std::function<void()>>(std::move(callback))});
    Remeasure();
}

void SequenceNode::Measure() {
    // Measured from scratch, so a part that got shorter can shorten the sequence too.
    duration = reserved;
    for (const Item& item : items) duration = std::max(duration, item.End());
}

void SequenceNode::Rearm() {
    TweenNode::Rearm();
    RearmItems();
}

// Apart from Rearm because a further pass of this sequence repeats the hooks of its parts, but not
// its own start and completion hooks.
void SequenceNode::RearmItems() {
    for (Item& item : items) {
        item.called = false;
        if (item.tween) item.tween->Rearm();
    }
}

void SequenceNode::EndContent() {
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (items[i].tween) items[i].tween->End();
    }
}

bool SequenceNode::IsStopped(bool farewell) const {
    for (const TweenNode* node = this; node; node = node->sequence) {
        if (node->IsDestroyed() || !node->IsAlive(farewell)) return true;
    }
    return false;
}

void SequenceNode::Show(int newPass, double at, float share, TweenMotion motion) {
    // An ease may overshoot, and there is nothing to play outside the pass. A linear one keeps the
    // exact position.
    if (easeCurve || ease != Ease::Linear) at = std::clamp(share, 0.0f, 1.0f) * duration;
    const TweenMotion quiet{.forward = false, .calls = false, .farewell = motion.farewell};
    // Passes left unfinished are played out one by one. From 1 to 5 seconds with 3 restarting
    // passes of 2: play to 2, quietly back to 0, to 2, back to 0, then to 1. BackAndForth needs no
    // rewind, as its next pass starts where the last one ended.
    while (pass < newPass) {
        Play(RunsBackwards(pass) ? 0 : duration, motion);
        if (IsStopped(motion.farewell)) return;
        if (loopKind == LoopKind::Restart) Play(0, quiet);
        RearmItems();
        ++pass;
    }
    while (pass > newPass) {  // wound back by the sequence around this one
        Play(RunsBackwards(pass) ? duration : 0, quiet);
        --pass;
        if (loopKind == LoopKind::Restart) Play(duration, quiet);
    }
    Play(at, motion);
}

// Goes from event to event, so that each finds everything else as it is at that moment: what ends hands its
// last value to what begins, however large the step.
void SequenceNode::Play(double to, TweenMotion motion) {
    // In a backward pass, a forward motion runs from the end to the start. If to equals position,
    // the loop below still runs once, which is how a callback at time 0 is reached.
    const bool passForward = motion.forward != RunsBackwards(pass);
    const bool forward = to == position ? passForward : to > position;
    // An ease that swings back within a pass doesn't repeat the callbacks.
    const TweenMotion step{forward, motion.calls && forward == passForward, motion.farewell};
    const Place ahead = forward ? Place::Ahead : Place::Behind;
    const auto isReached = [&](const Item& item) {
        return forward ? item.start <= position : item.End() >= position;
    };
    // Late additions may enlarge the list inside any call.
    const auto moveAll = [&](auto&& which) {
        const std::size_t count = items.size();
        for (std::size_t i = 0; i < items.size(); ++i) {
            const std::size_t index = forward || i >= count ? i : count - 1 - i;
            if (!which(items[index])) continue;
            Move(index, step);
            if (IsStopped(motion.farewell)) return false;
        }
        return true;
    };
    do {
        position = NextEvent(to, forward);
        // Running parts go before starting ones: at 2 seconds, a tween from 0 to 2 writes its last
        // value before one from 2 to 4 reads it in Begin.
        if (!moveAll([](const Item& item) { return item.place == Place::Inside; })) return;
        if (!moveAll([&](const Item& item) { return item.place == ahead && isReached(item); })) return;
    } while (position != to);
}

double SequenceNode::NextEvent(double to, bool forward) const {
    double next = to;
    for (const Item& item : items) {
        if (forward && item.place != Place::Behind) {
            // An item added late, whose start has already passed, is due at the current position
            // instead of pulling it back.
            next = std::min(next, std::max(position, item.place == Place::Ahead ? item.start : item.End()));
        } else if (!forward && item.place != Place::Ahead) {
            next = std::max(next, std::min(position, item.place == Place::Behind ? item.End() : item.start));
        }
    }
    return next;
}

void SequenceNode::Move(std::size_t index, TweenMotion motion) {
    Item& item = items[index];
    const bool over = motion.forward ? position >= item.End() : position <= item.start;
    const Place beyond = motion.forward ? Place::Behind : Place::Ahead;
    // Set even when the tween is gone: otherwise NextEvent would stop at this same item again and
    // Play would never finish.
    item.place = over ? beyond : Place::Inside;
    if (TweenNode* tween = item.tween.get()) {
        if (tween->IsDestroyed() || !tween->IsAlive(motion.farewell)) return;
        const double end = motion.forward ? tween->Length() : 0;
        tween->MoveTo(over ? end : position - item.start, motion);
    } else if (motion.calls && !item.called) {
        item.called = true;
        // The copy keeps the function alive while it runs, since it may add to items and so move
        // the item itself.
        const auto call = item.call;
        Guard("a callback of a sequence", *call);
    }
}

}  // namespace Velmora
