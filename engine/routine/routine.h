#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/ref.h"

namespace Velmora {

class Component;
class RoutineRun;

// Something that happens over time, written from top to bottom:
//
//   Routine Door::OpenSlowly(float seconds) {
//       while (angle < 90) { angle += ...; co_await NextFrame(); }
//       co_await Seconds(seconds);
//   }
//   StartRoutine(*this, OpenSlowly(2));
//
// Calling the function only makes the routine; starting it runs it up to its first wait, inside the call.
// Pass arguments by value, and make no routine from a lambda that captures: what they refer to would be gone
// at the second step.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        RoutineRun* run = nullptr;
        std::coroutine_handle<promise_type> caller;  // the routine that waits for this one
        std::exception_ptr error;

        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

    // Waiting for another routine runs it as part of this one.
    bool await_ready() const { return !handle || handle.done(); }
    void await_suspend(Handle caller);
    void await_resume() const {
        if (handle && handle.promise().error) std::rethrow_exception(handle.promise().error);
    }

private:
    friend class RoutineRun;
    friend class Routines;
    explicit Routine(Handle handle) : handle(handle) {}
    Handle handle;
};

// A wait that ends when a condition holds; looked at once a frame.
struct Wait {
    enum class Kind { NextFrame, EndOfFrame, Condition };
    Kind kind;
    std::function<bool()> isOver;
    std::function<void()> cancel;  // run when the routine is stopped during this wait

    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle waiting);
    void await_resume() const {}
};

Wait NextFrame();              // never the frame of the call
Wait EndOfFrame();             // after layout and drawing lists, before destroyed objects are freed
Wait Seconds(double seconds);  // of game time
Wait RealSeconds(double seconds);
Wait Until(std::function<bool()> condition);

// A running routine, to ask about or to stop.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool IsRunning() const;
    void Stop();  // what it waits for is cancelled; it never goes on

private:
    friend class Routines;
    explicit RoutineHandle(std::weak_ptr<RoutineRun> run) : run(std::move(run)) {}
    std::weak_ptr<RoutineRun> run;
};

// On a component: ends when the component is destroyed or its object is hidden, but goes on while only the
// component is disabled. On an inactive object nothing starts: the log says so, the handle is empty.
RoutineHandle StartRoutine(Component& owner, Routine routine);
// On nobody: lives until it ends or the application does.
RoutineHandle StartRoutine(Routine routine);
void StopAllRoutines(Component& owner);

// All running routines of the application.
class Routines {
public:
    Routines();
    ~Routines();
    RoutineHandle Start(Component* owner, Routine routine);
    void StopAll(const Tracked& owner);
    void StopAll() { std::exchange(runs, {}); }
    void Step();  // the wait for the next frame, and conditions
    void StepEndOfFrame();
    std::size_t Count() const { return runs.size(); }

private:
    void Resume(bool endOfFrame);
    std::vector<std::shared_ptr<RoutineRun>> runs;
};

}  // namespace Velmora
