/*
 * Relays the engine's pause, focus and quit notices as ApplicationStateEvent messages, and keeps a
 * nested pause count for the framework. The two are separate: a pause of the application doesn't
 * touch the count. The count and its two events sit in one PauseState held by the current
 * Application, so callers share them.
 */
#include "spare/store/framework/time/application_state.h"

#include "spare/store/framework/message_relay.h"

namespace Velmora {

namespace {

struct PauseState {
    int pauseCount = 0;
    Event<> onPause, onResume;
};

PauseState& Pauses() {
    return Application::Current().Get<PauseState>();
}

}  // namespace

void ApplicationStateMonitor::Initialize() {
    World& world = Application::Current().GetWorld();
    // A later call finds the kept monitor and leaves, so a notice isn't dispatched twice.
    if (world.FindFirst<ApplicationStateMonitor>()) return;
    world.Keep(world.Create("ApplicationStateMonitor").Add<ApplicationStateMonitor>().Object());
}

void ApplicationStateMonitor::OnPauseChanged(bool isPaused) {
    using enum ApplicationStateEvent;
    MessageRelay::Dispatch(isPaused ? ApplicationPaused : ApplicationResumed);
}

void ApplicationStateMonitor::OnFocusChanged(bool hasFocus) {
    using enum ApplicationStateEvent;
    MessageRelay::Dispatch(hasFocus ? ApplicationFocusGained : ApplicationFocusLost);
}

void ApplicationStateMonitor::OnQuit() {
    MessageRelay::Dispatch(ApplicationStateEvent::ApplicationQuit);
}

void PauseSystem::Pause() {
    // Raised on the step from 0 to 1 alone; listeners still see IsPaused() as false.
    if (Pauses().pauseCount == 0) OnPause()();
    ++Pauses().pauseCount;
}

void PauseSystem::Resume() {
    // Must pair with a Pause(). After two pauses the first call leaves 1 and stays silent.
    if (--Pauses().pauseCount == 0) OnResume()();
}

bool PauseSystem::IsPaused() {
    return Pauses().pauseCount > 0;
}

Event<>& PauseSystem::OnPause() {
    return Pauses().onPause;
}

Event<>& PauseSystem::OnResume() {
    return Pauses().onResume;
}

}  // namespace Velmora
