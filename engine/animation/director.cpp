/*
 * Plays a timeline on the objects bound to its tracks and passes its signals on to receivers. Play
 * readies one output per track, takes over the pending bindings and wakes the movement; Move then
 * advances the time in small hops, posing objects with Show before Tell reports what falls on that
 * moment. Hooks and handlers can call back into the director, so plays, stops and jumps raise a
 * shared counter, and the loops give up once it has changed. A receiver runs its authored
 * reactions before those added by code.
 */
#include "engine/animation/director.h"

#include "engine/animation/rig.h"
#include "engine/assets/field_kinds.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"

namespace Velmora {

Director::Director() = default;
Director::~Director() = default;

void Director::Describe(Description& director) {
    using Self = Director;
    director.Add<&Self::timeline, &Self::atEnd, &Self::playWhenShown, &Self::bindings>();
    director.AddOperation("Play", &Director::PlayAsAuthored);
    director.AddOperation<&Self::Stop>();
}

void Director::TrackBinding::Describe(Description& binding) {
    using Self = TrackBinding;
    binding.Add<&Self::track>();
    binding.AddOptional<&Self::object>();
}

void Director::SetTimeline(std::shared_ptr<const Timeline> newTimeline) {
    // Ends the running play while the old timeline is still set, so the handlers of "stopped" see
    // the one that ended.
    if (playing) Stop();
    timeline = std::move(newTimeline);
    // Empty outputs make the next Prepare build them anew for the tracks of the new timeline.
    outputs.clear();
    GoTo(0);
}

const Timeline::Track& Director::TrackAt(int track) const {
    if (track < 0 || track >= TrackCount())
        throw IndexError("The timeline of '" + Object().Path() + "' has no track " + std::to_string(track));
    return timeline->tracks[track];
}

// Checks the number first, so a wrong one throws before anything is prepared. Preparing has to
// precede the change, or building the outputs later would replace it with the authored binding.
Director::Output& Director::OutputAt(int track) {
    TrackAt(track);
    Prepare();
    return outputs[track];
}

// Late, because it works on objects that were never shown too.
void Director::Prepare() {
    if (!timeline || outputs.size() == timeline->tracks.size()) return;
    outputs.clear();
    edges.clear();
    calls.clear();
    for (int i = 0; i < TrackCount(); ++i) {
        const Timeline::Track& track = timeline->tracks[i];
        Output& output = outputs.emplace_back();
        if (track.kind == Timeline::Track::Kind::Signals) output.next = &Object();
        // Authored bindings go by track name and replace the default of a signal track, even with
        // no object. If several name the same track, the last one counts.
        for (const TrackBinding& binding : bindings) {
            if (binding.track == track.name) output.next = binding.object;
        }
        for (const Timeline::Signal& signal : track.signals) calls.push_back({signal.time, i, &signal});
        for (const Timeline::Span& span : track.spans) {
            edges.insert(edges.end(), {span.start, span.end});
            for (const auto& [at, event] : span.Events()) calls.push_back({at, i, nullptr, span.clip, event});
        }
    }
    std::sort(edges.begin(), edges.end());
    // Stable, so calls at the same moment keep the order of their tracks.
    std::stable_sort(calls.begin(), calls.end(),
                     [](const Call& a, const Call& b) { return a.time < b.time; });
    // The list of calls is new, so the index of the next one has to be found again for the present
    // time.
    GoTo(time);
}

void Director::Bind(int track, SceneObject* object) {
    OutputAt(track).next = object;
}
void Director::SetSignal(int track, std::string_view signal) {
    OutputAt(track).signal = signal;
}

// Keeps the rig of an object that stays bound and makes a new one when the object changes.
void Director::TakeBindings() {
    for (Output& output : outputs) {
        if (output.object == output.next && output.rig) continue;
        output.object = output.next;
        output.rig = output.object ? std::make_shared<Rig>(*output.object) : nullptr;
    }
}

void Director::Play(AtEnd after) {
    if (!timeline)
        WriteLog(LogSeverity::Error, "The director of '" + Object().Path() + "' has no timeline to play");
    Prepare();
    TakeBindings();
    then = after;
    // Set even without a timeline: the next Move then finds none and finishes, which is how
    // "stopped" still comes.
    playing = true;
    ++changes;
    Wake();
}

void Director::Stop() {
    if (playing)
        Finish();
    else
        GoTo(0);
}

void Director::Finish() {
    // All state is reset before the event, so that a handler can start a new play without having
    // it undone afterwards.
    playing = false;
    speed = 1;
    GoTo(0);
    stopped();
}

void Director::Evaluate() {
    Prepare();
    // During a play the bindings stay as they were when it began.
    if (!playing) TakeBindings();
    Show();
}

void Director::SkipToEnd() {
    Stop();
    // The jump passes over all signals. The play that follows shows the last frame in its next
    // step and rests there.
    SetTime(Length());
    Play(AtEnd::Hold);
}

void Director::SetTime(double seconds) {
    Prepare();
    GoTo(std::clamp(seconds, 0.0, Length()));
    // A play that holds its last frame has come to rest, so it has to be woken to show the new
    // time.
    Wake();
}

// What lies at the very beginning is still to be told, anything else that is jumped to is not.
void Director::GoTo(double seconds) {
    time = seconds;
    nextCall = 0;
    while (time > 0 && nextCall < calls.size() && calls[nextCall].time <= time) ++nextCall;
    ++changes;
}

void Director::SetSpeed(float newSpeed) {
    speed = std::max(newSpeed, 0.0f);
}

void Director::OnEnabled() {
    if (playWhenShown) {
        GoTo(0);
        Play();
    }
    // Continues a play that stood still while the object was hidden.
    Wake();
}

void Director::OnDestroyed() {
    // Ends the play directly instead of through Finish, so "stopped" isn't raised.
    playing = false;
}

void Director::Wake() {
    if (playing) GetMovement().Wake(Movement::Kind::Timeline, *this, *this);
}

// The nearest of the wanted time, the end, the next edge and the next call. From 0 towards 1, with
// an edge at 0.3 and a call at 0.5, the stops are 0.3, 0.5 and 1. The edge must lie strictly after
// the present time, or Move would stay on it; the final max keeps time from running backwards.
double Director::NextMoment(double latest) const {
    double next = std::min(latest, Length());
    const auto edge = std::upper_bound(edges.begin(), edges.end(), time);
    if (edge != edges.end()) next = std::min(next, *edge);
    if (nextCall < calls.size()) next = std::min(next, calls[nextCall].time);
    return std::max(next, time);
}

// Goes from moment to moment, so that objects are shown and told in the order of the timeline. Whatever is
// called may stop, restart, hide or destroy it.
bool Director::Move(double seconds) {
    if (!playing || IsDestroyed()) return false;
    if (!timeline) Finish();
    const auto canGoOn = [this, mine = changes] {
        return playing && !IsDestroyed() && IsActiveAndEnabled() && changes == mine;
    };
    double until = time + seconds * speed;
    while (canGoOn()) {
        time = NextMoment(until);
        Show();
        while (canGoOn() && nextCall < calls.size() && calls[nextCall].time <= time) {
            // A copy, and counted before it is told: the handler may rebuild the list, and a call
            // mustn't be told twice.
            const Call call = calls[nextCall++];
            Tell(call);
        }
        if (!canGoOn()) break;
        if (time < Length()) {
            if (time >= until) return true;
        } else if (then == AtEnd::Repeat && Length() > 0) {
            // Carries the rest of the step into the next round. With a length of 2, a step from
            // 1.9 to 2.2 reaches 2, then goes on from 0 to 0.2. A long step may pass through
            // several rounds.
            until -= time;
            time = 0;
            nextCall = 0;
        } else if (then == AtEnd::Hold) {
            return false;  // it rests, but still counts as playing
        } else {
            Finish();
        }
    }
    // Leaves out the counter, so a play that a handler has just started keeps moving.
    return playing && !IsDestroyed() && IsActiveAndEnabled();
}

void Director::Show() {
    const double now = time;
    const int mine = changes;
    const std::shared_ptr<const Timeline> shown = timeline;  // hooks may set another
    for (std::size_t i = 0; i < outputs.size(); ++i) {
        const Ref<SceneObject> object = outputs[i].object;
        if (!object) continue;
        const Timeline::Track& track = shown->tracks[i];
        if (track.kind == Timeline::Track::Kind::Activation) {
            // What is there until the end stays there while the last frame is held.
            const bool isShown = std::any_of(track.spans.begin(), track.spans.end(), [&](const auto& span) {
                // With a length of 2, a span from 1 to 2 is still on at 2, while one from 0 to 1
                // is off at 1.
                return now >= span.start && (now < span.end || (now >= Length() && span.end >= Length()));
            });
            Guard("switching an object by a timeline", [&] { object->SetActive(isShown); }, shown->name);
        } else if (track.kind == Timeline::Track::Kind::Animation) {
            // Finds the last span that has begun, which needs the spans in order of their start.
            // It is sampled even after its end, and before the first span the object is left
            // alone.
            const auto after = std::upper_bound(track.spans.begin(), track.spans.end(), now,
                                                [](double at, const auto& span) { return at < span.start; });
            if (after == track.spans.begin()) continue;
            const Timeline::Span& span = *(after - 1);
            Pose pose;
            // Shares ownership, because applying a pose can switch objects and a hook may replace
            // the outputs meanwhile.
            const std::shared_ptr<Rig> rig = outputs[i].rig;
            rig->Sample(span.clip, span.ClipTime(now), 1, pose);
            rig->Apply(pose);
        }
        if (changes != mine) return;  // a hook of what was shown went elsewhere
    }
}

void Director::Tell(const Call& call) {
    const Ref<SceneObject> object = outputs[call.track].object;
    if (!object) return;
    if (call.event) return CallEvent(*object, *call.clip, *call.event);
    const std::string& other = outputs[call.track].signal;
    // Both names are copied, since a reaction may set another timeline while they are still
    // needed.
    const std::string signal = other.empty() ? call.signal->name : other;
    const std::string name = timeline->name;
    bool heard = false;
    for (const Ref<SignalReceiver>& receiver : object->GetAll<SignalReceiver>()) {
        // Every receiver on the object gets the signal, even after one has reacted. The check
        // skips those that an earlier reaction destroyed.
        if (receiver) heard |= receiver->Receive(signal);
    }
    if (!heard) {
        WriteLog(LogSeverity::Warning, "Nothing reacts to signal '" + signal + "' of timeline '" + name +
                                           "' on '" + object->Path() + "'");
    }
}

void SignalReceiver::Describe(Description& receiver) {
    receiver.Add<&SignalReceiver::reactions>();
}

void SignalReceiver::Reaction::Describe(Description& reaction) {
    using Self = Reaction;
    reaction.Add<&Self::signal, &Self::calls>();
}

EventToken SignalReceiver::Add(std::string_view signal, Tracked* owner, std::function<void()> reaction) {
    return added[std::string(signal)].Add(owner, std::move(reaction));
}

void SignalReceiver::RemoveAll(const Tracked* owner) {
    for (auto& [signal, event] : added) event.RemoveAll(owner);
}

bool SignalReceiver::Receive(std::string_view signal) {
    bool heard = false;
    for (const Reaction& reaction : reactions) {
        if (reaction.signal != signal) continue;
        heard = true;
        reaction.calls();
    }
    // Looked up rather than indexed, so that an unknown signal leaves no empty event behind.
    const auto found = added.find(signal);
    if (found == added.end()) return heard;
    found->second();
    return true;
}

}  // namespace Velmora
