#pragma once

#include <array>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <unordered_map>

#include "engine/app/clock.h"
#include "engine/base/event.h"
#include "engine/base/type.h"

namespace Velmora {

class Jobs;
class Routines;
class SceneObject;
class World;

// The steps of a frame, always in this order. Parts of the engine join in through Application::At.
enum class FrameStep {
    Deliveries,  // finished loads, answers of the web and of devices, focus and pause
    Pointer,     // touches on the interface
    Triggers,    // detectors that met or left something
    Start,
    Update,
    Routines,
    Movement,  // tweens, timelines and animations, with their signals
    LateUpdate,
    Layout,
    DeveloperMenu,
    FrameEnd,  // routines that wait for the end of the frame
    Free,
    Render,
};
inline constexpr int FrameStepCount = 13;

// The running program: the one place on which everything hangs that would otherwise be global. A test makes
// as many as it likes, one after the other.
class Application {
public:
    explicit Application(std::unique_ptr<TimeSource> time = std::make_unique<ManualTime>());
    ~Application();
    Application(const Application&) = delete;

    static Application& Current();
    static Application* TryCurrent();  // nullptr before the first and after the last

    Clock& GetClock() { return clock; }
    World& GetWorld() { return *world; }
    Routines& GetRoutines() { return *routines; }
    // For what would hold up the main thread. When time is moved by hand, a frame begins by waiting for all
    // jobs of earlier ones.
    Jobs& GetJobs() { return *jobs; }

    // One frame. Headless runs and tests call this as fast as they like.
    void Step(double seconds);
    // Steps until a condition holds; false when it still doesn't after so many frames.
    bool StepUntil(const std::function<bool()>& condition, int mostFrames, double seconds = 1.0 / 60);

    // Joins a step of every frame, after what is there already.
    Event<>& At(FrameStep step) { return steps[static_cast<int>(step)]; }

    // Runs a function on the main thread at the beginning of a later frame, in the order of the calls. The
    // only member that other threads may use.
    void Post(std::function<void()> function);
    bool IsMainThread() const { return std::this_thread::get_id() == mainThread; }

    // The application's one T, made at first use and destroyed with it: parts of the engine, and whatever
    // a class would keep in static fields.
    template <class T>
    T& Get() {
        void* part = FindPart(TypeOf<T>());
        if (!part) part = AddPart(TypeOf<T>(), new T(), [](void* made) { delete static_cast<T*>(made); });
        return *static_cast<T*>(part);
    }

    // The window or the device reports these; components are notified in the next frame.
    bool HasFocus() const { return hasFocus; }
    bool IsPaused() const { return isPaused; }
    void ReportFocus(bool focus);
    void ReportPause(bool pause);

    // Asks for the end. The current frame finishes, then components are notified and everything is destroyed.
    void Quit() { quitRequested = true; }
    bool IsQuitting() const { return isQuitting; }  // from the first quit notice on
    bool HasQuit() const { return hasQuit; }

private:
    void* FindPart(const Type& type) const;
    void* AddPart(const Type& type, void* part, void (*destroy)(void*));
    void RunStep(FrameStep step);
    void Deliver();
    void Notify(const std::function<void(class Component&)>& call);
    void Shutdown();

    Application* const previous;
    const std::thread::id mainThread = std::this_thread::get_id();
    Clock clock;
    std::unordered_map<std::uint32_t, void*> parts;
    std::vector<std::shared_ptr<void>> partsByAge;
    std::array<Event<>, FrameStepCount> steps;
    std::unique_ptr<World> world;
    std::unique_ptr<Routines> routines;
    std::unique_ptr<Jobs> jobs;
    std::mutex postLock;
    std::vector<std::function<void()>> posted;
    bool hasFocus = true;
    bool isPaused = false;
    bool quitRequested = false;
    bool isQuitting = false;
    bool hasQuit = false;
};

}  // namespace Velmora
