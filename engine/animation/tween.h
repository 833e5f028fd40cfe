#pragma once

#include "engine/animation/tween_node.h"

// Values that move over time.
//
//     tweens.To(group, &Group::Opacity, &Group::SetOpacity, 1.0f, 0.3f).SetEase(Ease::OutBack);
//
//     tweens.NewSequence(this)
//         .Append(tweens.To(card, &Card::Position, &Card::SetPosition, target, 0.5f))
//         .AppendCallback([this] { ShowLanding(); })
//         .OnKill([this] { flight = {}; });
//
// They start by themselves with the next step of the frame, never inside the call that makes them, so a
// sequence can still grow after it was started.

namespace Velmora {

// What single tweens and sequences have in common. A handle is light, may be copied, and does nothing once
// its tween has ended. Settings are made before the first step.
template <class Self>
class TweenHandle {
public:
    Self SetEase(Ease ease) const {
        return Edit([&](TweenNode& node) { node.ease = ease, node.easeCurve = nullptr; });
    }
    // A curve from (0, 0) to (1, 1).
    Self SetEase(Curve curve) const {
        return Edit([&](TweenNode& node) { node.easeCurve = std::make_unique<Curve>(std::move(curve)); });
    }
    Self SetDelay(float seconds) const {
        return Edit([&](TweenNode& node) { node.delay = seconds; });
    }
    // In all, the first pass included; or Endless, for what isn't part of a sequence.
    Self SetLoops(int passes, LoopKind kind = LoopKind::Restart) const {
        return Edit([&](TweenNode& node) { node.SetLoops(passes, kind); });
    }
    // On the clock that pauses and slow motion leave alone. Parts of a sequence follow its clock.
    Self SetUnscaled(bool unscaled = true) const {
        return Edit([&](TweenNode& node) { node.unscaled = unscaled; });
    }
    // Ends it with its owner, whose the hooks then are. A tween without owner ends with its target.
    Self SetOwner(Tracked* owner) const {
        return Edit([&](TweenNode& node) { node.owner = owner; });
    }

    // Each may be used several times; the hooks run in that order.
    Self OnStart(std::function<void()> hook) const { return Add(&TweenNode::Hooks::start, std::move(hook)); }
    Self OnUpdate(std::function<void()> hook) const {
        return Add(&TweenNode::Hooks::update, std::move(hook));
    }
    Self OnComplete(std::function<void()> hook) const {
        return Add(&TweenNode::Hooks::complete, std::move(hook));
    }
    // Runs at every end: completed, killed, or with the owner's destruction.
    Self OnKill(std::function<void()> hook) const { return Add(&TweenNode::Hooks::kill, std::move(hook)); }

    // Stops it where it is.
    void Kill() const {
        if (TweenNode* live = node.TryGet()) live->End();
    }
    // Jumps to the end and runs the completion hooks. Callbacks inside a sequence, and the hooks of its
    // parts, run only when asked for. What loops endlessly has no end and goes on.
    void Complete(bool withCallbacks = false) const {
        if (TweenNode* live = node.TryGet()) live->Complete(withCallbacks);
    }
    bool IsPlaying() const { return static_cast<bool>(node); }  // until it has ended, delay included
    float ElapsedShare() const { return node ? node->ElapsedShare() : 0; }

    explicit operator bool() const { return IsPlaying(); }
    friend bool operator==(const TweenHandle& a, const TweenHandle& b) { return a.node == b.node; }

protected:
    TweenHandle() = default;
    explicit TweenHandle(TweenNode* node) : node(node) {}

    template <class Change>
    Self Edit(Change change) const {
        if (TweenNode* live = node.TryGet()) {
            change(*live);
            live->Remeasure();
        }
        return static_cast<const Self&>(*this);
    }

    Ref<TweenNode> node;

private:
    friend class Tween;
    Self Add(TweenNode::HookList TweenNode::Hooks::* list, std::function<void()> hook) const {
        if (TweenNode* live = node.TryGet()) (live->EditHooks().*list).push_back(std::move(hook));
        return static_cast<const Self&>(*this);
    }
};

class Sequence;

class Tween : public TweenHandle<Tween> {
public:
    Tween() = default;
    Tween(const Sequence& sequence);

private:
    friend class Tweens;
    friend class Sequence;
    using TweenHandle::TweenHandle;
};

// Tweens one after another, together, or at times of their own. Adding to a sequence that has ended throws.
class Sequence : public TweenHandle<Sequence> {
public:
    Sequence() = default;

