#pragma once

#include "engine/app/application.h"

namespace Velmora {

// How long the game waits for a backend that has accepted the login and then falls silent or fails. After that it
// goes on with what the device has; what arrives later counts at the next start. Whatever is wanted from a login
// begins to wait with it, so the player waits for a minute and not for one after the other.
class BackendPatience {
public:
    static constexpr double LongestWait = 60;  // seconds, without the time in the background

    void Begin() { begin = Now(); }
    bool IsOver() const { return Now() - begin >= LongestWait; }

private:
    static double Now() { return Application::Current().GetClock().UnscaledTime(); }

    double begin = 0;
};

}  // namespace Velmora
