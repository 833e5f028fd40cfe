#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"

namespace Velmora {

enum class ApplicationStateEvent {
    ApplicationPaused,
    ApplicationResumed,
    ApplicationQuit,
    ApplicationFocusGained,
    ApplicationFocusLost
};

// Passes the engine's notices on to the message relay.
class ApplicationStateMonitor : public Component {
public:
    static void Initialize();

    void OnPauseChanged(bool isPaused) override;
    void OnFocusChanged(bool hasFocus) override;
    void OnQuit() override;
};

// Counts pauses. While it is paused, no timer of the framework ticks.
namespace PauseSystem {

void Pause();
void Resume();
bool IsPaused();
Event<>& OnPause();   // before the first pause counts
Event<>& OnResume();  // after the last has ended

}  // namespace PauseSystem

}  // namespace Velmora
