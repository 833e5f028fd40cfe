/*
 * Gives everything that moves its turn in a frame. The constructor hooks Step into the frame and
 * ends the tweens of whatever the world destroys. Wake puts a sleeping mover on the list of its
 * kind, and Step runs the tweens first, then the lists in the order of Kind, dropping movers that
 * rest or whose component is gone.
 */
#include "engine/animation/movement.h"

#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/scene/world.h"

namespace Velmora {

Movement::Movement() {
    Application& application = Application::Current();
    application.At(FrameStep::Movement).Add([this] { Step(); });
    application.GetWorld().destroyed.Add([this](Tracked& owner) { tweens.EndOf(owner); });
}

void Movement::Wake(Kind kind, Component& component, Mover& mover) {
    if (mover.isAwake) return;
    mover.isAwake = true;
    awake[static_cast<int>(kind)].push_back({&component, &mover});
}

void Movement::Step() {
    const Clock& clock = Application::Current().GetClock();
    tweens.Step(static_cast<float>(clock.DeltaTime()), static_cast<float>(clock.UnscaledDeltaTime()));
    for (auto& movers : awake) {
        const std::size_t count = movers.size();  // who wakes meanwhile begins with the next frame
        for (std::size_t i = 0; i < count; ++i) {
            // A copy, because a Move that wakes another mover can grow this list and shift its
            // storage.
            const Awake entry = movers[i];
            if (!entry.component) continue;
            bool goesOn = true;  // after an error too: something may wait for its end
            Guard("a movement", [&] { goesOn = entry.mover->Move(clock.DeltaTime()); });
            // Move may have destroyed its own component, so the reference is asked again before
            // the mover is touched.
            if (entry.component) entry.mover->isAwake = goesOn;
        }
        std::erase_if(movers, [](const Awake& entry) { return !entry.component || !entry.mover->isAwake; });
    }
}

Movement& GetMovement() {
    return Application::Current().Get<Movement>();
}
Tweens& GetTweens() {
    return GetMovement().GetTweens();
}

Wait EndOf(const Tween& tween) {
    return Until([tween] { return !tween.IsPlaying(); });
}

}  // namespace Velmora
