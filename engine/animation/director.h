#pragma once

#include "engine/animation/movement.h"
#include "engine/animation/timeline.h"
#include "engine/scene/bound_event.h"

namespace Velmora {

class Rig;

// Plays a timeline on the objects bound to its tracks. Playing passes every signal once and in order, however
// long the step; setting the time jumps over them.
//
// While its object is hidden or the component disabled, time stands still.
class Director : public Component, private Mover {
public:
    enum class AtEnd { Stop, Hold, Repeat };

    Director();
    ~Director() override;

    void SetTimeline(std::shared_ptr<const Timeline> timeline);
    const std::shared_ptr<const Timeline>& GetTimeline() const { return timeline; }

    // From the present time on. Without a timeline there is an error in the log, and "stopped" comes at once
    // in the next frame.
    void Play() { Play(atEnd); }
    void Play(AtEnd then);
    // Leaves all objects as they are and puts the time back to 0.
    void Stop();
    // Shows the present time now, without signals.
    void Evaluate();
    // Jumps to the last frame and holds it.
    void SkipToEnd();
    // Also while it holds its last frame.
    bool IsPlaying() const { return playing; }

    double Time() const { return time; }
    void SetTime(double seconds);
    double Length() const { return timeline ? timeline->length : 0; }
    void SetSpeed(float newSpeed);  // until it stops

    // Tracks are numbered as in the timeline. What is bound counts from the next play; a track may be bound
    // to nothing. A signal track that was never bound tells this component's own object.
    int TrackCount() const { return timeline ? static_cast<int>(timeline->tracks.size()) : 0; }
    const std::string& TrackName(int track) const { return TrackAt(track).name; }
    bool IsSignalTrack(int track) const { return TrackAt(track).kind == Timeline::Track::Kind::Signals; }
    void Bind(int track, SceneObject* object);
    // Makes all signals of a track this one.
    void SetSignal(int track, std::string_view signal);

    // Once for every play that ends: at the end of the time, by Stop, or when the time is set there. Never by
    // hiding or destroying.
    Event<> stopped;

    void OnEnabled() override;
    void OnDestroyed() override;
    static void Describe(Description& director);

private:
    struct TrackBinding {
        std::string track;
        Ref<SceneObject> object;
        static void Describe(Description& binding);
    };
    struct Output {
        Ref<SceneObject> next;  // from the next play on
        Ref<SceneObject> object;
        std::shared_ptr<Rig> rig;
        std::string signal;
    };
    // Something that is told at a moment: a signal, or the event of a clip.
    struct Call {
        double time;
        int track;
        const Timeline::Signal* signal = nullptr;
        std::shared_ptr<const Clip> clip;
        const Clip::Event* event = nullptr;
    };

    const Timeline::Track& TrackAt(int track) const;
    Output& OutputAt(int track);
    void Prepare();
    void TakeBindings();
    void GoTo(double seconds);
    double NextMoment(double latest) const;
    void Show();
    void Tell(const Call& call);
    void Finish();
    bool Move(double seconds) override;
    void Wake();
    void PlayAsAuthored() { Play(); }

    std::shared_ptr<const Timeline> timeline;
    AtEnd atEnd = AtEnd::Stop;
    bool playWhenShown = false;
    std::vector<TrackBinding> bindings;

    std::vector<Output> outputs;  // one per track
    std::vector<double> edges;    // where something on the tracks begins or ends
    std::vector<Call> calls;      // by time
    std::size_t nextCall = 0;
    AtEnd then = AtEnd::Stop;
    double time = 0;
    bool playing = false;
    float speed = 1;
    int changes = 0;  // plays, stops and jumps: a handler that made one is noticed
};

// Hears the signals of timelines on its object. What each one does is authored, or added by code:
//
//   - SignalReceiver: { reactions: [ { signal: ShowText, calls: ".:Card.ShowText" } ] }
class SignalReceiver : public Component {
public:
    EventToken Add(std::string_view signal, Tracked* owner, std::function<void()> reaction);
    void RemoveAll(const Tracked* owner);
    bool Receive(std::string_view signal);  // false when nothing reacts to it

    static void Describe(Description& receiver);

private:
    struct Reaction {
        std::string signal;
        BoundEvent<> calls;
        static void Describe(Description& reaction);
    };
    std::vector<Reaction> reactions;
    std::map<std::string, Event<>, std::less<>> added;  // by code
};

}  // namespace Velmora
