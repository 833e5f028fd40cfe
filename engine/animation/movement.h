#pragma once

#include "engine/animation/tween.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"

namespace Velmora {

// Something that plays: a timeline, an animator. It asks for its turns by waking, and gets one in every frame
// until it answers that it rests.
class Mover {
public:
    virtual ~Mover() = default;
    virtual bool Move(double seconds) = 0;  // false: resting, nothing to do until something wakes it

private:
    friend class Movement;
    bool isAwake = false;
};

// The step of the frame in which things move: tweens, then timelines, then animators. One per application.
class Movement {
public:
    enum class Kind { Timeline, Animator };

    Movement();

    Tweens& GetTweens() { return tweens; }
    void Wake(Kind kind, Component& component, Mover& mover);

private:
    struct Awake {
        Ref<Component> component;
        Mover* mover;
    };
    void Step();

    Tweens tweens;
    std::vector<Awake> awake[2];
};

Movement& GetMovement();
Tweens& GetTweens();  // of the current application

// co_await EndOf(tween): goes on when it has ended, whichever way.
Wait EndOf(const Tween& tween);

}  // namespace Velmora
