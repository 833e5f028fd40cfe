/*
 * Runs coroutines piece by piece, from one wait to the next. Start lists a run and carries it to
 * its first wait at once; the wait stores itself in the run, and Resume later continues those
 * whose wait is over. Routines that wait for each other share one run, which keeps track of the
 * innermost. Stopping marks the run as ended, and its coroutines are destroyed only when none of
 * its code is running.
 */
#include "engine/routine/routine.h"

#include "engine/app/application.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace Velmora {

// One started routine, with those it waits for inside it.
class RoutineRun {
public:
    // The promises point back at this run, so it must stay at one address. The routine must not
    // have been moved from, as its promise is used at once.
    RoutineRun(Component* owner, Routine routine)
        : owner(owner),
          timesHidden(owner ? owner->Object().TimesHidden() : 0),
          owned(owner != nullptr),
          outermost(std::move(routine)),
          innermost(outermost.handle) {
        innermost.promise().run = this;
    }
    ~RoutineRun() { End(); }

    // The count also catches an object that was hidden and shown again between two looks; owned
    // tells a destroyed owner from none at all.
    bool OwnerIsGone() const { return owned && (!owner || owner->Object().TimesHidden() != timesHidden); }

    // Lets go of all that it keeps; the one that is running now does so at its next wait.
    void End() {
        ended = true;
        // Taken out before the call, so that a second End can't cancel the same wait twice.
        if (const auto cancel = std::exchange(wait.cancel, {})) Guard("end of a routine's wait", cancel);
        // Neither a coroutine nor a condition may be destroyed while it runs; Continue and
        // IsWaitOver call End again afterwards.
        if (running) return;
        const Routine kept = std::move(outermost);
        wait = {};
    }

    bool IsWaitOver() {
        if (wait.kind != Wait::Kind::Condition) return true;
        bool isOver = false;
        running = true;
        const bool isAnswered = Guard("routine's condition", [&] { isOver = wait.isOver(); });
        running = false;
        if (!isAnswered || ended) End();
        return isOver && !ended;
    }

    void Continue() {
        wait = {};
        running = true;
        innermost.resume();
        // A finished inner routine hands over to the one that called it; an error travels the same way.
        while (innermost.done() && innermost.promise().caller) {
            // Switched before resuming, since the caller may destroy the finished inner routine as
            // it goes on.
            innermost = innermost.promise().caller;
            innermost.resume();
        }
        running = false;
        const bool isDone = innermost.done();
        if (isDone && innermost.promise().error) {
            Guard("routine", [&] { std::rethrow_exception(innermost.promise().error); });
        }
        if (isDone || ended) End();
    }

    Ref<Component> owner;
    int timesHidden;
    bool owned;
    Routine outermost;
    Routine::Handle innermost;
    Wait wait{};
    std::int64_t waitingSince = 0;
    bool running = false;
    bool ended = false;
};

void Routine::await_suspend(Handle caller) {
    RoutineRun& run = *caller.promise().run;
    handle.promise().caller = caller;
    handle.promise().run = &run;
    // Set before the inner routine starts: if that one waits for a third, the third must remain
    // the innermost.
    run.innermost = handle;
    handle.resume();
}

void Wait::await_suspend(Routine::Handle waiting) {
    RoutineRun& run = *waiting.promise().run;
    run.wait = std::move(*this);
    run.waitingSince = Application::Current().GetClock().FrameCount();
}

Wait NextFrame() {
    return {Wait::Kind::NextFrame, {}, {}};
}
Wait EndOfFrame() {
    return {Wait::Kind::EndOfFrame, {}, {}};
}
Wait Until(std::function<bool()> condition) {
    return {Wait::Kind::Condition, std::move(condition), {}};
}

Wait Seconds(double seconds) {
    const Clock& clock = Application::Current().GetClock();
    // The end is fixed by the call: Seconds(2) at time 10 is over at the first look at 12 or
    // later.
    return Until([&clock, end = clock.Time() + seconds] { return clock.Time() >= end; });
}

Wait RealSeconds(double seconds) {
    const Clock& clock = Application::Current().GetClock();
    return Until([&clock, end = clock.RealTime() + seconds] { return clock.RealTime() >= end; });
}

bool RoutineHandle::IsRunning() const {
    const auto running = run.lock();
    return running && !running->ended;
}

void RoutineHandle::Stop() {
    if (const auto running = run.lock()) running->End();
}

RoutineHandle StartRoutine(Component& owner, Routine routine) {
    return Application::Current().GetRoutines().Start(&owner, std::move(routine));
}

RoutineHandle StartRoutine(Routine routine) {
    return Application::Current().GetRoutines().Start(nullptr, std::move(routine));
}

void StopAllRoutines(Component& owner) {
    Application::Current().GetRoutines().StopAll(owner);
}

Routines::Routines() {
    Application::Current().GetWorld().destroyed.Add([this](Tracked& owner) { StopAll(owner); });
}
Routines::~Routines() = default;

RoutineHandle Routines::Start(Component* owner, Routine routine) {
    if (owner && !owner->Object().IsActive()) {
        WriteLog(LogSeverity::Error,
                 "A routine can't start on '" + owner->Object().Path() + "': the object is inactive");
        return {};
    }
    const auto run = std::make_shared<RoutineRun>(owner, std::move(routine));
    // Listed before it runs, so that StopAll finds it even during its first stretch.
    runs.push_back(run);
    run->Continue();
    return RoutineHandle(run);
}

void Routines::StopAll(const Tracked& owner) {
    for (std::size_t i = 0; i < runs.size(); ++i) {
        if (runs[i]->owned && runs[i]->owner.InstanceId() == owner.InstanceId())
            std::shared_ptr(runs[i])->End();
    }
}

void Routines::Step() {
    Resume(false);
}
void Routines::StepEndOfFrame() {
    Resume(true);
}

void Routines::Resume(bool endOfFrame) {
    const std::int64_t frame = Application::Current().GetClock().FrameCount();
    const std::size_t count = runs.size();  // what starts meanwhile waits for the next step
    for (std::size_t i = 0; i < count; ++i) {
        // A copy, because a routine that starts another may make the vector move its elements.
        const std::shared_ptr<RoutineRun> run = runs[i];
        if (run->OwnerIsGone()) run->End();
        if (run->ended || run->running) continue;
        const Wait& wait = run->wait;
        if ((wait.kind == Wait::Kind::EndOfFrame) != endOfFrame) continue;
        // A wait for the next frame that began in frame 7 is passed over in 7 and ends in 8.
        // Conditions may be met in the frame they began.
        if (wait.kind == Wait::Kind::NextFrame && run->waitingSince == frame) continue;
        if (run->IsWaitOver()) run->Continue();
    }
    std::erase_if(runs, [](const auto& run) { return run->ended && !run->running; });
}

}  // namespace Velmora
