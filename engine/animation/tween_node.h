#pragma once

#include <functional>
#include <list>
#include <memory>
#include <utility>
#include <vector>

#include "engine/animation/blend.h"
#include "engine/animation/curve.h"
#include "engine/animation/ease.h"
#include "engine/base/ref.h"

// What works behind the handles of tween.h.

namespace Velmora {

class SequenceNode;
class Tweens;

enum class LoopKind { Restart, BackAndForth };
inline constexpr int Endless = -1;

// How a node is being moved through its time.
struct TweenMotion {
    bool forward = true;
    bool calls = true;  // callbacks on the way run; false when it is skipped or wound back
    bool farewell =
        false;  // completed from a destruction hook: what is destroyed but not yet freed still counts
};

// One tween or sequence: a delay, then one or more passes of its content. All of it follows from the time
// that has passed, so a step of any size ends in the same state.
class TweenNode : public Tracked {
public:
    ~TweenNode() override;

    double Length() const;  // with delay and all passes
    void MoveTo(double time, TweenMotion motion);
    void Advance(double step);  // for those that stand alone
    void Complete(bool callbacks);
    void End();  // runs the kill hooks, the first time only

    // Whether what it works on, and for, still exists.
    bool IsAlive(bool farewell = false) const {
        return !missing && Exists(owner, farewell) && Exists(target, farewell);
    }
    std::int32_t OwnerId() const { return owner.InstanceId() ? owner.InstanceId() : target.InstanceId(); }
    float ElapsedShare() const;
    void SetLoops(int passes, LoopKind kind);

    // The surrounding sequence begins a further pass: what ran in the last one may run again.
    virtual void Rearm() { started = completed = false; }
    // The content's length may have changed.
    void Remeasure();

    Ref<Tracked> owner;    // whose callbacks these are; none for those of the application
    Ref<Tracked> target;   // what it writes to
    bool missing = false;  // made for a target that was absent from the start

    Ease ease = DefaultEase;
    std::unique_ptr<const Curve> easeCurve;  // in place of the ease
    double delay = 0;
    double duration = 0;  // of one pass
    int loops = 1;
    LoopKind loopKind = LoopKind::Restart;
    bool unscaled = false;

    using HookList = std::list<std::function<void()>>;  // a hook may add another while it runs
    struct Hooks {
        HookList start, update, complete, kill;
    };
    Hooks& EditHooks();

    SequenceNode* sequence = nullptr;  // the one it is part of
    Tweens* home = nullptr;            // who owns it, while it stands alone

protected:
    // Puts the content where it belongs at a moment of a pass, given in seconds and as its eased share.
    virtual void Show(int pass, double position, float share, TweenMotion motion) = 0;
    virtual void Begin() {}  // when the first pass begins
    virtual void EndContent() {}
    virtual void Measure() {}
    bool RunsBackwards(int pass) const { return loopKind == LoopKind::BackAndForth && pass % 2 == 1; }

private:
    static bool Exists(const Ref<Tracked>& ref, bool farewell) {
        return ref.InstanceId() == 0 || ref || (farewell && ref.IsReadable());
    }
    void Run(HookList Hooks::* list, bool farewell);

    std::unique_ptr<Hooks> hooks;
    double time = 0;  // only kept by those that stand alone
    bool begun = false;
    bool started = false;
    bool completed = false;
};

// Moves one value from where it stands when its turn comes.
template <class Value, class Get, class Set>
class ValueTween final : public TweenNode {
public:
    ValueTween(Get get, Set set, Value to) : get(std::move(get)), set(std::move(set)), to(std::move(to)) {}

protected:
    void Begin() override { from = get(); }
    void Show(int, double, float share, TweenMotion) override {
        set(share == 1 ? to : Blend(from, to, share));
    }

private:
    Get get;
    Set set;
    Value from{};
    Value to;
};

// Moves a value around where it stands, and leaves it there.
template <class Value, class Get, class Set, class Offset>
class SwingTween final : public TweenNode {
public:
    SwingTween(Get get, Set set, Offset offset)
        : get(std::move(get)), set(std::move(set)), offset(std::move(offset)) {
        ease = Ease::Linear;
    }

protected:
    void Begin() override { from = get(); }
    void Show(int, double, float share, TweenMotion) override {
        set(share <= 0 || share >= 1 ? from : from + offset(share));
    }

private:
    Get get;
    Set set;
    Offset offset;
    Value from{};
};

// Tweens, sequences and callbacks, each at its time.
class SequenceNode final : public TweenNode {
public:
    SequenceNode() { ease = Ease::Linear; }

    void Append(std::unique_ptr<TweenNode> tween) { Put(duration, std::move(tween)); }
    void Join(std::unique_ptr<TweenNode> tween) { Put(lastStart, std::move(tween)); }
    void Insert(double time, std::unique_ptr<TweenNode> tween) { Put(time, std::move(tween)); }
    void AppendInterval(double seconds);
    void PrependInterval(double seconds);
    void AppendCallback(std::function<void()> callback) { InsertCallback(duration, std::move(callback)); }
    void InsertCallback(double time, std::function<void()> callback);

    void Rearm() override;

protected:
    void Show(int pass, double position, float share, TweenMotion motion) override;
    void EndContent() override;
    void Measure() override;

private:
    enum class Place { Ahead, Inside, Behind };  // as seen from the start of the sequence

    struct Item {
        double start;
        std::unique_ptr<TweenNode> tween;  // one of these two
        std::shared_ptr<std::function<void()>> call;
        Place place = Place::Ahead;
        bool called = false;  // in this pass

        double End() const { return tween ? start + tween->Length() : start; }
    };

    void Put(double start, std::unique_ptr<TweenNode> tween);
    void Play(double to, TweenMotion motion);
    double NextEvent(double to, bool forward) const;
    void Move(std::size_t index, TweenMotion motion);
    void RearmItems();
    bool IsStopped(bool farewell) const;

    std::vector<Item> items;  // in the order of adding
    double reserved = 0;      // intervals at the end count, although nothing happens in them
    double lastStart = 0;
    double position = 0;
    int pass = 0;
};

}  // namespace Velmora