    Sequence Append(const Tween& tween) const;
    Sequence Join(const Tween& tween) const;  // begins together with what was added last
    Sequence Insert(float time, const Tween& tween) const;
    Sequence AppendInterval(float seconds) const;
    Sequence PrependInterval(float seconds) const;  // moves everything added so far back
    Sequence AppendCallback(std::function<void()> callback) const;
    Sequence InsertCallback(float time, std::function<void()> callback) const;

private:
    friend class Tweens;
    using TweenHandle::TweenHandle;
    SequenceNode& Open() const;
    std::unique_ptr<TweenNode> Take(const Tween& tween) const;
};

inline Tween::Tween(const Sequence& sequence) {
    node = sequence.TweenHandle<Sequence>::node;
}

// All tweens of an application.
class Tweens {
public:
    Tweens();
    ~Tweens();

    // Moves a property of a target (a pointer or Ref) from its value at the start of the movement to `end`.
    // The property is read and written by two methods of the target, or two functions that capture what they
    // need.
    template <class Target, class Get, class Set, class End>
    Tween To(Target target, Get get, Set set, const End& end, float duration) {
        return Property(
            target, std::move(get), std::move(set),
            [&]<class Value>(auto read, auto write) {
                return std::make_unique<ValueTween<Value, decltype(read), decltype(write)>>(read, write,
                                                                                            Value(end));
            },
            duration);
    }

    // Throws a value off by `offset` and lets it swing out around where it stands. Elasticity 0 keeps it on
    // one side, 1 lets it swing as far to the other.
    template <class Target, class Get, class Set, class Offset>
    Tween Punch(Target target, Get get, Set set, const Offset& offset, float duration, int vibrations = 10,
                float elasticity = 1) {
        return Swing(
            target, std::move(get), std::move(set),
            [=](float share) { return offset * PunchWave(share, vibrations, elasticity); }, duration);
    }

    // Shakes a vector around where it stands, ever less.
    template <class Target, class Get, class Set>
    Tween Shake(Target target, Get get, Set set, const Vector3& strength, float duration,
                int vibrations = 10) {
        return Swing(
            target, std::move(get), std::move(set),
            [=, seed = ++lastShake](float share) { return strength * ShakeWave(share, vibrations, seed); },
            duration);
    }

    // The owner is whose callbacks and hooks these are: they end with it. Without one (nullptr) they belong
    // to the application.
    Sequence NewSequence(Tracked* owner);
    Tween DelayedCall(Tracked* owner, float seconds, std::function<void()> call);

    // Once per frame.
    void Step(float scaledTime, float unscaledTime);

    // Ends what belonged to a destroyed owner, with its kill hooks. To be called right after the owner's own
    // destruction hook, which may still complete its tweens.
    void EndOf(const Tracked& owner);

    bool IsEmpty() const { return nodes.empty(); }

private:
    friend class Sequence;

    template <class Target, class Get, class Set, class Make>
    Tween Property(Target handle, Get get, Set set, Make make, float duration) {
        const Ref target(handle);
        auto* object = target.TryGet();
        const auto read = [object, get = std::move(get)] { return Read(get, object); };
        using Value = std::decay_t<decltype(read())>;
        const auto write = [object, set = std::move(set)](const Value& value) { Write(set, object, value); };
        std::unique_ptr<TweenNode> node = make.template operator()<Value>(read, write);
        node->target = AsTracked(object);
        node->missing = object == nullptr;
        node->duration = duration;
        return Tween(&Add(std::move(node)));
    }

    template <class Target, class Get, class Set, class Offset>
    Tween Swing(Target target, Get get, Set set, Offset offset, float duration) {
        return Property(
            target, std::move(get), std::move(set),
            [&]<class Value>(auto read, auto write) {
                return std::make_unique<SwingTween<Value, decltype(read), decltype(write), Offset>>(
                    read, write, offset);
            },
            duration);
    }

    template <class Get, class Object>
    static auto Read(const Get& get, Object* object) {
        if constexpr (std::is_invocable_v<const Get&, Object&>)
            return std::invoke(get, *object);
        else
            return get();
    }
    template <class Set, class Object, class Value>
    static void Write(const Set& set, Object* object, const Value& value) {
        if constexpr (std::is_invocable_v<const Set&, Object&, const Value&>)
            std::invoke(set, *object, value);
        else
            set(value);
    }
    template <class Object>
    static Tracked* AsTracked(Object* object) {
        if constexpr (std::is_convertible_v<Object*, Tracked*>)
            return object;
        else
            return dynamic_cast<Tracked*>(object);  // an interface
    }

    static float PunchWave(float share, int vibrations, float elasticity);
    static Vector3 ShakeWave(float share, int vibrations, std::uint32_t seed);

    TweenNode& Add(std::unique_ptr<TweenNode> node);
    std::unique_ptr<TweenNode> Release(TweenNode& node);

    std::vector<std::unique_ptr<TweenNode>>
        nodes;  // in the order of making; empty where one joined a sequence
    std::uint32_t lastShake = 0;
    bool stepping = false;
};

}  // namespace Velmora
