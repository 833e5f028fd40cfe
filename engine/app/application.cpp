/*
 * Runs an application frame by frame and takes it down in order. Step opens a frame on the clock
 * and in the world, runs the frame steps one after another and, if quitting was requested, shuts
 * down once they are through. Posted work, focus and pause reports included, waits until Deliver
 * runs it. Parts are looked up by type in parts but owned by partsByAge, whose order decides which
 * goes first.
 */
#include "engine/app/application.h"

#include "engine/app/jobs.h"
#include "engine/base/guard.h"
#include "engine/routine/routine.h"
#include "engine/scene/world.h"

namespace Velmora {

namespace {

Application* current = nullptr;

// Whoever hears of focus, pause and the end. Focus and pause mostly change together, and a city has so many components
// that a frame should look for them once.
struct Listeners {
    std::int64_t frame = -1;
    std::vector<Ref<Component>> components;
};

}  // namespace

Application& Application::Current() {
    if (!current) throw StateError("There is no application");
    return *current;
}

Application* Application::TryCurrent() {
    return current;
}

// The former application is remembered and becomes current again in the destructor, so nested ones
// have to go in reverse order of their making.
Application::Application(std::unique_ptr<TimeSource> time) : previous(current), clock(std::move(time)) {
    current = this;
    world = std::make_unique<World>(clock);
    routines = std::make_unique<Routines>();
    jobs = std::make_unique<Jobs>();
}

Application::~Application() {
    if (!hasQuit) Shutdown();
    world->DestroyEverything();  // what was made after the end
    jobs.reset();                // they may work on the parts
    // The youngest part goes first: it may lean on older ones.
    while (!partsByAge.empty()) {
        const std::shared_ptr<void> youngest = std::move(partsByAge.back());
        partsByAge.pop_back();
        // Taken off the lookup before youngest is destroyed at the end of the round, so FindPart
        // can't return a part that is on its way out.
        std::erase_if(parts, [&](const auto& part) { return part.second == youngest.get(); });
    }
    routines.reset();
    world.reset();
    current = previous;
}

void Application::Step(double seconds) {
    if (hasQuit) return;
    clock.BeginFrame(seconds);
    world->BeginFrame();
    for (int step = 0; step < FrameStepCount; ++step) RunStep(static_cast<FrameStep>(step));
    if (quitRequested) Shutdown();
}

void* Application::FindPart(const Type& type) const {
    const auto found = parts.find(type.Id());
    return found != parts.end() ? found->second : nullptr;
}

void* Application::AddPart(const Type& type, void* part, void (*destroy)(void*)) {
    partsByAge.emplace_back(part, destroy);
    return parts[type.Id()] = part;
}

void Application::RunStep(FrameStep step) {
    switch (step) {
        case FrameStep::Deliveries:
            Deliver();
            break;
        case FrameStep::Start:
            world->RunStarts();
            break;
        case FrameStep::Update:
            world->RunUpdates();
            break;
        case FrameStep::Routines:
            routines->Step();
            break;
        case FrameStep::LateUpdate:
            world->RunLateUpdates();
            break;
        case FrameStep::FrameEnd:
            routines->StepEndOfFrame();
            break;
        case FrameStep::Free:
            world->FreeDestroyed();
            break;
        default:
            break;
    }
    At(step)();
}

// The condition is asked before each frame and once more after the last, so with mostFrames 0 it
// is still tested although no frame runs.
bool Application::StepUntil(const std::function<bool()>& condition, int mostFrames, double seconds) {
    for (int frame = 0; frame < mostFrames && !hasQuit; ++frame) {
        if (condition()) return true;
        Step(seconds);
    }
    return condition();
}

void Application::Post(std::function<void()> function) {
    std::lock_guard guard(postLock);
    posted.push_back(std::move(function));
}

void Application::Deliver() {
    // Comes before the lock, which jobs need in order to post. What they have posted by then is
    // delivered in this same frame.
    if (clock.Source().IsMovedByHand()) jobs->WaitForAll();
    std::vector<std::function<void()>> due;
    {
        std::lock_guard guard(postLock);
        // Swapped out so that the functions run without the lock; what they post in turn waits for
        // the next delivery.
        due.swap(posted);
    }
    for (const auto& function : due) Guard("delivery", function);
}

void Application::ReportFocus(bool focus) {
    Post([this, focus] {
        // Compared at delivery, not when reported: focus lost and regained between two frames
        // gives both notices, in order.
        if (hasFocus == focus) return;
        hasFocus = focus;
        Notify([focus](Component& component) { component.OnFocusChanged(focus); });
    });
}

void Application::ReportPause(bool pause) {
    Post([this, pause] {
        if (isPaused == pause) return;
        isPaused = pause;
        Notify([pause](Component& component) { component.OnPauseChanged(pause); });
    });
}

void Application::Notify(const std::function<void(Component&)>& call) {
    Listeners& listeners = Get<Listeners>();
    // The exchange stores this frame's number and returns the last one, so only the first notice
    // of a frame searches. Components destroyed since then are passed over by the check of their
    // Ref.
    if (std::exchange(listeners.frame, clock.FrameCount()) != clock.FrameCount())
        listeners.components = world->FindAll<Component>(Include::Inactive);
    for (const Ref<Component>& component : listeners.components) {
        if (component && component->WasCreated()) {
            Guard("notice", [&] { call(*component); }, component->ClassType().Name());
        }
    }
}

// Components hear of the end while they still exist. hasQuit is set last; from then on Step does
// nothing and the destructor doesn't shut down again.
void Application::Shutdown() {
    isQuitting = true;
    Get<Listeners>() = {};  // some may have come in this frame
    Notify([](Component& component) { component.OnQuit(); });
    world->DestroyEverything();
    routines->StopAll();
    hasQuit = true;
}

}  // namespace Velmora
